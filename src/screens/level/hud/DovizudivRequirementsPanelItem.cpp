/*
 * Shows one level goal as an icon with a number or a tick. construct() builds the template before
 * it touches the bound elements, then picks the starting count. Later counts come in through
 * setCount(), which updates the state and leaves the drawing to updateView().
 */
#include "screens/level/hud/DovizudivRequirementsPanelItem.h"

#include <algorithm>

#include "assets/CoreLoaderBase.h"
#include "screens/level/hud/goalIcons.h"

namespace game::screens {

const ClassInfo& DovizudivRequirementsPanelItem::info() {
    using Item = DovizudivRequirementsPanelItem;
    static const ClassInfo info = ClassInfo::of<Item, UIConstructor>("screens.DovizudivRequirementsPanelItem")
                                      .bind(&Item::_tfCount, "tfCount")
                                      .bind(&Item::_iconContainer, "ContainerItem")
                                      .bind(&Item::_checkContainer, "ItemDoneBg")
                                      .bind(&Item::_countContainer, "CountItemBg");
    return info;
}

void DovizudivRequirementsPanelItem::construct() {
    UIConstructor::construct();
    setAtlases(assets::CoreLoaderBase::UI_ATLAS);
    buildOrUpdateUI(getTemplateData(assets::CoreLoaderBase::UI, "goalElement"));
    // A spreading goal counts down from its full amount, any other counts up from 0; stillNeeded()
    // hides this difference from the rest.
    _curCount = _requirement->isSpreading() ? _requirement->getCount() : 0;
    showGoalIcon(*this, *_iconContainer, *_requirement);
    updateView();
}

int DovizudivRequirementsPanelItem::stillNeeded() const {
    return _requirement->isSpreading() ? _curCount : _requirement->getCount() - _curCount;
}

void DovizudivRequirementsPanelItem::setCount(int count) {
    if (_coompleted) {
        return;
    }
    // The cap keeps a collected count within the goal: with 20 needed, 23 becomes 20, so
    // stillNeeded() gives 0 and the item completes.
    count = _requirement->isSpreading() ? count : std::min(count, _requirement->getCount());
    if (std::exchange(_curCount, count) != count) {
        pulseGoalIcon(*_iconContainer);
        _coompleted = stillNeeded() <= 0;
    }
    updateView();  // also for the same count: the goal itself may have grown
}

void DovizudivRequirementsPanelItem::updateView() {
    const bool isCounting = !_coompleted && !_isInvisibleCounter;
    // With an invisible counter neither number nor tick shows, though completion is still tracked.
    setTfObjectText(_tfCount, stillNeeded() > 0 ? std::to_string(stillNeeded()) : "", isCounting);
    _countContainer->setVisible(isCounting);
    _checkContainer->setVisible(_coompleted && !_isInvisibleCounter);
}

}  // namespace game::screens
