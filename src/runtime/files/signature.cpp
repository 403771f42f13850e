#include "runtime/files/signature.h"

#include "runtime/files/file.h"

#include <memory>
#include <openssl/evp.h>
#include <openssl/pem.h>

namespace zenka {

bool isSigned(std::string_view bytes, std::string_view signature, const std::filesystem::path& publicKey) {
    const auto pem = readFile(publicKey);
    if (!pem) return false;
    const std::unique_ptr<BIO, decltype(&BIO_free)> text(BIO_new_mem_buf(pem->data(), static_cast<int>(pem->size())),
                                                         &BIO_free);
    const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(
        PEM_read_bio_PUBKEY(text.get(), nullptr, nullptr, nullptr), &EVP_PKEY_free);
    const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> check(EVP_MD_CTX_new(), &EVP_MD_CTX_free);
    const auto plain = [](std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); };
    return key && EVP_DigestVerifyInit(check.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
           EVP_DigestVerify(check.get(), plain(signature), signature.size(), plain(bytes), bytes.size()) == 1;
}

}   // namespace zenka
