// Texts are UTF-8 everywhere; this is for who needs their characters one by one.
#pragma once

#include <string>
#include <string_view>

namespace game::utf8 {

/// What stands in place of bytes that are no character.
inline constexpr char32_t REPLACEMENT = 0xFFFD;

/// Takes the first character off a text that isn't empty. Of a broken one only the first byte is taken.
char32_t takeCharacter(std::string_view& text);

std::u32string decode(std::string_view text);
std::string encode(std::u32string_view characters);

/// Each character by its simple case mapping, in any script. Bytes that are no character stay as they are.
std::string lowerCase(std::string_view text);
std::string upperCase(std::string_view text);

}  // namespace game::utf8
