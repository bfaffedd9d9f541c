/*
 * Provides two tiles for the same place in the shop: one that leads to the current offer and a
 * blank one that only shows a text. The offer tile keeps no offer of its own; it asks the user and
 * the repository at the moment of the tap and passes a dialog id to the callback.
 */
#include "widgets/shop/ShopItem.h"

#include "player/billing/BillingAction.h"
#include "player/user/User.h"
#include "services/text/T.h"
#include "shell/Repository.h"

namespace game::widgets {

using services::T;

const ClassInfo& ShopActionItem::info() {
    static const ClassInfo info = ClassInfo::of<ShopActionItem, IShopItem>("widgets.ShopActionItem")
                                      .bind(&ShopActionItem::_buttonBuy, "ButtonBuy")
                                      .bind(&ShopActionItem::_tfLabel, "ButtonBuy.tfLabel")
                                      .bind(&ShopActionItem::_tfPackName, "tfPackName")
                                      .bind(&ShopActionItem::_touchButton, "TouchButton");
    return info;
}

void ShopActionItem::construct() {
    IShopItem::construct();
    build("ShopItemSale");
}

void ShopActionItem::onUIInitialized() {
    _tfPackName->setText(T::domainText(TEXTS, "actionText"));
    _tfLabel->setText(T::domainText("common", "get"));
    // Both buttons run the same handler, so a tap on either opens the same offer.
    _buttonBuy->addEventListener(display::Event::TRIGGERED, {this, &ShopActionItem::onButtonClick});
    _touchButton->addEventListener(display::Event::TRIGGERED, {this, &ShopActionItem::onButtonClick});
}

void ShopActionItem::onButtonClick(display::Event& /*event*/) {
    // Looked up on each tap, so an offer that ended while the shop was open isn't opened. An
    // available action wins over the promotion; with neither, the tap does nothing.
    const Ref<player::BillingAction>& action = player::User::instance().billingAction();
    if (action && action->available()) {
        _callback(std::string(action->windowName()));
    } else if (shell::Repository::getInstance()->socialUser.isEligiblePromo) {
        _callback("SaleFreeTemplate");
    }
}

const ClassInfo& ShopBlankItem::info() {
    static const ClassInfo info = ClassInfo::of<ShopBlankItem, IShopItem>("widgets.ShopBlankItem")
                                      .bind(&ShopBlankItem::_tfPackName, "tfPackName");
    return info;
}

void ShopBlankItem::construct() {
    IShopItem::construct();
    build("ShopItemBlank");
}

// No listener is added and the callback isn't used, so setting one on this tile has no effect.
void ShopBlankItem::onUIInitialized() {
    _tfPackName->setText(T::domainText(TEXTS, "tile_lifeDescription"));
}

}  // namespace game::widgets
