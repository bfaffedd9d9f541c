#pragma once

#include "platform/events/Event.h"

namespace game::flow {

/// What screens and lessons tell each other on the application's shared dispatcher.
class TutorialEvent : public events::Event {
public:
    /// A step of a lesson prepares its actions.
    static constexpr const char* PREPARE = "prepare";

    /// The map has queued the dialogs of its visit.
    static constexpr const char* MAP_WINDOWS_ADDED = "mapWindowsAdded";
    /// The map leaves the next level's start dialog closed, because the player can do something on the farm.
    static constexpr const char* DISABLE_SHOW_START_DIALOG = "disableShowStartDialog";
    static constexpr const char* MAP_STATE_STOP = "mapStateStop";

    using Event::Event;
};

}  // namespace game::flow
