#pragma once

#include <optional>
#include <string>
#include <vector>

#include "farm/field/objects/BuilderObjectBase.h"
#include "farm/field/panels/productionTooltips.h"
#include "farm/field/tools/BaseTool.h"
#include "ui/elements/UIButton.h"
#include "ui/scroll/UIGridScrollController.h"

namespace game::farm {

/// The data of MatagameFieldPanel::FIELD_TOOL_SELECTED.
struct FieldToolSelection : Object {
    FieldToolSelection(Point stagePoint, Ref<MetagamePanelFieldScrolIableItem> pressed)
        : point(stagePoint), tile(std::move(pressed)) {}

    Point point;
    Ref<MetagamePanelFieldScrolIableItem> tile;
};

/// The row of seeds that opens for an empty bed: what the bed can grow, and then what its later levels add. A finger on
/// a tile takes the PlantTool.
class MatagameFieldPanel : public ui::UIElement {
public:
    /// Dispatched on the panel when a tile has given the field a tool.
    inline static const display::EventType FIELD_TOOL_SELECTED = "fieldToolSelected";

    using Tile = MetagamePanelFieldScrolIableItem;

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// From now on the field's events open and close the panel.
    void initialise(BuilderField& field);
    void show(const Ref<BuilderObjectBase>& building);
    void hide();
    /// While locked, no tooltip opens and hide() does nothing.
    void lockTooltip(bool isLocked) { _lockTooltip = isLocked; }

    /// Points an arrow at the tile that makes the product, until the panel is touched.
    void highlight(const std::string& productName);
    void removeHighlight();
    /// Places the arrow again, after the layout has changed.
    void rehighlight() { highlight(std::string(_hightlightedProductName)); }

    /// Null where the row has none.
    Tile* getContractTile(std::string_view contractName) const;
    /// Its tiles() are Tiles.
    ui::UIGridScrollController& containerItems() const { return *_scrollController; }
    /// Null while none is open.
    FactoryTooltipBase* tooltip() const { return _tooltip.get(); }

protected:
    void onUIInitialized() override;
    void onDesrtoying() override;

    void drawTiles();
    /// Called by drawTiles() when the contracts belong to several categories.
    virtual void enableCategories() {}
    virtual bool isInDialog() const { return false; }
    virtual Ref<BaseTool> createTool(const ContractData& contract) const;

    Ref<BuilderObjectBase> _building;
    /// 0 shows all contracts.
    int _selectedCategory = 0;

private:
    void menuShowHandler(events::Event& event);
    void menuHideHandler(events::Event& event);
    void onHighlight(events::Event& event) { highlight(event.data().asString()); }

    void addTile(const ContractData& contract, int needLevel);
    void scrollBy(float distance) const;
    void onPanelTouch(display::TouchEvent& event);
    void onTileTouch(display::TouchEvent& event);
    void beganHandler(Tile& tile, Point stagePoint);
    void stageTouchHandler(display::TouchEvent& event);
    void createTooltip(Tile& tile);
    void placeTooltip(Point shift) const;
    void destroyTooltip();

    ui::UIGridScrollController* _scrollController = nullptr;
    ui::UIButton* _buttonNext = nullptr;
    ui::UIButton* _buttonPrev = nullptr;

    std::vector<Hold> _listening;
    Hold _menuButtonsHidden;

    Ref<FactoryTooltipBase> _tooltip;
    /// Where the finger went down that the tooltip follows, in the panel's coordinates.
    std::optional<Point> _startMove;
    bool _lockTooltip = false;

    Ref<DisplayObject> _armatureArrow;
    Hold _arrowShown;
    std::string _hightlightedProductName;
};

}  // namespace game::farm
