#pragma once

#include "platform/events/Event.h"

namespace game::flow {

/// What screens and lessons tell each other on the application's shared dispatcher.
class TutorialEvent : public events::Event {
public:
    /// A step of a lesson prepares its actions.
    static constexpr const char* PREPARE = "prepare";

    using Event::Event;
};

}  // namespace game::flow
