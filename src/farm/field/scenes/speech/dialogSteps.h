// The steps of a speech that open a dialog.
#pragma once

#include "farm/field/scenes/speech/speechSteps.h"
#include "shell/dialogs/IDialogManager.h"
#include "ui/dialogs/DialogWindowScenery.h"

namespace game::farm {

/// The base of the steps that wait for a dialog. Such a step ends at the latest when its dialog has closed, or when the
/// dialog manager has refused or dropped the request.
class DialogStepScenario : public AnimationSpeakScenarioBase {
public:
    using AnimationSpeakScenarioBase::AnimationSpeakScenarioBase;

protected:
    /// The speech's lock on the dialog queue is lifted until the dialog has opened.
    void openDialog(std::string_view id, const Ref<Object>& params, shell::DialogRequestOptions options);
    /// Waits for a dialog that is open already.
    void watchDialog(ui::DialogWindowScenery& dialog);
    virtual void onDialogOpened(ui::DialogWindowScenery& /*dialog*/) {}

private:
    bool _isOpen = false;
};

/// Shows one line in the speech dialog, which it leaves open when another line follows.
class AnimationSpeakCharacterTalkScenario : public DialogStepScenario {
    using DialogStepScenario::DialogStepScenario;

    void play() override;
    void onDialogOpened(ui::DialogWindowScenery& dialog) override;
    void onSpeechDialogClosing(ui::DialogWindowScenery& dialog, bool skipsAll);
};

/// Shows the letter of a task.
class AnimationMailboxScenario : public DialogStepScenario {
    using DialogStepScenario::DialogStepScenario;

    void play() override;
};

/// Fades a message in over the whole screen, or out again.
class ScreenFadeScenario : public DialogStepScenario {
    using DialogStepScenario::DialogStepScenario;

    void play() override;
};

/// Opens any dialog that needs no parameters.
class ShowDialogScenario : public DialogStepScenario {
    using DialogStepScenario::DialogStepScenario;

    void play() override;
};

}  // namespace game::farm
