#pragma once

#include "flow/tutorial/TutorialActionStepsBase.h"

namespace game::lessons {

/// A lesson outside the levels: it holds the screen while it runs, and reports its steps as the map's events. It ends
/// when the player leaves the screen.
class TutorialMapSteps : public flow::TutorialActionStepsBase {
public:
    using TutorialActionStepsBase::TutorialActionStepsBase;

    void onStateRequest() override { clean(); }
    void prepare() override;
    /// Also shows the skip button. A lesson without any action ends here.
    bool startTutorial() override;
    void skipTutorial() override;
    void analyticsSendDoneStep() override;
};

}  // namespace game::lessons
