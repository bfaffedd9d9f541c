/*
 * Shows how many runes the farm inventory holds. Initialization calls onUnfreezed(), so the first
 * start and a later unfreeze take the same path: subscribe to inventory updates, then read the
 * count.
 */
#include "widgets/panels/RunesPanel.h"

#include "farm/model/FarmGameEvent.h"
#include "farm/model/user/FarmUser.h"

namespace game::widgets {

const ClassInfo& RunesPanel::info() {
    static const ClassInfo info = ClassInfo::of<RunesPanel, UIElementFreezable>("widgets.RunesPanel")
                                      .bind(&RunesPanel::_icon, "IconRune")
                                      .bind(&RunesPanel::_countTf, "tfCoinsCount");
    return info;
}

void RunesPanel::onUIInitialized() {
    UIElementFreezable::onUIInitialized();
    onUnfreezed();
}

void RunesPanel::onUnfreezed() {
    _hearingInventory = farm::FarmUser::instance().listen(farm::FarmGameEvent::INVENTORY_UPDATED,
                                                          {this, &RunesPanel::updateInventoryHandler});
    // Updates missed while frozen aren't replayed, so the count is read anew.
    updateText();
}

void RunesPanel::updateText() {
    _countTf->setText(std::to_string(farm::FarmUser::instance().inventory().getCountName("rune")));
}

}  // namespace game::widgets
