#pragma once

#include <vector>

#include "platform/base/Hold.h"
#include "ui/elements/UIButton.h"
#include "ui/elements/UIElementFreezable.h"
#include "widgets/panels/IRewardPanel.h"

namespace game::widgets {

/// What the coins panel and the lives panel share: a count that follows the user unless the panel is frozen, an icon
/// that rewards fly to, and a button that leads to a shop.
class BalancePanel : public ui::UIElementFreezable, public IRewardPanel {
public:
    DisplayObject* getTargetIcon() const override { return _icon; }
    void hideButton() { setVisibleIfPresent(_addButton, false); }

    /// Set by the reward layer on its own copy of the panel.
    bool isOnRewardLayer = false;

protected:
    void onUIInitialized() override;
    void onDesrtoying() override { _listening.clear(); }
    void onFreezed() override { _listening.clear(); }
    void onUnfreezed() override { follow(); }

    /// Adds the panel's listeners and shows the current values.
    virtual void follow() = 0;
    /// Listens to an event of the repository until the panel is frozen.
    void listenToUser(std::string_view type, events::Listener listener);
    /// Whether a tap may open the shop now.
    bool checkCanAdd() const;

    display::TextField* _countTf = nullptr;
    ui::UIButton* _addButton = nullptr;  ///< may be null
    DisplayObject* _icon = nullptr;

private:
    std::vector<Hold> _listening;
};

}  // namespace game::widgets
