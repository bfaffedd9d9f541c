/*
 * Reads an indented text file into a tree of lines and splits single lines into words and numbers.
 * The file first becomes a flat list with indents, which a recursion turns into the tree. List
 * definitions are then taken out of the top level, and only after that are the lines naming a list
 * repeated, so a list may also stand below its use. Words is a cursor over a text it doesn't own,
 * so that text has to outlive it.
 */
#include "tools/Lines.h"

#include <fmt/format.h>

#include <charconv>
#include <fstream>
#include <optional>

namespace game::tools {

namespace {

struct Indented {
    size_t indent;
    Line line;
};

std::vector<Indented> readIndented(const std::filesystem::path& file) {
    std::ifstream input(file);
    if (!input) {
        throw std::runtime_error(fmt::format("{} can't be read", file.string()));
    }
    std::vector<Indented> lines;
    std::string text;
    for (int number = 1; std::getline(input, text); ++number) {
        // The added space lets a comment at the very start match too, and it shifts the result by
        // one, so that it points at the slashes. In "a //b" the cut is at 2, while "a//b" stays
        // whole. Without a match, min() keeps the full size.
        text.resize(std::min(text.size(), (" " + text).find(" //")));
        // For a blank line npos + 1 is 0, which leaves it empty. Such lines are skipped below but
        // still counted in the number.
        text.resize(text.find_last_not_of(" \r\t") + 1);
        if (!text.empty()) {
            const size_t indent = text.find_first_not_of(' ');
            lines.push_back({indent, {number, text.substr(indent), {}}});
        }
    }
    return lines;
}

/// Takes all lines that are indented further than the one above them.
std::vector<Line> takeUnder(std::vector<Indented>& lines, size_t& next, std::optional<size_t> above) {
    std::vector<Line> found;
    // With the indents 0, 4, 2, both later lines end up under the first: 2 isn't deeper than 4, so
    // the inner call returns, but it is deeper than 0.
    while (next < lines.size() && (!above || lines[next].indent > *above)) {
        const size_t indent = lines[next].indent;
        found.push_back(std::move(lines[next].line));
        ++next;
        found.back().children = takeUnder(lines, next, indent);
    }
    return found;
}

void replace(Line& line, const std::string& what, const std::string& by) {
    // Goes on behind the inserted word, so a word that contains the name isn't replaced again.
    for (size_t at = line.text.find(what); at != std::string::npos; at = line.text.find(what, at + by.size())) {
        line.text.replace(at, what.size(), by);
    }
    for (Line& child : line.children) {
        replace(child, what, by);
    }
}

std::vector<Line> repeated(std::vector<Line> lines, const Lists& lists);

std::vector<Line> repeatedFor(const Line& line, const Lists& lists) {
    for (const auto& [name, words] : lists) {
        if (line.text.find(name) != std::string::npos) {
            std::vector<Line> copies;
            for (const std::string& word : words) {
                // Replaces the name in the children as well, so a child naming the same list gets
                // its parent's word instead of being repeated itself.
                replace(copies.emplace_back(line), name, word);
            }
            // The copies may name further lists: a line with a list of 2 words and one of 3
            // becomes 6 lines.
            return repeated(std::move(copies), lists);
        }
    }
    Line copy = line;
    copy.children = repeated(std::move(copy.children), lists);
    return {copy};
}

std::vector<Line> repeated(std::vector<Line> lines, const Lists& lists) {
    std::vector<Line> all;
    for (const Line& line : lines) {
        for (Line& copy : repeatedFor(line, lists)) {
            all.push_back(std::move(copy));
        }
    }
    return all;
}

}  // namespace

std::vector<Line> readLines(const std::filesystem::path& file) {
    std::vector<Indented> indented = readIndented(file);
    size_t next = 0;
    Lists lists;
    std::vector<Line> lines;
    for (Line& line : takeUnder(indented, next, {})) {
        const size_t equals = line.text.find(" = ");
        // Only lines of the top level can define a list; an indented one stays an ordinary line.
        if (!line.text.starts_with('#') || equals == std::string::npos) {
            lines.push_back(std::move(line));
            continue;
        }
        // A second definition of the same name adds its words to the first. A list has at least
        // one word, since trailing spaces are already gone and "#a = " without words no longer
        // contains " = ".
        std::vector<std::string>& words = lists[line.text.substr(0, equals)];
        for (Words list(std::string_view(line.text).substr(equals + 3)); !list.isAtEnd();) {
            words.emplace_back(list.next());
        }
    }
    return repeated(std::move(lines), lists);
}

std::runtime_error misplaced(std::string_view what) {
    return std::runtime_error(fmt::format("\"{}\" isn't expected here", what));
}

bool Words::isAtEnd() {
    return peek().empty();
}

std::string_view Words::peek() {
    // Drops the spaces for good, which is why even isAtEnd() changes the object. If only spaces
    // are left, nothing remains and the word is empty.
    _rest.remove_prefix(std::min(_rest.size(), _rest.find_first_not_of(' ')));
    return _rest.substr(0, _rest.find(' '));
}

std::string_view Words::next() {
    const std::string_view word = peek();
    _rest.remove_prefix(word.size());
    return word;
}

bool Words::take(std::string_view word) {
    const bool isIt = peek() == word;
    if (isIt) {
        next();
    }
    return isIt;
}

bool Words::isNumberNext() {
    const std::string_view word = peek();
    // Only a rough look at the characters: "-5" and ".5" pass, but so does "1-2", which number()
    // then refuses. The cast is needed because isdigit() is undefined for negative values.
    return !word.empty() && (std::isdigit(static_cast<unsigned char>(word.back())) != 0) &&
           word.find_first_not_of("0123456789.-") == std::string_view::npos;
}

double Words::number() {
    const std::string_view word = next();
    double value = 0;
    const auto [end, error] = std::from_chars(word.data(), word.data() + word.size(), value);
    // The whole word has to be used up, so "12px" throws, as does the empty word at the end. The
    // word is already taken by then.
    if (error != std::errc() || end != word.data() + word.size()) {
        throw std::runtime_error(fmt::format("a number is missing where \"{}\" stands", word));
    }
    return value;
}

}  // namespace game::tools
