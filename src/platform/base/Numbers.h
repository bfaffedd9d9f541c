// Conversions between number types and to and from strings: defined for every input, the same on every machine.
#pragma once

#include <cstdint>
#include <limits>
#include <optional>
#include <string>
#include <string_view>

namespace game {

/// The whole part of a number, kept within the range of the type; 0 for NaN.
template <class Int>
constexpr Int wholePart(double number) {
    using Range = std::numeric_limits<Int>;
    if (number != number) {
        return 0;
    }
    if (number <= static_cast<double>(Range::min())) {
        return Range::min();
    }
    // The largest int64 becomes a double one above it, which is out of range itself.
    return number >= static_cast<double>(Range::max()) ? Range::max() : static_cast<Int>(number);
}

constexpr int toInt(double number) {
    return wholePart<int>(number);
}
constexpr int64_t toInt64(double number) {
    return wholePart<int64_t>(number);
}
constexpr uint32_t toUInt32(double number) {
    return wholePart<uint32_t>(number);
}

/// A colour's byte: the low 8 bits of the whole part, so that 1.5 * 255 gives 126.
constexpr uint8_t toByte(double number) {
    return static_cast<uint8_t>(toInt64(number));
}

/// Rounds to the nearest int; halves go to the even one.
int roundToInt(double number);

/// At most 15 significant digits, none after the point where the number is whole: 0.3, 1700000000000, 1e+15.
std::string numberToText(double number);

/// The integer that a text begins with, after blanks; 0 where there is none.
int parseInt(std::string_view text);

/// The longest decimal number that a text begins with, after blanks.
std::optional<double> parseNumber(std::string_view text);

}  // namespace game
