#pragma once

#include <vector>

#include "match3/goals/LevelRequirement.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class LevelCompleteController;
class LevelCounter;

/// Knows whether the last move brought the player nearer to a goal.
class SuccessfulActionController : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void setRequirements(const LevelRequirements& requirements);
    void startMove();
    void endMove();
    bool success() const { return _success; }

private:
    /// How far each goal is.
    std::vector<double> measure() const;
    double progressOf(const LevelRequirement& goal) const;

    LevelCompleteController* _lCController = nullptr;
    LevelCounter* _counter = nullptr;
    LevelRequirements _goals;
    std::vector<double> _progressAtStart;
    bool _success = false;
};

}  // namespace game::match3
