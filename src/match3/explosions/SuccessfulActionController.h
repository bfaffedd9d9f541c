#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "match3/goals/LevelRequirement.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class LevelCounter;

/// Knows whether the last move achieved anything towards a goal.
class SuccessfulActionController : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void setRequirements(const LevelRequirements& requirements);
    void startMove();
    void endMove();
    bool success() const { return _success; }

private:
    bool check(const std::string& key) const;

    LevelCounter* _counter = nullptr;
    Ref<LevelCounter> _startCounter;
    std::vector<std::string> _uiRequirementList;
    bool _success = false;
};

}  // namespace game::match3
