/*
 * Runs the controls common to the tabs derived from it: sound, support, exit, full screen and the
 * privacy policy. initialize() sets the checkboxes and the click handlers, then fills the texts
 * through the virtual onLangChanged(), so a derived override runs as well. After a resize, the
 * buttons for the full screen and the privacy policy are shown or hidden according to the present
 * state. Several controls depend on the template and may be null.
 */
#include "dialogs/map_menu/MenuSettingTabBase.h"

#include <algorithm>

#include "dialogs/map_menu/MapMenuDialog.h"
#include "dialogs/settings/settingsActions.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/social/SocialApi.h"
#include "player/support/SupportUtil.h"
#include "services/sound/SoundManager.h"
#include "services/text/T.h"
#include "shell/DisplayState.h"
#include "shell/config/ApplicationConfig.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

const ClassInfo& MenuSettingTabBase::info() {
    using Self = MenuSettingTabBase;
    constexpr auto OPTIONAL = ClassInfo::Need::Optional;
    static const ClassInfo info = ClassInfo::of<Self, BaseMenuTab>("dialogs.MenuSettingTabBase")
                                      .bind(&Self::_buttonSupport, "ButtonSupport")
                                      .bind(&Self::_checkboxMusic, "Checkbox_music")
                                      .bind(&Self::_checkboxSounds, "Checkbox_sounds")
                                      .bind(&Self::_buttonExit, "ButtonExit", OPTIONAL)
                                      .bind(&Self::_buttonFullscreenOn, "ButtonFullscreenOn", OPTIONAL)
                                      .bind(&Self::_buttonFullscreenOff, "ButtonFullscreenOff", OPTIONAL)
                                      .bind(&Self::_tfPrivacyButton, "PrivacyButton", OPTIONAL)
                                      .bind(&Self::_tfFacebookID, "tfFacebookID", OPTIONAL);
    return info;
}

std::string MenuSettingTabBase::settingsText(std::string_view id) {
    return services::T::domainText("settingsDialog", id);
}

void MenuSettingTabBase::initialize(const player::MapMenuTabParams* /*params*/) {
    const auto& sound = context::AppContext::get<services::SoundManager>();
    // The boxes are inverted: a tick means silence. The value that the toggles return is negated
    // in the same way.
    _checkboxMusic->setChecked(!sound.musicEnable());
    _checkboxSounds->setChecked(!sound.soundEnable());
    ui::whenClicked(this, _checkboxMusic, [this] { _checkboxMusic->setChecked(!toggleMusic()); });
    ui::whenClicked(this, _checkboxSounds, [this] { _checkboxSounds->setChecked(!toggleSounds()); });
    ui::whenClicked(this, _buttonSupport, [this] { onSupportClick(); });
    ui::whenClicked(this, _buttonExit, [this] {
        _dialog->close();
        exitGame();
    });
    ui::whenClicked(this, _tfPrivacyButton, &openPrivacyPolicy);
    for (ui::UIButton* const button : {_buttonSupport, _tfPrivacyButton}) {  // each opens another program
        // The support button is required, but a template may lack the privacy button.
        if (button) {
            button->takesDoubleClicks = false;
        }
    }
    for (ui::UIButton* button : {_buttonFullscreenOn, _buttonFullscreenOff}) {
        ui::whenClicked(this, button, [this] { onFullscreenClick(); });
    }
    onLangChanged();
    _visit.open();
}

void MenuSettingTabBase::onLangChanged() {
    setTfText("tfTitle", settingsText("title"));
    setTfText("PrivacyButton.up.tfText", settingsText("privacy"));
    setTfText("ButtonExit.tfLabel", settingsText("buttonExitLabel"));
    _buttonSupport->setLabel(settingsText("buttonSupportLabel"));
    updateFacebookTexts();
}

void MenuSettingTabBase::updateFacebookTexts() {
    setTfObjectText(_tfFacebookID, localizedPlayerId());
}

void MenuSettingTabBase::onPostResize(int /*width*/, int /*height*/) {
    const bool isFullScreen = shell::DisplayState::getInstance().isFullScreen();
    // At most one of the two buttons is in sight, whichever leads out of the present state.
    setVisibleIfPresent(_buttonFullscreenOn, !isFullScreen);
    setVisibleIfPresent(_buttonFullscreenOff, isFullScreen);
    updatePrivacyButton();
}

/// Where no policy is offered, the player's id takes the button's place too.
void MenuSettingTabBase::updatePrivacyButton() {
    if (!_tfPrivacyButton || player::SocialApi::getInstance().showPrivacyPolicy()) {
        return;
    }
    _tfPrivacyButton->setVisible(false);
    if (_tfFacebookID) {
        // A button at x 200, 120 wide, ends at 320; an id that starts at 40 and is 150 wide then
        // grows to 280. The larger width is kept, so a later resize with the same layout changes
        // nothing.
        const float buttonRight = _tfPrivacyButton->x() + _tfPrivacyButton->width();
        _tfFacebookID->setWidth(std::max(_tfFacebookID->width(), buttonRight - _tfFacebookID->x()));
    }
}

void MenuSettingTabBase::onSupportClick() {
    // The method passes itself as the callback, so a click made offline starts again from this
    // test. Until it gets through, nothing is tracked and no support is opened.
    if (player::ConnectDialog::showIfOffline({this, &MenuSettingTabBase::onSupportClick})) {
        return;
    }
    _visit.trackClick("Help");
    player::CategoryInterface::helpButtonPressed();
    if (shell::ApplicationConfig::getInstance().isMobile()) {
        player::SupportUtil::getInstance().sendLetter({});
    } else {
        player::SupportUtil::gotoSupport();
    }
}

/// Entering the full screen closes the menu; leaving it doesn't.
void MenuSettingTabBase::onFullscreenClick() {
    // Read before the toggle, which may change the answer at once.
    const bool wasFullScreen = shell::DisplayState::getInstance().isFullScreen();
    toggleFullScreen();
    if (!wasFullScreen) {
        _dialog->close();
    }
}

}  // namespace game::dialogs
