// The tiles of the wardrobe.
#pragma once

#include <string>

#include "farm/model/config/BuildingDO.h"
#include "ui/scroll/ScrollableItem.h"

namespace game::dialogs {

class MetagameClothesTileBase : public ui::UIScrollableItem {
public:
    Point getGridPadding() const override { return {isPortrait() ? 20.0F : 0.0F, 0}; }
    Point getGridGap() const override { return getGridPadding(); }

    void setAlert(bool isShown) const { setVisibleIfPresent(getElement("BtnAlertBg"), isShown); }

protected:
    void showPicture(const std::string& path) const;
};

/// Leads from a list of clothes back to its category. The whole tile is a button.
class MetagameClothesTileBack : public MetagameClothesTileBase {
public:
    void construct() override;
};

/// Leads to the clothes of a sub-category, or of a set. The whole tile is a button.
class MetagameClothesTileCat : public MetagameClothesTileBase {
public:
    MetagameClothesTileCat(std::string subCat, bool isSet) : _subCat(std::move(subCat)), _isSet(isSet) {}
    void construct() override;

private:
    std::string _subCat;
    bool _isSet;
};

/// A piece of clothing. The tab listens to its buttons "ButtonItem", "ButtonDress", "ButtonBuy" and "ButtonGet".
class MetagameClothesTile : public MetagameClothesTileBase {
public:
    explicit MetagameClothesTile(const farm::BuildingDO& item) : _item(item) {}
    void construct() override;

    const farm::BuildingDO& getInfo() const { return _item; }
    /// Only a selected tile names its piece and offers a way to get it.
    void setSelected(bool isSelected);
    void update() const;

private:
    const farm::BuildingDO& _item;
    bool _selected = false;
};

}  // namespace game::dialogs
