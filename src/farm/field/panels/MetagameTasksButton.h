#pragma once

#include <vector>

#include "ui/elements/UIButton.h"

namespace game::shell {
class DialogEvent;
}

namespace game::farm {

/// The button of the farm's main dialog. It has a badge while tasks or collections want attention, and for beginners an
/// arrow while there is something to do.
class MetagameTasksButton : public ui::UIButton {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void updateInfo();

private:
    void onUIInitialized() override;
    void onDesrtoying() override;

    void openDialogHandler(shell::DialogEvent& event);
    void taskUpdateHandler(events::Event& /*event*/) { updateInfo(); }
    void tutorialView_changeHandler(display::Event& /*event*/) { updateArrowVisible(); }
    void updateArrowVisible();
    void setArrowShown(bool isShown);

    DisplayObject* _animationInfo = nullptr;
    DisplayObject* _animationArrow = nullptr;

    std::vector<Hold> _listening;
    Hold _arrowRegistration;
    bool _isArrowWanted = true;
};

}  // namespace game::farm
