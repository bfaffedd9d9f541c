// The helpers that accompany most actions of a lesson in a level.
#pragma once

#include "lessons/level/TutorialLevelActionUtil.h"

namespace game::lessons {

/// Shows the action's message until it is disposed. Its text is "tutorial_group0_level3_action2" for the action 2 of
/// level 3, unless there is one for the record's A/B group, or with "_mobile" for phones.
class DialogUtil : public TutorialLevelActionUtil {
public:
    /// With a target, the message's position is in that object's coordinates.
    explicit DialogUtil(Ref<display::DisplayObject> target = nullptr) : _target(std::move(target)) {}

private:
    void execute() override;
    void onDispose() override { view().hideDialog(); }
    std::string domainText() const;

    Ref<display::DisplayObject> _target;
};

/// Locks the hints, and applies the action's settings for hints, panels and the skip button.
class CommonUtill : public TutorialLevelActionUtil {
    void execute() override;
};

class StepHandUtil : public TutorialLevelActionUtil {
    void execute() override { lesson().needShowStepHand |= actionsData().completeHand; }
};

class AnalyticsSendStartStepUtil : public TutorialLevelActionUtil {
    void execute() override;
};

}  // namespace game::lessons
