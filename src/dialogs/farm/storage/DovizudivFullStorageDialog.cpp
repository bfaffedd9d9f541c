#include "dialogs/farm/storage/DovizudivFullStorageDialog.h"

#include "dialogs/farm/storage/getBarnBuildIfCanUpgrade.h"
#include "farm/model/commands/FarmUserCommands.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "platform/util/Cc.h"
#include "player/analytics/session/SessionManager.h"
#include "player/rewards/Reward.h"
#include "player/rewards/RewardManager.h"

namespace game::dialogs {

using player::RewardManager;
using player::RewardNames;

namespace {

const player::RewardData& getEnlagreRewardData() {
    return farm::FarmGameConfig::instance().enlargeInventorySize;
}

/// The reward action of the next enlargement. The last one repeats once all have been used.
std::string getEnlagreActionName() {
    const int stage =
        std::min(getEnlagreRewardData().getActionsCount(), farm::FarmUser::instance().invEnlargeStage() + 1);
    return "enlarge" + std::to_string(stage);
}

}  // namespace

const ClassInfo& DovizudivFullStorageDialog::info() {
    static const ClassInfo info =
        ClassInfo::of<DovizudivFullStorageDialog, DialogWindowScenery>("dialogs.DovizudivFullStorageDialog")
            .bind(&DovizudivFullStorageDialog::_storageProgress, "PopupCanvas.StorageProgress");
    return info;
}

DovizudivFullStorageDialog::DovizudivFullStorageDialog()
    : DovizudivRequiredBaseDialog(getBarnBuildIfCanUpgrade() ? "PopupFullStorageUpgrade" : "PopupFullStorage",
                                  "metagameFullStorageDialog", "FullStorageDialog") {}

void DovizudivFullStorageDialog::initialize() {
    DovizudivRequiredBaseDialog::initialize();
    ui::UIButton* const buttonUpgrade = getButton("PopupCanvas.ButtonUpgrade");
    translate(TITLE, "title");
    translate("tfDescr.tfDescr", "description");
    showEnlargement();
    if (buttonUpgrade) {
        translate("tfUpgrade.tfUpgrade", "upgrade_description");
        buttonUpgrade->setLabel(services::T::domainText("builder", "upgrade"));
        onClick("ButtonUpgrade", "UpgradeClick", [this] {
            if (const auto barn = getBarnBuildIfCanUpgrade(); barn && barn->uiUpgradeClick()) {
                close();
            }
        });
    }
    setTfText("PopupCanvas.tfResourceCount.tfResourceCount", StorageProgress::countText());
    _storageProgress->setProgress(0, false);
    _storageProgress->update(true);
}

void DovizudivFullStorageDialog::showEnlargement() {
    if (!getEnlagreRewardData().hasAction(getEnlagreActionName())) {
        Cc::error("DovizudivFullStorageDialog :: getEnlagreDrop() is null !");
        part("ButtonBuy").setVisible(false);
        return;
    }
    const player::RewardResults drop =
        RewardManager::getInstance().getAllDrop(getEnlagreRewardData(), getEnlagreActionName());
    setTfText("PopupCanvas.ButtonBuy.tfPrice", std::to_string(-player::getItemQuantity(drop, RewardNames::COINS)));
    setTfText("PopupCanvas.tfSpaceAdd.tfSpaceAdd",
              "+" + std::to_string(player::getItemQuantity(drop, RewardNames::INVENTORY_SIZE)));
    onClick("ButtonBuy", "enlarge", "EnlargeClick", [this] { onEnlargeClick(); });
}

void DovizudivFullStorageDialog::onEnlargeClick() {
    const std::string action = getEnlagreActionName();
    if (_enlargement.isRunning() ||
        !RewardManager::getInstance().checkRewardRequirements(getEnlagreRewardData(), action)) {
        return;
    }
    player::SessionManager::coinsSpentDetails(
        action, RewardManager::getRequirementQuantity(getEnlagreRewardData(), action, RewardNames::COINS));
    _enlargement.send(*this, make<farm::MethodUserEnlargeInventory>(), {this, &DialogWindowScenery::close});
}

}  // namespace game::dialogs
