// The helpers that point at a goal on the HUD.
#pragma once

#include "lessons/level/TutorialLevelActionUtil.h"

namespace game::lessons {

/// Locks the board, opens the overlay around a part of the HUD, and adds the action's arrow and message there. If the
/// level has no such part, the lesson goes on to its next action.
class GoalUtil : public TutorialLevelActionUtil {
protected:
    /// Null if the level has none.
    virtual display::DisplayObject* findTarget() const = 0;
    /// The hole, in the target's coordinates.
    virtual Rectangle getRectangle() const = 0;

    /// The goal that the action names, counted from 1; 0 if it names none.
    int slotId() const { return actionsData().requirement ? actionsData().requirement->slotId : 0; }
    /// Null beyond the last goal.
    display::DisplayObject* goalIcon(int slot) const;

    Ref<display::DisplayObject> _view;

private:
    void postConstruct() override;
    void execute() override;
    void resize() override;
};

/// One goal, or with the slot -1 all of them.
class RequirementUtill : public GoalUtil {
    display::DisplayObject* findTarget() const override { return goalIcon(slotId() == -1 ? 1 : slotId()); }
    Rectangle getRectangle() const override;
};

/// A task of a boss fight. In a duel the slot 1 is the player's goal, and any other the boss's.
class BossRequirementUtill : public GoalUtil {
    display::DisplayObject* findTarget() const override;
    Rectangle getRectangle() const override;
};

/// The boss and the bar of his health.
class BossProgressUtill : public GoalUtil {
    display::DisplayObject* findTarget() const override;
    Rectangle getRectangle() const override;
};

}  // namespace game::lessons
