/*
 * Passes the player code's questions and changes on to the farm's user, configuration and offline
 * modules. It holds no state of its own. Its main decision is in updateFromResponse(), which
 * treats a reply differently while the farm has local changes that the server hasn't confirmed.
 */
#include "farm/model/FarmForPlayer.h"

#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/offline/FarmLocalUserModule.h"
#include "farm/model/offline/LocalFarmProcessor.h"
#include "farm/model/user/FarmUser.h"
#include "player/rewards/isFarmItem.h"

namespace game::farm {

auto FarmForPlayer::user() const -> UserValues {
    const FarmUser& user = FarmUser::instance();
    // Without levels in the configuration, nextLevelXp stays empty and nextLevelDO() isn't asked.
    const bool hasLevels = FarmGameConfig::instance().farmLevels.hasLevels();
    return {.level = user.level(),
            .xp = user.xp(),
            .nextLevelXp = hasLevels ? std::optional(user.nextLevelDO().xp) : std::nullopt,
            .farmMoney = user.farmMoney(),
            .farmStars = user.farmStars(),
            .inventorySize = user.inventorySize(),
            .totalPlacesTaken = user.inventory().getTotalPlacesTaken()};
}

// An unknown name gives a default Entity. Otherwise the reward is a pointer into the
// configuration's record, not a copy, so it is valid only as long as that record.
auto FarmForPlayer::entity(std::string_view name) const -> Entity {
    const BuildingDO* const info = FarmGameConfig::instance().buildingInfo.getByName(name);
    if (!info) {
        return {};
    }
    return {info->type, info->params.isSet("uniq"), &info->reward};
}

bool FarmForPlayer::isEffect(std::string_view name) const {
    return FarmGameConfig::instance().farmEffects.getByName(name) != nullptr;
}

int FarmForPlayer::inventoryCount(std::string_view name) const {
    return FarmUser::instance().inventory().getCountName(name);
}

int FarmForPlayer::effectCount(std::string_view name) const {
    return FarmUser::instance().effectsManager().getCount(name);
}

void FarmForPlayer::makeChanged() {
    LocalFarmProcessor::instance().makeChanged();
}

void FarmForPlayer::updateFromResponse(Value response) {
    LocalFarmProcessor& farm = LocalFarmProcessor::instance();
    // With nothing to sync and no sync running, the server's state is up to date and can be taken
    // as it is.
    if (!farm.needSync() && !farm.syncInProgress()) {
        farm.updateFromResponse(response, false);
        return;
    }
    player::RewardResults granted;
    // Local progress is ahead of the reply here, so only the gains are taken from it. If the list
    // has 3 of a farm item and 5 of something else, the 3 are granted and the other entry is left
    // out.
    for (const auto& [name, count] : response["rewardsList"].entries()) {
        if (const player::RewardResult result{name, count.asInt()}; player::isFarmItem(result)) {
            granted.push_back(result);
        }
    }
    FarmLocalUserModule::instance().applyRewardsDrop(granted);
    // The reply's farm state gives way to the local one, built after the rewards were applied so
    // that it includes them.
    Value builder = Value::map();
    FarmLocalUserModule::instance().addOwnFields(builder);
    response.set("builder", builder.clone());
}

void FarmForPlayer::incrementSync() {
    FarmLocalUserModule::instance().incrementSync();
}

void FarmForPlayer::decrementSync() {
    if (!isSyncRunning()) {  // else the sync's confirmation covers this change
        FarmLocalUserModule::instance().decrementSync();
    }
}

bool FarmForPlayer::isSyncRunning() const {
    return LocalFarmProcessor::instance().syncInProgress();
}

}  // namespace game::farm
