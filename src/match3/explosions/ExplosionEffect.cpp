/*
 * Defines the table of explosion kinds and the named pointers into it. Other code holds these
 * pointers and tells kinds apart by address, while the flags and delay in a row say how the kind
 * behaves. The table is constant and lives as long as the program, so the pointers never dangle
 * and nobody frees them.
 */
#include "match3/explosions/ExplosionEffect.h"

namespace game::match3 {

namespace {

// The pointers below refer to rows by index, so a new kind belongs at the end. A row inserted in
// the middle shifts all later ones, and each pointer after it would silently name its neighbour's
// kind. Fields left out keep the defaults of the class, false or 0, and those given must follow
// the order in which the class declares them.
constexpr ExplosionEffect KINDS[] = {
    {.name = "INVISIBLE"},
    {.name = "NONE", .aGroup = true, .cGroup = true},
    {.name = "NONE_OUT_CELL", .witoutCell = true},
    {.name = "NONE_OUT_CELL_INVISIBLE", .witoutCell = true},
    {.name = "BARRIER", .delay = 0.12f},
    {.name = "VERTICAL", .usesCellDelay = true},
    {.name = "HORIZONTAL", .usesCellDelay = true},
    {.name = "BOMB", .usesCellDelay = true},
    {.name = "BIG_BOMB", .usesCellDelay = true},
    {.name = "CROSS", .usesCellDelay = true},
    {.name = "CROSS_DIAGONAL", .usesCellDelay = true},
    {.name = "DIAGONAL"},
    {.name = "BIG_CROSS", .usesCellDelay = true},
    {.name = "SUPER", .waitForExplosion = true, .aGroup = true},
    {.name = "SUPER_SUPER", .waitForExplosion = true, .centered = true},
    {.name = "SUPER_LINE", .waitForExplosion = true, .centered = true, .changeEffects = true},
    {.name = "SUPER_DIAGONAL", .waitForExplosion = true, .centered = true, .changeEffects = true},
    {.name = "SUPER_SQUARE", .waitForExplosion = true, .centered = true, .changeEffects = true},
    {.name = "SUPER_BOMB", .waitForExplosion = true, .centered = true, .changeEffects = true},
    {.name = "ICE_CREAM_ROLL", .rolled = true},
    {.name = "ICE_CREAM_ROLL_BONUS", .rolled = true},
    {.name = "ICE_CREAM_SUPER", .centered = true, .lockFall = true, .witoutCell = true},
    {.name = "MARK"},
    {.name = "SQUARE", .aGroup = true, .centered = true},
    {.name = "PAW"},
    {.name = "milk", .delay = 0.12f},
    {.name = "RUNE", .waitForExplosion = true},
    {.name = "CHEST"},
    {.name = "SWIPE", .aGroup = true, .cGroup = true},
    {.name = "KEY", .aGroup = true, .cGroup = true},
    {.name = "GLASS"},
    {.name = "BOSS_AI_BONUS", .waitForExplosion = true, .witoutCell = true},
    {.name = "PERK_SQUARE_BONUS", .waitForExplosion = true, .witoutCell = true},
    {.name = "ENERGY", .aGroup = true, .cGroup = true},
    {.name = "COMBINE_TWEEN", .aGroup = true, .cGroup = true},
    {.name = "CLIMB_FLY"},
    {.name = "INKWELL"},
    {.name = "EXCALIBUR", .aGroup = true, .cGroup = true},
    {.name = "SPAWN_STONE"},
    {.name = "LOLLIPOP", .aGroup = true},
    {.name = "DESTROY_BONUSES"},
};

}  // namespace

// constinit makes the compiler set these pointers before any code runs, so static objects in other
// source files can use them whatever their order of initialization.
constinit const ExplosionEffect* const ExplosionEffect::INVISIBLE = &KINDS[0];
// The fallback: an Explosion made without a kind gets this one, and parentEffect() returns it for
// a root. Its flags still let it break neighbouring barriers of both groups.
constinit const ExplosionEffect* const ExplosionEffect::NONE = &KINDS[1];
constinit const ExplosionEffect* const ExplosionEffect::NONE_OUT_CELL = &KINDS[2];
// Has the same flags as NONE_OUT_CELL, so only the address or the name tells the two apart.
constinit const ExplosionEffect* const ExplosionEffect::NONE_OUT_CELL_INVISIBLE = &KINDS[3];
// One of two kinds with a delay of their own, 0.12 seconds; the other is MILK.
constinit const ExplosionEffect* const ExplosionEffect::BARRIER = &KINDS[4];
constinit const ExplosionEffect* const ExplosionEffect::VERTICAL = &KINDS[5];
constinit const ExplosionEffect* const ExplosionEffect::HORIZONTAL = &KINDS[6];
constinit const ExplosionEffect* const ExplosionEffect::BOMB = &KINDS[7];
constinit const ExplosionEffect* const ExplosionEffect::BIG_BOMB = &KINDS[8];
constinit const ExplosionEffect* const ExplosionEffect::CROSS = &KINDS[9];
constinit const ExplosionEffect* const ExplosionEffect::CROSS_DIAGONAL = &KINDS[10];
constinit const ExplosionEffect* const ExplosionEffect::DIAGONAL = &KINDS[11];
constinit const ExplosionEffect* const ExplosionEffect::BIG_CROSS = &KINDS[12];
constinit const ExplosionEffect* const ExplosionEffect::SUPER = &KINDS[13];
// Differs from the four kinds after it in that changeEffects stays false.
constinit const ExplosionEffect* const ExplosionEffect::SUPER_SUPER = &KINDS[14];
constinit const ExplosionEffect* const ExplosionEffect::SUPER_LINE = &KINDS[15];
constinit const ExplosionEffect* const ExplosionEffect::SUPER_DIAGONAL = &KINDS[16];
constinit const ExplosionEffect* const ExplosionEffect::SUPER_SQUARE = &KINDS[17];
constinit const ExplosionEffect* const ExplosionEffect::SUPER_BOMB = &KINDS[18];
constinit const ExplosionEffect* const ExplosionEffect::ICE_CREAM_ROLL = &KINDS[19];
constinit const ExplosionEffect* const ExplosionEffect::ICE_CREAM_ROLL_BONUS = &KINDS[20];
// The only kind with lockFall. Exploder reads that flag and holds falling stones until this
// explosion's subtree has ended.
constinit const ExplosionEffect* const ExplosionEffect::ICE_CREAM_SUPER = &KINDS[21];
constinit const ExplosionEffect* const ExplosionEffect::MARK = &KINDS[22];
constinit const ExplosionEffect* const ExplosionEffect::SQUARE = &KINDS[23];
constinit const ExplosionEffect* const ExplosionEffect::PAW = &KINDS[24];
// The name in this row is in lower case, unlike the constant, so a search by name must use "milk".
constinit const ExplosionEffect* const ExplosionEffect::MILK = &KINDS[25];
constinit const ExplosionEffect* const ExplosionEffect::RUNE = &KINDS[26];
constinit const ExplosionEffect* const ExplosionEffect::CHEST = &KINDS[27];
// Shares its flags with NONE, as do KEY, ENERGY, COMBINE_TWEEN and EXCALIBUR. They are still
// separate kinds, because comparison is by address.
constinit const ExplosionEffect* const ExplosionEffect::SWIPE = &KINDS[28];
constinit const ExplosionEffect* const ExplosionEffect::KEY = &KINDS[29];
constinit const ExplosionEffect* const ExplosionEffect::GLASS = &KINDS[30];
constinit const ExplosionEffect* const ExplosionEffect::BOSS_AI_BONUS = &KINDS[31];
constinit const ExplosionEffect* const ExplosionEffect::PERK_SQUARE_BONUS = &KINDS[32];
constinit const ExplosionEffect* const ExplosionEffect::ENERGY = &KINDS[33];
constinit const ExplosionEffect* const ExplosionEffect::COMBINE_TWEEN = &KINDS[34];
constinit const ExplosionEffect* const ExplosionEffect::CLIMB_FLY = &KINDS[35];
constinit const ExplosionEffect* const ExplosionEffect::INKWELL = &KINDS[36];
constinit const ExplosionEffect* const ExplosionEffect::EXCALIBUR = &KINDS[37];
constinit const ExplosionEffect* const ExplosionEffect::SPAWN_STONE = &KINDS[38];
// Like SUPER and SQUARE, it has aGroup without cGroup.
constinit const ExplosionEffect* const ExplosionEffect::LOLLIPOP = &KINDS[39];
// Index 40 is the last of the 41 rows; a kind appended to the table takes index 41.
constinit const ExplosionEffect* const ExplosionEffect::DESTROY_BONUSES = &KINDS[40];

}  // namespace game::match3
