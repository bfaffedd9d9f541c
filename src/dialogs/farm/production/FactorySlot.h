// The tiles of a factory's queue.
#pragma once

#include "farm/model/config/ContractData.h"
#include "ui/scroll/ScrollableItem.h"
#include "widgets/farm/MetagameIconConinater.h"

namespace game::dialogs {

// The picture field is filled through info(), which ties it to the template element
// "ContainerImage". construct() uses it right after build() and without a null check, so the
// template must contain that element and build() must stay first.
class FactorySlot : public ui::UIScrollableItem {
public:
    static const ClassInfo& info() {
        static const ClassInfo info = ClassInfo::of<FactorySlot, UIScrollableItem>("dialogs.FactorySlot")
                                          .bind(&FactorySlot::imageContainer, "ContainerImage");
        return info;
    }
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override {
        UIScrollableItem::construct();
        build("ElementProductionBuild");
        imageContainer->targetSize(150, 150);
    }
    /// Null empties the slot.
    void setContent(const farm::ContractData* contract) const {
        imageContainer->updateByName(contract ? contract->icon : "");
    }

    widgets::MetagameIconConinater* imageContainer = nullptr;
};

/// Buys one more slot. A tap anywhere on it raises Event::TRIGGERED.
class FactorySlotBuy : public ui::UIScrollableItem {
public:
    void construct() override {
        UIScrollableItem::construct();
        build("ElementProductionBuildBuy");
        setName("newSlot");
        // With the button out of the way of touches, a tap on it counts as a tap on the tile,
        // which initTouch() makes sensitive as a whole. The button serves only to show the price.
        getElement("ButtonBuy")->touchable = false;
        takesDoubleClicks = false;
        initTouch();
    }
    void updatePrice(int coins) const { setTfText("ButtonBuy.tfPrice", std::to_string(coins)); }
};

}  // namespace game::dialogs
