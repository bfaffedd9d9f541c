/*
 * Groups the level's goals into checks by rule and combines their verdicts into one answer for the
 * attempt. checks() builds the groups anew on each call, and both isFuuu() and fuuuList() start
 * from it. missedGoals() extends that list, while updateFuuuAttempts() turns the verdict into the
 * two counters kept in the builder's data.
 */
#include "match3/goals/near_miss/FuuuChecker.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/board/GameField.h"
#include "match3/goals/RequirementCheckers.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/mechanics/poster/PosterController.h"
#include "platform/util/Cc.h"

namespace game::match3 {

const ClassInfo& FuuuChecker::info() {
    static const ClassInfo info = ClassInfo::of<FuuuChecker, Object>("match3.goals.FuuuChecker")
                                      .inject(&FuuuChecker::_field)
                                      .inject(&FuuuChecker::_checkers)
                                      .inject(&FuuuChecker::_posterController)
                                      .inject(&FuuuChecker::_builderDo);
    return info;
}

std::vector<FuuuCheck> FuuuChecker::checks() const {
    std::vector<FuuuCheck> result;
    for (const Ref<LevelRequirement>& goal : _builderDo->requirements) {
        place(result, FuuuRule::find(goal->getType(), *goal), *goal);
        if (goal->getType() == "poster") {
            // A poster goal can land in two checks: its own and one for a subtype such as
            // "destroyNet". For a subtype without a rule, find() returns null and place() adds
            // nothing.
            place(result, FuuuRule::find("blocker", *goal), *goal);
        }
    }
    return result;
}

/// Adds the goal to the check of its rule, or starts a new check. A goal of plain milk joins the check of any other
/// milk.
void FuuuChecker::place(std::vector<FuuuCheck>& checks, const FuuuRule* rule, const LevelRequirement& goal) const {
    if (!rule) {
        return;
    }
    const auto shared = std::ranges::find_if(checks, [&](const FuuuCheck& check) {
        // The order of the goals matters: plain milk after "effect_milk_2" joins that check and is
        // judged by its rule, while "effect_milk_2" after plain milk starts a check of its own.
        return check.rule == rule || (rule->type == "milk" && rule->key.empty() && check.rule->type == rule->type);
    });
    if (rule->isMerged && shared != checks.end()) {
        shared->requirements.push_back(&goal);
    } else {
        // The check holds a plain pointer to the goal, so it must not outlive the level's
        // requirements.
        checks.push_back({rule, {&goal}, _field, _checkers, _posterController});
    }
}

bool FuuuChecker::isFuuu() const {
    const std::vector<FuuuCheck> all = checks();
    const auto boss =
        std::ranges::find_if(all, [](const FuuuCheck& check) { return check.rule->type == "boss_fight"; });
    return boss != all.end() ? boss->isFuuu() : std::ranges::all_of(all, &FuuuCheck::isFuuu);
}

std::vector<FuuuLeftData> FuuuChecker::fuuuList(bool isForceGetAll) const {
    std::vector<FuuuLeftData> list;
    for (const FuuuCheck& check : checks()) {
        if (isForceGetAll || check.isFuuu()) {
            std::ranges::move(check.leftBySubTypes(), std::back_inserter(list));
        }
    }
    return list;
}

std::vector<FuuuLeftData> FuuuChecker::missedGoals() const {
    std::vector<FuuuLeftData> list = fuuuList();
    for (const Ref<LevelRequirement>& goal : _builderDo->requirements) {
        const int left = goal->getCount() - _checkers->count(*goal, *_field->getCounter());
        // No rule exists for "scores", so the list from fuuuList() can't already hold this goal.
        if (goal->getType() == "scores" && left > 0) {
            list.emplace_back(*goal, left);
        }
    }
    return list;
}

void FuuuChecker::updateFuuuAttempts(bool win) {
    int& losses = _builderDo->loseAttempts;
    int& frozen = _builderDo->freezeAttempts;
    if (win) {
        losses = frozen = 0;
    } else if (isFuuu()) {
        // With easesFreezingCount at 3, a near miss sets 1, the next two losses raise it to 2 and
        // 3, and the third adds to the losses and sets 0. Another near miss in between starts
        // again at 1.
        frozen = 1;
    } else if (frozen >= 1 && frozen < _builderDo->easesFreezingCount) {
        ++frozen;
    } else {
        ++losses;
        frozen = 0;
    }
    Cc::log(fmt::format("UpdateFuuuAttempts loseAttempts: {}, freezeAttempts: {}", losses, frozen));
}

int FuuuChecker::getLoseAttempts() const {
    return _builderDo->loseAttempts;
}

int FuuuChecker::getFreezeAttempts() const {
    return _builderDo->freezeAttempts;
}

}  // namespace game::match3
