/*
 * Turns a tap on the inner button, or a direct call of click(), into one of two settings dialogs,
 * chosen by the current state.
 */
#include "widgets/menu/SettingsButton.h"

#include "player/dialogs/openDialog.h"
#include "player/dialogs/settingsDialogs.h"
#include "shell/ITutorialGate.h"
#include "shell/Repository.h"
#include "shell/states/StateIds.h"

namespace game::widgets {

const ClassInfo& SettingsButton::info() {
    static const ClassInfo info = ClassInfo::of<SettingsButton, UIElement>("widgets.SettingsButton")
                                      .bind(&SettingsButton::_settingsButton, "settingsButton");
    return info;
}

void SettingsButton::onUIInitialized() {
    _settingsButton->addEventListener(display::Event::TRIGGERED, {this, &SettingsButton::onSettingButton});
}

bool SettingsButton::click() {
    // isBlocked may be unset, and calling an empty std::function throws, so it is tested before
    // the call.
    if ((isBlocked && isBlocked()) || shell::ITutorialGate::isLessonRunning()) {
        return true;
    }
    const std::string_view state = shell::Repository::getInstance()->getCurrentStateName();
    // A state without a name counts as a level and gets the small dialog, just like a state with a
    // board.
    const bool isInLevel = state.empty() || shell::StateIds::hasBoard(state);
    player::openDialog(isInLevel ? player::SMALL_SETTINGS_DIALOG : player::SETTINGS_DIALOG);
    return true;
}

}  // namespace game::widgets
