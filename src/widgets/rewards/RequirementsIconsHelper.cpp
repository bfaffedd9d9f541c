/*
 * Finds the picture of a level goal or a quest by looking up a text key in a fixed table. A goal
 * goes through getNameFromRequirement(), which joins its type and its stone or subtype with
 * getName(), and the result goes to getIconByName(). A quest's name is looked up as it stands, so
 * both kinds of key share one table. What the table doesn't hold gets DEFAULT_ICON, so a lookup
 * gives a picture name in either case.
 */
#include "widgets/rewards/RequirementsIconsHelper.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/goals/LevelRequirement.h"

namespace game::widgets {

namespace {

// One row of the table. Both members point to string literals, so the table is a compile-time
// constant and its rows can be handed out without a thought for their lifetime. Different keys may
// share a picture, as "milk_effect_milk_2" and "MilkQuest" do.
struct GoalIcon {
    std::string_view key;
    const char* icon;
};

/// The pictures are stills of the board's own art; see goals.stills in the library uiAtlas.
constexpr GoalIcon GOAL_ICONS[] = {
    {"ice_", "requirementIconIce"},
    {"poster_", "requirementIconPoster"},
    {"mark_", "requirementIconMark"},
    {"water_", "requirementIconWater"},
    {"fish_", "requirementIconFish"},
    {"boss_fight_", "ClapsIcon"},
    {"boss_ai_", "ReqBossClass"},
    {"puddle_", "requirementIconPuddle"},
    {"flower_levels_", "requirementIconFlower"},
    {"ink_element_", "requirementIconInkElement"},
    {"column_", "requirementIconColumn"},
    {"cell_color_colorCell1", "requirementIconColorCell1"},
    {"cell_color_colorCell2", "requirementIconColorCell2"},
    {"rune_rune_ball", "requirementIconRuneBall"},
    {"rune_rune_claw", "requirementIconRuneClaw"},
    {"rune_rune_paw", "requirementIconRunePaw"},
    {"rune_rune_eye", "requirementIconRuneEye"},
    {"stone_red", "requirementIconRed"},
    {"stone_blue", "requirementIconBue"},
    {"stone_green", "requirementIconGreen"},
    {"stone_yellow", "requirementIconYellow"},
    {"stone_orange", "requirementIconOrange"},
    {"stone_purple", "requirementIconPurple"},
    {"stone_pink", "requirementIconPink"},
    {"stone_plate", "requirementIconPlate"},
    {"stone_gnome", "requirementIconStone"},
    {"stone_swirl", "requirementIconSwirl"},
    {"stone_lock", "requirementIconLock"},
    {"stone_glass", "requirementIconGlass"},
    {"stone_horn", "requirementIconHorn"},
    {"stone_motion", "requirementIconMotion"},
    {"stone_craft", "requirementIconCraft"},
    {"stone_blocker_moved", "ReqStoneBockerMovedClass"},
    {"stone_inkwell", "requirementIconInkWell"},
    {"stone_ghost", "requirementIconGhost"},
    {"stone_wolf", "requirementIconWolf"},
    {"bonus_line", "requirementIconAnyLine"},
    {"bonus_bomb", "requirementIconAnyBomb"},
    {"bonus_super", "requirementIconSuper"},
    {"bonus_square", "requirementIconAnySquare"},
    {"bonus_climb", "requirementIconClimb"},
    {"bonus_swipe", "requirementIconSwipe"},
    {"bonus_key", "requirementIconKey"},
    {"bonus_energy", "requirementIconEnergy"},
    {"bonus_diagonal", "requirementIconCross"},
    {"bonus_iceCream", "requirementIconIcecream"},
    {"bonus_bonus_lineLine", "requirementIconLineLine"},
    {"bonus_bonus_lineSquare", "requirementIconSquareLine"},
    {"bonus_bonus_lineBomb", "requirementIconLineBomb"},
    {"bonus_bonus_lineSuper", "requirementIconLineSuper"},
    {"bonus_bonus_bombSquare", "requirementIconSquareBomb"},
    {"bonus_bonus_bombBomb", "requirementIconBombBomb"},
    {"bonus_bonus_bombSuper", "requirementIconBombSuper"},
    {"bonus_bonus_squareSquare", "requirementIconSquareSquare"},
    {"bonus_bonus_squareSuper", "requirementIconSquareSuper"},
    {"bonus_bonus_superSuper", "requirementIconSuperSuper"},
    {"milk_effect_milk_2", "requirementIconMilk2"},
    {"milk_effect_milk_3", "requirementIconMilk3"},
    {"blocker_destroyNet", "requirementIconNet"},
    {"blocker_destroyAmber", "requirementIconAmber"},
    {"blocker_destroySand", "requirementIconSand"},
    {"motion_stone_effect_motion_1", "requirementIconMotion_1"},
    {"motion_stone_effect_motion_2", "requirementIconMotion_2"},
    {"motion_stone_effect_motion_3", "requirementIconMotion_3"},
    {"motion_stone_effect_motion_4", "requirementIconMotion_4"},
    {"motion_stone_effect_motion_5", "requirementIconMotion_5"},
    {"BlueQuest", "requirementIconBue"},
    {"OrangeQuest", "requirementIconOrange"},
    {"YellowQuest", "requirementIconYellow"},
    {"PurpleQuest", "requirementIconPurple"},
    {"GreenQuest", "requirementIconGreen"},
    {"RedQuest", "requirementIconRed"},
    {"StonesQuest", "IconQuestStones"},
    {"SquareQuest", "requirementIconAnySquare"},
    {"BombQuest", "requirementIconAnyBomb"},
    {"SuperQuest", "requirementIconSuper"},
    {"LineQuest", "requirementIconAnyLine"},
    {"MilkQuest", "requirementIconMilk2"},
    {"IceQuest", "requirementIconIce"},
    {"RuneQuest", "IconQuestRune"},
    {"MarchQuest", "IconQuestMatchThree"},
    {"BonusBonusQuest", "requirementIconLineBomb"},
    {"LineBombQuest", "requirementIconLineBomb"},
    {"LevelQuest", "IconQuestLevelMark"},
    {"RequestLiveQuest", "IconQuestLifes"},
    {"PostWinQuest", "IconQuestShare"},
    {"InviteQuest", "IconQuestInvite"},
    {"SendLiveQuest", "IconQuestLifes"},
};

}  // namespace

// Compares whole keys, not beginnings: "ice_" is found, but "ice" and "ice_1" are not and give the
// star. A new goal therefore needs a row with exactly the key that getName() builds for it,
// including the underscore at the end when it has neither stone nor subtype.
std::string RequirementsIconsHelper::getIconByName(std::string_view key) {
    // A linear search, so the rows need no order; if a key stood there twice, the first row would
    // count.
    const auto found = std::ranges::find(GOAL_ICONS, key, &GoalIcon::key);
    return found == std::end(GOAL_ICONS) ? DEFAULT_ICON : found->icon;
}

std::string RequirementsIconsHelper::getNameFromRequirement(const match3::LevelRequirement& goal) {
    // The stone takes precedence over the subtype, and a goal without either gets an empty second
    // part. Type "stone" with stone "red" gives "stone_red" and so "requirementIconRed"; type
    // "ice" alone gives "ice_" and so "requirementIconIce".
    return getName(goal.getType(), goal.getStone().value_or(goal.getSubType().value_or("")));
}

std::string RequirementsIconsHelper::getName(std::string_view type, std::string_view name) {
    // The underscore is written even before an empty name, which the table's keys such as "water_"
    // rely on. A name may hold underscores itself: "bonus" and "bonus_lineLine" give
    // "bonus_bonus_lineLine".
    return fmt::format("{}_{}", type, name);
}

}  // namespace game::widgets
