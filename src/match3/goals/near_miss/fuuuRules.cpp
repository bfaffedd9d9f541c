// When each kind of goal counts as nearly reached.
#include <algorithm>
#include <iterator>
#include <numeric>

#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/Poster.h"
#include "match3/generation/blockerSelectors.h"
#include "match3/generation/mechanicSelectors.h"
#include "match3/generation/stoneSelectors.h"
#include "match3/goals/RequirementChecker.h"
#include "match3/goals/RequirementCheckers.h"
#include "match3/goals/near_miss/FuuuCheck.h"
#include "match3/mechanics/poster/PosterController.h"
#include "platform/base/Numbers.h"

namespace game::match3 {

namespace {

using namespace selectors;
using Check = FuuuRule::Check;
using Goal = FuuuRule::Goal;

int counted(Check check, std::string_view key) {
    return check.field->getCounter()->getValue(key);
}

int missing(Goal goal, int reached) {
    return toInt(static_cast<double>(goal.getCount()) - reached);
}

// Functions that tell how much of one goal is left.

int leftBySubType(Check check, Goal goal) {
    return missing(goal, counted(check, goal.getSubType().value_or("")));
}

/// For goals whose counter has another name than the goal's subtype.
int leftByChecker(Check check, Goal goal) {
    return missing(goal, check.checkers->count(goal, *check.field->getCounter()));
}

/// For pieces that spread: how many are left on the board, which must be cleared of them.
int leftOnBoard(Check check, Goal goal) {
    return counted(check,
                   goal.getType() == "water" || goal.getType() == "ink_element" ? goal.getType() : "destroySand");
}

/// The boss's remaining health in percent.
int bossHealthLeft(Check check, Goal goal) {
    return goal.getCount() > 0 ? 100 - toInt(100.0 * counted(check, "boss_fight") / goal.getCount()) : 0;
}

// Functions that measure the board for the check of a rule's range.

int levelOf(const GameCell&, const GameStone& stone) {
    return stone.level();
}

template <int StoneBlockers::* layers>
int coverOf(const GameCell&, const GameStone& stone) {
    return stone.*layers;
}

template <int CellState::* layers>
int groundOf(const GameCell& cell, const GameStone&) {
    return cell.*layers;
}

/// The sum of the layers that must still be destroyed. It counts as many pieces as the goals still need, at least one,
/// and those with the fewest layers first.
template <auto selector, auto layersOf = levelOf>
int getCountByLevel(Check check) {
    std::vector<int> layers;
    for (const GameStone* stone : check.field->fieldTable()->selectStones(selector)) {
        layers.push_back(layersOf(*check.field->getCell(stone->posX(), stone->posY()), *stone));
    }
    std::ranges::sort(layers);
    layers.resize(std::min(layers.size(), static_cast<size_t>(std::max(check.countByRequirements(), 1))));
    return toInt(std::accumulate(layers.begin(), layers.end(), 0.0));
}

int inkLayers(Check check) {
    return toInt(static_cast<double>(getCountByLevel<INK_ELEMENT_STONES, coverOf<&GameStone::inkElementLevel>>(check)) +
                 getCountByLevel<INK, groundOf<&GameCell::inkLevel>>(check));
}

int iceOverPosters(Check check) {
    double layers = 0;
    for (const Poster* poster : check.posterController->allPosters()) {
        for (const auto& [cell, isCovered] : poster->cells()) {
            layers += isCovered ? cell->iceLevel : 0;
        }
    }
    return toInt(layers);
}

/// The stones under the runes that the goals ask for. With too few runes on the board, there is no chance.
int stonesUnderRunes(Check check) {
    constexpr int HOPELESS = 999;
    const FieldTable& table = *check.field->fieldTable();
    const std::vector<GameStone*> runes = table.selectStones(RUNE);
    int stones = 0;
    for (const GameStone* rune : runes) {
        if (std::ranges::any_of(check.requirements, [&](const LevelRequirement* goal) {
                return goal->getStone() == rune->ownKind()->name;
            })) {
            const Area below{rune->posX(), rune->posY() + 1, rune->posX() + 1, table.height()};
            stones += static_cast<int>(table.selectStones(ALL, SelectType::ALL_FIELD, &below).size());
        }
    }
    return std::ssize(runes) < check.countByRequirements() ? HOPELESS : stones;
}

// Rules that decide by themselves whether a goal was nearly reached.

bool isBossNearlyBeaten(Check check) {
    constexpr double NEARLY = 0.85;
    const int damage = counted(check, "boss_fight");
    const int health = check.requirements.front()->getCount();
    return damage < health && static_cast<double>(damage) / health >= NEARLY;
}

/// The goals that lack only one pair, with a bonus for that pair in sight.
std::vector<const LevelRequirement*> onePairShort(Check check) {
    const std::vector<GameStone*> bonuses = check.field->fieldTable()->selectStones(BONUS, SelectType::ACTIVE_FIELD);
    std::vector<const LevelRequirement*> goals;
    std::ranges::copy_if(check.requirements, std::back_inserter(goals), [&](const LevelRequirement* goal) {
        const StoneEffectSet wanted = bonusPairEffects(goal->getSubType().value_or(""));
        return check.getCountType(*goal) == 1 &&
               std::ranges::any_of(bonuses, [&](const GameStone* stone) { return wanted.contains(stone->effect()); });
    });
    return goals;
}

bool isOnePairShort(Check check) {
    return onePairShort(check).size() == 1;
}

// Functions that make a single entry for all goals of a check.

FuuuLeftData pairLeft(Check check) {
    const std::vector<const LevelRequirement*> goals = onePairShort(check);
    return goals.size() == 1 ? FuuuLeftData(*goals.front(), check.countByRequirements()) : FuuuRule::mostLeft(check);
}

/// The entry is named after the first goal that lacks one piece, or else after the last goal.
FuuuLeftData oneLeft(Check check) {
    const auto goal = std::find_if(check.requirements.begin(), check.requirements.end() - 1,
                                   [&](const LevelRequirement* each) { return check.getCountType(*each) == 1; });
    return {**goal, check.countByRequirements()};
}

template <auto selector>
FuuuLeftData stonesLeft(Check check) {
    return {*check.requirements.front(), static_cast<int>(check.field->fieldTable()->selectStones(selector).size())};
}

FuuuLeftData postersLeft(Check check) {
    return {*check.requirements.front(), check.posterController->getCountDirtyPosters()};
}

constexpr bool MERGED = true;
constexpr bool OWN = false;
constexpr auto leftByStone = FuuuRule::leftByStone;
constexpr auto allLeft = FuuuRule::allLeft;
constexpr auto isInRange = FuuuRule::isInRange;

// clang-format off
constexpr FuuuRule FUUU_RULES[] = {
    // type         stone or subtype  placement  range  what is left    measure, answer, entry for all
    {"stone",         "craft",         MERGED, 0, 3},
    {"stone",         "blocker_moved", MERGED, 0, 9},
    {"stone",         "plate",         OWN,    0, 5,  leftByStone,   getCountByLevel<PLATE>},
    {"stone",         "gnome",         OWN,    1, 3,  leftByStone,   getCountByLevel<GNOME>},
    {"stone",         "lock",          MERGED, 0, 3},
    {"stone",         "horn",          OWN,    0, 3,  leftByStone,   getCountByLevel<HORN_STONES>},
    {"stone",         "swirl",         MERGED, 0, 3},
    {"stone",         "inkwell",       OWN,    0, 3,  leftByStone,   getCountByLevel<INKWELL>},
    {"stone",         "motion",        OWN,    1, 1},
    {"stone",         "ghost",         OWN,    0, 3},
    {"stone",         "wolf",          OWN,    0, 3,  leftByStone,   getCountByLevel<WOLF_STONES>},
    {"stone",         "",              MERGED, 0, 9},
    {"rune",          "",              MERGED, 0, 10, leftByStone,   stonesUnderRunes},
    {"milk",          "effect_milk_2", MERGED, 0, 3,  leftBySubType, getCountByLevel<MILK_2>},
    {"milk",          "effect_milk_3", MERGED, 0, 3,  leftBySubType, getCountByLevel<MILK_3>},
    {"milk",          "",              MERGED, 0, 3,  leftBySubType},
    {"cell_color",    "",              MERGED, 0, 4,  leftBySubType},
    {"motion_stone",  "",              MERGED, 1, 1,  leftBySubType},
    {"bonus",         "",              MERGED, 0, 3,  leftByChecker, allLeft, isInRange, oneLeft},
    {"flower_levels", "",              MERGED, 0, 3,  leftByChecker, allLeft, isInRange, oneLeft},
    {"column",        "",              OWN,    1, 1,  leftByChecker},
    {"water",         "",              OWN,    0, 5,  leftOnBoard,   getCountByLevel<WATER>, isInRange, stonesLeft<WATER>},
    {"ink_element",   "",              OWN,    0, 5,  leftOnBoard,   inkLayers, isInRange, stonesLeft<INK_WITH_INK_ELEMENT>},
    {"puddle",        "",              OWN,    0, 4},
    {"ice",           "",              OWN,    0, 4,  leftByStone,   getCountByLevel<ICE, groundOf<&GameCell::iceLevel>>},
    {"fish",          "",              OWN,    0, 6,  leftByStone,   getCountByLevel<FISH>},
    {"mark",          "",              OWN,    0, 3},
    {"poster",        "",              OWN,    0, 4,  leftByStone,   iceOverPosters, isInRange, postersLeft},
    {"blocker",       "destroyNet",    OWN,    0, 3,  leftBySubType, getCountByLevel<NET, coverOf<&GameStone::netLevel>>},
    {"blocker",       "destroyAmber",  OWN,    0, 6,  leftBySubType, getCountByLevel<AMBER, coverOf<&GameStone::amberLevel>>},
    {"blocker",       "destroySand",   OWN,    0, 5,  leftOnBoard,   getCountByLevel<SAND, coverOf<&GameStone::sandLevel>>,
                                                     isInRange, stonesLeft<SAND>},
    {.type = "bonus_bonus", .isMerged = true, .getCountType = leftBySubType, .isFuuu = isOnePairShort, .left = pairLeft},
    {.type = "boss_fight", .isMerged = true, .getCountType = bossHealthLeft, .isFuuu = isBossNearlyBeaten},
};
// clang-format on

}  // namespace

int FuuuRule::leftByStone(Check check, Goal goal) {
    return missing(goal, counted(check, goal.getStone().value_or(goal.getType())));
}

bool FuuuRule::isInRange(Check check) {
    const int measure = check.rule->count(check);
    return measure >= check.rule->begin && measure <= check.rule->end;
}

FuuuLeftData FuuuRule::mostLeft(Check check) {
    const auto leftOf = [&](const LevelRequirement* goal) { return check.getCountType(*goal); };
    return {*std::ranges::max(check.requirements, {}, leftOf), check.countByRequirements()};
}

const FuuuRule* FuuuRule::find(std::string_view type, const LevelRequirement& goal) {
    const std::optional<std::string>& key = type == "stone" ? goal.getStone() : goal.getSubType();
    const auto found = std::ranges::find_if(
        FUUU_RULES, [&](const FuuuRule& rule) { return rule.type == type && (rule.key.empty() || key == rule.key); });
    return found != std::end(FUUU_RULES) ? found : nullptr;
}

}  // namespace game::match3
