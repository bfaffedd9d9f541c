#pragma once

#include <map>
#include <string>

#include "platform/context/AppContext.h"
#include "player/notifications/INotificationModule.h"

namespace game::farm {

struct BuildingDO;
struct ContractData;

/// Schedules the device's notifications for constructions and contracts that end while the player is away. They stay
/// pending when the player returns, until their work is done in the game.
///
/// A notification's id is made from the name of its building or contract. Its texts are the record's parameters
/// "notifTitle" and "notifMsg", or else the farm's usual ones, with the record's title filled in.
class FarmNotificationsModule : public Object, public player::INotificationModule {
public:
    static FarmNotificationsModule& instance() { return context::AppContext::get<FarmNotificationsModule>(); }

    /// For the construction or upgrade that the building has begun. A delay below a minute schedules nothing.
    void buildAdd(const BuildingDO& building, int delay) const;
    void buildRemove(std::string_view name) const { removeNotification(name); }

    /// `farmKey` stands for the factory, which gets no second notification within ten minutes after its last one.
    /// Both times are in seconds, the first on the server's clock.
    void contractAdd(const std::string& farmKey, double currentTime, int delay, const ContractData& contract);
    /// Returns whether the player has seen the contract finish. Otherwise its notification stays pending.
    bool contractRemove(const std::string& farmKey, std::string_view name);

    void onExitGame() override {}
    void onReturnToGame() override {}
    std::vector<int> getIdsForCancel() const override { return {}; }
    void setFromConsole(std::string_view /*type*/, int /*seconds*/) override {}

private:
    static bool removeNotification(std::string_view name);

    /// When each factory's last notification is due.
    std::map<std::string, int> _keyTimes;
};

}  // namespace game::farm
