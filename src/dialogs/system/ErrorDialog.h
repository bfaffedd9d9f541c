#pragma once

#include "ui/dialogs/DialogWindowScenery.h"
#include "ui/elements/UIButton.h"

namespace game::dialogs {

/// Tells of an error that the game can't go on with. It appears without an animation and never closes: its button and
/// the Back key call the opener's callback, which usually restarts the game.
class ErrorDialog : public ui::DialogWindowScenery {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    bool isInTopLayer() const override { return true; }
    bool canAutoClose() const override { return false; }
    bool onEscapeButtonClicked() override;

private:
    void initialize() override;
    void openTween() override { _opened = true; }
    void onRefreshClick(display::Event& event);

    display::TextField* _tfTitle = nullptr;
    display::TextField* _tfText = nullptr;
    ui::UIButton* _buttonUpdate = nullptr;
    ui::UIButton* _buttonClose = nullptr;
};

}  // namespace game::dialogs
