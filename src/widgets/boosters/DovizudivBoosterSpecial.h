#pragma once

#include "platform/base/Hold.h"
#include "ui/elements/UIButton.h"
#include "widgets/panels/IRewardPanel.h"

namespace game::widgets {

/// The button of the farm's perks beside the board. It shows how many are ready and opens their dialog; it is hidden
/// while the player has none.
class DovizudivBoosterSpecial : public ui::UIButton, public IRewardPanel {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void enableButton() { _enable = true; }
    void disableButton() { _enable = false; }
    void tutorialLock(bool value) { _tutorialLock = value; }

    DisplayObject* getTargetIcon() const override { return nullptr; }
    void triggered() override;

protected:
    void onUIInitialized() override;
    void onDesrtoying() override { _listeners.clear(); }

private:
    void update();
    void effectsUpdateHandler(events::Event& /*event*/) { update(); }

    display::TextField* _tfCount = nullptr;
    DisplayObject* _recharge = nullptr;
    std::vector<Hold> _listeners;
    bool _enable = false;
    bool _tutorialLock = false;
};

}  // namespace game::widgets
