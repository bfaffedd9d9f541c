// The helpers that teach a booster. Each lends the action's booster to a player who has none, until it is disposed.
#pragma once

#include "lessons/level/TutorialLevelActionUtil.h"

namespace game::lessons {

/// Only lends the booster, while ActionClickUtill waits for the first of two stones.
class BoosterFieldClickUtill : public TutorialLevelActionUtil {
protected:
    void execute() override { lesson().lendBooster(actionsData().booster); }
    void onDispose() override;
    /// Ends the action when the booster has been applied, and the lesson when the server has refused it.
    void awaitUse();

    /// Seconds from the action's end until the booster buttons take taps again.
    double _buttonsDelay = 0;
};

/// Frames the booster's button, and ends the action when the player has picked the booster.
class BoosterSelectUtill : public BoosterFieldClickUtill {
    void execute() override;
    void onDispose() override;
    void resize() override;
    void drawHole(bool quick) const;
    void onBoosterActivated(const std::string& booster);

    bool _isPicked = false;
};

/// Ends the action when the booster has been applied.
class ApplyBoosterUtill : public BoosterFieldClickUtill {
    void execute() override;
};

}  // namespace game::lessons
