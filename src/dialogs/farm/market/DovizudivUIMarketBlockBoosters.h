// The blocks that describe a booster pack in full, and the panel that holds them beside those of an order.
#pragma once

#include <array>
#include <span>

#include "dialogs/farm/market/DovizudivUIMarketBlockOrder.h"
#include "widgets/farm/MetagameIconConinater.h"

namespace game::dialogs {

class DovizudivUIMarketBlockBoostersBooster : public ui::UIElement {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void updateBooster(const farm::MarketBuyBoosterDO& booster);
    const std::string& boosterName() const { return _boosterName; }

private:
    widgets::MetagameIconConinater* _containerBoosterImage = nullptr;
    std::string _boosterName;
};

/// A struck-out price. It is hidden while the price is 0, as it is at first.
class DovizudivUIOldPriceBlock : public ui::UIElement {
public:
    void setPrice(int oldPrice);

private:
    void onUIInitialized() override { setPrice(0); }
};

/// A pack of up to four kinds of boosters, with its price and its discount.
class DovizudivUIMarketBlockBoosters : public ui::UIElement {
public:
    using Booster = DovizudivUIMarketBlockBoostersBooster;

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// The text for setBoostersBadgeText(); empty without a discount.
    static std::string getBoostersBadgeText(int discount);

    void setCurrentBoosters(std::span<const farm::MarketBuyBoosterDO> boosters);
    void setBoostersPrice(int price) const;
    void setBoostersOldPrice(int oldPrice) const { _oldPriceBlock->setPrice(oldPrice); }
    /// An empty text hides the badge.
    void setBoostersBadgeText(std::string_view badgeText) const;
    /// Null where the pack has no such booster.
    Booster* getUIBlockByBoosterName(std::string_view boosterName) const;

private:
    void onUIInitialized() override;
    void onTemplateChanged() override;
    std::array<Booster*, 4> blocks() const { return {_booster1, _booster2, _booster3, _booster4}; }

    Booster* _booster1 = nullptr;
    Booster* _booster2 = nullptr;
    Booster* _booster3 = nullptr;
    Booster* _booster4 = nullptr;
    DovizudivUIOldPriceBlock* _oldPriceBlock = nullptr;
    MarketItemsLayout _layout;
};

/// The details of whatever is selected in a market: its owner shows one of the three blocks. Its template is
/// "MarketOrderInfo".
class DovizudivUIMarketOrderInfo : public ui::UIElement {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    DovizudivUIMarketBlockBoosters* blockBoosters = nullptr;
    DovizudivUIMarketBlockOrder* blockOrder = nullptr;
    ui::UIElement* blockOrderCancel = nullptr;
};

}  // namespace game::dialogs
