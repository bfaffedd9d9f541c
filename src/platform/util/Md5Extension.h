#pragma once

#include <string>
#include <string_view>

namespace game {

/// The digests that files, requests and replies carry.
struct Md5Extension {
    Md5Extension() = delete;

    /// MD5 as 32 digits, letters in lower case.
    static std::string encode(std::string_view source);
    /// The HMAC in Base64.
    static std::string hmacSha256(std::string_view data, std::string_view key);

    /// What digests of the game's own files and requests are salted with. Whoever packs levels or serves replies uses
    /// the same. It is the CMake setting GAME_INTEGRITY_SALT.
    static const std::string integritySalt;
};

}  // namespace game
