/*
 * Picks the simplification that fits the player's losing streak and applies it to the level's
 * data. getItem chooses without changing anything; setupSource then fills the list of start
 * boosters and changes the level's goals in place.
 */
#include "match3/mechanics/SimplificationController.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/levels/FieldBuilderDO.h"
#include "platform/util/Cc.h"

namespace game::match3 {

const ClassInfo& SimplificationController::info() {
    static const ClassInfo info =
        ClassInfo::of<SimplificationController, Object>("match3.mechanics.SimplificationController")
            .inject(&SimplificationController::_builderDo);
    return info;
}

const SimplificationDataItem* SimplificationController::getItem() const {
    if (!_builderDo->simplification) {
        return nullptr;
    }
    const int lost = _builderDo->getLoseStreak();
    const SimplificationDataItem* best = nullptr;
    for (const SimplificationDataItem& item : _builderDo->simplification->items) {
        // The highest threshold that has been reached wins, whatever the order of the items: with
        // 3, 5 and 8, six losses give 5 and two give null. Of equal thresholds the first stays.
        if (item.easeAttempts <= lost && (!best || item.easeAttempts > best->easeAttempts)) {
            best = &item;
        }
    }
    return best;
}

void SimplificationController::setupSource() {
    // Cleared before the early return, so that the list is empty when nothing applies.
    _startBoosters.clear();
    const SimplificationDataItem* item = getItem();
    if (!item) {
        return;
    }
    for (const std::string& booster : item->boosters) {
        // A booster that is named twice is given once, in the order of first mention.
        if (std::ranges::find(_startBoosters, booster) == _startBoosters.end()) {
            _startBoosters.push_back(booster);
        }
    }
    for (const Ref<LevelRequirement>& change : item->requirements) {
        for (const Ref<LevelRequirement>& goal : _builderDo->requirements) {
            // A change reaches every goal of its type; if the level has none, it is passed over.
            if (goal->getType() == change->getType()) {
                goal->addCountAdd(change->getCount());
            }
        }
    }
    Cc::log(fmt::format("Simplification coplete easeAttempts {}", item->easeAttempts));
}

}  // namespace game::match3
