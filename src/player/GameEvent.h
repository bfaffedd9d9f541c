#pragma once

#include "platform/events/Event.h"

namespace game::player {

/// A notice about the game as a whole, raised on the application's shared dispatcher. A copy keeps the payload.
class GameEvent : public events::Event {
public:
    /// The player touched the screen, or a dialog reported activity.
    static constexpr const char* ACTIVITY_USER = "activityUser";
    /// Raised by dialogs for activity that involves no touch on the stage; flow::DowntimeController listens.
    static constexpr const char* TRACK_ACTIVITY = "gamestateTrackActivity";
    /// The claim of the daily bonus was answered.
    static constexpr const char* DAILY_BONUS_GETTED = "dailyBonusGetted";
    /// A contract tile of the farm was clicked. Payload: the tile.
    static constexpr const char* CONTRACT_CLICK = "contractClick";

    explicit GameEvent(std::string type, const Value& data = {}) : Event(std::move(type), false, false, data) {}
};

}  // namespace game::player
