/*
 * An event with a time span in seconds, fixed at construction, so that its listeners read the same
 * value.
 */
#pragma once

#include "display/tree/Event.h"

namespace game::display {

class EnterFrameEvent : public Event {
public:
    EnterFrameEvent(EventType type, float passedTime, bool bubbles = false)
        : Event(type, bubbles), _passedTime(passedTime) {}

    float passedTime() const { return _passedTime; }  ///< seconds

private:
    float _passedTime;
};

}  // namespace game::display
