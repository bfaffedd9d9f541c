#pragma once

#include "match3/board/PlatformTriggerData.h"
#include "platform/events/Event.h"

namespace game::match3 {

/// A button or a lever has fired. Dispatched on the level's dispatcher.
class TriggerEvent : public events::Event {
public:
    static constexpr events::EventOf<TriggerEvent> FIRED = "destroyedTrigerStone";

    explicit TriggerEvent(const PlatformTriggerData& fired) : Event(FIRED), trigger(fired) {}

    const PlatformTriggerData& trigger;
};

}  // namespace game::match3
