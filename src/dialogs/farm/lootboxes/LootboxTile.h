#pragma once

#include <string>

#include "ui/images/IconConinater.h"
#include "ui/scroll/ScrollableItem.h"
#include "widgets/shop/Purchase.h"

namespace game::dialogs {

/// One lootbox of a shop. It buys the box and opens the dialog in which the player unpacks it.
class LootboxTile : public ui::UIScrollableItem {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// The domain is that of the shop's texts.
    LootboxTile(Ref<player::BillingItem> item, std::string domain)
        : _item(std::move(item)), _domain(std::move(domain)) {}
    void construct() override;

private:
    void onTemplateChanged() override;
    void onDesrtoying() override;
    /// Tells what the box still holds, and offers it as long as that is more than a consolation.
    void showContents();
    void buyClickHandler();
    void successBuy(const player::BillingApiSuccessData& data);
    void failBuy(std::string_view reason);

    ui::IconConinater* _containerImage = nullptr;
    Ref<player::BillingItem> _item;
    std::string _domain;
    widgets::Purchase _purchase;
    Hold _waitScreen;
    Hold _hearingTheUser;
};

}  // namespace game::dialogs
