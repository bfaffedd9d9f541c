#pragma once

#include "ui/dialogs/DialogWindowScenery.h"
#include "ui/elements/UIButton.h"

namespace game::dialogs {

/// A message with two answers, each of which runs an action of the caller.
class AlertDialog : public ui::DialogWindowScenery {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    bool onEscapeButtonClicked() override;

private:
    void initialize() override;
    void onOkClick(display::Event& event);
    void onCancelClick(display::Event& event);

    display::TextField* _tfTitle = nullptr;
    display::TextField* _tfText = nullptr;
    ui::UIButton* _buttonOk = nullptr;
    ui::UIButton* _buttonCancel = nullptr;
    ui::UIButton* _buttonClose = nullptr;
};

}  // namespace game::dialogs
