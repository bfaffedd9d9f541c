// Descriptions of combinations as short texts, for readable expectations.
#pragma once

#include <fmt/format.h>

#include <string>
#include <vector>

#include "match3/board/GameStone.h"
#include "match3/matching/Combination.h"

namespace game::match3 {

/// "1,0" for each stone, with blanks between them.
inline std::string describe(const std::vector<GameStone*>& stones) {
    std::string text;
    for (const GameStone* stone : stones) {
        text += fmt::format("{}{},{}", text.empty() ? "" : " ", stone->posX(), stone->posY());
    }
    return text;
}

/// A combination as "1,0: 0,0 2,0": the centre, then the other stones.
inline std::string describe(const Combination* combination) {
    return describe(std::vector{combination->stone()}) + ": " + describe(combination->stones());
}

inline std::vector<std::string> describe(const std::vector<Combination*>& combinations) {
    std::vector<std::string> texts;
    for (const Combination* combination : combinations) {
        texts.push_back(describe(combination));
    }
    return texts;
}

using Texts = std::vector<std::string>;

}  // namespace game::match3
