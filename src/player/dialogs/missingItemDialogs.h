// The dialogs that tell the player which cost of an action can't be paid.
#pragma once

#include "player/rewards/RewardRequirementCheckParams.h"
#include "shell/dialogs/DialogKey.h"

namespace game::player {

// The one item that is short. LACKS_WATER_DIALOG and NO_RUNES_DIALOG share this class, so only the
// key tells the two cases apart.
class RewardItemDialogParams : public Object {
public:
    explicit RewardItemDialogParams(RewardItem missing) : item(std::move(missing)) {}

    RewardItem item;
};

class FarmLevelDialogParams : public Object {
public:
    explicit FarmLevelDialogParams(int required, std::string opened = {})
        : level(required), subject(std::move(opened)) {}

    int level;
    std::string subject;  ///< what opens at that level, in the player's language; may be empty
};

// Holds a Ref to the whole check instead of a copy, so the costs stay alive as long as these
// parameters do.
class RewardManyItemsDialogParams : public Object {
public:
    explicit RewardManyItemsDialogParams(Ref<RewardRequirementCheckParams> costs) : checkParams(std::move(costs)) {}

    Ref<RewardRequirementCheckParams> checkParams;
};

// The type argument decides which parameters openDialog() accepts with a key, so a key paired with
// the wrong class doesn't compile.
inline constexpr shell::DialogKey<RewardItemDialogParams> LACKS_WATER_DIALOG{"PopupLacksWater"};
inline constexpr shell::DialogKey<RewardItemDialogParams> NO_RUNES_DIALOG{"PopupNoRunes"};
inline constexpr shell::DialogKey<FarmLevelDialogParams> LACKS_FARM_LEVEL_DIALOG{"PopupLacksFarmLevel"};
inline constexpr shell::DialogKey<RewardManyItemsDialogParams> NO_RESOURCES_DIALOG{"PopupNoResources"};
// A key without a class needs no parameters: openDialog(LACKS_MONEY_DIALOG) is enough, because
// params defaults to null.
inline constexpr shell::DialogKey<> LACKS_MONEY_DIALOG{"PopupLacksMoney"};
inline constexpr shell::DialogKey<> LACKS_STARS_DIALOG{"PopupLacksStars"};
inline constexpr shell::DialogKey<> FULL_STORAGE_DIALOG{"PopupFullStorage"};
inline constexpr shell::DialogKey<> LOOTBOX_SHOP_DIALOG{"PopupLootboxShop"};
inline constexpr shell::DialogKey<> CLOTHES_LOOTBOX_SHOP_DIALOG{"PopupClothesLootBoxShop"};

}  // namespace game::player
