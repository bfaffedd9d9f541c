/*
 * Shows the amount that a video brings, plays the video on a tap and lets the reward fly when it
 * has succeeded. Setup reads the offer's item once and starts listening to user updates, each of
 * which checks the visibility again. The hold on that listener also tells whether the button is
 * still in use: it is empty if the button started hidden and after it was destroyed.
 */
#include "screens/map/menu/UIMapStateVideoAdButton.h"

#include "player/M3Repository.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/billing/BillingItem.h"
#include "player/rewards/RewardManager.h"
#include "player/user/M3User.h"
#include "player/user/UserEvent.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::screens {

namespace {

// An item with reward data is resolved by the reward manager; for others the rewards are listed
// one by one with their extras counted in. A null item gives an empty list, which reads as 0 on
// the button and makes no flights.
player::RewardResults grantsOf(const Ref<player::BillingItem>& item) {
    if (!item) {
        return {};
    }
    if (item->hasRewardData()) {
        return player::RewardManager::getInstance().getAllDrop(item->reward(), "buy");
    }
    player::RewardResults grants;
    for (const player::Reward& reward : item->rewards()) {
        grants.push_back({reward.name, reward.countPlusExtras()});
    }
    return grants;
}

}  // namespace

const ClassInfo& UIMapStateVideoAdButton::info() {
    static const ClassInfo info = ClassInfo::of<UIMapStateVideoAdButton, UIButton>("screens.UIMapStateVideoAdButton")
                                      .bind(&UIMapStateVideoAdButton::_tfCount, "tfCount");
    return info;
}

void UIMapStateVideoAdButton::onUIInitialized() {
    updateVisibility();
    // Returning before listen() is what keeps a hidden button hidden: no user update reaches
    // updateVisibility() then.
    if (!visible()) {
        return;
    }
    _videoBillingItem = player::M3User::instance().adOffer()->coinsVideoBillingItem();
    const player::RewardResults grants = grantsOf(_videoBillingItem);
    // Only the first grant is shown: grants of 50 and 3 read as 50.
    _tfCount->setText(std::to_string(grants.empty() ? 0 : grants.front().quantity));
    _listening = player::M3Repository::getInstance().listen(player::UserEvent::USER_UPDATED,
                                                            {this, &UIMapStateVideoAdButton::onUserUpdate});
}

void UIMapStateVideoAdButton::updateVisibility() {
    setVisible(player::M3User::instance().adOffer()->canSeeCoinsVideo());
}

void UIMapStateVideoAdButton::triggered() {
    UIButton::triggered();
    player::CategoryInterface::buttonClickState("CoinsVideoClick");
    player::M3User::instance().adOffer()->showCoinsVideo({this, &UIMapStateVideoAdButton::onSuccessVideo});
}

void UIMapStateVideoAdButton::onSuccessVideo() {
    if (!_listening) {
        return;  // the map was left during the video
    }
    widgets::RewardEffectsLayer::Rewards flights;
    for (const player::RewardResult& grant : grantsOf(_videoBillingItem)) {
        flights.push_back({grant.itemName, grant.quantity, refTo(this)});
    }
    // The offer is asked again once the flights have ended, so the button disappears if no further
    // video can be seen.
    widgets::RewardEffectsLayer::getInstance().showRewards(
        flights, {.onComplete = {this, &UIMapStateVideoAdButton::updateVisibility}});
}

}  // namespace game::screens
