// The keys and parameters of the dialogs that the farm's state opens.
#pragma once

#include <optional>
#include <string>

#include "farm/field/farmDialogs.h"
#include "farm/model/config/FarmLevelDO.h"
#include "farm/model/user/Collection.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/dialogs/ShopCoinsWindowParams.h"
#include "player/rewards/RewardResult.h"

namespace game::farm {

// The choice between two farms.

class DovizudivMetaSyncDialogParams : public shell::DialogWindowParams {
public:
    /// In milliseconds.
    double serverTime = 0;
    /// Maps with "xp", "farmLevel", "farmMoney", "farmStars" and "lastLogin" (in seconds).
    Value progressThis;
    Value progressCloud;
    Delegate<void()> onProgressThis;
    Delegate<void()> onProgressCloud;
    Delegate<void()> onCancel;
};

inline constexpr shell::DialogKey<DovizudivMetaSyncDialogParams> META_SYNC_DIALOG{"MetaSync"};
inline constexpr shell::DialogKey<player::ConnectDialogParams> META_OFFLINE_DIALOG{"MetaOffline"};

// Farm levels.

class DovizudivFarmLevelUpDialogParam : public shell::DialogWindowParams {
public:
    DovizudivFarmLevelUpDialogParam(int newLevel, Ref<FarmLevelRewardData> reward, bool onTop)
        : level(newLevel), rewardDialogParam(std::move(reward)), isOnTop(onTop) {}

    int level;
    /// The present to show after this dialog, or null; and whether its dialog goes to the head of the queue.
    Ref<FarmLevelRewardData> rewardDialogParam;
    bool isOnTop;
};

class DovizudivFarmLevelRewardDialogParam : public shell::DialogWindowParams {
public:
    explicit DovizudivFarmLevelRewardDialogParam(Ref<FarmLevelRewardData> present) : reward(std::move(present)) {}

    Ref<FarmLevelRewardData> reward;
};

inline constexpr shell::DialogKey<DovizudivFarmLevelUpDialogParam> FARM_LEVEL_UP_DIALOG{"MetaFarmLevelUp"};
inline constexpr shell::DialogKey<DovizudivFarmLevelRewardDialogParam> FARM_LEVEL_REWARD_DIALOG{"MetaFarmLevelReward"};

// Collections and lootboxes.

class ItemsFoundDialogParams : public shell::DialogWindowParams {
public:
    explicit ItemsFoundDialogParams(const Value& found) : rewardsData(found) {}

    /// A map from item name to count.
    Value rewardsData;
};

class CollectionDialogParams : public shell::DialogWindowParams {
public:
    explicit CollectionDialogParams(Ref<Collection> of, std::optional<player::RewardItem> required = {})
        : collection(std::move(of)), item(std::move(required)) {}

    Ref<Collection> collection;
    /// Only for the dialog about one required item.
    std::optional<player::RewardItem> item;
};

class RewardDialogParams : public shell::DialogWindowParams {
public:
    explicit RewardDialogParams(player::RewardResults drop) : rewardDrop(std::move(drop)) {}

    player::RewardResults rewardDrop;
    /// For a lootbox: the name of its shop item and, if it was bought, the place of its tile's picture on the stage.
    std::string itemName;
    std::optional<Rectangle> iconBounds;
};

inline constexpr shell::DialogKey<ItemsFoundDialogParams> ITEMS_FOUND_DIALOG{"PopupItemsFound"};
inline constexpr shell::DialogKey<CollectionDialogParams> COLLECTION_COMPLETED_DIALOG{"CollectionCompleted"};
inline constexpr shell::DialogKey<RewardDialogParams> META_REWARD_DIALOG{"metaReward"};
inline constexpr shell::DialogKey<RewardDialogParams> LOOTBOX_REWARD_DIALOG{"PopupLootboxReward"};

// What is lacking.

inline constexpr shell::DialogKey<MetagameNoBuildingDialogParams> LACKS_BUILDING_DIALOG{"PopupLacksBuilding"};
inline constexpr shell::DialogKey<MetagameNoBuildingDialogParams> TASK_REQUIRED_DIALOG{"PopupTaskRequired"};
inline constexpr shell::DialogKey<player::ShopCoinsWindowParams> FARM_COINS_DIALOG{"PopupMetagameFarmCoins"};

/// Whether the player is being told of a farm level, a present, a find or a collection: such a dialog is open, still
/// closing, or queued.
bool isAnnouncing();

/// Opens the shop for farm money; while the game is offline, the connection dialog instead.
void showFarmCoinsShop(player::ShopCoinsWindowParams::CloseCallback onClose = {});

}  // namespace game::farm
