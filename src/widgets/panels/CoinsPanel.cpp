/*
 * Shows the coin balance and leads to the coin shop. User events reset the text to the real
 * balance, while updateCountManual() can show a shifted one in the meantime.
 */
#include "widgets/panels/CoinsPanel.h"

#include "player/M3Repository.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/user/User.h"
#include "player/user/UserEvent.h"

namespace game::widgets {

const ClassInfo& CoinsPanel::info() {
    static const ClassInfo info = ClassInfo::of<CoinsPanel, UIElement>("widgets.CoinsPanel")
                                      .bind(&CoinsPanel::_countTf, "tfCoinsCount")
                                      .bind(&CoinsPanel::_addButton, "ButtonAdd", ClassInfo::Need::Optional)
                                      .bind(&CoinsPanel::_icon, "IconCoinsBg");
    return info;
}

void CoinsPanel::showCoinsShop() {
    player::CategoryInterface::buttonClickState("btnCoin");
    player::M3Repository::getInstance().showCoinsDialog();
}

void CoinsPanel::onUIInitialized() {
    BalancePanel::onUIInitialized();
    initTouch(true);
}

// Runs on initialization and after each unfreeze, so it must also write the count: changes made
// while frozen raised no update here.
void CoinsPanel::follow() {
    using player::UserEvent;
    for (const char* const type :
         {UserEvent::USER_UPDATED, UserEvent::COINS_DATA_CHANGED, UserEvent::SHOP_PROFILE_TYPE_CHANGED}) {
        listenToUser(type, {this, &CoinsPanel::updateUserHandler});
    }
    updateCountManual(0);
}

// Only the text changes, not the user's balance. With 500 coins and a delta of -50 it shows 450.
// The sum is made in 64 bits, so it can't overflow an int.
void CoinsPanel::updateCountManual(int deltaValue) {
    _countTf->setText(std::to_string(int64_t{player::User::instance().currency().coins} + deltaValue));
}

void CoinsPanel::triggered() {
    BalancePanel::triggered();
    if (isOnRewardLayer && checkCanAdd()) {
        showCoinsShop();
    }
}

}  // namespace game::widgets
