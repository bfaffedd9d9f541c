/*
 * Maps each requirement type to a function that tests one item against the player's current state.
 * reasonLock() walks the list and stops at the first item that fails, and check() turns its answer
 * into a yes or no. Layers can add types through addChecker().
 */
#include "player/tasks/GlobalChecker.h"

#include <algorithm>
#include <stdexcept>

#include "platform/context/AppContext.h"
#include "platform/util/Cc.h"
#include "player/events/GameEventsManager.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "player/user/User.h"

namespace game::player {

GlobalChecker& GlobalChecker::instance() {
    return context::AppContext::get<GlobalChecker>();
}

GlobalChecker::GlobalChecker() {
    using Item = GlobalRequirementItem;
    // Checker is a plain function pointer, so these lambdas can't capture anything and fetch the
    // user when they are called.
    addChecker(Item::QUEST, [](const Item& item) { return User::instance().tasks().checkTaskFinished(item.name); });
    addChecker(Item::EVENT, [](const Item& item) {
        return User::instance().events().checkTaskFinished(item.name, UserTask::COMPLETED);
    });
    addChecker(Item::DAY_OF_WEEK,
               [](const Item& item) { return item.checkValueIsEqual(TimeUtil::instance().dayOfWeek()); });
    addChecker(Item::WEEK_NUMBER_MOD4,
               [](const Item& item) { return item.checkValueIsEqual(TimeUtil::instance().weekNumberMod4()); });
    addChecker(Item::M3_LEVEL, [](const Item& item) {
        // The level to find is in the item's `value`, not in its `level` field. An unknown level
        // counts as not completed.
        const auto level = M3User::instance().findLevel(item.value);
        return level && level->completed();
    });
}

void GlobalChecker::addChecker(std::string_view type, Checker checker) {
    // emplace() leaves an existing entry alone, so the first checker stays in place when this
    // throws.
    if (!_checkers.emplace(type, checker).second) {
        throw std::logic_error("Module " + std::string(type) + " already exists");
    }
}

bool GlobalChecker::check(const GlobalRequirements& requirements) const {
    const GlobalRequirementItem* unmet = reasonLock(requirements);
    if (unmet && !_checkers.contains(unmet->type)) {
        Cc::error("Global checker not found for: " + unmet->type);
    }
    return !unmet;
}

const GlobalRequirementItem* GlobalChecker::reasonLock(const GlobalRequirements& requirements) const {
    for (const GlobalRequirementItem& item : requirements.requirements) {
        const auto checker = _checkers.find(item.type);
        if (checker == _checkers.end() || !checker->second(item)) {
            // The pointer leads into the caller's list and is valid only as long as that list is
            // unchanged. An empty list yields null, so check() accepts it.
            return &item;
        }
    }
    return nullptr;
}

bool GlobalChecker::existRequirement(const GlobalRequirements& requirements, std::string_view name,
                                     std::string_view type) {
    return std::ranges::any_of(requirements.requirements, [&](const GlobalRequirementItem& item) {
        return (!name.empty() && item.name == name) || (!type.empty() && item.type == type);
    });
}

}  // namespace game::player
