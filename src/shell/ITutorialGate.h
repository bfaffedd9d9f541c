#pragma once

#include "platform/context/AppContext.h"

namespace game::shell {

/// All that screens and dialogs know of the lessons, which lie above them: whether one is running.
class ITutorialGate {
public:
    /// False while the application has no tutorial.
    static bool isLessonRunning() {
        const ITutorialGate* const gate = context::AppContext::find<ITutorialGate>();
        return gate && gate->tutorialStarted();
    }

    virtual bool tutorialStarted() const = 0;

protected:
    ~ITutorialGate() = default;
};

}  // namespace game::shell
