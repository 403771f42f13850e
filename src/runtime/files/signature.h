// Whether bytes are signed by the owner of a key (Ed25519; the public key as a PEM file).
#pragma once

#include <filesystem>
#include <string_view>

namespace zenka {

bool isSigned(std::string_view bytes, std::string_view signature, const std::filesystem::path& publicKey);

}   // namespace zenka
