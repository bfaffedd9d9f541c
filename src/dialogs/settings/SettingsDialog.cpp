/*
 * Connects the controls of the settings window to the actions they trigger and keeps their texts
 * and states current. The bindings are filled from the template, initialize sets up handlers and
 * first states, and onLangChanged writes the texts, both at the opening and after a change of
 * language. Sounds, screen mode, privacy, quitting and the language request go through the shared
 * settings actions, while support and leaving a level are handled here. Two holds, for the login
 * listener and for the wait screen, last until dispose at the latest.
 */
#include "dialogs/settings/SettingsDialog.h"

#include <fmt/format.h>

#include "dialogs/settings/CheatKeysView.h"
#include "dialogs/settings/settingsActions.h"
#include "match3/board/M3GameEvent.h"
#include "platform/engine/Engine.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/config/GameConfig.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/dialogs/openDialog.h"
#include "player/notifications/NotificationsManager.h"
#include "player/social/SocialApi.h"
#include "player/support/SupportUtil.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "services/sound/SoundManager.h"
#include "services/text/T.h"
#include "shell/DisplayState.h"
#include "shell/Repository.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/states/StateIds.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

using player::Analytics;
using shell::ApplicationConfig;

namespace {

std::string settingsText(std::string_view id) {
    return services::T::domainText("settingsDialog", id);
}

/// Elsewhere the exit leads to the map.
bool exitEndsTheGame() {
    // Asked anew by both the label and the click, so nothing has to be kept in step when the state
    // changes.
    const std::string_view state = shell::Repository::getInstance()->getCurrentStateName();
    return state == shell::StateIds::MAIN_MENU || state == shell::StateIds::MAP;
}

}  // namespace

const ClassInfo& SettingsDialog::info() {
    using Self = SettingsDialog;
    // Elements that only some templates contain. Their pointers stay null elsewhere, so they need
    // a test or setVisibleIfPresent before use.
    constexpr auto OPTIONAL = ClassInfo::Need::Optional;
    static const ClassInfo info = ClassInfo::of<Self, DialogWindowScenery>("dialogs.SettingsDialog")
                                      .bind(&Self::_buttonClose, "PopupCanvas.ButtonClose")
                                      .bind(&Self::_buttonExit, "PopupCanvas.ButtonExit")
                                      .bind(&Self::_buttonSupport, "PopupCanvas.ButtonSupport")
                                      .bind(&Self::_buttonLanguage, "PopupCanvas.ButtonLanguage")
                                      .bind(&Self::_tfPrivacyButton, "PopupCanvas.PrivacyButton")
                                      .bind(&Self::_checkboxMusic, "PopupCanvas.Checkbox_music")
                                      .bind(&Self::_checkboxSounds, "PopupCanvas.Checkbox_sounds")
                                      .bind(&Self::_tfFacebookID, "PopupCanvas.tfFacebookID.tfFacebookID")
                                      .bind(&Self::_containerLangIcon, "PopupCanvas.ButtonLanguage.ContainerIcon")
                                      .bind(&Self::_languageChoosePopup, "PopupCanvas.LanguageChoose")
                                      .bind(&Self::_langButtonClose, "PopupCanvas.LanguageChoose.LangButtonClose")
                                      .bind(&Self::_scrollController, "PopupCanvas.LanguageChoose.LanguagesContainer")
                                      .bind(&Self::_buttonFBConnect, "PopupCanvas.ButtonFbConnect", OPTIONAL)
                                      .bind(&Self::_checkNotifications, "PopupCanvas.CheckboxNotifications", OPTIONAL)
                                      .bind(&Self::_buttonFullscreenOn, "PopupCanvas.ButtonFullscreenOn", OPTIONAL)
                                      .bind(&Self::_buttonFullscreenOff, "PopupCanvas.ButtonFullscreenOff", OPTIONAL);
    return info;
}

void SettingsDialog::construct() {
    DialogWindowScenery::construct();
    setTemplates({.socialLandscape = "settingDialog_social",
                  .mobileLandscape = "settingDialog_mob",
                  .mobilePortrait = "settingDialog_mob"});
}

