/*
 * Maps the name of an action's type to the helpers that carry it out, and checks a record against
 * what those helpers read. The table holds functions rather than helpers, so each lookup builds a
 * fresh set and no state passes from one action to the next. A new type needs an entry in the
 * table, and a check in checkLevelAction() if its helpers rely on optional data.
 */
#include "lessons/level/levelActions.h"

#include <map>
#include <stdexcept>

#include "lessons/level/boardUtils.h"
#include "lessons/level/boosterUtils.h"
#include "lessons/level/commonUtils.h"
#include "lessons/level/goalUtils.h"
#include "match3/boosters/BoosterNames.h"

namespace game::lessons {

namespace {

using flow::ArrowUtil;
using LevelUtils = flow::TutorialActionStepsBase::Utils;

template <class... Util>
LevelUtils helpers() {
    // A braced list is evaluated from left to right, so the helpers are also constructed in the
    // order of the template arguments.
    return {make<Util>()...};
}

/// The given helpers, followed by the three with which all actions end, except the message and the swipe.
template <class... Util>
LevelUtils withUsualEnd() {
    return helpers<Util..., StepHandUtil, AnalyticsSendStartStepUtil, CommonUtill>();
}

// One set serves every booster, because the helpers take the booster's name from the action and
// not from its type.
constexpr auto BOOSTER_SELECT = &withUsualEnd<BoosterSelectUtill, DialogUtil>;
constexpr auto BOOSTER_APPLY = &withUsualEnd<ActionFieldUtill, ApplyBoosterUtill, DialogUtil>;

// The three goal types list no arrow or message, since GoalUtil adds its own once it has found its
// target; listing them here would show them twice. In "actionBoosterSwapClick" the lending helper
// stands first, so the booster is there before the click is awaited.
const std::map<std::string_view, LevelUtils (*)()> LEVEL_ACTIONS{
    {"actionCombination", &withUsualEnd<ActionFieldUtill, ArrowUtil, DialogUtil>},
    {"actionClick", &withUsualEnd<ActionClickUtill, ActionFieldUtill, ArrowUtil, DialogUtil>},
    {"actionShowDialog", &helpers<DialogUtil, AnalyticsSendStartStepUtil, CommonUtill>},
    {"actionSwipe",
     &helpers<CommonUtill, ActionFieldUtill, ShowSwipeUtill, ArrowUtil, DialogUtil, AnalyticsSendStartStepUtil>},
    {"actionShowRequirement", &withUsualEnd<RequirementUtill>},
    {"actionBossRequirement", &withUsualEnd<BossRequirementUtill>},
    {"actionBossProgress", &withUsualEnd<BossProgressUtill>},
    {"actionBoosterSwapSelect", BOOSTER_SELECT},
    {"actionBoosterLollipopSelect", BOOSTER_SELECT},
    {"actionBoosterSwordSelect", BOOSTER_SELECT},
    {"actionBoosterWandSelect", BOOSTER_SELECT},
    {"actionBoosterPawSelect", BOOSTER_SELECT},
    {"actionBoosterSwapApply", BOOSTER_APPLY},
    {"actionBoosterLollipopApply", BOOSTER_APPLY},
    {"actionBoosterSwordApply", BOOSTER_APPLY},
    {"actionBoosterWandApply", BOOSTER_APPLY},
    {"actionBoosterSwapClick",
     &withUsualEnd<BoosterFieldClickUtill, ActionClickUtill, ActionFieldUtill, ArrowUtil, DialogUtil>},
};

}  // namespace

LevelUtils levelActionUtils(std::string_view actionType) {
    const auto found = LEVEL_ACTIONS.find(actionType);
    // An unknown type yields an empty list rather than an error.
    return found != LEVEL_ACTIONS.end() ? found->second() : LevelUtils();
}

void checkLevelAction(const player::TutorialActionsData& action) {
    using match3::BoosterNames;
    const std::string& type = action.actionType;
    // The prefix covers the select, apply and click types alike, as each of them lends the named
    // booster. A type that is not in the table passes unchecked.
    if (LEVEL_ACTIONS.contains(type) && type.starts_with("actionBooster") &&
        !BoosterNames::contains(BoosterNames::BOOSTERS_FIELD_LIST, action.booster)) {
        throw std::invalid_argument(type + " names no booster that has a button");
    }
    if (type == "actionSwipe" && !action.helpData) {
        throw std::invalid_argument(type + " has no helpData");
    }
}

std::vector<match3::Position> cellsToTouch(const player::TutorialActionsData& action) {
    std::vector<match3::Position> cells;
    // Keeps the order of the record: of the points (2,3) unlocked, (3,3) locked and (4,3)
    // unlocked, the result is (2,3), (4,3). It is empty if no point is unlocked.
    for (const player::TutorialCellData& cell : action.tutorialPoints) {
        if (cell.unlocked) {
            cells.push_back({cell.x, cell.y});
        }
    }
    return cells;
}

}  // namespace game::lessons
