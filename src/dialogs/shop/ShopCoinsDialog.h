#pragma once

#include "dialogs/bases/DialogWindowWithBilling.h"
#include "dialogs/shop/MobilePayPanel.h"
#include "player/dialogs/ShopCoinsWindowParams.h"
#include "widgets/shop/Purchase.h"
#include "widgets/shop/ShopActionItem.h"
#include "widgets/shop/ShopCoinItem.h"

namespace game::dialogs {

/// The coin shop. It fills the screen with up to five packs of the catalogue, after the tile of the player's sale if
/// there is one. Its opener hears once, however it closes, whether a pack was bought.
class ShopCoinsDialog : public DialogWindowWithBilling {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    void close() override;
    void dispose() override;
    bool onEscapeButtonClicked() override;

protected:
    using Items = player::BillingItemManager::Items;

    void initialize() override;

    // What another shop changes.
    virtual player::BillingItem::ShopType getShopType() const { return player::BillingItem::ShopType::Coins; }
    virtual ui::TemplateVariants getTemplates() const;
    virtual Items getPacks() const;
    virtual int getPackSize(const player::BillingItem& pack) const { return pack.count(); }
    /// The player's sale, and the gift for a player who has never paid. Each may be null.
    virtual const Ref<player::BillingAction>& getAction() const;
    virtual Ref<player::BillingItem> getPromotion() const;
    virtual void showBalance();
    virtual Ref<widgets::ShopCoinItem> createCoinsItem() const { return make<widgets::ShopCoinItem>(); }
    /// Null for a shop that shows no sales.
    virtual Ref<widgets::ShopActionItem> createActionItem(bool isGift) const {
        return make<widgets::ShopActionItem>(isGift);
    }
    virtual bool canPayWithMobile() const;
    virtual void buyPack(const Ref<player::BillingItem>& pack);

    void onSuccess(const player::BillingApiSuccessData& data);

    widgets::Purchase _purchase;

private:
    void onPostResize(int width, int height) override;
    double tweenLayers(Layers layers, std::string_view animation, tween::Timeline& timeline, double addDelay) override;

    void showCatalogue() { showPacks(getPacks()); }
    void showPacks(const Items& unsorted);
    void checkAction();
    void setItemsPosition();
    void onUserUpdated(events::Event& event);

    void onBtnBuyClick(const std::string& itemName);
    void onFail(std::string_view reason);
    void onActionClick(const std::string& itemName);
    void onPromotionClick(const std::string& itemName);
    void onPayWithMobileClick(display::Event& event);
    void onCloseClick(display::Event& /*event*/) { onEscapeButtonClicked(); }
    void tellOpener(bool bought);

    ui::UIButton* _buttonClose = nullptr;
    display::TextField* _tfTitle = nullptr;
    display::TextField* _tfCoinsCount = nullptr;
    ui::UIGridScrollController* _scrollController = nullptr;
    DisplayObject* _scrollSize = nullptr;
    DisplayObject* _awning = nullptr;
    ui::UIButton* _buttonMobilePay = nullptr;
    MobilePayPanel* _mobilePay = nullptr;
    UIElement* _securePayment = nullptr;

    Ref<widgets::ShopActionItem> _actionItem;
    Ref<player::BillingItem> _currentBillingItem;
    widgets::Purchase _promotion;
    Hold _hearingTheUser;
    bool _hasToldOpener = false;
};

/// Takes the shop's place where nothing can be bought: coins for a video.
class ShopCoinsVideoDialog : public ShopCoinsDialog {
public:
    ShopCoinsVideoDialog() { _allowOffline = true; }

private:
    Items getPacks() const override { return player::BillingItemManager::getInstance().getVideoShopCoins(); }
    Ref<widgets::ShopCoinItem> createCoinsItem() const override { return make<widgets::ShopCoinVideoItem>(); }
    Ref<widgets::ShopActionItem> createActionItem(bool /*isGift*/) const override { return nullptr; }
    bool canPayWithMobile() const override { return false; }
    void buyPack(const Ref<player::BillingItem>& pack) override;
};

}  // namespace game::dialogs
