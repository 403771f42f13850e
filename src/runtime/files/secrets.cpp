#include "runtime/files/secrets.h"

#include "runtime/base/errors.h"
#include "runtime/files/file.h"
#include "runtime/files/json.h"

#include <memory>
#include <openssl/evp.h>
#include <openssl/rand.h>

namespace zenka {

namespace {

constexpr unsigned OWNER_ONLY = 0600;
constexpr int KEY = 32, NONCE = 12, TAG = 16;   // AES-256-GCM; a file is nonce, tag and encrypted text

unsigned char* bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }
const unsigned char* bytes(std::string_view text) { return reinterpret_cast<const unsigned char*>(text.data()); }

std::string randomBytes(int count) {
    std::string random(static_cast<std::size_t>(count), '\0');
    if (RAND_bytes(bytes(random), count) != 1) throw std::runtime_error("no random numbers");
    return random;
}

using Cipher = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;
Cipher cipher(std::string_view key, std::string_view nonce, bool encrypt) {
    Cipher cipher(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
    if (EVP_CipherInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, bytes(key), bytes(nonce), encrypt) != 1)
        throw std::runtime_error("no cipher");
    return cipher;
}

std::string encrypted(std::string_view text, std::string_view key) {
    const std::string nonce = randomBytes(NONCE);
    std::string hidden(text.size(), '\0');
    std::string tag(TAG, '\0');
    const Cipher with = cipher(key, nonce, true);
    int size = 0;
    const bool done =
        EVP_EncryptUpdate(with.get(), bytes(hidden), &size, bytes(text), static_cast<int>(text.size())) == 1 &&
        EVP_EncryptFinal_ex(with.get(), bytes(hidden) + size, &size) == 1 &&
        EVP_CIPHER_CTX_ctrl(with.get(), EVP_CTRL_GCM_GET_TAG, TAG, tag.data()) == 1;
    if (!done) throw std::runtime_error("cannot encrypt");
    return nonce + tag + hidden;
}

std::string decrypted(std::string_view file, std::string_view key) {
    if (file.size() < NONCE + TAG) throw DataError("cut off");
    std::string tag(file.substr(NONCE, TAG));
    const std::string_view hidden = file.substr(NONCE + TAG);
    std::string text(hidden.size(), '\0');
    const Cipher with = cipher(key, file, false);
    int size = 0;
    const bool done =
        EVP_DecryptUpdate(with.get(), bytes(text), &size, bytes(hidden), static_cast<int>(hidden.size())) == 1 &&
        EVP_CIPHER_CTX_ctrl(with.get(), EVP_CTRL_GCM_SET_TAG, TAG, tag.data()) == 1 &&
        EVP_DecryptFinal_ex(with.get(), bytes(text) + size, &size) == 1;
    if (!done) throw DataError("changed by somebody else, or written with another key");
    return text;
}

}   // namespace

// Both files are read afresh each time: a second game may run beside this one.
Value Secrets::read() const {
    const auto key = readOwnFile(folder_ / "secrets.key");
    const auto file = readOwnFile(folder_ / "secrets");
    try {
        if (key && key->size() == KEY && file) return readJson(decrypted(*file, *key));
    } catch (const DataError&) {
        reportError("The protected store", "reading");
    }
    return Value::Map();
}

std::string Secrets::get(std::string_view name) const {
    try {
        return read()[name].asText();
    } catch (const std::runtime_error&) {
        reportError("The protected store", "reading");
        return {};
    }
}

std::string Secrets::unreadable() const {
    for (const char* const name : {"secrets.key", "secrets"}) {
        if (!readFile(folder_ / name) && errno != ENOENT) return realPlace(folder_ / name);
    }
    return {};
}

bool Secrets::set(std::string_view name, std::string_view secret) {
    NewFile file(folder_ / "secrets",
                 OWNER_ONLY);   // a second game waits here, so both use one key and keep all secrets
    if (!unreadable().empty()) return false;
    const Value all = read();
    if (secret.empty()) all.remove(name);
    else all.set(name, secret);

    auto key = readFile(folder_ / "secrets.key");
    if (!key || key->size() != KEY) {
        key = randomBytes(KEY);
        if (!replaceFile(folder_ / "secrets.key", *key, OWNER_ONLY)) return false;
    }
    file.write(encrypted(writeJson(all), *key));
    file.flush();
    return file.putInPlace();
}

}   // namespace zenka
