/*
 * Picks the name of the effect that flies for a goal, a collected stone or a boss's throw. For a
 * collected stone, names that depend on its colour or effect are tried first, and the goal's own
 * name is the fallback. A goal is looked up in a table by type and key, and what has no row gets a
 * name built from the key, or the star.
 */
#include "board_view/panels/flyObjects.h"

#include <fmt/format.h>

#include <algorithm>

#include "board_view/panels/AccrualsEffect.h"
#include "match3/ai/BossBlockerDataParams.h"
#include "match3/board/GameStone.h"
#include "match3/explosions/FlyToPanelData.h"
#include "match3/goals/LevelRequirement.h"
#include "platform/base/Log.h"

namespace game::board_view {

using match3::LevelRequirement;
using match3::StoneEffect;
using match3::StoneType;

namespace {

struct FlyObject {
    std::string_view type;
    /// The kind of stone or the subtype for which this row counts; empty for any.
    std::string_view key;
    const char* name;
};

// The first matching row wins, and a row with an empty key takes every goal of its type.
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

/// The kind of stone or the subtype that the goal asks for.
std::string keyOf(const LevelRequirement& goal) {
    // Only these two types name a stone; the others are told apart by subtype. A missing value
    // becomes an empty key, which matches only rows without one.
    const bool isAboutStones = goal.getType() == "stone" || goal.getType() == "rune";
    return (isAboutStones ? goal.getStone() : goal.getSubType()).value_or("");
}

/// The name of the bonus. If the stone has lost its effect in the explosion, it is the type of the goal that counted
/// it.
std::string_view bonusOf(const match3::FlyToPanelData& data) {
    const StoneEffect* effect = data.stone->effect();
    if (effect == StoneEffect::NONE) {
        return data.requirementType;
    }
    // An effect whose name merely begins with SQUARE's is cut to that name, so its variants fly as
    // one.
    return effect->name.starts_with(StoneEffect::SQUARE->name) ? StoneEffect::SQUARE->name : effect->name;
}

}  // namespace

std::string getFlyName(const LevelRequirement& goal) {
    const std::string& type = goal.getType();
    const std::string key = keyOf(goal);
    for (const FlyObject& each : FLY_OBJECTS) {
        if (each.type == type && (each.key.empty() || each.key == key)) {
            return each.name;
        }
    }
    if (type == "rune") {
        return key + "_accruals";
    }
    // A stone goal without a row flies under its stone's name, and motion_stone under its subtype.
    // Other types without a row become the star.
    return type == "stone" || type == "motion_stone" ? key : AccrualsEffect::STAR;
}

std::string getFlyName(const match3::FlyToPanelData& data) {
    const LevelRequirement& goal = *data.requirement;
    const std::string_view color = data.stone->countsAs()->name;
    if (goal.getType() == "bonus" && goal.getKey() == "climb") {
        return fmt::format("{}_effect_climb_fly", color);
    }
    // Bonuses outside the list, such as swipe, go on to the table and fly without a colour.
    if (goal.getType() == "bonus" && std::ranges::count(COLORED_BONUSES, goal.getKey()) > 0) {
        return fmt::format("{}_{}", color, bonusOf(data));
    }
    if (goal.getType() == "flower_levels" && data.flowerType) {
        return fmt::format("{}_color_{}", data.flowerType->name, color);
    }
    return isMotionStone(goal) ? std::string(data.stone->effect()->name) : getFlyName(goal);
}

std::string getFlyName(const match3::BossBlockerDataParams& blocker) {
    // The order decides when several levels are set: a net level of 2 with a sand level of 1 gives
    // netLvl2. The stone type counts only if none is set.
    const std::pair<std::string_view, std::optional<int>> covers[] = {
        {"netLvl", blocker.netLevel},   {"iceCubeLvl", blocker.amberLevel},  {"ice_", blocker.setIceLevel},
        {"sandLvl", blocker.sandLevel}, {"inkElementLvl", blocker.inkLevel}, {"inkElementLvl", blocker.inkElementLevel},
    };
    for (const auto& [name, level] : covers) {
        if (level) {
            return fmt::format("{}{}", name, *level);
        }
    }
    const StoneType* const kind = blocker.stoneType;
    if (kind == StoneType::WATER && blocker.level == 2) {
        return "waterIdleLvl2";
    }
    if (kind == StoneType::SWIRL && blocker.level == 2) {
        return "swirl2";
    }
    if (kind == StoneType::FLOWER) {
        return "flower_effect_chest";
    }
    if (kind == StoneType::EMPTY_NET) {
        return fmt::format("netLvl{}", blocker.level.value_or(1));
    }
    // Water and swirl at levels other than 2, or with none, end here under their plain names.
    return kind ? std::string(kind->name) : "boss_effect";
}

Ref<AccrualsEffect> getFlyForRequirements(const match3::FlyToPanelData& data) {
    return data.requirement->getType() == "milk" ? AccrualsEffect::getFriendOrStar(*data.stone)
                                                 : AccrualsEffect::getEffectOrStar(getFlyName(data));
}

// Both forms of a motion goal, the type motion_stone and a stone goal for motion, end at half
// size.
float getScaleForRequirements(const LevelRequirement& goal) {
    return goal.getType() == "motion_stone" || isMotionStone(goal) ? 0.5F : 1;
}

}  // namespace game::board_view
