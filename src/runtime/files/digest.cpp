#include "runtime/files/digest.h"

#include <fstream>
#include <memory>
#include <openssl/evp.h>

namespace zenka {

namespace {

class Md5 {
public:
    Md5() { EVP_DigestInit_ex(state_.get(), EVP_md5(), nullptr); }
    void add(std::string_view bytes) { EVP_DigestUpdate(state_.get(), bytes.data(), bytes.size()); }
    std::string text() {
        unsigned char digest[EVP_MAX_MD_SIZE];
        unsigned size = 0;
        EVP_DigestFinal_ex(state_.get(), digest, &size);
        std::string text;
        for (unsigned i = 0; i < size; ++i)
            text += {"0123456789abcdef"[digest[i] >> 4], "0123456789abcdef"[digest[i] & 15]};
        return text;
    }

private:
    std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> state_{EVP_MD_CTX_new(), &EVP_MD_CTX_free};
};

}   // namespace

std::string md5(std::string_view bytes) {
    Md5 digest;
    digest.add(bytes);
    return digest.text();
}

std::string md5OfFile(const std::filesystem::path& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) return {};
    Md5 digest;
    for (char part[65536]; file.read(part, sizeof part), file.gcount() > 0;)
        digest.add({part, static_cast<std::size_t>(file.gcount())});
    return file.bad() ? std::string() : digest.text();
}

}   // namespace zenka
