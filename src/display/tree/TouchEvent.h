#pragma once

#include <vector>

#include "display/tree/Event.h"
#include "display/tree/Touch.h"

namespace game::display {

/// All touches of a frame in one event. Each object on the way receives it once and picks its own touches:
///
///     void Chest::onTouch(TouchEvent& event) {
///         if (const Touch* touch = event.getTouch(this, TouchPhase::ENDED)) {
class TouchEvent : public Event {
public:
    inline static const EventOf<TouchEvent> TOUCH = "touch";

    explicit TouchEvent(EventOf<TouchEvent> type, std::vector<Ref<Touch>> touches = {}, bool shiftKey = false,
                        bool ctrlKey = false, bool bubbles = true);

    const std::vector<Ref<Touch>>& touches() const { return _touches; }
    bool shiftKey() const { return _shiftKey; }
    bool ctrlKey() const { return _ctrlKey; }
    double timestamp() const { return _timestamp; }  ///< the time of its newest touch; -1 if it has none

    /// The touches that began on the target or in it, in one phase or in any. TouchPhase::ENDED leaves out cancelled
    /// touches, because they click nothing.
    std::vector<Touch*> getTouches(const DisplayObject* target, std::string_view phase = {}) const;
    /// The first such touch, or the one with this id; null if there is none.
    Touch* getTouch(const DisplayObject* target, std::string_view phase = {}, int id = -1) const;

    /// Dispatches along a touch's bubble chain, skipping objects that already received the event.
    void dispatch(const std::vector<Ref<EventDispatcher>>& chain);

private:
    std::vector<Ref<Touch>> _touches;
    std::vector<EventDispatcher*> _visitedObjects;
    double _timestamp = -1;
    bool _shiftKey;
    bool _ctrlKey;
};

}  // namespace game::display
