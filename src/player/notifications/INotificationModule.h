#pragma once

#include <string_view>
#include <vector>

namespace game::player {

/// Announces one game's timers as local notifications while the player is away; see NotificationsManager.
class INotificationModule {
public:
    virtual ~INotificationModule() = default;

    /// The player turns to something else, or closes the game: the time to schedule. May be called again before the
    /// return.
    virtual void onExitGame() = 0;
    virtual void onReturnToGame() = 0;
    /// All ids that the module may have scheduled.
    virtual std::vector<int> getIdsForCancel() const = 0;
    /// Schedules a test notification, if the type is one of the module's.
    virtual void setFromConsole(std::string_view type, int seconds) = 0;
};

}  // namespace game::player
