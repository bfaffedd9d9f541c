#include "board_view/panels/flyObjects.h"

#include <fmt/format.h>

#include <algorithm>

#include "board_view/panels/AccrualsEffect.h"
#include "match3/board/GameStone.h"
#include "match3/explosions/FlyToPanelData.h"
#include "match3/goals/LevelRequirement.h"

namespace game::board_view {

using match3::LevelRequirement;
using match3::StoneEffect;

namespace {

struct FlyObject {
    std::string_view type;
    /// Empty for any.
    std::string_view key;
    const char* name;
};

constexpr FlyObject FLY_OBJECTS[] = {
    {"stone", "gnome", "gnome_fly"},
    {"stone", "wolf", "wolf_fly"},
    {"water", "", "water"},
    {"ink_element", "", "inkElementLvl2"},
    {"puddle", "", "puddle"},
    {"blocker", "destroyAmber", "iceCubeLvl2"},
    {"blocker", "destroyNet", "netLvl1"},
    {"blocker", "destroySand", "sandLvl1"},
    {"ice", "", "ice_1"},
    {"bonus", "swipe", "swipe"},
    {"bonus", "iceCream", "ice_cream"},
    {"bonus", "super", "super"},
    {"fish", "", "FishEffect"},
    {"mark", "", "mark"},
};

constexpr std::string_view COLORED_BONUSES[] = {"line", "energy", "key", "square", "bomb", "diagonal"};

bool isMotionStone(const LevelRequirement& goal) {
    return goal.getType() == "stone" && goal.getStone() == "motion";
}

/// A stone that has exploded may have lost its effect. Then it is what was counted.
std::string_view bonusOf(const match3::FlyToPanelData& data) {
    const StoneEffect* effect = data.stone->effect();
    if (effect == StoneEffect::NONE) {
        return data.requirementType;
    }
    return effect->name.starts_with(StoneEffect::SQUARE->name) ? StoneEffect::SQUARE->name : effect->name;
}

}  // namespace

std::string getFlyName(const LevelRequirement& goal) {
    const std::string& type = goal.getType();
    for (const FlyObject& each : FLY_OBJECTS) {
        if (each.type == type && (each.key.empty() || each.key == goal.getKey())) {
            return each.name;
        }
    }
    if (type == "rune") {
        return goal.getKey() + "_accruals";
    }
    return type == "stone" || type == "motion_stone" ? goal.getKey() : AccrualsEffect::STAR;
}

std::string getFlyName(const match3::FlyToPanelData& data) {
    const LevelRequirement& goal = *data.requirement;
    const std::string_view color = data.stone->countsAs()->name;
    if (goal.getType() == "bonus" && goal.getKey() == "climb") {
        return fmt::format("{}_effect_climb_fly", color);
    }
    if (goal.getType() == "bonus" && std::ranges::count(COLORED_BONUSES, goal.getKey()) > 0) {
        return fmt::format("{}_{}", color, bonusOf(data));
    }
    if (goal.getType() == "flower_levels" && data.flowerType) {
        return fmt::format("{}_color_{}", data.flowerType->name, color);
    }
    return isMotionStone(goal) ? std::string(data.stone->effect()->name) : getFlyName(goal);
}

float getScaleForRequirements(const LevelRequirement& goal) {
    return goal.getType() == "motion_stone" || isMotionStone(goal) ? 0.5F : 1;
}

}  // namespace game::board_view
