/*
 * Holds the single table of start effects and binds each public constant to its entry. Code
 * elsewhere gets at the entries through these constants, so two effects are the same exactly when
 * their pointers are equal.
 */
#include "match3/board/StartEffect.h"

namespace game::match3 {

namespace {

// The constants below refer to these entries by position. A new entry belongs at the end; one put
// in the middle would shift the later ones, and their constants would silently point to the wrong
// effect.
constexpr StartEffect EFFECTS[] = {
    {"CROSS_CHILD"},
    {"SUPER_CHILD"},
    {"SQUARE_BONUS_CHILD"},
    {"SQUARE_BONUS_CHILD_PERK"},
    {"SQUARE_SQUARE_CHILD"},
    {"SQUARE_SQUARE_CHILD_PERK"},
    {"SQUARE_CHILD"},
    {"PAW_CHILD"},
    {"HORN_CHILD"},
    {"WOLF_CHILD"},
    {"KEY_CHILD"},
    {"ENERGY_CHILD"},
    {"EXCALIBUR"},
    {"LOLLIPOP"},
    {"LOLLIPOP_SUPER"},
    {"LOLLIPOP_ICE_CREAM", true},
    {"SQUARE_START_BOOSTER"},
    {"SPAWN_START_BOOSTER"},
    {"WAND"},
};

}  // namespace

// The address is known at compile time, and constinit enforces that, so static objects in other
// source files can use these constants while they are being initialized.
constinit const StartEffect* const StartEffect::CROSS_CHILD = &EFFECTS[0];
constinit const StartEffect* const StartEffect::SUPER_CHILD = &EFFECTS[1];
constinit const StartEffect* const StartEffect::SQUARE_BONUS_CHILD = &EFFECTS[2];
constinit const StartEffect* const StartEffect::SQUARE_BONUS_CHILD_PERK = &EFFECTS[3];
constinit const StartEffect* const StartEffect::SQUARE_SQUARE_CHILD = &EFFECTS[4];
constinit const StartEffect* const StartEffect::SQUARE_SQUARE_CHILD_PERK = &EFFECTS[5];
constinit const StartEffect* const StartEffect::SQUARE_CHILD = &EFFECTS[6];
constinit const StartEffect* const StartEffect::PAW_CHILD = &EFFECTS[7];
constinit const StartEffect* const StartEffect::HORN_CHILD = &EFFECTS[8];
constinit const StartEffect* const StartEffect::WOLF_CHILD = &EFFECTS[9];
constinit const StartEffect* const StartEffect::KEY_CHILD = &EFFECTS[10];
constinit const StartEffect* const StartEffect::ENERGY_CHILD = &EFFECTS[11];
constinit const StartEffect* const StartEffect::EXCALIBUR = &EFFECTS[12];
constinit const StartEffect* const StartEffect::LOLLIPOP = &EFFECTS[13];
constinit const StartEffect* const StartEffect::LOLLIPOP_SUPER = &EFFECTS[14];
// Index 15 is the one entry that sets lockFall.
constinit const StartEffect* const StartEffect::LOLLIPOP_ICE_CREAM = &EFFECTS[15];
constinit const StartEffect* const StartEffect::SQUARE_START_BOOSTER = &EFFECTS[16];
constinit const StartEffect* const StartEffect::SPAWN_START_BOOSTER = &EFFECTS[17];
constinit const StartEffect* const StartEffect::WAND = &EFFECTS[18];

}  // namespace game::match3
