#pragma once

#include "platform/events/Event.h"

namespace game::flow {

/// What screens and lessons tell each other on the application's shared dispatcher.
class TutorialEvent : public events::Event {
public:
    /// A lesson takes the screen.
    static constexpr const char* PREPARE = "prepare";
    /// The lesson's character has begun to speak.
    static constexpr const char* MESSAGE = "message";
    /// The lesson has ended.
    static constexpr const char* CLEAN = "clean";
    /// The player has skipped the lesson.
    static constexpr const char* SKIP = "skip";

    /// The level's board has been fitted between its panels.
    static constexpr const char* FIELD_RESIZE_COMPLETE = "fieldResizeComplete";

    /// The map has queued the dialogs of its visit.
    static constexpr const char* MAP_WINDOWS_ADDED = "mapWindowsAdded";
    /// The map leaves the next level's start dialog closed, because the player can do something on the farm.
    static constexpr const char* DISABLE_SHOW_START_DIALOG = "disableShowStartDialog";
    static constexpr const char* MAP_STATE_STOP = "mapStateStop";

    using Event::Event;
};

}  // namespace game::flow
