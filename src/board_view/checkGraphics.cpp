#include "board_view/checkGraphics.h"

#include "board_view/gfx/MultilevelLook.h"
#include "board_view/graphics/StoneAssets.h"
#include "match3/board/StoneEffect.h"
#include "match3/board/StoneType.h"

namespace game::board_view {

using match3::StoneEffect;
using match3::StoneType;

namespace {

void checkStones(const ArmaturePool& pool) {
    for (const StoneType* const color : StoneType::regularsTypes()) {
        for (const StoneEffect* const effect :
             {StoneEffect::NONE, StoneEffect::VERTICAL, StoneEffect::HORIZONTAL, StoneEffect::BOMB, StoneEffect::SQUARE,
              StoneEffect::DIAGONAL, StoneEffect::KEY, StoneEffect::ENERGY, StoneEffect::CLIMB}) {
            const std::string id = StoneAssets::getName(color, effect, 1);
            pool.config(id);
            pool.config(id + "_create");
        }
        pool.config(StoneAssets::getName(color, StoneEffect::BIG_BOMB, 1));
        pool.config(StoneAssets::getName(color, StoneEffect::SQUARE, 1) + "_container");
    }
    for (const MultilevelLook& look : MultilevelLook::all()) {
        pool.config(look.figure);
    }
    for (const std::string_view id : {"super", "super_create", "ice_cream", "swipe", "mark", "sandLvl", "netLvl",
                                      "iceCubeLvl", "inkElementLvl", "inkElementMark", "inkElementCraft"}) {
        pool.config(id);
    }
}

void checkEffects(const ArmaturePool& pool) {
    for (const StoneType* const color : StoneType::regularsTypes()) {
        for (const std::string_view id : {"jewelExplosion", "lineExplosion", "bombExplosion", "superBombExplosion",
                                          "SuperGemDestroy", "stoneSuperFlash", "boosterLollipop"}) {
            pool.config(StoneAssets::color(id, color));
        }
    }
    for (const std::string_view id : {"superGemExplosion",
                                      "doubleSuperGemExplosion",
                                      "superstonesEffect",
                                      "ruporWave",
                                      "boosterExcaliburAnimation",
                                      "iceCreamStoneRoll",
                                      "iceCreamStoneRollScale",
                                      "iceCreamStoneRollSmall",
                                      "iceExplosion",
                                      "puddle_1",
                                      "puddle_2",
                                      "puddleDestroy_1",
                                      "inkCreate",
                                      "inkDestroy",
                                      "inkSpot",
                                      "rune_anim",
                                      "stoneSelection",
                                      "boosterAim",
                                      "star",
                                      "AnimComplement",
                                      "iceCreamStoneGather",
                                      "iceCreamStoneDouble",
                                      "BoosterLollipopAnimation",
                                      "flightGlow",
                                      "flightTrail"}) {
        pool.config(id);
    }
}

}  // namespace

void checkGraphics(const ArmaturePool& pool) {
    checkStones(pool);
    checkEffects(pool);
}

}  // namespace game::board_view
