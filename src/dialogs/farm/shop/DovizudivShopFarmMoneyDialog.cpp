/*
 * Turns the general coin shop into the shop for farm money. ShopCoinsDialog keeps the flow, and
 * the overrides supply what differs: templates, the sale, the size of a pack and the two kinds of
 * tiles. Tiles and dialog both measure a pack with farmMoneyOf(), so their amounts agree. Packs
 * that are not paid for with real money get a coin on their buy button.
 */
#include "dialogs/farm/shop/DovizudivShopFarmMoneyDialog.h"

#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/statistics/CategoryMetagame.h"
#include "farm/model/user/FarmUser.h"
#include "player/rewards/RewardManager.h"
#include "player/user/User.h"
#include "services/text/T.h"
#include "widgets/farm/MetagameIconConinater.h"

namespace game::dialogs {

using player::RewardNames;
using services::T;

namespace {

// The amount is not read from the pack directly but worked out from its reward, with the farm's
// shopFactor passed in. Change the calculation here and it changes for the dialog and its tiles
// alike.
int farmMoneyOf(const player::BillingItem& pack) {
    return player::RewardManager::getQuantity(pack.reward(), player::RewardAction::BUY, RewardNames::FARM_MONEY,
                                              farm::FarmGameConfig::instance().shopFactor);
}

class DovizudivShopFarmCoinItem : public widgets::ShopCoinItem {
    void setContent(const Ref<player::BillingItem>& item, int index, const player::BillingItem* standard) override {
        ShopCoinItem::setContent(item, index, standard);
        // Only packs that cost no real money get the coin. For the others _coin stays null, which
        // onTemplateChanged() relies on.
        if (!item->isRealPayment()) {
            _coin = make<widgets::MetagameIconConinater>();
            _coin->targetSize(50, 50);
            _coin->updateByName("coin_one");
            _coin->setX(76);
            _coin->setY(-6);
            _buttonBuy->addChild(_coin);
        }
    }
    void onTemplateChanged() override {
        ShopCoinItem::onTemplateChanged();
        // Null for a pack with real payment, and also if the template changes before setContent()
        // has run.
        if (_coin) {
            _buttonBuy->addChild(_coin);  // a rebuild puts the button's own layers on top
        }
    }
    const char* getTemplateName() const override { return "ShopItemForCoins"; }
    // The index becomes part of the name: index 2 gives "FarmCoinsPackImage_2" here and the text
    // key "packName2" below. A new position in the shop therefore needs both a picture and a text.
    std::string getIcon(int index) const override { return "FarmCoinsPackImage_" + std::to_string(index); }
    std::string getPackName(int index) const override {
        return T::domainText("farmCoinsDialog", "packName" + std::to_string(index));
    }
    int getPackSize() const override { return farmMoneyOf(*_billingItem); }

    Ref<widgets::MetagameIconConinater> _coin;
};

class DovizudivShopFarmActionItem : public widgets::ShopActionItem {
public:
    using ShopActionItem::ShopActionItem;

private:
    const char* getMainItem() const override { return RewardNames::FARM_MONEY; }
};

}  // namespace

void DovizudivShopFarmMoneyDialog::construct() {
    ShopCoinsDialog::construct();
    // Set after the base class's construct(), so that a key assigned there cannot replace this
    // one.
    _analyticsKey = "ShopFarmMoneyDialog";
}

void DovizudivShopFarmMoneyDialog::initialize() {
    ShopCoinsDialog::initialize();
    setTfText("TopCenterBlock.tfTitle.tfTitle", T::domainText("farmMoneyDialog", "txtTitle"));
    farm::CategoryMetagame::trackDialog("open");
}

ui::TemplateVariants DovizudivShopFarmMoneyDialog::getTemplates() const {
    return {.socialLandscape = "PopupFarmCoinsShop_social",
            .mobileLandscape = "PopupFarmCoinsShop_landscape",
            .mobilePortrait = "PopupFarmCoinsShop_portrait"};
}

int DovizudivShopFarmMoneyDialog::getPackSize(const player::BillingItem& pack) const {
    return farmMoneyOf(pack);
}

const Ref<player::BillingAction>& DovizudivShopFarmMoneyDialog::getAction() const {
    // The result is a reference, so billingAction() has to hand out a Ref that outlives this call,
    // not a temporary one.
    return farm::FarmUser::instance().billingAction();
}

Ref<widgets::ShopCoinItem> DovizudivShopFarmMoneyDialog::createCoinsItem() const {
    return make<DovizudivShopFarmCoinItem>();
}

Ref<widgets::ShopActionItem> DovizudivShopFarmMoneyDialog::createActionItem(bool isGift) const {
    return make<DovizudivShopFarmActionItem>(isGift);
}

// Both balances are read afresh on each call and nothing here watches them, so this has to be
// called again after either has changed. Coins go to the right block and farm money to the left.
void DovizudivShopFarmMoneyDialog::showBalance() {
    setTfText("TopRightBlockCoins.PanelAddCoins.tfCoinsCount",
              std::to_string(player::User::instance().currency().coins));
    setTfText("TopLeftBlock.PanelAddCoins.tfCoinsCount", std::to_string(farm::FarmUser::instance().farmMoney()));
}

}  // namespace game::dialogs
