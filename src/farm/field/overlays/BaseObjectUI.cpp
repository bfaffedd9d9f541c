/*
 * Keeps the list of elements shown for one building and places them in the field's UI layer. The
 * anchor is computed from the building whenever an element is added or moved. Removal takes an
 * element out of both the layer and the list.
 */
#include "farm/field/overlays/BaseObjectUI.h"

#include <algorithm>

#include "farm/field/BuilderField.h"
#include "farm/field/objects/BuildingBase.h"

namespace game::farm {

Point BaseObjectUI::anchor(bool withOffset) const {
    const EntityParams& params = _bld.infoView().params;
    const Point offset{static_cast<float>(params.getParam("uiX").asDouble()),
                       static_cast<float>(params.getParam("uiY").asDouble())};
    return withOffset ? _bld.uiIso() + offset : _bld.uiIso();
}

void BaseObjectUI::addUIElement(const Ref<display::DisplayObject>& element, bool withOffset) {
    // Listed even when there is no field, so that destroyAllUI() still reaches it.
    _uis.push_back(element);
    if (BuilderField* const field = _bld.builderField()) {
        field->uiLayer().addUIElement(anchor(withOffset), element);
    }
}

void BaseObjectUI::changePositionUIElement(display::DisplayObject& element, bool withOffset) const {
    // Pass the same `withOffset` as when the element was added, or it shifts by "uiX" and "uiY".
    UILayer::updatePosition(anchor(withOffset), element);
}

void BaseObjectUI::destroyAllUI(const std::vector<const display::DisplayObject*>& kept) {
    // Runs backwards, so erasing an entry doesn't shift those still to be visited.
    for (size_t i = _uis.size(); i-- > 0;) {
        if (std::ranges::find(kept, _uis[i].get()) == kept.end()) {
            _uis[i]->removeFromParent(true);
            _uis.erase(_uis.begin() + static_cast<ptrdiff_t>(i));
        }
    }
}

void BaseObjectUI::toggleUIButtonsVisible(bool visible) {
    for (const Ref<display::DisplayObject>& element : _uis) {
        element->setVisible(visible);
    }
}

display::DisplayObject& BaseObjectUI::getCollectBoundsObject() const {
    return _bld;
}

bool BaseObjectUI::contains(const display::DisplayObject& element) const {
    // Finds only the listed elements themselves, not their children.
    return std::ranges::any_of(_uis, [&](const auto& own) { return own.get() == &element; });
}

}  // namespace game::farm
