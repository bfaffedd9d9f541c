#pragma once

#include "player/billing/BillingItem.h"
#include "ui/dialogs/DialogWindowScenery.h"

namespace game::dialogs {

/// Sells a pack of one booster for coins. After a purchase the boosters fly to their panel and the dialog closes; after
/// any failure it stays open. Without the booster's item in the catalogue it logs an error and closes.
class BoosterBuyDialog : public ui::DialogWindowScenery {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    void close() override;
    void updateVisibility(bool visible) override;
    bool onEscapeButtonClicked() override;

protected:
    void initialize() override;
    void onDesrtoying() override;

private:
    const std::string& boosterName() const;
    void setContent();
    void showCoins(bool areShown);
    void closeClick(display::Event& /*event*/) { close(); }
    void onBuyClick(display::Event& event);
    bool needShowNewPlayerPromotion() const;
    void buy();
    void successBuy();
    void failBuy();

    ui::UIButton* _buttonClose = nullptr;
    ui::UIButton* _buttonBuy = nullptr;
    display::TextField* _tfTitle = nullptr;
    display::TextField* _tfDescr = nullptr;
    display::TextField* _tfCoinsCount = nullptr;
    display::TextField* _tfBoosterCount = nullptr;
    DisplayObjectContainer* _containerBoosterImage = nullptr;

    Ref<player::BillingItem> _item;
    /// True from the start of a purchase until it has failed; a successful one ends with the dialog.
    bool _isBuying = false;
    Hold _frozenPanels;
    Hold _coinsPanel;
};

}  // namespace game::dialogs
