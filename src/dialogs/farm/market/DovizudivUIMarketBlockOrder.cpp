/*
 * Shows what an order asks for and what it pays. showOrder() writes the name and the rewards, then
 * gives each of the four items a resource, or null past the end of the order, and compares the
 * stock with the need. The result of that comparison lives in the items' check icons, which
 * getFirstIncompleteResourceImage() reads back, so its answer is as fresh as the last showOrder().
 */
#include "dialogs/farm/market/DovizudivUIMarketBlockOrder.h"

#include <fmt/format.h>

#include "farm/model/market/MarketManager.h"
#include "platform/util/Cc.h"
#include "services/text/T.h"
#include "ui/elements/UIButton.h"

namespace game::dialogs {

void DovizudivUIMarketBlockOrderItem::setResourceAmounts(int amountHave, int amountNeed) {
    // Having exactly the needed amount is enough: 5/5 is complete, 4/5 is not.
    const bool isEnough = amountHave >= amountNeed;
    const std::string amounts = fmt::format("{}/{}", amountHave, amountNeed);
    // Both fields get the same text with opposite flags, one for the enough case and one for the
    // red case.
    setTfObjectText(getTextField("tfCount"), amounts, isEnough);
    setTfObjectText(getTextField("tfCount_red"), amounts, !isEnough);
    // This icon is also the item's state: isComplete() reads its visibility, so it must be kept in
    // step with the amounts.
    getElement("CheckIconSelected")->setVisible(isEnough);
    getElement("IconInfo")->setVisible(!isEnough);
}

const ClassInfo& DovizudivUIMarketBlockOrder::info() {
    using Self = DovizudivUIMarketBlockOrder;
    static const ClassInfo info = ClassInfo::of<Self, UIElement>("dialogs.DovizudivUIMarketBlockOrder")
                                      .bind(&Self::_orderItem1, "OrderItem_1")
                                      .bind(&Self::_orderItem2, "OrderItem_2")
                                      .bind(&Self::_orderItem3, "OrderItem_3")
                                      .bind(&Self::_orderItem4, "OrderItem_4");
    return info;
}

void DovizudivUIMarketBlockOrder::onUIInitialized() {
    const auto text = [](const char* id) { return services::T::domainText("metagameMarketDialogSell", id); };
    getButton("ButtonDelete")->setLabel(text("buttonDelete"));
    getButton("ButtonSend")->setLabel(text("buttonSend"));
    setTfText("tfReward", text("tfReward"));
}

void DovizudivUIMarketBlockOrder::onTemplateChanged() {
    _layout = MarketItemsLayout({_orderItem1, _orderItem2, _orderItem3, _orderItem4});
    _layout.align();
}

void DovizudivUIMarketBlockOrder::enableToolTips(DisplayObjectContainer& tooltipParent) {
    for (Item* const item : items()) {
        item->enableToolTip(tooltipParent);
    }
}

void DovizudivUIMarketBlockOrder::showOrder(const farm::MarketPackConfigDO& order, std::string_view displayName) {
    if (order.resources.size() > items().size()) {
        Cc::error(
            "DovizudivUIMarketBlockOrder :: setCurrentResources() ERROR! passed resourcesDO amount > UI blocks amount");
    }
    setTfText("tfName", displayName);
    setTfText("tfStars", std::to_string(order.xp));
    setTfText("tfCoins", std::to_string(order.price));
    for (size_t i = 0; i < items().size(); ++i) {
        // The index is checked before the access: in an order of two resources, items 2 and 3 get
        // null and their amounts are left alone.
        const farm::BuildingDO* const resource = i < order.resources.size() ? order.resources[i].resourceDO : nullptr;
        items()[i]->updateResource(resource);
        if (resource) {
            // The stock is read at this moment and not followed afterwards; a change in the
            // storage shows only after another showOrder().
            items()[i]->setResourceAmounts(farm::MarketManager::getResourceAmount(*resource), order.resources[i].count);
        }
    }
    _layout.align();
}

display::DisplayObject* DovizudivUIMarketBlockOrder::getFirstIncompleteResourceImage() const {
    for (const Item* const item : items()) {
        // An item without a resource keeps the check icon of an earlier order, so only visible
        // items may count as incomplete.
        if (item->visible() && !item->isComplete()) {
            return item->getElement("ContainerImage");
        }
    }
    return nullptr;
}

}  // namespace game::dialogs
