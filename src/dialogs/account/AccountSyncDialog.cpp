/*
 * Puts the game that a social login has found beside the one on this device and lets the player
 * pick. initialize() first compares the two, since the result chooses the template and the button
 * labels, and then fills one of two blocks through showPlayer() and showFarm(). Everything shown
 * about the other account is read from the dialog's params. Both buttons, the close button and the
 * Back key end in answer(), which runs one of the two delegates from the params and closes.
 */
#include "dialogs/account/AccountSyncDialog.h"

#include <fmt/format.h>

#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "platform/base/clampedSum.h"
#include "player/dialogs/socialLoginDialogs.h"
#include "player/user/M3User.h"
#include "widgets/social/AvatarLoader.h"

namespace game::dialogs {

using player::ACCOUNT_SYNC_DIALOG;
using player::M3User;

namespace {

/// What the card shows of a farm, under the names that the server has for it.
Value ownFarm() {
    // The keys must stay those that showFarm() reads, since that method fills both farm cards.
    const farm::FarmUser& user = farm::FarmUser::instance();
    return Value::map({{"farmLevel", user.level()},
                       {"xp", user.xp()},
                       {"farmMoney", user.farmMoney()},
                       {"farmStars", user.farmStars()}});
}

}  // namespace

void AccountSyncDialog::initialize() {
    const bool isWarning = params(ACCOUNT_SYNC_DIALOG).isWarning;
    const bool isPoorer = isPoorerThanOwnGame();
    // Must precede the lookups below, which search the template chosen here.
    setTemplates({.socialLandscape = isPoorer ? "PopupAccountSyncPoorer" : "PopupAccountSync"});
    translate("tfTitle.tfTitle", "title");
    part("SyncBlockWarning").setVisible(isWarning);
    part("SyncBlockNormal").setVisible(!isWarning);
    // Ends with a dot so that names can be appended. Unlike part(), the calls that take this path
    // get "PopupCanvas." spelled out.
    const std::string card = isWarning ? "PopupCanvas.SyncBlockWarning." : "PopupCanvas.SyncBlockNormal.";
    setTfText(card + "tfDescr", text(isPoorer ? "messagePoorer" : "message"));
    setTfText(card + "tfWarning", text("warning"));
    showPlayer(card);
    setTfText(card + "OwnGame.tfOwner", text("own"));
    setTfText(card + "OwnGame.tfPlayerLevel", text("level", {{std::to_string(M3User::instance().findLastLevel())}}));
    const bool hasFarm = foundFarm().isMap();
    showFarm(card + "Farm", foundFarm());
    // The own farm appears only when the other account has one too. Otherwise showFarm() gets a
    // value that is no map and hides the element.
    showFarm(card + "OwnGame.Farm", hasFarm ? ownFarm() : Value());
    wireButton("ButtonSync", isPoorer ? "takeOther" : "yes", {this, &AccountSyncDialog::onOkClick});
    wireButton("ButtonCancel", isPoorer ? "keepOwn" : "no", {this, &AccountSyncDialog::onCancelClick});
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

// The reference points into the dialog's params. The record need not be a map, so callers check
// isMap() before they use its fields.
const Value& AccountSyncDialog::foundFarm() const {
    return params(ACCOUNT_SYNC_DIALOG).rawResponse["response"]["builderSync"];
}

/// Whoever has got further here, on the map or on the farm, must not lose that by a quick tap.
bool AccountSyncDialog::isPoorerThanOwnGame() const {
    // Being behind in one of the two is enough: level 50 against 40 here is still poorer if its
    // farm is at 3 and the own one at 5. Equal levels don't count as poorer, nor does a missing
    // farm.
    return params(ACCOUNT_SYNC_DIALOG).user.level < M3User::instance().findLastLevel() ||
           (foundFarm().isMap() && foundFarm()["farmLevel"].asInt() < farm::FarmUser::instance().level());
}

void AccountSyncDialog::showFarm(const std::string& path, const Value& record) const {
    setVisibleIfPresent(getElement(path), record.isMap());
    if (!record.isMap()) {
        return;
    }
    const int level = record["farmLevel"].asInt();
    const farm::FarmLevelDOManager& levels = farm::FarmGameConfig::instance().farmLevels;
    // The level comes from a record, and a plain level + 1 would overflow at the largest int.
    const farm::FarmLevelDO& next = levels.getLevelData(clampedSum(level, 1));
    setTfText(path + ".tfFarmLevel", std::to_string(level));
    // Compares addresses, not contents. When the lookup yields the top entry itself, no progress
    // is written; otherwise 120 xp with 200 in the next entry gives "120 / 200".
    if (&next != &levels.maxLevel()) {
        setTfText(path + ".tfProgressCount", fmt::format("{} / {}", record["xp"].asInt(), next.xp));
    }
    setTfText(path + ".tfCoins", record["farmMoney"].toText());
    setTfText(path + ".tfStars", record["farmStars"].toText());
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
    // The flag is set before the action runs, so a second tap, or a call from within the action,
    // does nothing.
    if (!std::exchange(_isAnswered, true)) {
        // The action may drop the last other reference to the dialog, and close() still needs it.
        const Ref<Object> keptDuringCall = refTo(this);
        action();
        close();
    }
}

}  // namespace game::dialogs
