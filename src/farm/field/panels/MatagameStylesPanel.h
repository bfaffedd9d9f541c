#pragma once

#include <optional>
#include <vector>

#include "farm/model/config/BuildingDO.h"
#include "ui/templates/UIConstructor.h"
#include "widgets/farm/MetagameIconConinater.h"

namespace game::farm {

/// The tile of one style. A tap raises Event::TRIGGERED.
class BuildStyleItem : public ui::UIConstructor {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// A price of 0 isn't shown.
    BuildStyleItem(BuildingStyle shown, int price) : style(std::move(shown)), _price(price) {}
    void construct() override;

    void setSelected(bool isSelected) const;
    DisplayObject& priceGroup() const { return *_priceGroup; }

    const BuildingStyle style;

private:
    int _price;
    widgets::MetagameIconConinater* _containerImage = nullptr;
    DisplayObject* _buildStyleBack = nullptr;
    DisplayObject* _buildStyleBackSelected = nullptr;
    DisplayObject* _styleFrameBg = nullptr;
    DisplayObject* _styleFrameSelectedBg = nullptr;
    DisplayObject* _priceGroup = nullptr;
    display::TextField* _tfPrice = nullptr;
};

/// The row of styles in the style chooser, on a board that grows with it. A tap on a style selects it and raises
/// Event::CHANGE.
class MatagameStylesPanel : public ui::UIElement {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// The action of FarmGameConfig::buildingStyles that pays for a style, and what it costs in farm money.
    static constexpr const char* CHANGE_STYLE = "changeStyle";
    static int stylePrice();

    /// Only styles that aren't bought yet have a price, and at the first choice none has.
    void createTiles(const std::vector<BuildingStyle>& styles, bool isFirstTime,
                     const std::vector<std::string>& boughtStyles);
    void clear();

    void setSelectedStyle(const std::optional<BuildingStyle>& style);
    /// Null while no tile is selected.
    BuildStyleItem* selectedItem() const { return _selectedItem; }
    const std::vector<Ref<BuildStyleItem>>& items() const { return _styleItems; }

private:
    void onUIInitialized() override;
    void onTemplateChanged() override { layOut(); }
    void layOut() const;

    DisplayObject* _containerItems = nullptr;
    DisplayObjectContainer* _scrollContainer = nullptr;
    DisplayObject* _scrollSize = nullptr;
    DisplayObject* _popupBg = nullptr;

    std::vector<Ref<BuildStyleItem>> _styleItems;
    BuildStyleItem* _selectedItem = nullptr;
    // The sizes and the position that the template gives.
    Rectangle _defaultPopupBg;
    float _defaultContainerX = 0;
};

}  // namespace game::farm
