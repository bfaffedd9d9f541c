// The farm's commands that concern no placed entity: storage, purchases, collections, clothes and perks. All are
// answered on the device.
#pragma once

#include <string_view>
#include <vector>

#include "farm/model/config/BuildingDO.h"
#include "player/commands/MethodFarm.h"

namespace game::farm {

/// In the old version the price is paid out as given, in farm money; otherwise the resource's "barnSell" decides. When
/// the goods aren't there, the callback gets the error ApiErrorCodes::REFUSED.
class MethodStorageSellResource : public player::MethodFarm {
public:
    MethodStorageSellResource(std::string_view resourceName, int resourceCount, int price, bool oldVerison = false);

private:
    Value emulateServerResponse() override;

    bool _oldVerison;
};

/// Buys missing resources, a map from name to count: by the action "buyIn" of the reward data, or else for the coins.
class MethodBuyResources : public player::MethodFarm {
public:
    MethodBuyResources(const Value& itemsToBuy, int coinsPrice, player::RewardData rewardData = {});

private:
    Value emulateServerResponse() override;

    Value _itemsToBuy;
    player::RewardData _rewardData;
};

/// When the items aren't there, the callback gets the error ApiErrorCodes::REFUSED.
class MethodCollectionComplete : public player::MethodFarm {
public:
    explicit MethodCollectionComplete(std::string_view name);

private:
    Value emulateServerResponse() override;
    void checkServerResponse(Value& reply) override;
};

/// Buys a piece of clothing. When the price can't be paid, the callback gets the error ApiErrorCodes::REFUSED.
class MethodBuyEntity : public player::MethodFarm {
public:
    explicit MethodBuyEntity(const BuildingDO& info);

private:
    Value emulateServerResponse() override;

    const BuildingDO& _info;
};

class MethodSetSkin : public player::MethodFarm {
public:
    explicit MethodSetSkin(const std::vector<const BuildingDO*>& skin);

private:
    Value emulateServerResponse() override;
};

class MethodUseEffect : public player::MethodFarm {
public:
    explicit MethodUseEffect(std::string_view name);

private:
    Value emulateServerResponse() override;
};

/// When the price can't be paid, the callback gets the error ApiErrorCodes::REFUSED.
class MethodUserEnlargeInventory : public player::MethodFarm {
public:
    MethodUserEnlargeInventory();

private:
    Value emulateServerResponse() override;
};

// For the developers' console.

class MethodUserAddResources : public player::MethodFarm {
public:
    MethodUserAddResources(std::string_view resource, int count);

private:
    Value emulateServerResponse() override;
};

class MethodUserCheat : public player::MethodFarm {
public:
    /// The one cheat with a local effect: it ends the cooldowns of all perks.
    static constexpr const char* REFRESH_MY_PERKS = "refreshMyPerks";

    MethodUserCheat(std::string_view cheat, const Value& data);

private:
    Value emulateServerResponse() override;
};

}  // namespace game::farm
