#pragma once

#include <string>
#include <string_view>

/// Signatures by Ed25519. Keys and signatures are written in base64.
namespace engine {

/// Whether whoever has the private half of the key has signed the text. A damaged key or signature is a no.
bool isSignedBy(std::string_view publicKey, std::string_view text, std::string_view signature);

/// Throws std::invalid_argument for what is no key.
std::string sign(std::string_view privateKey, std::string_view text);

} // namespace engine
