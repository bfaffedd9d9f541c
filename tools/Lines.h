// Texts whose lines belong to the less indented line above them.
#pragma once

#include <filesystem>
#include <map>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace game::tools {

/// A line with those under it.
struct Line {
    int number = 0;
    std::string text;
    std::vector<Line> children;
};

using Lists = std::map<std::string, std::vector<std::string>>;

/// Comments begin with // as a word and end with their line. A line such as "#color = red blue" makes a list; each line
/// that names it stands there once for each of its words, with all that is under it.
std::vector<Line> readLines(const std::filesystem::path& file);

std::runtime_error misplaced(std::string_view what);

/// The words of a line, one after the other.
class Words {
public:
    explicit Words(std::string_view text) : _rest(text) {}

    bool isAtEnd();
    /// Empty at the end.
    std::string_view next();
    /// Takes the next word if it is this one.
    bool take(std::string_view word);
    bool isNumberNext();
    /// Throws std::runtime_error where none stands.
    double number();

private:
    std::string_view peek();

    std::string_view _rest;
};

}  // namespace game::tools
