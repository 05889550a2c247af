/*
 * Signs texts and checks signatures by Ed25519 through OpenSSL, with base64 on the outside and raw
 * bytes within. Checking answers no to damaged input, while signing throws.
 */
#include "engine/services/signature.h"

#include "engine/core/bytes.h"

#include <openssl/evp.h>
#include <stdexcept>

namespace engine {

namespace {

using Key = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;
using Context = std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)>;

const std::uint8_t* bytesOf(std::string_view text)
{
    return reinterpret_cast<const std::uint8_t*>(text.data());
}

} // namespace

bool isSignedBy(std::string_view publicKey, std::string_view text, std::string_view signature)
{
    // Text that is no base64 leaves by the catch below; a key of the wrong length makes a null
    // key, which the condition catches.
    try {
        const Bytes raw = fromBase64(publicKey), signedWith = fromBase64(signature);
        const Key key(EVP_PKEY_new_raw_public_key(EVP_PKEY_ED25519, nullptr, raw.data(), raw.size()), EVP_PKEY_free);
        const Context context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
        // The digest stays null because Ed25519 hashes by itself; it also takes the whole text in
        // one call.
        return key && context && EVP_DigestVerifyInit(context.get(), nullptr, nullptr, nullptr, key.get()) == 1 &&
               EVP_DigestVerify(context.get(), signedWith.data(), signedWith.size(), bytesOf(text), text.size()) == 1;
    } catch (const std::invalid_argument&) {
        return false;
    }
}

std::string sign(std::string_view privateKey, std::string_view text)
{
    const Bytes raw = fromBase64(privateKey);
    const Key key(EVP_PKEY_new_raw_private_key(EVP_PKEY_ED25519, nullptr, raw.data(), raw.size()), EVP_PKEY_free);
    const Context context(EVP_MD_CTX_new(), EVP_MD_CTX_free);
    // An Ed25519 signature is 64 bytes long; size carries the room in and the written length out.
    Bytes signature(64);
    std::size_t size = signature.size();
    if (!key || !context || EVP_DigestSignInit(context.get(), nullptr, nullptr, nullptr, key.get()) != 1 ||
        EVP_DigestSign(context.get(), signature.data(), &size, bytesOf(text), text.size()) != 1)
        throw std::invalid_argument("this is no key to sign with");
    return toBase64(signature);
}

} // namespace engine
