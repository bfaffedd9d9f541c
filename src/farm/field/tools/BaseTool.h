#pragma once

#include <optional>
#include <string_view>

#include "display/tree/Touch.h"

namespace game::farm {

class BuilderField;
class BuilderObjectBase;

/// What touches on the field do. The field has exactly one tool; points are in the building layer's coordinates. This
/// base reacts to nothing and lets the camera scroll.
///
/// A tool may replace itself in one of its own calls. It stays alive until the touch event has been handled, and still
/// gets the processClick() that follows processTouchEnded().
class BaseTool : public Object {
public:
    /// It has become the field's tool, and has ceased to be.
    virtual void init(BuilderField& field) { _field = &field; }
    virtual void destroy() {}

    /// Whether the touch goes on to the camera.
    virtual bool canDrag() const { return true; }
    /// Whether it also takes touches that began outside the field, such as on a panel.
    virtual bool isGlobal() const { return false; }
    virtual bool checkTouch(const display::Touch& touch) const { return !touch.targetChanged(); }
    /// Whether a tap takes it into the hand, where it stays if that was a double click.
    virtual bool isTakenByTap() const { return false; }

    virtual void processTouchBegan(Point /*point*/) {}
    virtual void processTouchMove(Point /*point*/) {}
    virtual void processTouchHover(Point /*point*/) {}
    virtual void processTouchEnded(Point /*point*/) {}
    /// The touch has ended where it began.
    virtual void processClick(Point /*point*/) {}
    /// A tap on an element of the UILayer that is no button.
    virtual void processClickUI(display::DisplayObject& /*element*/) {}
    /// A touch that isn't the tool's.
    virtual void processTouchOutsude() {}

    virtual void highlightBuilding(BuilderObjectBase& /*building*/, std::string_view /*reason*/,
                                   std::optional<Point> /*deltaPosition*/ = {}) {}

protected:
    BuilderField* _field = nullptr;
};

/// For a field that is only looked at.
using NullTool = BaseTool;

}  // namespace game::farm
