/*
 * Parses a line and the lines under it into a tree of elements, and converts attributes when they
 * are asked for. Values stay text until then, so a malformed number fails only once something
 * reads it. number() and point() build on numbers(), which builds on text(). Failures go through
 * fail(), which needs the place, so read() sets that before it splits the line.
 */
#include "tools/makeLibraries/screens/Element.h"

#include <fmt/format.h>

#include <algorithm>
#include <charconv>
#include <stdexcept>

namespace game::tools {

namespace {

constexpr std::string_view FLAGS[] = {"both", "float", "overflow", "stretch", "unchecked"};

/// Splits at the spaces that are not within quotes, and drops the quotes.
std::vector<std::string> splitWords(const Element& element, std::string_view line) {
    // Starts with one empty word so that back() is valid. A space opens a new word only after a
    // non-empty one, so several spaces in a row count as one.
    std::vector<std::string> words(1);
    bool isQuoted = false;
    for (const char letter : line) {
        if (letter == '"') {
            isQuoted = !isQuoted;
        } else if (letter != ' ' || isQuoted) {
            words.back() += letter;
        } else if (!words.back().empty()) {
            words.emplace_back();
        }
    }
    if (isQuoted) {
        element.fail("a quote is not closed");
    }
    return words;
}

}  // namespace

Element Element::read(const Line& line, const std::string& file) {
    Element element;
    element.place = fmt::format("{}:{}", file, line.number);
    const std::vector<std::string> words = splitWords(element, line.text);
    element.kind = words[0];
    for (size_t i = 1; i < words.size(); ++i) {
        // Only the first = separates, so a value may contain more of them.
        const size_t equals = words[i].find('=');
        if (equals != std::string::npos) {
            if (!element.attributes.emplace(words[i].substr(0, equals), words[i].substr(equals + 1)).second) {
                element.fail(fmt::format("\"{}\" is given twice", words[i].substr(0, equals)));
            }
        } else if (std::ranges::count(FLAGS, words[i]) != 0) {
            // Tested before the name, so `image stretch` has a flag and no name. A repeated flag
            // does no harm, unlike a repeated key.
            element.attributes[words[i]] = "yes";
        } else if (i == 1) {
            element.name = words[i];
        } else {
            element.fail(fmt::format("\"{}\" is neither KEY=VALUE nor a flag ({})", words[i], fmt::join(FLAGS, ", ")));
        }
    }
    for (const Line& child : line.children) {
        element.children.push_back(read(child, file));
    }
    return element;
}

void Element::fail(std::string_view message) const {
    throw std::runtime_error(fmt::format("{}: {}", place, message));
}

std::string Element::text(std::string_view key, std::string_view otherwise) const {
    const auto found = attributes.find(key);
    return found == attributes.end() ? std::string(otherwise) : found->second;
}

float Element::number(std::string_view key, float otherwise) const {
    const std::vector<float> all = numbers(key);
    if (all.size() > 1) {
        fail(fmt::format("\"{}\" takes one number", key));
    }
    return all.empty() ? otherwise : all[0];
}

// from_chars stops at the comma and the loop steps over it: "3,4" gives 3 and 4, and "3," just 3.
// A space or an empty place between two commas fails.
std::vector<float> Element::numbers(std::string_view key) const {
    const std::string value = text(key);
    std::vector<float> all;
    const char* const end = value.data() + value.size();
    for (const char* next = value.data(); next < end; ++next) {
        const auto [stop, error] = std::from_chars(next, end, all.emplace_back());
        if (error != std::errc() || (stop != end && *stop != ',')) {
            fail(fmt::format("{}={} is not a number", key, value));
        }
        next = stop;
    }
    return all;
}

// Either no number or exactly two; a single one is not used for both coordinates.
Point Element::point(std::string_view key) const {
    const std::vector<float> all = numbers(key);
    if (!all.empty() && all.size() != 2) {
        fail(fmt::format("\"{}\" takes two numbers: X,Y", key));
    }
    return all.empty() ? Point{} : Point{all[0], all[1]};
}

Point Element::side(std::string_view key, Point otherwise) const {
    // Multiplied by a size, a side gives a point in it, with y growing downwards: "bottom" of
    // 200x100 is 100,100.
    static const std::map<std::string, Point> SIDES = {
        {"top-left", {0, 0}},    {"top", {0.5, 0}},      {"top-right", {1, 0}},
        {"left", {0, 0.5}},      {"center", {0.5, 0.5}}, {"right", {1, 0.5}},
        {"bottom-left", {0, 1}}, {"bottom", {0.5, 1}},   {"bottom-right", {1, 1}},
    };
    // The fallback is for a missing attribute only; a misspelt side fails.
    if (!has(key)) {
        return otherwise;
    }
    const auto found = SIDES.find(text(key));
    if (found == SIDES.end()) {
        fail(fmt::format("{}={} is no side; there are center, left, top, top-left and so on", key, text(key)));
    }
    return found->second;
}

}  // namespace game::tools
