// Texts are UTF-8 everywhere; this is for who needs their characters one by one.
#pragma once

#include <string>
#include <string_view>

namespace game::utf8 {

/// What stands in place of bytes that are no character.
inline constexpr char32_t REPLACEMENT = 0xFFFD;

std::u32string decode(std::string_view text);
std::string encode(std::u32string_view characters);

}  // namespace game::utf8
