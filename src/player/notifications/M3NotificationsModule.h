#pragma once

#include "platform/base/Object.h"
#include "player/notifications/INotificationModule.h"

namespace game::player {

/// Tells a player who left without lives when they are all back, at most twice a day.
class M3NotificationsModule : public Object, public INotificationModule {
public:
    static constexpr int LIVES_ID = 100;

    void onExitGame() override;
    void onReturnToGame() override { _scheduledLives = false; }
    std::vector<int> getIdsForCancel() const override { return {LIVES_ID}; }
    /// Its type is "lives".
    void setFromConsole(std::string_view type, int seconds) override;

private:
    static void scheduleLifeRestored();
    static void setLifeRestored(double delay);

    /// Whether this absence has been dealt with.
    bool _scheduledLives = false;
};

}  // namespace game::player
