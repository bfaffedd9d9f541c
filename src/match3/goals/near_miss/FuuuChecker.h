// Whether an attempt was a near miss.
#pragma once

#include <vector>

#include "match3/goals/near_miss/FuuuCheck.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

struct FieldBuilderDO;

/// An attempt is a near miss ("fuuu") when every goal is only a little short of done. That changes what the dialogs of
/// a lost level show and offer, goes out with its analytics events, and keeps the next attempts from being made easier.
/// Each answer is computed from the board as it is at that moment.
class FuuuChecker : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// In a boss fight only the boss's health counts. Goals of some kinds, such as scores, take no part; a level with
    /// no others is always a near miss.
    bool isFuuu() const;
    /// What is left of those goals that are near misses themselves, or of all.
    std::vector<FuuuLeftData> fuuuList(bool isForceGetAll = false) const;
    /// What the player is told that a near miss has missed: the list above, and the points that a goal for scores
    /// lacks.
    std::vector<FuuuLeftData> missedGoals() const;

    /// Call it once when an attempt has ended, before the two counters below go to the server. A near miss doesn't
    /// count as a loss, and neither do the next losses until FieldBuilderDO::easesFreezingCount is reached.
    void updateFuuuAttempts(bool win);
    int getLoseAttempts() const;
    int getFreezeAttempts() const;

    /// The checks of the level's goals, in their order.
    std::vector<FuuuCheck> checks() const;

private:
    void place(std::vector<FuuuCheck>& checks, const FuuuRule* rule, const LevelRequirement& goal) const;

    GameField* _field = nullptr;
    RequirementCheckers* _checkers = nullptr;
    PosterController* _posterController = nullptr;
    FieldBuilderDO* _builderDo = nullptr;
};

}  // namespace game::match3
