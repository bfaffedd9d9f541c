#pragma once

#include "display/tree/Event.h"
#include "platform/base/Object.h"

namespace game::farm {

class BuilderObjectBase;
class SingleTextTooltip;

/// Shows a bubble over a slot that can't be built on yet, or below it where the window's upper edge is near. Its
/// timings keep one tap from opening and closing the bubble, and repeated taps from making it flicker.
class LockedToolTipHelper : public Object {
public:
    void onClickedOnLockedObject(BuilderObjectBase& object);
    /// To be called at the start of every touch on the field.
    void onTouchBegin() { closeToolTip(false); }

private:
    void onTooltipClosing(display::Event& /*event*/) { closeToolTip(false); }
    void closeToolTip(bool force);

    Ref<SingleTextTooltip> _tooltip;
    Weak<BuilderObjectBase> _previousObject;
    /// When a bubble was last shown or closed, on the tweens' clock, which never goes back.
    double _lastChangeSeconds = 0;
};

}  // namespace game::farm
