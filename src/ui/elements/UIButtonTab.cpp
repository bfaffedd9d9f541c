/*
 * Keeps one tab of a group selected by hiding it and showing its twin. The group list and the
 * callback live in the master, so clicks and setIsSelected() on any tab go through its _master to
 * updateSelectedState(), which rewrites the whole group. Until start() has set _master,
 * setIsSelected() does nothing.
 */
#include "ui/elements/UIButtonTab.h"

#include <algorithm>

#include "platform/util/Cc.h"

namespace game::ui {

void UIButtonTab::setTabButtonSelected(UIButtonTab* twin) {
    _twin = refTo(twin);
    if (twin) {
        twin->touchable = false;
    }
}

void UIButtonTab::addOtherGroup(UIButtonTab* otherButton, UIButtonTab* itsTwin) {
    _group.push_back(refTo(otherButton));
    otherButton->setTabButtonSelected(itsTwin);
}

void UIButtonTab::start(bool isSelected, Delegate<void()> onChanged) {
    if (_group.empty()) {
        Cc::error("UIButtonTab.start() - no sense in using a single TabButton...");
        return;
    }
    _onChanged = std::move(onChanged);
    // Puts the master first in the list, once only, even if start() is called again.
    if (_group.front().lock().get() != this) {
        _group.insert(_group.begin(), refTo(this));
    }
    for (const Weak<UIButtonTab>& member : _group) {
        if (const Ref<UIButtonTab> tab = member.lock()) {
            tab->_master = refTo(this);
            tab->addEventListener(display::Event::TRIGGERED, {tab.get(), &UIButtonTab::onClick});
        }
    }
    // Null matches no tab, so every tab is shown and every twin hidden.
    updateSelectedState(isSelected ? this : nullptr);
}

void UIButtonTab::setLabels(std::string_view text) const {
    setTfText("tfLabel", text);
    if (const Ref<UIButtonTab> twin = _twin.lock()) {
        twin->setTfText("tfLabel", text);
    }
}

void UIButtonTab::setIsSelected(bool selected) {
    const Ref<UIButtonTab> master = _master.lock();
    if (selected == _isSelected || !master) {
        return;
    }
    const std::vector<Weak<UIButtonTab>>& group = master->_group;
    const auto own = std::ranges::find(group, this, [](const Weak<UIButtonTab>& tab) { return tab.lock().get(); });
    // Among three tabs, unselecting the last (index 2) gives (2 + 1) % 3 = 0, the master.
    const size_t next = static_cast<size_t>(own - group.begin() + 1) % group.size();
    master->updateSelectedState(selected ? this : group[next].lock().get());
}

void UIButtonTab::updateSelectedState(const UIButtonTab* tabToMakeSelected) const {
    for (const Weak<UIButtonTab>& member : _group) {
        if (const Ref<UIButtonTab> tab = member.lock()) {
            tab->_isSelected = tab.get() == tabToMakeSelected;
            tab->setVisible(!tab->_isSelected);
            if (const Ref<UIButtonTab> twin = tab->_twin.lock()) {
                twin->setVisible(tab->_isSelected);
            }
        }
    }
}

void UIButtonTab::onClick(display::Event& /*event*/) {
    if (const Ref<UIButtonTab> master = _master.lock()) {
        // The selection changes before the callback runs, so the callback can read isSelected(). A
        // selected tab is hidden and gets no clicks.
        master->updateSelectedState(this);
        master->_onChanged();
    }
}

}  // namespace game::ui
