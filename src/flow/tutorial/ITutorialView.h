#pragma once

#include <string>
#include <vector>

#include "display/tree/DisplayObject.h"
#include "platform/context/AppContext.h"
#include "player/tutorial/TutorialActionsData.h"

namespace game::flow {

/// A hole in the darkened screen, around a display object.
struct CircleBlockerData {
    Ref<display::DisplayObject> sprite;
    Point offset = {};
    float radiusX = 0;
    float radiusY = 0;
    bool animate = false;
    /// The animation of the hand that is shown in the hole; empty for none.
    std::string handDirection = {};
};

/// The tutorial's overlay, as screens use it for hints of their own.
class ITutorialView {
public:
    /// Null while the application has no overlay.
    static ITutorialView* find() { return context::AppContext::find<ITutorialView>(); }

    /// Darkens the screen except for the circles.
    virtual void drawMultiCircleBlocker(const std::vector<CircleBlockerData>& circles) = 0;
    /// Removes the darkening at once.
    virtual void hideBlocker() = 0;

    /// Shows the message box, placed in the space of the anchor.
    virtual void showDialog(const std::string& text, const player::TutorialActionDialogData& data,
                            display::DisplayObject& anchor) = 0;
    virtual void hideDialog() = 0;
    /// The message box; null while none is shown.
    virtual display::DisplayObject* message() const = 0;

protected:
    ~ITutorialView() = default;
};

}  // namespace game::flow
