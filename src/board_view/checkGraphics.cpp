#include "board_view/checkGraphics.h"

#include "board_view/gfx/MultilevelLook.h"
#include "board_view/graphics/StoneAssets.h"
#include "match3/board/StoneEffect.h"
#include "match3/board/StoneType.h"

namespace game::board_view {

using match3::StoneEffect;
using match3::StoneType;

namespace {

// clang-format off
constexpr std::string_view IDS[] = {
    // Stones and their covers
    "super", "super_create", "ice_cream", "swipe", "wolf", "motion_1", "mark",
    "sandLvl", "netLvl", "iceCubeLvl", "inkElementLvl", "inkElementMark", "inkElementCraft",
    "stoneSelection", "boosterAim", "ShuffleTopAnimation", "ShuffleBottomAnimation",
    // Cells
    "puddle_1", "puddle_2", "colorCell1", "colorCell2", "mirrorCell", "platformBack", "iceCreamTip",
    "semicircleDropBody", "semicircleDropArrow", "squareDropBody", "squareDropArrow", "dropStones",
    // What happens on them
    "iceExplosion", "puddleDestroy_1", "colorCellExplosion1", "colorCellExplosion2", "rune_anim",
    "inkCreate", "inkDestroy", "inkSpot",
    "inkElementCreateLvl1", "inkElementCreateLvl2", "inkElementMarkCreate", "inkElementCraftCreate",
    // Explosions
    "superGemExplosion", "doubleSuperGemExplosion", "superstonesEffect", "ruporWave", "rocketExplosion",
    "BoosterExcalibur", "boosterExcaliburAnimation",
    "iceCreamStoneRoll", "iceCreamStoneRollScale", "iceCreamStoneRollSmall", "iceCreamStoneGather",
    "iceCreamStoneDouble", "BoosterLollipopAnimation", "flightGlow", "flightTrail",
    // What leaves the board
    "star", "AnimComplement", "posterCollect", "posterCollectRotated",
    "gnome_fly", "wolf_fly", "FishEffect", "puddle", "ice_1",
    "boss_effect", "combo_balls", "flower_effect_chest", "swirl2",
};

/// Each is there once for every colour.
constexpr std::string_view COLORED_IDS[] = {
    "jewelExplosion", "lineExplosion", "bombExplosion", "superBombExplosion", "SuperGemDestroy", "stoneSuperFlash",
    "boosterLollipop", "rocket_fly",
};
// clang-format on

void addStonesOf(const StoneType* color, std::vector<std::string>& ids) {
    using E = StoneEffect;
    for (const StoneEffect* const effect :
         {E::NONE, E::VERTICAL, E::HORIZONTAL, E::BOMB, E::SQUARE, E::DIAGONAL, E::KEY, E::ENERGY, E::CLIMB}) {
        const std::string id = StoneAssets::getName(color, effect, 1);
        ids.insert(ids.end(), {id, id + "_create"});
    }
    ids.push_back(StoneAssets::getName(color, E::BIG_BOMB, 1));
    const std::string square = StoneAssets::getName(color, E::SQUARE, 1);
    ids.insert(ids.end(), {square + "_active", square + "_container"});
}

}  // namespace

std::vector<std::string> neededGraphics() {
    std::vector<std::string> ids;
    for (const StoneType* const color : StoneType::regularsTypes()) {
        addStonesOf(color, ids);
        for (const std::string_view id : COLORED_IDS) {
            ids.push_back(StoneAssets::color(id, color));
        }
    }
    for (const MultilevelLook& look : MultilevelLook::all()) {
        ids.emplace_back(look.figure);
    }
    ids.insert(ids.end(), std::begin(IDS), std::end(IDS));
    return ids;
}

void checkGraphics(const ArmaturePool& pool) {
    for (const std::string& id : neededGraphics()) {
        pool.config(id);
    }
}

}  // namespace game::board_view