void SettingsDialog::initialize() {
    const auto& sound = context::AppContext::get<services::SoundManager>();
    player::SocialApi& social = player::SocialApi::getInstance();
    player::NotificationsManager& notifications = player::NotificationsManager::getInstance();

    ui::whenClicked(this, _buttonClose, [this] { close(); });
    ui::whenClicked(this, _buttonExit, [this] { onExitClick(); });
    ui::whenClicked(this, _buttonSupport, [this] { onSupportClick(); });
    ui::whenClicked(this, _tfPrivacyButton, &openPrivacyPolicy);
    _buttonSupport->takesDoubleClicks = _tfPrivacyButton->takesDoubleClicks = false;  // each opens another program
    // A checked box means muted, while the toggle returns whether the music is on now, hence the
    // negation. With music playing, a click makes toggleMusic return false and the box becomes
    // checked. The sounds work the same way.
    ui::whenClicked(this, _checkboxMusic, [this] { _checkboxMusic->setChecked(!toggleMusic()); });
    ui::whenClicked(this, _checkboxSounds, [this] { _checkboxSounds->setChecked(!toggleSounds()); });
    // Unlike the two boxes above, a checked one means enabled, so its state is passed on without a
    // negation.
    ui::whenClicked(this, _checkNotifications, [&] { notifications.setEnabled(_checkNotifications->checked()); });
    ui::whenClicked(this, _buttonLanguage, [this] { _languageChoosePopup->setVisible(true); });
    ui::whenClicked(this, _langButtonClose, [this] { _languageChoosePopup->setVisible(false); });
    // Both buttons share one handler, because the action itself finds out which way to switch.
    // Only one of them is visible at a time.
    for (ui::UIButton* button : {_buttonFullscreenOn, _buttonFullscreenOff}) {
        ui::whenClicked(this, button, [this] {
            toggleFullScreen();
            close();
        });
    }

    _checkboxMusic->setChecked(!sound.musicEnable());
    _checkboxSounds->setChecked(!sound.soundEnable());
    if (_checkNotifications) {
        _checkNotifications->setChecked(notifications.enabled());
    }
    if (_buttonFBConnect) {
        _buttonFBConnect->setConnectDialogCloseCallback({this, &SettingsDialog::updateFacebookTexts});
        _hearingLogin = social.listen(player::SocialEvent::LOGIN_CHANGED, {this, &SettingsDialog::onLoginChanged});
    }
    // Stays hidden until the first level has been completed.
    _buttonExit->setVisible(player::M3User::instance().isCompleteConcreteLevel(1));
    // Hidden only from a player who is logged in through the network with this code. Anyone logged
    // out sees the button, and onSupportClick deals with being offline.
    _buttonSupport->setVisible(!social.isLoginedIn() || social.networkCode() != "YM");
    _buttonLanguage->setVisible(ApplicationConfig::getInstance().canChangeLanguage());
    _tfPrivacyButton->setVisible(social.showPrivacyPolicy());
    // A phone's browser gets the phone's template, but has neither notifications nor a login of its own.
    if (!ApplicationConfig::getInstance().isMobile()) {
        setVisibleIfPresent(_buttonFBConnect, false);
        setVisibleIfPresent(_checkNotifications, false);
        setVisibleIfPresent(getElement("PopupCanvas.tfNotifications"), false);
    }
    // Two conditions must hold: the context has the cheat keys, and the application is not on a
    // canvas page.
    if (auto* const keys = context::AppContext::find<ICheatKeys>();
        keys && !ApplicationConfig::getInstance().isCanvas()) {
        // The view becomes a child of the dialog and not of the canvas, so the bounds are measured
        // in the dialog's coordinates. Without a canvas the dialog's own bounds serve.
        DisplayObject* const canvas = getChildByName("PopupCanvas");
        addChild(make<CheatKeysView>(*keys, (canvas ? canvas : this)->getBounds(this)));
    }
    initLanguagesTiles();
    // The first texts come from the same method as later changes of language, so a new text needs
    // adding in one place only.
    onLangChanged();

    // Starts the measurement that dispose ends. A dialog disposed before this point still has 0
    // here and reports no closing.
    _analitycsTime = player::TimeUtil::instance().serverTimeMs();
    Analytics::trackDesign("Interface:Settings:Open", 1);
}

void SettingsDialog::dispose() {
    // Taking the time out and leaving 0 makes a second dispose report nothing. The value sent is
    // in seconds: opened at 1000000 and disposed at 1012500 gives 12.5.
    if (const double opened = std::exchange(_analitycsTime, 0); opened != 0) {
        Analytics::trackDesign("Interface:Settings:Close",
                               (player::TimeUtil::instance().serverTimeMs() - opened) / 1000);
    }
    _hearingLogin.release();
    // Matters when the dialog goes while a letter is still being sent: the wait screen must not
    // outlive it on this dialog's account.
    _sendingLogs.release();
    DialogWindowScenery::dispose();
}

bool SettingsDialog::onEscapeButtonClicked() {
    close();
    return true;
}

// Rewrites whatever depends on the language, including the player's id, whose caption is
// translated. The tiles are left alone, since their labels come from the language list and not
// from the texts.
void SettingsDialog::onLangChanged() {
    setTfText("PopupCanvas.tfTitle.tfTitle", settingsText("title"));
    setTfText("PopupCanvas.LanguageChoose.tfTitleLang", settingsText("language"));
    setTfText("PopupCanvas.tfNotifications", settingsText("notification"));
    setTfText("PopupCanvas.PrivacyButton.up.tfText", settingsText("privacy"));
    _buttonExit->setLabel(settingsText(exitEndsTheGame() ? "buttonExitLabel" : "buttonToMapLabel"));
    _buttonSupport->setLabel(settingsText("buttonSupportLabel"));
    updateFacebookTexts();
    updateFullScreenButtons();

    // The language last set in the configuration, not the tile last tapped. The two differ while
    // the server's answer to a choice is pending.
    const std::string language = ApplicationConfig::getInstance().serverLang();
    _buttonLanguage->setLabel(player::GameConfig::instance().languagesList()[language].asString());
    widgets::LanguageTile::showFlag(language, *_containerLangIcon);
}

