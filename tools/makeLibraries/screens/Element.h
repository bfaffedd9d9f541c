#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/geom/Point.h"
#include "tools/Lines.h"

namespace game::tools {

/// One line of a *.screen file with the lines under it: `KIND [Name] [flag] [key=value] [key="some words"]`.
/// All failures throw std::runtime_error that begins with the element's file and line.
struct Element {
    static Element read(const Line& line, const std::string& file);

    [[noreturn]] void fail(std::string_view message) const;

    bool has(std::string_view key) const { return attributes.contains(key); }
    std::string text(std::string_view key, std::string_view otherwise = {}) const;
    float number(std::string_view key, float otherwise = 0) const;
    /// Separated by commas; empty without the attribute.
    std::vector<float> numbers(std::string_view key) const;
    /// "X,Y"; zero without the attribute.
    Point point(std::string_view key) const;
    /// "top-left", "right", "center" and so on, as fractions of a width and a height.
    Point side(std::string_view key, Point otherwise) const;

    std::string kind;
    std::string name;
    std::map<std::string, std::string, std::less<>> attributes;  ///< a flag has the value "yes"
    std::vector<Element> children;
    std::string place;  ///< "FILE:LINE", followed by the places in the components that it came from
};

}  // namespace game::tools
