#pragma once

#include "ui/dialogs/DialogWindowClickAreaClose.h"
#include "ui/elements/UIButton.h"

namespace game::dialogs {

/// Shows what a won level has brought to the live events, for 2.5 s or until a touch. Its callback runs when it has
/// gone.
class LevelRewardDialog : public ui::DialogWindowClickAreaClose {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;

private:
    void initialize() override;
    void completeTweenClose() override;

    Delegate<void()> _closeCallback;

    display::TextField* _tfTitle = nullptr;
    ui::UIButton* _buttonContinue = nullptr;
    DisplayObjectContainer* _containerFairyIcon = nullptr;
    DisplayObjectContainer* _containerGoalsItems = nullptr;
};

}  // namespace game::dialogs
