#pragma once

#include <optional>

#include "platform/context/AppContext.h"
#include "platform/geom/Point.h"

namespace game::shell {

/// All that screens and dialogs know of the lessons, which lie above them: whether one is running, and
/// where it keeps touches from the screen.
class ITutorialGate {
public:
    /// False while the application has no tutorial.
    static bool isLessonRunning() {
        const ITutorialGate* const gate = context::AppContext::find<ITutorialGate>();
        return gate && gate->tutorialStarted();
    }

    static bool isBlocked(Point stagePoint) {
        const ITutorialGate* const gate = context::AppContext::find<ITutorialGate>();
        return gate && gate->hitBlocker(stagePoint);
    }

    virtual bool tutorialStarted() const = 0;
    /// Whether the lesson's overlay covers this point of the stage.
    virtual bool hitBlocker(Point /*stagePoint*/) const { return false; }
    /// The index of the present action, if the last lesson that took over a request is one in a level.
    virtual std::optional<int> levelLessonAction() const { return std::nullopt; }

protected:
    ~ITutorialGate() = default;
};

}  // namespace game::shell
