#pragma once

#include <array>
#include <string>

#include "dialogs/farm/market/MarketDialogBase.h"
#include "dialogs/farm/market/marketTiles.h"
#include "player/rewards/RewardData.h"
#include "ui/scroll/UIGridScrollController.h"

namespace game::dialogs {

/// The market's two shelves, where the player buys lots, the booster pack and further slots, and can have the offers
/// renewed before their time.
class DovizudivMarketDialog : public MarketDialogBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    DovizudivMarketDialog()
        : MarketDialogBase(ui::TemplateVariants::both("PopupMetagameMarket"), "metagameMarketDialog", "MarketDialog") {}

    void refresh() override;
    void advanceTime(float time) override;

private:
    void initialize() override;
    void onPreResize() override;

    std::array<ui::UIGridScrollController*, 2> shelves() const { return {_scrollContainerBuy1, _scrollContainerBuy2}; }
    /// The state that the shelves show, as a text. The tiles are only made anew when it has changed.
    std::string describeOffers() const;
    void uiRefreshTiles();
    Ref<DovizudivMarketItemBase> createBuyTile(int slot);
    Ref<DovizudivMarketItemBase> createBoostersTile();

    void buyResource(int slot);
    void buySlot();
    void buyBoosters();
    void onBuyBoostersCompleted();
    void speedUpRefresh();

    void showBuyResHint();
    void removeBuyResHint();

    ui::UIGridScrollController* _scrollContainerBuy1 = nullptr;
    ui::UIGridScrollController* _scrollContainerBuy2 = nullptr;
    Ref<DovizudivMarketItemBuy> _slotTile;
    Ref<DovizudivMarketItemBuyBoosters> _boosterTile;
    Ref<DisplayObject> _messageTooltip;

    std::string _shownOffers;
    int64_t _shownUpdateTime = 0;
    int _shownSeconds = -1;
    /// After a purchase, not even a renewal scrolls the shelves back.
    bool _isKeepScrollBarPosition = false;
    player::RewardData _curBuyBoostersRewardData;
};

}  // namespace game::dialogs
