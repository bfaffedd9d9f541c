#include "dialogs/account/AccountSyncDialog.h"

#include <fmt/format.h>

#include "farm/model/config/FarmGameConfig.h"
#include "platform/base/clampedSum.h"
#include "player/dialogs/socialLoginDialogs.h"
#include "widgets/social/AvatarLoader.h"

namespace game::dialogs {

using player::ACCOUNT_SYNC_DIALOG;

void AccountSyncDialog::initialize() {
    const bool isWarning = params(ACCOUNT_SYNC_DIALOG).isWarning;
    translate("tfTitle.tfTitle", "title");
    part("SyncBlockWarning").setVisible(isWarning);
    part("SyncBlockNormal").setVisible(!isWarning);
    const std::string card = isWarning ? "PopupCanvas.SyncBlockWarning." : "PopupCanvas.SyncBlockNormal.";
    setTfText(card + "tfDescr", text("message"));
    setTfText(card + "tfWarning", text("warning"));
    showPlayer(card);
    showFarm(card);
    wireButton("ButtonSync", "yes", {this, &AccountSyncDialog::onOkClick});
    wireButton("ButtonCancel", "no", {this, &AccountSyncDialog::onCancelClick});
    wireButton("ButtonClose", {}, {this, &AccountSyncDialog::onCancelClick});
}

void AccountSyncDialog::showPlayer(const std::string& card) const {
    const shell::SocialUser& user = params(ACCOUNT_SYNC_DIALOG).user;
    setTfText(card + "tfPlayerName", user.firstName);
    setTfText(card + "tfPlayerLevel", text("level", {{std::to_string(user.level)}}));
    if (!user.photo.empty()) {
        getContainer(card + "PlayerAvatar.ContainerAvatar")
            ->addChild(make<widgets::AvatarLoader>(user.photo, 100.0F, 100.0F));
    }
}

void AccountSyncDialog::showFarm(const std::string& card) const {
    const Value& record = params(ACCOUNT_SYNC_DIALOG).rawResponse["response"]["builderSync"];
    setVisibleIfPresent(getElement(card + "Farm"), record.isMap());
    if (!record.isMap()) {
        return;
    }
    const int level = record["farmLevel"].asInt();
    const farm::FarmLevelDOManager& levels = farm::FarmGameConfig::instance().farmLevels;
    const farm::FarmLevelDO& next = levels.getLevelData(clampedSum(level, 1));
    setTfText(card + "Farm.tfFarmLevel", std::to_string(level));
    if (&next != &levels.maxLevel()) {
        setTfText(card + "Farm.tfProgressCount", fmt::format("{} / {}", record["xp"].asInt(), next.xp));
    }
    setTfText(card + "Farm.tfCoins", record["farmMoney"].toText());
    setTfText(card + "Farm.tfStars", record["farmStars"].toText());
}

void AccountSyncDialog::onOkClick() {
    answer(params(ACCOUNT_SYNC_DIALOG).onOk);
}

void AccountSyncDialog::onCancelClick() {
    answer(params(ACCOUNT_SYNC_DIALOG).onCancel);
}

bool AccountSyncDialog::onEscapeButtonClicked() {
    onCancelClick();
    return true;
}

void AccountSyncDialog::answer(const Delegate<void()>& action) {
    if (!std::exchange(_isAnswered, true)) {
        const Ref<Object> keptDuringCall = refTo(this);
        action();
        close();
    }
}

}  // namespace game::dialogs