void SettingsDialog::onLoginChanged(events::Event& /*event*/) {
    Cc::debug(
        fmt::format("socialApi_LoginChangedHandler... isLogined = {}", player::SocialApi::getInstance().isLoginedIn()));
    updateFacebookTexts();
}

void SettingsDialog::updateFacebookTexts() {
    _tfFacebookID->setText(localizedPlayerId());
}

// Shows the button for the mode that can be switched to, and the caption names that action, not
// the current mode. It also runs after a resize, so the controls follow a switch that changes the
// window's size while the dialog is open.
void SettingsDialog::updateFullScreenButtons() {
    const bool isFullScreen = shell::DisplayState::getInstance().isFullScreen();
    setVisibleIfPresent(_buttonFullscreenOn, !isFullScreen);
    setVisibleIfPresent(_buttonFullscreenOff, isFullScreen);
    setTfText("PopupCanvas.tfScreenMode",
              settingsText(isFullScreen ? "fullscreenButtonExitText" : "fullscreenButtonText"));
}

// Builds one tile per entry of the language list and keeps them by key, so that the tick can be
// moved later without rebuilding the list. For the key "en" the tile is named "language_en".
void SettingsDialog::initLanguagesTiles() {
    constexpr float SPRING = 0.15F;
    _scrollController->ignoreWheelToggleEnableEvents = true;
    _scrollController->setHasClipRect(true);
    _scrollController->setSpringDirections(0, 0, SPRING, SPRING);
    for (const auto& [key, label] : player::GameConfig::instance().languagesList().entries()) {
        const auto tile = make<widgets::LanguageTile>();
        tile->setName("language_" + key);
        tile->setContent(key, label.asString(), {this, &SettingsDialog::onLanguageSelect});
        _scrollController->addItem(tile);
        _languageTileList[key] = tile;
    }
    _scrollController->repositionItems();
    updateLanguagesTiles(ApplicationConfig::getInstance().serverLang());
    _languageChoosePopup->setVisible(false);
}

// Sets or clears the tick on each tile, so the previous choice needs no remembering. A key that is
// not in the list leaves no tile ticked.
void SettingsDialog::updateLanguagesTiles(const std::string& languageKey) {
    for (const auto& [key, tile] : _languageTileList) {
        tile->checkIcon(key == languageKey);
    }
}

// The tick moves and the list closes at once, before the server has been asked. The button's label
// and flag wait for onLangChanged.
void SettingsDialog::onLanguageSelect(const std::string& languageKey) {
    updateLanguagesTiles(languageKey);
    _languageChoosePopup->setVisible(false);
    chooseLanguage(languageKey);
}

void SettingsDialog::onExitClick() {
    if (exitEndsTheGame()) {
        // Reports the exit event itself, so this branch must return before the report below, or
        // the event would be counted twice.
        exitGame();
        return;
    }
    Analytics::trackDesign("Interface:Settings:Exit", 1);
    close();
    shell::Repository::getInstance()->dispatchEvent(events::Event(match3::M3GameEvent::CLOSE_LEVEL_CLICK));
}

// Handing itself over as the callback lets the request start again from the top after the connect
// dialog, with the online check repeated. Until then nothing is hidden or reported.
void SettingsDialog::onSupportClick() {
    if (player::ConnectDialog::showIfOffline({this, &SettingsDialog::onSupportClick})) {
        return;
    }
    updateVisibility(false);  // the letter's screenshot shows the game
    Analytics::trackDesign("Interface:Settings:Help", 1);
    player::CategoryInterface::helpButtonPressed();
    if (ApplicationConfig::getInstance().isMobile()) {
        // The wait screen and the disabled button prevent a second letter while one is on its way;
        // onLogSent undoes both. The other branch just opens the support and has nothing to wait
        // for.
        _sendingLogs = player::holdWaitScreen();
        _buttonSupport->setEnabled(false);
        player::SupportUtil::getInstance().sendLetter({this, &SettingsDialog::onLogSent});
    } else {
        player::SupportUtil::gotoSupport();
    }
    // Both branches come here. The short delay leaves time for the picture to be taken before the
    // dialog covers the game again.
    tween::Delayed::call(0.05, this, [this] { updateVisibility(true); });
}

// The answer may come after the player has closed the dialog. The wait screen has to go in either
// case, but the button is touched only while the dialog is open.
void SettingsDialog::onLogSent() {
    _sendingLogs.release();
    if (!closed()) {
        _buttonSupport->setEnabled(true);
    }
}

}  // namespace game::dialogs
