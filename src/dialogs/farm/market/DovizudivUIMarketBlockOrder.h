#pragma once

#include <array>

#include "dialogs/farm/common/DovizudivUIResourceImageWithCount.h"
#include "dialogs/farm/market/MarketItemsLayout.h"
#include "farm/model/market/MarketConfigs.h"

namespace game::dialogs {

/// One resource of an order: what the storage has against what is needed.
class DovizudivUIMarketBlockOrderItem : public DovizudivUIResourceImageWithCount {
public:
    void setResourceAmounts(int amountHave, int amountNeed);
    bool isComplete() const { return getElement("CheckIconSelected")->visible(); }
};

/// What the selected order asks for and what it pays. The dialog wires its two buttons.
class DovizudivUIMarketBlockOrder : public ui::UIElement {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void enableToolTips(DisplayObjectContainer& tooltipParent);
    void showOrder(const farm::MarketPackConfigDO& order, std::string_view displayName);
    /// Null when the storage has everything.
    DisplayObject* getFirstIncompleteResourceImage() const;

private:
    using Item = DovizudivUIMarketBlockOrderItem;

    void onUIInitialized() override;
    void onTemplateChanged() override;
    std::array<Item*, 4> items() const { return {_orderItem1, _orderItem2, _orderItem3, _orderItem4}; }

    Item* _orderItem1 = nullptr;
    Item* _orderItem2 = nullptr;
    Item* _orderItem3 = nullptr;
    Item* _orderItem4 = nullptr;
    MarketItemsLayout _layout;
};

}  // namespace game::dialogs
