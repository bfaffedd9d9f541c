/*
 * Describes the pieces that take several hits as rows of one table, and turns their name patterns
 * into animation names. of() finds the row for a stone type, and withLevel() puts a level into one
 * of its patterns. The table is built once and lives until the program ends, so views can keep a
 * reference to their row.
 */
#include "board_view/gfx/MultilevelLook.h"

#include <algorithm>

#include "match3/board/StoneType.h"

namespace game::board_view {

using match3::StoneType;
using enum StoneSubLayer;

// Rows that end early take the defaults of the struct: Bottom layer, no movement, updateByLevel
// on, and a wait for the whole hit animation. PLATE therefore waits for 0.9 of its animation,
// while GLASS waits a fixed 0.55 seconds.
std::span<const MultilevelLook> MultilevelLook::all() {
    // clang-format off
    static const MultilevelLook LOOKS[] = {
        // kind                    figure       level                hit                       layer   moves  byLevel
        {StoneType::EMPTY_NET,     "netLvl",    "netLvl#",           "",                       Middle, false, false},
        {StoneType::FISH,          "fish",      "iceCubeFishLvl#",   "iceCubeDestroyFishLvl#"},
        {StoneType::CRAFT,         "craft",     "craftLvl#",         "craftDestroyLvl#"},
        {StoneType::BLOCKER_MOVED, "barrel",    "barrelLvl#",        "barrelDestroyLvl#"},
        {StoneType::GLASS,         "glass",     "glassLvl#",         "glassDestroyLvl#",       Bottom, false, true, 1, 0.55F},
        {StoneType::PLATE,         "plate",     "plateLvl#",         "plateDestroyLvl#",       Bottom, false, true, 0.9F},
        {StoneType::GNOME,         "gnome",     "lvl#",              "destroyLvl#",            Bottom, false, true, 0.9F},
        {StoneType::HORN,          "horn",      "ruporLvl#",         "ruporLvl#Destroy"},
        {StoneType::LOCK,          "lock",      "stoneMaskIdle",     "stoneMaskDestroy",       Bottom, false, false},
        {StoneType::INKWELL,       "inkwell",   "inkwellLvl#",       "inkwellDestroyLvl#",     Middle, true},
        {StoneType::MILK,          "milk",      "MagicBallIdleLvl#", "MagicBallDestroyLvl#",   Middle, true},
        {StoneType::SWIRL,         "swirl",     "swirlLvl#",         "swirlDestroyLvl#",       Middle, true,  false},
        {StoneType::WATER,         "water",     "waterIdleLvl#",     "waterDestroyLvl#",       Middle, true},
    };
    // clang-format on
    return LOOKS;
}

const MultilevelLook* MultilevelLook::of(const StoneType* type) {
    const auto found = std::ranges::find(all(), type, &MultilevelLook::type);
    // Both calls of all() give a span over the same static array, so the two iterators can be
    // compared.
    return found == all().end() ? nullptr : &*found;
}

std::string MultilevelLook::withLevel(std::string_view name, int level) {
    static constexpr std::pair<std::string_view, std::string_view> OWN_NAMES[] = {
        {"waterIdleLvl1", "waterIdle"},     {"waterDestroyLvl1", "waterDestroy"}, {"iceCubeFishLvl3", "iceCubeLvl3"},
        {"iceCubeFishLvl4", "iceCubeLvl4"}, {"iceCubeFishLvl5", "iceCubeLvl5"},   {"iceCubeFishLvl6", "iceCubeLvl6"},
    };
    std::string result(name);
    if (const size_t place = result.find('#'); place != std::string::npos) {
        // Only the first "#" is replaced. Levels below 1 count as 1, so "glassDestroyLvl#" at
        // level 0 gives "glassDestroyLvl1".
        result.replace(place, 1, std::to_string(std::max(level, 1)));
    }
    // The exceptions are matched after the level is in place: "iceCubeFishLvl#" at level 3 turns
    // into "iceCubeFishLvl3" and then "iceCubeLvl3", while level 2 keeps "iceCubeFishLvl2".
    for (const auto& [regular, own] : OWN_NAMES) {
        if (result == regular) {
            return std::string(own);
        }
    }
    return result;
}

}  // namespace game::board_view
