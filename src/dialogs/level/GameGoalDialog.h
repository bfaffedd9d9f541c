#pragma once

#include "ui/dialogs/DialogWindowClickAreaClose.h"

namespace game::dialogs {

/// Shows the goals before the first move, for 2.5 s or until a touch. Its callback runs when it has gone.
class GameGoalDialog : public ui::DialogWindowClickAreaClose {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;

private:
    void initialize() override;
    void completeTweenClose() override;

    Delegate<void()> _closeCallback;

    display::TextField* _tfTitle = nullptr;
    display::TextField* _tfDescription = nullptr;
    DisplayObjectContainer* _containerGoalsItems = nullptr;
    DisplayObject* _bossIcon = nullptr;
};

}  // namespace game::dialogs
