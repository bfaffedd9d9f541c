#pragma once

#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "platform/context/ModuleContainer.h"
#include "player/offline/ILocalProcessor.h"
#include "player/offline/ILocalUserModule.h"

namespace game::player {

/// The game's own copy of the server's user record, without the levels. Commands that are answered offline change it,
/// real replies are folded into it, and a flush saves it. The User is the model that the screens read; this record is
/// what survives a restart and is uploaded by "user.sync".
///
/// The processor itself owns the currency and the live events; its modules own the rest.
class LocalUserProcessor : public context::ModuleContainer<ILocalUserModule>, public ILocalProcessor {
public:
    static constexpr const char* STORE_KEY = "user.get#data";
    /// Marks the record of a farm that was made anew while the server has an older one. It is never uploaded, and the
    /// next login replaces it.
    static constexpr const char* MAKESHIFT = "isMakeshift";

    static LocalUserProcessor& instance();

    void loadFromResponse(Value& data) override { setUser(data.clone()); }
    void updateFromResponse(Value& updatedData, bool isLocal) override;
    void updateSavedUser(Value& user) override;
    void processorFlush(bool immediately) override;
    void applyRewardsDrop(const RewardResults& rewardDrop) override;
    void addCommonDataToEmulatedResponse(Value& response) override;
    void reset() override { _isLoaded = false; }

    /// Keeps this very map as the record.
    void setUser(const Value& user);
    /// The record itself. Until one is loaded this is an empty map that is never saved.
    const Value& getUser() const { return _user; }
    Value editUser() { return _user; }
    /// To be called after changing the record in place, so that the next flush saves it.
    void userChanged() { _isUserChanged = true; }
    void updateParam(std::string_view paramName, const Value& value);
    /// The root keys that replies and the server's diffs may change.
    std::vector<std::string_view> getUserUpdateField() const;

    /// The record's own map.
    Value getCurrency();
    void addCoins(int count);
    void setStars(int count);

    /// Grants fixed rewards and saves them at once.
    void applyRewards(std::span<const Reward> rewards);
    /// Takes the price of a shop item in coins and grants it. Returns what its random reward dropped, or nothing, with
    /// the record unchanged, when the item is unknown or costs real money, or the player can't pay.
    std::optional<RewardResults> buyBillingItem(std::string_view itemName);

    /// Replaces the live event's record that has the same "name", or adds this one.
    void updateEvent(const Value& event);
    /// -1 where there is none.
    int getEventIndexByName(std::string_view eventName) const;

private:
    Value _user = Value::map();
    bool _isLoaded = false;
    bool _isUserChanged = false;
};

}  // namespace game::player
