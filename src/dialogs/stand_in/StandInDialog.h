#pragma once

#include "player/stand_in/StandInScript.h"
#include "ui/dialogs/DialogWindowScenery.h"
#include "ui/elements/UIButton.h"

namespace game::dialogs {

/// The panel on which the player chooses how a stand-in for an outside service answers: accept, cancel or fail.
///
/// Like the box of a real service it is none of the DialogManager's: it lies above the dialogs and the wait screen, and
/// neither their queue nor closeAll() touches it.
class StandInDialog : public ui::DialogWindowScenery {
public:
    static constexpr const char* NAME = "StandInDialog";

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    StandInDialog(std::string title, std::string message, Delegate<void(player::Outcome)> onChoice);
    void construct() override;
    void dispose() override;

private:
    void createBlocker() override;
    void initialize() override;
    void offer(ui::UIButton& button, const char* labelId, player::Outcome outcome);

    std::string _title;
    std::string _message;
    Delegate<void(player::Outcome)> _onChoice;
    Ref<display::DisplayObject> _veil;

    display::TextField* _tfTitle = nullptr;
    display::TextField* _tfText = nullptr;
    display::TextField* _tfNotice = nullptr;
    ui::UIButton* _buttonAccept = nullptr;
    ui::UIButton* _buttonCancel = nullptr;
    ui::UIButton* _buttonFail = nullptr;
    ui::UIButton* _buttonClose = nullptr;
};

}  // namespace game::dialogs
