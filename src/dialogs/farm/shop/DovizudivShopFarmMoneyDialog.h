#pragma once

#include "dialogs/shop/ShopCoinsDialog.h"

namespace game::dialogs {

/// The coin shop's stall with the packs of farm money, and the farm's own sale.
class DovizudivShopFarmMoneyDialog : public ShopCoinsDialog {
public:
    void construct() override;

private:
    void initialize() override;

    ui::TemplateVariants getTemplates() const override;
    player::BillingItem::ShopType getShopType() const override { return player::BillingItem::ShopType::FarmMoney; }
    int getPackSize(const player::BillingItem& pack) const override;
    const Ref<player::BillingAction>& getAction() const override;
    Ref<player::BillingItem> getPromotion() const override { return nullptr; }
    Ref<widgets::ShopCoinItem> createCoinsItem() const override;
    Ref<widgets::ShopActionItem> createActionItem(bool isGift) const override;
    void showBalance() override;
};

}  // namespace game::dialogs
