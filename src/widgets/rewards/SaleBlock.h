#pragma once

#include <vector>

#include "player/rewards/Reward.h"
#include "ui/templates/UIConstructor.h"
#include "widgets/rewards/IItemCount.h"

namespace game::widgets {

/// One reward within a template. Unlike ItemCount, it counts all but coins and lives as boosters, writes a count of 0,
/// and has no forms for collections and percents.
class SaleBlockItem : public ui::UIElement, public IItemCount {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    DisplayObject& asDisplayObject() override { return *this; }
    void setContent(int count, const std::string& iconName, CountType type = CountType::Auto);

protected:
    virtual void updateText(const std::string& text) { _tfCount->setText(text); }

    display::TextField* _tfCount = nullptr;
    DisplayObjectContainer* _iconContainer = nullptr;
};

/// The rewards of an offer, around the block's origin. It is empty until setContent().
class SaleBlock : public ui::UIConstructor {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;

    /// Shows the first six rewards, and returns their widgets.
    std::vector<SaleBlockItem*> setContent(const player::Rewards& rewards);
    /// The widget with this number, counted from 0; null where the block has no such widget.
    SaleBlockItem* getItemByNum(int num) const;

private:
    SaleBlockItem* _saleItem1 = nullptr;
    SaleBlockItem* _saleItem2 = nullptr;
    SaleBlockItem* _saleItem3 = nullptr;
    SaleBlockItem* _saleItem4 = nullptr;
    SaleBlockItem* _saleItem5 = nullptr;
    SaleBlockItem* _saleItem6 = nullptr;
};

}  // namespace game::widgets
