// The format of a replay text.
//
//     12,0,777,0,3,0,0,0,0,0,0,0,-1,0,0,0,0,0,0;1,3,5,4,1,812,4;3,5,5,1034,6
//
// First all that the level's course depends on before the first move, see ReplayRecorder::initialize(). Then an entry
// for each action: its code, its arguments, the frame in which it was done, and how many cycles were over by then. A
// swipe has the frames in which it ended and began.
#pragma once

#include <algorithm>
#include <iterator>
#include <string_view>

#include "match3/board/Direction.h"

namespace game::match3 {

enum class ReplayCode {
    /// Arguments: the stone's cell, the direction, and whether it matched.
    SWAP = 1,
    /// Arguments: whether it exploded, and the cells of its path.
    SWIPE = 2,
    /// Arguments: the booster's code, and for bought moves their number.
    BOOSTER_START = 3,
    BOOSTER_TARGET = 4,
    CONTROL_CHEAT = 5,
    SHIFT_CHEAT = 6,
    REMOVE_MOVES = 7,
    EFFECT_MOVES = 8,
    EFFECT_SCORE = 9,
};

struct ReplayCodes {
    ReplayCodes() = delete;

    /// A booster's code is its index here, counted from 1.
    static constexpr std::string_view BOOSTERS[] = {
        "wand",
        "move",
        "paw",
        "lollipop",
        "bonusMoves",
        "bonus_moves_wand",
        "bonusAskedMoves",
        "effectWand",
        "effectMoves",
        "effectPaw",
        "effectLollipop",
        "effectPaw_zuriv",
        "effectSuper_super",
        "effectSquare_bomb",
        "effectMove",
    };

    /// 0 for a booster without a code.
    static int ofBooster(std::string_view name) {
        const auto found = std::ranges::find(BOOSTERS, name);
        return found != std::end(BOOSTERS) ? static_cast<int>(found - BOOSTERS) + 1 : 0;
    }
    /// Empty for an unknown code.
    static std::string_view getBoosterName(int code) {
        return code >= 1 && code <= std::ssize(BOOSTERS) ? BOOSTERS[code - 1] : std::string_view();
    }

    /// 0 for diagonal directions.
    static int ofDirection(const Direction* direction) {
        const auto found = std::ranges::find(Direction::normal(), direction);
        return found != Direction::normal().end() ? static_cast<int>(found - Direction::normal().begin()) + 1 : 0;
    }
    /// Null for an unknown code.
    static const Direction* getDirectionByName(int code) {
        return code >= 1 && code <= std::ssize(Direction::normal()) ? Direction::normal()[static_cast<size_t>(code - 1)]
                                                                    : nullptr;
    }
};

}  // namespace game::match3
