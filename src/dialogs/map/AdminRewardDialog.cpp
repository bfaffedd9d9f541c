/*
 * Shows the administrator's rewards and, on either button, reports them, flies them to the panels,
 * clears them and closes. Both buttons lead to takeRewards, which acts once; completeShowRewards
 * follows when the flight ends. The user's rewards have to stay in place until the tap, because
 * the report reads them again then.
 */
#include "dialogs/map/AdminRewardDialog.h"

#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/user/M3User.h"
#include "shell/config/ApplicationConfig.h"
#include "widgets/rewards/DovizudivItemCountWithBack.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::dialogs {

using player::M3User;

void AdminRewardDialog::initialize() {
    // The template is also that of WelcomeBackDialog.
    for (const char* const path :
         {"CornerRibbon", "WelcomeGiftBlock", "WelcomeSaleBlock.OldPriceBlock", "WelcomeSaleBlock.ButtonBuy"}) {
        part(path).setVisible(false);
    }
    translate("tfTitle.tfTitle", "txtTitle");
    translate("WelcomeSaleBlock.tfSaleDescr", "txtDescr");
    wireButton("ButtonClose", {}, {this, &AdminRewardDialog::takeRewards});
    wireButton("WelcomeSaleBlock.ButtonGet", "get", {this, &AdminRewardDialog::takeRewards});
    _rewards.show<widgets::DovizudivItemCountWithBack>(
        part<DisplayObjectContainer>("WelcomeSaleBlock.ContainerSaleItems"), M3User::instance().adminRewards(),
        {.maxWidth = 740, .maxHeight = 280, .maxScale = 1.5F});
}

void AdminRewardDialog::takeRewards() {
    // The exchange returns the old value: the first tap gets false and goes on, and a later tap on
    // either button gets true and does nothing.
    if (!std::exchange(_isTaken, true)) {
        player::FirebaseEventSender::trackRewards("admin", M3User::instance().adminRewards());
        widgets::RewardEffectsLayer::getInstance().showRewards(
            _rewards.flights(), {.onComplete = {this, &AdminRewardDialog::completeShowRewards}});
    }
}

void AdminRewardDialog::completeShowRewards() {
    M3User::instance().clearAdminRewards();
    // On mobile the local user module is cleared of these rewards along with the user.
    if (shell::ApplicationConfig::getInstance().isMobile()) {
        player::M3LocalUserModule::instance().clearAdminRewards();
    }
    close();
}

}  // namespace game::dialogs
