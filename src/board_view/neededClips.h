// The clips that the board's code asks for by a fixed name; checkGraphics() makes sure that the art has them.
//
// Add new lines rather than change old ones: Git merges this file by keeping the lines of both sides (.gitattributes).
#pragma once

#include <string_view>

namespace game::board_view {

// clang-format off
inline constexpr std::string_view NEEDED_CLIPS[] = {
    // Stones and their covers
    "super", "super_create", "ice_cream", "swipe", "wolf", "motion_1", "mark",
    "sandLvl", "netLvl", "iceCubeLvl", "inkElementLvl", "inkElementMark", "inkElementCraft",
    "stoneSelection", "boosterAim", "SwapSelected", "ShuffleTopAnimation", "ShuffleBottomAnimation",
    "ghostItem", "BoosterPawAnimation",
    "BoosterWand", "BoostersStart", "effectStoneBlink",
    "chest", "markInChest", "ice_cream_chest", "colorCell1Accruals", "colorCell2Accruals", "wolf_eat_stone",
    "rune_ball", "rune_claw", "rune_eye", "rune_paw", "climb_out_idle", "climb_out_destroy",
    "flower_effect_flower_1", "flower_effect_flower_2", "flower_effect_flower_3", "random_type_color_flower",
    "ice_cream_create", "swipe_create", "effectMagicIdle", "swipe_effect_selection", "swipe_effect_swipe_line",
    // Cells
    "puddle_1", "puddle_2", "puddle_3", "colorCell1", "colorCell2", "mirrorCell", "platformBack", "iceCreamTip",
    "semicircleDropBody", "semicircleDropArrow", "squareDropBody", "squareDropArrow", "dropStones",
    // Effects on cells
    "iceExplosion", "puddleDestroy_1", "colorCellExplosion1", "colorCellExplosion2", "rune_anim",
    "inkCreate", "inkDestroy", "inkSpot",
    "inkElementCreateLvl1", "inkElementCreateLvl2", "inkElementMarkCreate", "inkElementCraftCreate",
    // Roads, ground that moves, walls and teleports
    "motion", "motion_2", "motion_3", "motion_4", "motion_5", "motion_finish", "motion_portal_out", "motion_portal_in_lvl_0",
    "motion_portal_in_lvl_1", "motion_portal_in_destroy_lvl_0", "motion_portal_in_destroy_lvl_1",
    "conveyor_HORIZONTAL", "conveyor_VERTICAL", "conveyor_WAVE_MOVE", "platform_btn", "platform_lever",
    "SwapblockStatic", "SwapblockDynamic", "SwapblockCover1", "SwapblockCover2",
    "teleportDownBack", "teleportDownFront", "teleportUpBack", "teleportUpFront",
    // Explosions
    "superGemExplosion", "doubleSuperGemExplosion", "superstonesEffect", "ruporWave", "rocketExplosion",
    "BoosterExcalibur", "boosterExcaliburAnimation",
    "iceCreamStoneRoll", "iceCreamStoneRollScale", "iceCreamStoneRollSmall", "iceCreamStoneGather",
    "iceCreamStoneDouble", "BoosterLollipopAnimation", "flightGlow", "flightTrail",
    "stoneSuperLeaf",
    // What leaves the board
    "star", "AnimComplement", "posterCollect", "posterCollectRotated",
    "gnome_fly", "wolf_fly", "waterIdleLvl2", "FishEffect", "puddle", "ice_1",
    "boss_effect", "combo_balls", "flower_effect_chest", "swirl2",
    // Hints
    "HelperHand", "gravityTip",
};

/// Each of these exists once for every colour.
inline constexpr std::string_view NEEDED_COLORED_CLIPS[] = {
    "jewelExplosion", "lineExplosion", "bombExplosion", "superBombExplosion", "SuperGemDestroy", "stoneSuperFlash",
    "boosterLollipop", "rocket_fly",
};
// clang-format on

}  // namespace game::board_view
