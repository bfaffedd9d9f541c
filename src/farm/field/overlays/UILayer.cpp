/*
 * Holds the overlays of the field in two sublayers, places them by their isometric position, and
 * scales them against the zoom so that they keep their size on screen. The scale is checked every
 * frame and kept in _uiScale, which new elements take over when added. While a building is set as
 * the only touchable one, touches reach only its own overlay.
 */
#include "farm/field/overlays/UILayer.h"

#include "display/tree/Scenery.h"
#include "display/tree/TouchEvent.h"
#include "farm/field/iso/IsoField.h"
#include "farm/field/objects/BuildingBase.h"
#include "shell/Repository.h"

namespace game::farm {

void UILayer::construct() {
    BaseLayer::construct();
    addChild(_middleLayer);
    addChild(_topLayer);
    addEventListener(display::TouchEvent::TOUCH, {this, &UILayer::onTouch});
    display::Scenery::current->juggler.add(this);
}

void UILayer::dispose() {
    leaveJuggler();
    BaseLayer::dispose();
}

void UILayer::addUIElement(Point iso, const Ref<DisplayObject>& element, bool top) {
    updatePosition(iso, *element);
    element->setScale(_uiScale);
    (top ? _topLayer : _middleLayer)->addChild(element);
}

void UILayer::updatePosition(Point iso, DisplayObject& element) {
    const Point local = IsoField::isoToLocal(iso);
    element.setX(local.x);
    element.setY(local.y);
}

void UILayer::removeUIElement(DisplayObject& element) {
    // Disposes of the element as well, so it can't be added again.
    element.removeFromParent(true);
}

bool UILayer::containsElement(const DisplayObject& element) const {
    return element.parent() == _middleLayer.get() || element.parent() == _topLayer.get();
}

display::DisplayObject* UILayer::hitTest(Point localPoint, bool forTouch) {
    const Ref<BuildingBase> building = _onlyTouchable.lock();
    // The restriction lapses when the building is gone or off the field, and never applies to
    // tests other than for touch.
    if (!building || !building->parent() || !forTouch) {
        return BaseLayer::hitTest(localPoint, forTouch);
    }
    const BaseObjectUI* const overlay = visible() && touchable ? building->getUI() : nullptr;
    // Goes from the last child to the first, so the element drawn on top is hit first. Without an
    // overlay the loop doesn't run.
    for (int i = overlay ? _middleLayer->numChildren() : 0; i-- > 0;) {
        DisplayObject* const element = _middleLayer->getChildAt(i);
        if (overlay->contains(*element) && element->visible() && element->touchable) {
            // Each element tests in its own coordinates, so the point goes there by way of the
            // stage.
            if (DisplayObject* const hit = element->hitTest(element->globalToLocal(localToGlobal(localPoint)), true)) {
                return hit;
            }
        }
    }
    // Null even if another element lies under the point, which leaves the touch to whatever is
    // behind this layer.
    return nullptr;
}

float UILayer::wantedScale() const {
    const Ref<ui::UIScrollController> scroll = _scroll.lock();
    // At a content scale of 0.5 this gives 2, or 3 in portrait, where the elements appear half as
    // large again.
    return scroll ? (shell::Repository::getInstance()->isPortrait() ? 1.5F : 1) / scroll->contentScale() : 1;
}

void UILayer::advanceTime(float /*time*/) {
    // The exchange stores the new scale and yields the old one, so the children are visited only
    // after a change.
    if (const float scale = wantedScale(); std::exchange(_uiScale, scale) != scale) {
        for (const display::Sprite* layer : {_middleLayer.get(), _topLayer.get()}) {
            for (int i = 0; i < layer->numChildren(); ++i) {
                layer->getChildAt(i)->setScale(scale);
            }
        }
    }
}

}  // namespace game::farm
