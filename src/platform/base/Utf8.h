// Strings are UTF-8 everywhere; these helpers read them character by character.
#pragma once

#include <string>
#include <string_view>

namespace game::utf8 {

/// The character that replaces invalid bytes.
inline constexpr char32_t REPLACEMENT = 0xFFFD;

/// Takes the first character off a text that isn't empty. An invalid sequence consumes only its first byte.
char32_t takeCharacter(std::string_view& text);

std::u32string decode(std::string_view text);
std::string encode(std::u32string_view characters);

/// Each character by its simple case mapping, in any script. Bytes that are no character stay as they are.
std::string lowerCase(std::string_view text);
std::string upperCase(std::string_view text);

}  // namespace game::utf8
