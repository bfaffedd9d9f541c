/*
 * Computes digests with OpenSSL and turns the raw bytes into text, hexadecimal for MD5 and Base64
 * for HMAC-SHA256. The buffer fits the largest digest OpenSSL has, and the call reports how many
 * bytes it filled. A failed call throws std::runtime_error, so no caller mistakes an empty text
 * for a digest.
 */
#include "platform/util/Md5Extension.h"

#include <fmt/format.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <stdexcept>

namespace game {

namespace {

struct Digest {
    unsigned char bytes[EVP_MAX_MD_SIZE];
    unsigned size = 0;
};

const unsigned char* bytesOf(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}

}  // namespace

const std::string Md5Extension::integritySalt = GAME_INTEGRITY_SALT;

std::string Md5Extension::encode(std::string_view source) {
    Digest digest;
    if (!EVP_Digest(source.data(), source.size(), digest.bytes, &digest.size, EVP_md5(), nullptr)) {
        throw std::runtime_error("MD5 is not available");
    }
    std::string text;
    for (unsigned index = 0; index < digest.size; ++index) {
        // Two digits for each byte, so 10 gives "0a" and the length stays fixed.
        fmt::format_to(std::back_inserter(text), "{:02x}", digest.bytes[index]);
    }
    return text;
}

std::string Md5Extension::hmacSha256(std::string_view data, std::string_view key) {
    Digest digest;
    if (!HMAC(EVP_sha256(), key.data(), static_cast<int>(key.size()), bytesOf(data), data.size(), digest.bytes,
              &digest.size)) {
        throw std::runtime_error("HMAC-SHA256 is not available");
    }
    // Base64 writes 4 letters for each 3 bytes begun, and EVP_EncodeBlock adds a null that its
    // returned length leaves out: 32 bytes give 44 letters.
    unsigned char text[4 * ((EVP_MAX_MD_SIZE + 2) / 3) + 1];
    const int length = EVP_EncodeBlock(text, digest.bytes, static_cast<int>(digest.size));
    return {reinterpret_cast<const char*>(text), static_cast<size_t>(length)};
}

}  // namespace game
