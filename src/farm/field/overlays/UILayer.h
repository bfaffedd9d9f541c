#pragma once

#include "display/tree/BaseLayer.h"
#include "ui/scroll/UIScrollController.h"

namespace game::farm {

class BuildingBase;

/// The buttons, timers and arrows over the buildings. They keep their size on the screen at every zoom, and touches on
/// them don't reach the field below.
class UILayer : public display::BaseLayer, public tween::IAnimatable {
public:
    UILayer() : BaseLayer("uiLayer") {}
    void construct() override;
    void dispose() override;

    void setUIScrollZoomController(const Ref<ui::UIScrollController>& scroll) { _scroll = scroll; }

    /// Adds an element at an iso point. With `top` it lies above all that were added without.
    void addUIElement(Point iso, const Ref<DisplayObject>& element, bool top = false);
    static void updatePosition(Point iso, DisplayObject& element);
    /// Removes and disposes the element.
    void removeUIElement(DisplayObject& element);
    bool containsElement(const DisplayObject& element) const;

    /// From now on touches pass through the elements of all other buildings. Null ends this.
    void setOnlyTouchable(const Ref<BuildingBase>& building) { _onlyTouchable = building; }
    DisplayObject* hitTest(Point localPoint, bool forTouch) override;

    /// These also hold for elements that are added later.
    void showAllUIElements() { setVisible(true); }
    void hideAllUIElements() { setVisible(false); }

    void advanceTime(float time) override;

private:
    void onTouch(display::Event& event) { event.stopPropagation(); }
    float wantedScale() const;

    const Ref<display::Sprite> _middleLayer = make<display::Sprite>();
    const Ref<display::Sprite> _topLayer = make<display::Sprite>();
    Weak<ui::UIScrollController> _scroll;
    Weak<BuildingBase> _onlyTouchable;
    float _uiScale = 1;
};

}  // namespace game::farm
