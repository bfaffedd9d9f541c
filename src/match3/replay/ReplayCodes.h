// How a replay text says what the player did.
//
//     12,0,777,0,3,0,0,0,0,0,0,0,-1,0,0,0,0,0,0;1,3,5,4,1,812,4;3,5,5,1034,6
//
// First all that the level's course depends on before the first move, see ReplayRecorder::initialize(). Then an entry
// for each thing done: its code, what belongs to it, the frame in which it was done, and how many cycles were over by
// then. A swipe has the frames in which it ended and began.
#pragma once

#include <algorithm>
#include <iterator>
#include <string_view>

#include "match3/board/Direction.h"

namespace game::match3 {

enum class ReplayCode {
    /// The stone's cell, the direction, and whether it matched.
    SWAP = 1,
    /// Whether it exploded, and the cells of its way.
    SWIPE = 2,
    /// Its code, and for bought moves how many they are.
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

    /// Their codes count from 1.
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
    };

    /// 0 for a name that has none.
    static int ofBooster(std::string_view name) {
        const auto found = std::ranges::find(BOOSTERS, name);
        return found != std::end(BOOSTERS) ? static_cast<int>(found - BOOSTERS) + 1 : 0;
    }
    /// Empty for a code that stands for none.
    static std::string_view getBoosterName(int code) {
        return code >= 1 && code <= std::ssize(BOOSTERS) ? BOOSTERS[code - 1] : std::string_view();
    }

    /// 0 for slanted ones.
    static int ofDirection(const Direction* direction) {
        const auto found = std::ranges::find(Direction::normal(), direction);
        return found != Direction::normal().end() ? static_cast<int>(found - Direction::normal().begin()) + 1 : 0;
    }
    /// Null for a code that stands for none.
    static const Direction* getDirectionByName(int code) {
        return code >= 1 && code <= std::ssize(Direction::normal()) ? Direction::normal()[static_cast<size_t>(code - 1)]
                                                                    : nullptr;
    }
};

}  // namespace game::match3
