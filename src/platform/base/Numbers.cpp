/*
 * Rounds numbers and converts them to and from text. Both parsers drop the same lead first and
 * ignore what follows the number.
 */
#include "platform/base/Numbers.h"

#include <fmt/format.h>

#include <charconv>
#include <cmath>

namespace game {

namespace {

/// std::from_chars reads neither blanks nor a plus sign.
std::string_view withoutLead(std::string_view text) {
    const size_t start = text.find_first_not_of(" \t\r\n");
    text.remove_prefix(start == std::string_view::npos ? text.size() : start);
    // "+5" loses its sign, but "+-5" keeps it and is refused instead of read as -5.
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') {
        text.remove_prefix(1);
    }
    return text;
}

}  // namespace

int roundToInt(double number) {
    // 2.5 gives 2 and 3.5 gives 4 in the default rounding mode; toInt() then limits the range and
    // turns NaN into 0.
    return toInt(std::nearbyint(number));
}

std::string numberToText(double number) {
    return fmt::format("{:.15g}", number + 0.0);  // the sum turns -0 into 0
}

int parseInt(std::string_view text) {
    text = withoutLead(text);
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // std::from_chars leaves the number at 0 on any error, so the sign has to choose the limit.
    if (error == std::errc::result_out_of_range) {
        return text[0] == '-' ? std::numeric_limits<int>::min() : std::numeric_limits<int>::max();
    }
    return number;
}

std::optional<double> parseNumber(std::string_view text) {
    text = withoutLead(text);
    const size_t first = text.find_first_not_of('-');
    // "-.5" passes, "-inf" doesn't.
    const bool isDecimal = first != std::string_view::npos && (text[first] == '.' || std::isdigit(text[first]));
    double number = 0;
    if (!isDecimal || std::from_chars(text.data(), text.data() + text.size(), number).ec != std::errc()) {
        return std::nullopt;  // std::from_chars would accept "inf" and "nan" too
    }
    return number;
}

}  // namespace game
