/*
 * Turns attribute text into floats strictly: white space around the number is dropped, and
 * whatever else doesn't belong to it ends in an exception.
 */
#include "display/textures/xmlNumbers.h"

#include <fmt/format.h>

#include <charconv>
#include <cmath>
#include <stdexcept>

namespace game::display {

namespace {

constexpr float LARGEST = 1e9f;

std::string_view trimmed(std::string_view text) {
    const size_t begin = text.find_first_not_of(" \t\r\n");
    return begin == text.npos ? std::string_view() : text.substr(begin, text.find_last_not_of(" \t\r\n") + 1 - begin);
}

}  // namespace

float numberAttribute(pugi::xml_node element, const char* name, float fallback) {
    return element.attribute(name) ? requiredNumber(element, name) : fallback;
}

float requiredNumber(pugi::xml_node element, const char* name) {
    const std::string_view text = trimmed(element.attribute(name).value());
    float number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The end check rejects trailing characters, as in "12px". The negated comparison also catches
    // NaN, which from_chars reads without an error and which a plain > would let through.
    if (error != std::errc() || end != text.data() + text.size() || !(std::abs(number) <= LARGEST)) {
        throw std::invalid_argument(fmt::format("<{}>: \"{}\" is no number in {}", element.name(), text, name));
    }
    return number;
}

}  // namespace game::display
