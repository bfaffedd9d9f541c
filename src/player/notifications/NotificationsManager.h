#pragma once

#include "platform/context/ModuleContainer.h"
#include "player/notifications/INotificationModule.h"
#include "player/notifications/PushRegistration.h"

namespace game::player {

/// Schedules the device's local notifications. Whenever the player returns, all that are pending are cancelled and
/// reminders are laid out again for the next 84 days; whenever the player leaves, the modules add theirs.
class NotificationsManager : public context::ModuleContainer<INotificationModule> {
public:
    static NotificationsManager& getInstance();

    /// The service outlives the manager.
    explicit NotificationsManager(IPushService& pushService) : _push(make<PushRegistration>(pushService)) {}
    void dispose() override;

    /// Starts following the application's pauses, and counts as a return. May be called again.
    void initialize();

    bool enabled() const { return _enabled; }
    /// The player's switch, which is kept on the device and sent to the server.
    void setEnabled(bool value);

    /// Calls back at most once, when the device has a push token. That may be never.
    void registerForRemoteNotifications(PushRegistration::Callback callback) {
        _push->registerToken(std::move(callback));
    }

    /// Schedules test notifications: "wemiss" for reminders, or a module's type.
    void setFromConsole(std::string_view type, int seconds);
    /// Whether test notifications are pending; modules then schedule nothing else.
    bool scheduledFromConsole() const { return _scheduledFromConsole; }

    // For the modules.

    /// Schedules a notification under the game's name, or replaces the one with this id.
    static void setNotification(int id, double delaySeconds, std::string_view messageKey);
    /// The delay in seconds, lengthened where it would end at night: nobody is disturbed from 22:00 to 10:00.
    static double getBestDelay(double delay);
    /// Notes that a notification about lives comes due after the delay, for todayReceivedCount().
    static void noteLifeNotification(double delaySeconds);
    /// Number of notifications about lives that came due today, as counted at each return.
    int todayReceivedCount() const { return _todayReceivedCount; }

private:
    void onExitGame(events::Event& /*event*/) { scheduleForAbsence(); }
    void onReturnToGame(events::Event& /*event*/) { rescheduleAfterReturn(); }
    void scheduleForAbsence();
    void rescheduleAfterReturn();
    void initWeMiss();
    void initWeMissConsole(int seconds);
    void cancelAll() const;
    void checkTodayReceived();

    const Ref<PushRegistration> _push;
    bool _enabled = false;
    bool _scheduledFromConsole = false;
    int _todayReceivedCount = 0;
};

}  // namespace game::player
