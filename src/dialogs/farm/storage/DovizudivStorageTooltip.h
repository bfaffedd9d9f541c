#pragma once

#include "farm/model/config/BuildingDO.h"
#include "ui/templates/UIOrientation.h"
#include "widgets/farm/MetagameIconConinater.h"

namespace game::dialogs {

/// Describes a stored resource and, if it has a price, lets the player choose how many to sell. Its origin is the top
/// left corner of the resource's tile, and it stands to the right or to the left of that.
class DovizudivStorageTooltip : public ui::UIOrientation {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Dispatched on the tooltip; the second when the resource has left the storage.
    static constexpr const char* SELL_RESOURCE_CLICKED = "sell_resource_clicked";
    static constexpr const char* TOOL_TIP_CLOSE = "tool_tip_close";

    /// It begins with half of the count, and at least one.
    DovizudivStorageTooltip(const farm::BuildingDO& resource, int count, bool isLeft)
        : _resourceDO(resource), _resourseCount(std::max(1, count / 2)), _isLeft(isLeft) {}
    void construct() override;

    const std::string& itemName() const { return _resourceDO.name; }
    /// The amount to sell, and the farm money for it.
    int resourseCount() const { return _resourseCount; }
    int price() const;
    /// Null where the resource has no price.
    DisplayObject* farmMoneyIcon() const { return getElement("ButtonSell.FarmCoinBg"); }

private:
    void changeCurrentValue(int delta);

    widgets::MetagameIconConinater* _containerImage = nullptr;
    const farm::BuildingDO& _resourceDO;
    int _resourseCount;
    bool _isLeft;
};

}  // namespace game::dialogs
