#pragma once

#include <string>
#include <string_view>

namespace game::services {

/// The digests that files, requests and replies carry.
struct Md5Extension {
    Md5Extension() = delete;

    /// MD5 as 32 digits, letters in lower case.
    static std::string encode(std::string_view source);
    /// In Base64.
    static std::string hmacSha256(std::string_view data, std::string_view key);
};

}  // namespace game::services
