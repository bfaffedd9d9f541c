#pragma once

#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Value.h"
#include "tools/Lines.h"

namespace game::tools {

/// A board as a level's source draws it: rows of words, each word a cell made of signs from a legend.
class DrawnBoard {
public:
    /// A sign is one character, and stands for these keys of a cell. A later definition replaces an earlier one.
    void defineSign(const std::string& sign, const Value& keys) { _legend[sign] = keys; }

    /// Throws std::runtime_error for an unknown sign, a wrong path, or rows of different lengths.
    void draw(const std::vector<Line>& rows);

    /// The section "schema" of the level.
    Value schema() const;

private:
    Value keysOfWord(std::string_view word) const;
    /// Replaces the shorthands "next" and "go ..." in the keys of the cell at a position.
    Value expanded(std::string_view key, const Value& value, int x, int y);
    void openColumnsAtTheTop();

    std::map<std::string, Value, std::less<>> _legend;
    /// The last number that "next" has given to each key.
    std::map<std::string, int> _numbers;
    /// The keys of each cell, by row and column.
    std::vector<std::vector<Value>> _rows;
};

}  // namespace game::tools
