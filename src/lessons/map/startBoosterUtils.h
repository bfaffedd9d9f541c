// The helpers of actions in the level's start dialog.
#pragma once

#include "flow/tutorial/TutorialActionUtil.h"

namespace game::lessons {

/// Cuts a hole at the tile of the action's booster, with a tapping hand, and lets the dialog take touches again.
class StartBoosterSelectUtill : public flow::TutorialActionUtil {
private:
    void execute() override;
};

/// Lets the icon of the action's booster pulse a few times.
class StartBoosterAnimateUtil : public flow::TutorialActionUtil {
private:
    void execute() override;
};

/// Opens the shop of the action's booster.
class BuyBoosterUtil : public flow::TutorialActionUtil {
private:
    void execute() override;
};

}  // namespace game::lessons
