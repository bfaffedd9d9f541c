// The tiles on the market's shelves and on the order board. Each shows one state; its dialog replaces it for another.
#pragma once

#include <map>
#include <span>
#include <string>

#include "farm/model/market/MarketConfigs.h"
#include "ui/elements/UIButton.h"
#include "ui/elements/UITextBlock.h"
#include "ui/scroll/ScrollableItem.h"
#include "widgets/farm/MetagameIconConinater.h"

namespace game::dialogs {

class DovizudivMarketItemBase : public ui::UIScrollableItem {
public:
    Point getGridGap() const override { return {8, 8}; }
    /// Null for a tile that sells nothing.
    ui::UIButton* getButtonBuy() const { return getButton("ButtonBuy"); }
};

/// A lot, which may be sold already, or the offer of one more slot.
class DovizudivMarketItemBuy : public DovizudivMarketItemBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void setResource(const farm::MarketResourceConfigDO& lot);
    void setSlotForSale(int buySlotPrice);

private:
    widgets::MetagameIconConinater* _imageContainer = nullptr;
};

/// The booster pack. It has room for two kinds of boosters.
class DovizudivMarketItemBuyBoosters : public DovizudivMarketItemBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void createBoostersPack(std::span<const farm::MarketBuyBoosterDO> boosters, int price);
    /// Null for a booster that isn't shown.
    DisplayObject* getBoosterView(const std::string& boosterName) const;

private:
    void updateBooster(widgets::MetagameIconConinater& icon, const farm::MarketBuyBoosterDO& booster);

    widgets::MetagameIconConinater* _imgBoosterImage1 = nullptr;
    widgets::MetagameIconConinater* _imgBoosterImage2 = nullptr;
    widgets::MetagameIconConinater* _imgBoosterSingleImage = nullptr;
    std::map<std::string, DisplayObject*> _boosterNameToUIMap;
};

/// A slot of the order board: an order, a cancelled one that waits for its successor, or a lock.
class DovizudivMarketItemSell : public DovizudivMarketItemBase {
public:
    using Order = Ref<const farm::MarketPackConfigDO>;

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Without an order the slot is locked until the farm level.
    DovizudivMarketItemSell(int slot, Order order, bool cancelled, int levelToUnlock)
        : arrayIndex(slot), packDO(std::move(order)), isCancelled(packDO && cancelled), _levelToUnlock(levelToUnlock) {}
    void construct() override;

    /// An order's name depends only on its slot.
    std::string getPackDisplayName() const;
    void setSelected(bool isSelected);
    bool isReady() const { return getElement("CheckReady")->visible(); }
    void setReady(bool isReady) { getElement("CheckReady")->setVisible(isReady); }
    void updateCancelledTime(int seconds);

    const int arrayIndex;
    const Order packDO;
    const bool isCancelled;

private:
    void showPackImage();

    widgets::MetagameIconConinater* _imageContainer = nullptr;
    ui::UITextBlock* _coinsBlock = nullptr;
    ui::UITextBlock* _xpBlock = nullptr;
    int _levelToUnlock;
    int _secondsForUpdateRemain = -1;
};

}  // namespace game::dialogs
