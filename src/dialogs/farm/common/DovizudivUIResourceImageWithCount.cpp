/*
 * Shows a resource's icon and runs the life of its tooltip. Touches are heard on the stage rather
 * than on the icon, so that a touch elsewhere can hide the tooltip. The tooltip is created on
 * demand, placed in the container given to enableToolTip(), and held in `_tooltip` until
 * hideToolTip() removes it. Without that container or a resource, nothing is shown.
 */
#include "dialogs/farm/common/DovizudivUIResourceImageWithCount.h"

#include "display/tree/Stage.h"
#include "display/tree/TouchPhase.h"
#include "ui/dialogs/DialogManager.h"

namespace game::dialogs {

const ClassInfo& DovizudivUIResourceImageWithCount::info() {
    using Self = DovizudivUIResourceImageWithCount;
    static const ClassInfo info = ClassInfo::of<Self, UIElement>("dialogs.DovizudivUIResourceImageWithCount")
                                      .bind(&Self::_containerImage, "ContainerImage")
                                      .bind(&Self::_tfCount, "tfCount");
    return info;
}

void DovizudivUIResourceImageWithCount::onUIInitialized() {
    setVisible(false);
    setUseHandCursor(true);
    _containerImage->targetSize(150, 150);
}

void DovizudivUIResourceImageWithCount::onDesrtoying() {
    _hearingTheStage.release();
    hideToolTip();
}

void DovizudivUIResourceImageWithCount::enableToolTip(DisplayObjectContainer& tooltipParent) {
    _tooltipParent = &tooltipParent;
    _hearingTheStage = display::Stage::globalStage->listen(
        display::TouchEvent::TOUCH, {this, &DovizudivUIResourceImageWithCount::stageTouchHandler});
}

void DovizudivUIResourceImageWithCount::updateResource(const farm::BuildingDO* resource) {
    setVisible(resource != nullptr);
    // Owners may call this repeatedly with the same resource; returning here keeps an open tooltip
    // from being closed by each refresh.
    if (std::exchange(_resourseDO, resource) == resource) {
        return;
    }
    hideToolTip();
    if (resource) {
        _containerImage->updateByName(resource->name);
    }
}

void DovizudivUIResourceImageWithCount::stageTouchHandler(display::TouchEvent& event) {
    const auto beganOn = [&](const DisplayObject* target) {
        return target && event.getTouch(target, display::TouchPhase::BEGAN);
    };
    if (beganOn(this)) {
        showToolTip();
    } else if (beganOn(display::Stage::globalStage) && !beganOn(_tooltip.get())) {
        hideToolTip();
    }
}

void DovizudivUIResourceImageWithCount::showToolTip() {
    if (_tooltip || !_resourseDO || !_tooltipParent) {
        return;
    }
    _tooltip = make<DovizudivResourceTooltip>(*_resourseDO);
    _tooltip->addEventListener(display::Event::CLOSE, {this, &DovizudivUIResourceImageWithCount::onTooltipClosing});
    // The icon's origin, converted through global coordinates because the icon and the tooltip
    // have different parents.
    const Point place = _tooltipParent->globalToLocal(localToGlobal({}));
    _tooltip->setX(place.x);
    _tooltip->setY(place.y);
    _tooltipParent->addChild(_tooltip);
}

void DovizudivUIResourceImageWithCount::hideToolTip() {
    // The field is emptied before the removal, so a repeated call finds null and does nothing.
    if (const auto tooltip = std::exchange(_tooltip, nullptr)) {
        tooltip->removeFromParent(true);
    }
}

void DovizudivUIResourceImageWithCount::onTooltipClosing(display::Event& /*event*/) {
    // The flag has to be read before hideToolTip() lets the tooltip go. When the camera has moved
    // to the factory, the open dialogs would cover it, so they are closed too.
    if (_tooltip->isLastMapScrolled()) {
        ui::DialogManager::getInstance().closeAll(true);
    }
    hideToolTip();
}

}  // namespace game::dialogs
