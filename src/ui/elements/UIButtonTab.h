#pragma once

#include <vector>

#include "ui/elements/UIButton.h"

namespace game::ui {

/// One of a group of tabs, of which one is selected. A selected tab is hidden, and its twin, which has the selected
/// look and takes no touches, stands in its place. The first tab is the master of the group:
///
///     _world->setTabButtonSelected(_worldSelected);
///     _world->addOtherGroup(_friends, _friendsSelected);
///     _world->start(true, {this, &Leaderboard::onTabChanged});
class UIButtonTab : public UIButton {
public:
    void setTabButtonSelected(UIButtonTab* twin);
    void addOtherGroup(UIButtonTab* otherButton, UIButtonTab* itsTwin);
    /// Selects the master or no tab at all. The callback hears of each click that changes the selection.
    void start(bool isSelected, Delegate<void()> onChanged);

    /// The caption of the tab and of its twin.
    void setLabels(std::string_view text) const;

    bool isSelected() const { return _isSelected; }
    /// Unselecting a tab selects the next one, after the last the first. The callback isn't called.
    void setIsSelected(bool selected);

private:
    void updateSelectedState(const UIButtonTab* tabToMakeSelected) const;
    void onClick(display::Event& event);

    Weak<UIButtonTab> _twin;
    Weak<UIButtonTab> _master;
    std::vector<Weak<UIButtonTab>> _group;  // the master's: all tabs, from start() on the master first
    Delegate<void()> _onChanged;
    bool _isSelected = false;
};

}  // namespace game::ui
