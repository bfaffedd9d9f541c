// The animations with which an explosion can begin.
#pragma once

#include <string>
#include <string_view>

namespace game::match3 {

/// One object for each animation, compared by its address.
class StartEffect {
public:
    std::string_view name;
    /// No stone falls while the explosion and those it causes run.
    bool lockFall = false;

    static const StartEffect* const CROSS_CHILD;
    static const StartEffect* const SUPER_CHILD;
    static const StartEffect* const SQUARE_BONUS_CHILD;
    static const StartEffect* const SQUARE_BONUS_CHILD_PERK;
    static const StartEffect* const SQUARE_SQUARE_CHILD;
    static const StartEffect* const SQUARE_SQUARE_CHILD_PERK;
    static const StartEffect* const SQUARE_CHILD;
    static const StartEffect* const PAW_CHILD;
    static const StartEffect* const HORN_CHILD;
    static const StartEffect* const WOLF_CHILD;
    static const StartEffect* const KEY_CHILD;
    static const StartEffect* const ENERGY_CHILD;
    static const StartEffect* const EXCALIBUR;
    static const StartEffect* const LOLLIPOP;
    static const StartEffect* const LOLLIPOP_SUPER;
    static const StartEffect* const LOLLIPOP_ICE_CREAM;
    static const StartEffect* const SQUARE_START_BOOSTER;
    static const StartEffect* const SPAWN_START_BOOSTER;
    static const StartEffect* const WAND;

    std::string toString() const { return "StartEffect{" + std::string(name) + "}"; }
};

}  // namespace game::match3
