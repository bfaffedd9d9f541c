/*
 * Turns the drawn rows of a level into the cells of its schema. draw() looks up the signs of each
 * word in the legend, merges their keys, and then replaces shorthands, which need the cell's
 * position and the numbers given so far. Signs therefore have to be defined before draw(), and
 * draw() has to succeed before schema() is called, which reads the size from the first row.
 */
#include "tools/makeLibraries/levels/DrawnBoard.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "tools/makeLibraries/levels/addSettings.h"

namespace game::tools {

namespace {

/// Removes the first UTF-8 character from a text, and returns it.
std::string_view takeCharacter(std::string_view& text) {
    // Takes the first byte and the continuation bytes after it, which have the form 10xxxxxx. The
    // text must not be empty; keysOfWord() checks that before both calls.
    size_t length = 1;
    while (length < text.size() && (text[length] & 0xC0) == 0x80) {
        ++length;
    }
    const std::string_view character = text.substr(0, length);
    text.remove_prefix(length);
    return character;
}

/// The positions that steps such as "right 3 down 2" pass, without the one at which they begin.
Value positionsAlong(Words steps, int x, int y) {
    Value positions = Value::list();
    while (!steps.isAtEnd()) {
        const std::string_view direction = steps.next();
        const int stepX = (direction == "right") - (direction == "left");
        const int stepY = (direction == "down") - (direction == "up");
        if (stepX == 0 && stepY == 0) {
            throw misplaced(direction);
        }
        // From 2,5 the steps "right 2 down 1" give 3,5 and 4,5 and 4,6. A count of 0 adds nothing.
        for (double left = steps.number(); left > 0; --left) {
            x += stepX;
            y += stepY;
            positions.append(Value::map({{"x", x}, {"y", y}}));
        }
    }
    return positions;
}

}  // namespace

void DrawnBoard::draw(const std::vector<Line>& rows) {
    if (rows.empty() || !_rows.empty()) {
        throw std::runtime_error("a level has one board, whose rows are indented under it");
    }
    for (const Line& line : rows) {
        const int y = static_cast<int>(_rows.size());
        std::vector<Value>& row = _rows.emplace_back();
        for (Words words(line.text); !words.isAtEnd();) {
            // The row's size before the insertion is the column of the new cell.
            row.push_back(expanded("", keysOfWord(words.next()), static_cast<int>(row.size()), y));
        }
        if (row.size() != _rows.front().size() || !line.children.empty()) {
            throw std::runtime_error(fmt::format("the row in line {} doesn't line up with the others", line.number));
        }
    }
    // Has to wait until the rows are known to be equally long, because it uses a column index from
    // the first row in all of them.
    openColumnsAtTheTop();
}

Value DrawnBoard::keysOfWord(std::string_view word) const {
    Value keys = Value::map();
    while (!word.empty()) {
        const std::string_view sign = takeCharacter(word);
        const auto meaning = _legend.find(sign);
        if (meaning == _legend.end()) {
            throw std::runtime_error(fmt::format("there is no sign \"{}\"", sign));
        }
        addSettings(keys, meaning->second);
        // A digit after a sign replaces the value of the sign's first key: if "b" stands for
        // {"layers": 1}, "b3" sets layers to 3. Only one digit is taken, so in "b12" the 2 is
        // looked up as a sign. A digit after a sign without keys is looked up too.
        if (!word.empty() && word.front() >= '1' && word.front() <= '9' && meaning->second.size() > 0) {
            const auto& [firstKey, value] = *meaning->second.entries().begin();
            keys.set(firstKey, takeCharacter(word).front() - '0');
        }
    }
    return keys;
}

Value DrawnBoard::expanded(std::string_view key, const Value& value, int x, int y) {
    if (value.isMap()) {
        Value map = Value::map();
        for (const auto& [name, entry] : value.entries()) {
            map.set(name, expanded(name, entry, x, y));
        }
        return map;
    }
    if (value.isList()) {
        Value list = Value::list();
        for (const Value& item : value.items()) {
            // Items go by the key of their list, so "next" inside a list counts under that key.
            list.append(expanded(key, item, x, y));
        }
        return list;
    }
    const std::string text = value.asString("");
    if (text == "next") {
        // Counting begins at 1 and runs over the whole board, row by row from the left, separately
        // for each key name.
        return ++_numbers[std::string(key)];
    }
    Words words(text);
    return words.take("go") ? positionsAlong(words, x, y) : Value(value);
}

void DrawnBoard::openColumnsAtTheTop() {
    for (size_t x = 0; x < _rows.front().size(); ++x) {
        // The topmost cell in use may lie below the first row. A column of unused cells has none
        // and is skipped.
        const auto top = std::ranges::find_if(_rows, [&](const auto& row) { return !row[x].has("unused"); });
        if (top == _rows.end()) {
            continue;
        }
        Value& keys = (*top)[x];
        if (!keys.has("dropArrow") && !keys.has("direction") && !keys.has("teleportOut")) {
            keys.set("dropArrow", "regular");
        }
    }
}

Value DrawnBoard::schema() const {
    const int width = static_cast<int>(_rows.front().size());
    const int height = static_cast<int>(_rows.size());
    Value cells = Value::list();
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            // Cells without keys are left out; their positions only count towards width and
            // height.
            if (const Value& keys = _rows[static_cast<size_t>(y)][static_cast<size_t>(x)]; keys.size() > 0) {
                cells.append(Value::map({{"x", x}, {"y", y}, {"cfg", keys}}));
            }
        }
    }
    return Value::map(
        {{"width", width}, {"height", height}, {"activeWidth", width}, {"activeHeight", height}, {"cells", cells}});
}

}  // namespace game::tools
