/*
 * Translates the name of an event's field goal into the settings from which a LevelRequirement is
 * built. Three tables map groups of names to the value they share, and a plain list holds the
 * names that are types by themselves. settingsForGoalName() asks them in turn and the first match
 * wins. getLevelRequirementByGoalName() strips a prefix beforehand and adds the count and the
 * special cases afterwards.
 */
#include "player/events/M3EventsHelper.h"

#include <fmt/format.h>

#include <algorithm>
#include <vector>

#include "platform/util/Cc.h"

namespace game::player {

namespace {

/// Goal names that share one value of a level goal's settings.
struct GoalNames {
    // Ends up as "subType" or "type", depending on the table; the matched name itself becomes the
    // effect id, the subtype or the stone.
    std::string_view value;
    std::vector<std::string_view> names;
};

const GoalNames effectsBySubType[] = {
    {"line", {"effect_vertical", "effect_horizontal", "effect_line"}},
    {"bomb", {"effect_bomb"}},
    {"diagonal", {"effect_diagonal_cross"}},
    {"super", {"effect_super"}},
    {"iceCream", {"effect_ice_cream"}},
    {"square", {"effect_square"}},
    {"swipe", {"effect_swipe"}},
    {"key", {"effect_key"}},
    {"energy", {"effect_energy"}},
    {"climb", {"effect_climb"}},
};

const GoalNames subTypesByType[] = {
    {"cell_color", {"colorCell1", "colorCell2"}},
    {"bonus", {"line"}},
    {"bonus_bonus",
     {"lineLine", "lineSquare", "lineBomb", "lineSuper", "bombSquare", "bombBomb", "bombSuper", "squareSquare",
      "squareSuper", "superSuper"}},
    {"milk", {"effect_milk_2", "effect_milk_3"}},
    {"blocker", {"destroyNet", "destroyAmber", "destroySand"}},
    {"motion_stone", {"effect_motion_1", "effect_motion_2", "effect_motion_3", "effect_motion_4", "effect_motion_5"}},
};

const GoalNames stonesByType[] = {
    {"rune", {"rune_claw", "rune_ball", "rune_paw", "rune_eye"}},
    {"stone",
     {"red", "orange", "yellow", "green", "blue", "purple", "pink", "plate", "gnome", "swirl", "lock", "horn", "craft",
      "inkwell", "motion", "ghost", "wolf"}},
};

constexpr std::string_view simpleTypes[] = {"ice",   "puddle", "fish",        "mark",         "column",
                                            "water", "poster", "ink_element", "flower_levels"};

// The result points into a static table, so it stays valid; null means that no row lists the name.
const GoalNames* findGoalName(std::span<const GoalNames> table, std::string_view name) {
    const auto found =
        std::ranges::find_if(table, [&](const GoalNames& row) { return std::ranges::count(row.names, name) > 0; });
    return found == table.end() ? nullptr : &*found;
}

Value effectSettings(std::string_view id) {
    return Value::map({{"id", id}});
}

/// The settings of the level goal with this name; null for an unknown name.
Value settingsForGoalName(std::string_view name) {
    if (const GoalNames* row = findGoalName(effectsBySubType, name)) {
        return Value::map(
            {{"type", "bonus"}, {"subType", row->value}, {"effects", Value::list({effectSettings(name)})}});
    }
    if (const GoalNames* row = findGoalName(subTypesByType, name)) {
        return Value::map({{"type", row->value}, {"subType", name}});
    }
    if (const GoalNames* row = findGoalName(stonesByType, name)) {
        return Value::map({{"type", row->value}, {"stone", name}});
    }
    return std::ranges::count(simpleTypes, name) > 0 ? Value::map({{"type", name}}) : Value();
}

}  // namespace

Ref<match3::LevelRequirement> M3EventsHelper::getLevelRequirementByGoalName(std::string_view goalName, int count,
                                                                            bool dontLogError) {
    // A name with this prefix gets the same settings as the bare one: "generate_effect_bomb" is
    // looked up as "effect_bomb".
    if (constexpr std::string_view prefix = "generate_"; goalName.starts_with(prefix)) {
        goalName.remove_prefix(prefix.size());
    }
    Value settings = settingsForGoalName(goalName);
    if (settings.isNull()) {
        if (!dontLogError) {
            Cc::error(fmt::format("M3EventsHelper :: cant translate Goal's name '{}' into a LevelRequirement object",
                                  goalName));
        }
        // The count and damage are still set below, so the caller gets an object for an unknown
        // name too.
        settings.set("type", "empty");
    }
    settings.set("count", count);
    settings.set("damage", 1);
    // Four names lead to this subtype: "line" brings no effects, and the three from the effects
    // table bring just their own id. All of them end up with both directions.
    if (settings["subType"] == "line") {
        settings.set("effects", Value::list({effectSettings("effect_vertical"), effectSettings("effect_horizontal")}));
    }
    // Tested in different fields, because "water" is a type of its own while "destroySand" is a
    // subtype of "blocker".
    if (settings["type"] == "water" || settings["subType"] == "destroySand") {
        settings.set("allOnTheField", true);
    }
    return std::make_shared<match3::LevelRequirement>(settings);
}

}  // namespace game::player
