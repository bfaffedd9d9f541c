#pragma once

#include "shell/ITutorialGate.h"
#include "ui/dialogs/DialogWindowScenery.h"

namespace game::dialogs {

/// Asks whether to go on with the level or to quit it, which counts as a loss. After a quit the level is left whatever
/// the server answers.
class GamePauseDialog : public ui::DialogWindowScenery {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    /// Closing the window can open it during a lesson, whose overlay would cover it.
    bool isInTopLayer() const override { return shell::ITutorialGate::isLessonRunning(); }

protected:
    void initialize() override;
    void onDesrtoying() override { _quitting.release(); }

private:
    void onCloseClick(display::Event& /*event*/) { close(); }
    void onContinueClick(display::Event& event);
    void onExitClick(display::Event& event);
    void onExitClickFinally();
    void levelCloseCallback(const Value& reply);
    void leaveLevel();

    ui::UIButton* _buttonClose = nullptr;
    ui::UIButton* _buttonExit = nullptr;
    ui::UIButton* _buttonContinue = nullptr;
    display::TextField* _tfTitle = nullptr;
    display::TextField* _tfText = nullptr;

    bool _lockExitBtn = false;
    /// The wait screen, while "level.close" is under way.
    Hold _quitting;
};

}  // namespace game::dialogs
