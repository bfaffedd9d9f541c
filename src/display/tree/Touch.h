#pragma once

#include <string_view>
#include <vector>

#include "display/tree/DisplayObject.h"
#include "display/tree/TouchPhase.h"

namespace game::display {

class TouchEvent;

/// A finger on the screen, the same object from its first frame to its last. The object that it touched first receives
/// all its events, wherever it moves.
class Touch : public Object {
public:
    explicit Touch(int id) : _id(id) {}

    int id() const { return _id; }
    std::string_view phase() const { return _phase; }  ///< one of TouchPhase
    void setPhase(std::string_view phase) { _phase = phase; }

    /// Pixels of the stage, from its top-left corner.
    float globalX() const { return _global.x; }
    float globalY() const { return _global.y; }
    float previousGlobalX() const { return _previousGlobal.x; }
    float previousGlobalY() const { return _previousGlobal.y; }
    void setGlobal(Point position);

    Point getLocation(const DisplayObject* space) const { return space->globalToLocal(_global); }
    Point getPreviousLocation(const DisplayObject* space) const { return space->globalToLocal(_previousGlobal); }
    Point getMovement(const DisplayObject* space) const { return getLocation(space) - getPreviousLocation(space); }

    double timestamp() const { return _timestamp; }  ///< seconds since the scene was loaded
    void setTimestamp(double seconds) { _timestamp = seconds; }

    /// The object on which the touch began.
    DisplayObject* target() const { return _target.get(); }
    void setTarget(DisplayObject* target);
    /// The object that is now at the point where the newest touch began.
    DisplayObject* currentTarget() const { return _currentTarget.get(); }
    void setCurrentTarget(DisplayObject* target) { _currentTarget = refTo(target); }
    bool targetChanged() const { return _target != _currentTarget; }
    /// Whether the touch began on the object or on one of its descendants.
    bool isTouching(const DisplayObject* object) const;

    /// Whether it began as a stray press (Stage::isStrayPress). Such a touch may drag, but clicks nothing.
    bool cancelled() const { return _cancelled; }
    void setCancelled(bool cancelled) { _cancelled = cancelled; }

    /// The target and all its ancestors, as they were when it began.
    const std::vector<Ref<EventDispatcher>>& bubbleChain() const { return _bubbleChain; }

    /// Collected in this frame, but unchanged.
    bool skip = false;

private:
    int _id;
    std::string_view _phase = TouchPhase::HOVER;
    Point _global;
    Point _previousGlobal;
    double _timestamp = 0;
    bool _cancelled = false;
    Ref<DisplayObject> _target;
    Ref<DisplayObject> _currentTarget;
    std::vector<Ref<EventDispatcher>> _bubbleChain;
};

}  // namespace game::display
