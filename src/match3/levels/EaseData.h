#pragma once

#include <string>
#include <string_view>

#include "platform/base/Value.h"

namespace game::match3 {

/// How a level gets easier for a player who keeps losing it: two kinds of stones come more or less often.
struct EaseData {
    /// Whether levels may give an ease this name.
    static bool isKey(std::string_view name);

    EaseData(std::string_view name, const Value& settings);

    std::string key;
    /// The number of lost attempts in a row from which the ease applies.
    int r = 0;
    /// Percent of the usual chance of the first kind, and of the second.
    int c1 = 0;
    int c2 = 0;
    std::string t1;
    std::string t2;
    /// The move from which the ease takes effect.
    int sm = 0;
    /// Percent of a boss's strength.
    int ai = 100;
    /// Whether the next two fields override the level's own uniqueStonePercent and fallingUniqueStones.
    bool ue = false;
    int un = 0;
    bool uf = false;
};

}  // namespace game::match3
