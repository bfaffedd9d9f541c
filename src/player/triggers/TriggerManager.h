#pragma once

#include <string>

#include "platform/events/EventDispatcher.h"

namespace game::player {

/// Says that something has happened, by a trigger name and a value: "taskCompleted" with the task's name.
class TriggerEvent : public events::Event {
public:
    static constexpr events::EventOf<TriggerEvent> TRIGGER = "trigger";

    TriggerEvent(std::string triggerName, std::string triggerValue)
        : Event(TRIGGER), trigger(std::move(triggerName)), value(std::move(triggerValue)) {}

    const std::string trigger;
    const std::string value;
};

/// Through it any part of the game announces triggers. They start live events and speech scenarios.
class TriggerManager : public events::EventDispatcher {
public:
    static TriggerManager& getInstance();

    /// The listeners of TriggerEvent::TRIGGER run before this returns.
    void dispatchTrigger(const std::string& trigger, const std::string& value);
};

}  // namespace game::player
