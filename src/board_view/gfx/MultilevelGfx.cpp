/*
 * Shows a piece that takes several hits by turning a table row and a level into animation names.
 * lookOf() finds the row for a kind, and update() copies the stone's level and shows its picture.
 * explode() plays the hit for the level shown so far, then takes over the stone's level and
 * schedules updateCurrentFrame() to show what is left. These steps share _level, so update() has
 * to run before the first explode().
 */
#include "board_view/gfx/MultilevelGfx.h"

#include <fmt/format.h>

#include "match3/board/GameStone.h"
#include "platform/tween/Delayed.h"

namespace game::board_view {

using match3::StoneType;

namespace {

/// The next picture shows this much before the hit has been played, in seconds.
constexpr float EARLIER = 0.05F;

constexpr auto BOTTOM = StoneSubLayer::Bottom;

}  // namespace

const MultilevelGfx::Look* MultilevelGfx::lookOf(const StoneType* type) {
    static const Look LOOKS[] = {
        {StoneType::GLASS, "glass", "glassLvl#", "glassDestroyLvl#", false, BOTTOM},
        {StoneType::PLATE, "plate", "plateLvl#", "plateDestroyLvl#", false, BOTTOM},
        {StoneType::GNOME, "gnome", "lvl#", "destroyLvl#", false, BOTTOM},
        {StoneType::HORN, "horn", "ruporLvl#", "ruporLvl#Destroy", false, BOTTOM},
        {StoneType::LOCK, "lock", "stoneMaskIdle", "stoneMaskDestroy", false, BOTTOM},
        {StoneType::CRAFT, "craft", "craftLvl#", "craftDestroyLvl#", false, BOTTOM},
        {StoneType::BLOCKER_MOVED, "craft", "craftLvl#", "craftDestroyLvl#", false, BOTTOM},
        {StoneType::FISH, "fish", "iceCubeFishLvl#", "iceCubeDestroyFishLvl#", false, BOTTOM},
        {StoneType::EMPTY_NET, "netLvl", "netLvl#", ""},
        {StoneType::INKWELL, "inkwell", "inkwellLvl#", "inkwellDestroyLvl#", true},
        {StoneType::MILK, "milk", "MagicBallIdleLvl#", "MagicBallDestroyLvl#", true},
        {StoneType::SWIRL, "swirl", "swirlLvl#", "swirlDestroyLvl#", true},
        {StoneType::WATER, "water", "waterIdleLvl#", "waterDestroyLvl#", true},
        {StoneType::CHEST, "chest", "chestLvl#_1", "chestDestroyLvl#_1", false, StoneSubLayer::Top},
        {StoneType::GHOST, "ghostItem", "ghostIdle", "ghostDestroy", true, StoneSubLayer::Top},
    };
    const Look* const found = std::ranges::find(LOOKS, type, &Look::type);
    return found == std::end(LOOKS) ? nullptr : found;
}

// Compares the kind and not the figure, so a CRAFT view is refused for BLOCKER_MOVED although both
// rows use "craft".
bool MultilevelGfx::isCompatible(const match3::GameStone& stone) const {
    return stone.countsAs() == _look.type;
}

/// "#" gives way to the level. A few pictures have names of their own.
std::string MultilevelGfx::withLevel(std::string_view name) const {
    static const std::map<std::string, std::string, std::less<>> OWN_NAMES = {
        {"waterIdleLvl1", "waterIdle"},     {"waterDestroyLvl1", "waterDestroy"}, {"iceCubeFishLvl3", "iceCubeLvl3"},
        {"iceCubeFishLvl4", "iceCubeLvl4"}, {"iceCubeFishLvl5", "iceCubeLvl5"},   {"iceCubeFishLvl6", "iceCubeLvl6"},
    };
    std::string result(name);
    if (const size_t place = result.find('#'); place != std::string::npos) {
        // Level 0 is raised to 1, so "craftLvl#" becomes "craftLvl1" and never "craftLvl0". Names
        // without "#" stay the same at every level.
        result.replace(place, 1, std::to_string(std::max(_level, 1)));
    }
    const auto own = OWN_NAMES.find(result);
    return own == OWN_NAMES.end() ? result : own->second;
}

void MultilevelGfx::update(const match3::GameStone& stone) {
    _level = stone.getLevel();
    updateCurrentFrame();
}

void MultilevelGfx::updateCurrentFrame() {
    // At level 0 there is no picture to show, so whatever setGfx() set last stays.
    if (_level > 0) {
        setGfx(_look.figure, _look.isMoving, withLevel(_look.graphicsName));
    }
}

float MultilevelGfx::explode(const match3::GameStone& stone) {
    // EMPTY_NET has no hit animation. Its level and picture stay as they are until the next
    // update().
    if (_look.explodeName.empty()) {
        return 0;
    }
    // The name must be built before _level changes below. A view at level 3 whose stone is now at
    // 2 plays "craftDestroyLvl3" and afterwards shows "craftLvl2".
    setGfx(_look.figure, true, withLevel(_look.explodeName));
    const float duration = armature().armature().animation().lastAnimationState().realTotalTime() - EARLIER;
    _level = stone.getLevel();
    // After a quick second hit, the call left from the first would otherwise cut the new animation
    // short.
    tween::Delayed::killCallsTo(this, &MultilevelGfx::updateCurrentFrame);
    tween::Delayed::call(duration, this, &MultilevelGfx::updateCurrentFrame);
    return duration;
}

}  // namespace game::board_view
