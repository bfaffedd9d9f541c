/*
 * Adds to the shared settings the button that leads to the list of languages and, where the
 * template has them, a checkbox for notifications and a button for the login. initialize() wires
 * these controls and then hands over to the base class, which calls back onLangChanged() to fill
 * the texts. The language button shows the name and the flag of the language the server uses now.
 */
#include "dialogs/map_menu/MenuSettingTab.h"

#include "dialogs/map_menu/MapMenuDialog.h"
#include "player/config/GameConfig.h"
#include "player/notifications/NotificationsManager.h"
#include "shell/config/ApplicationConfig.h"
#include "ui/elements/whenClicked.h"
#include "widgets/choices/LanguageTile.h"

namespace game::dialogs {

using shell::ApplicationConfig;

const ClassInfo& MenuSettingTab::info() {
    using Self = MenuSettingTab;
    // A template without these children leaves the pointers null, so initialize() tests them.
    constexpr auto OPTIONAL = ClassInfo::Need::Optional;
    static const ClassInfo info = ClassInfo::of<Self, MenuSettingTabBase>("dialogs.MenuSettingTab")
                                      .bind(&Self::_buttonLanguage, "ButtonLanguage")
                                      .bind(&Self::_containerLangIcon, "ButtonLanguage.ContainerIcon")
                                      .bind(&Self::_checkNotifications, "CheckboxNotifications", OPTIONAL)
                                      .bind(&Self::_buttonFBConnect, "ButtonFacebookConnect", OPTIONAL);
    return info;
}

void MenuSettingTab::construct() {
    MenuSettingTabBase::construct();
    setTemplates({.socialLandscape = "SettingsBlock_social",
                  .mobileLandscape4x3 = "SettingsBlock_mob_portrait",
                  .mobileLandscape16x10 = "SettingsBlock_mob_landscape",
                  .mobilePortrait = "SettingsBlock_mob_portrait"});
}

void MenuSettingTab::initialize(const player::MapMenuTabParams* params) {
    // Hidden rather than left out, since onLangChanged() writes to it without a test.
    _buttonLanguage->setVisible(ApplicationConfig::getInstance().canChangeLanguage());
    ui::whenClicked(this, _buttonLanguage, [this] { _dialog->selectTab(player::MapMenuDialogParams::LANG); });
    if (_checkNotifications) {
        player::NotificationsManager& notifications = player::NotificationsManager::getInstance();
        _checkNotifications->setChecked(notifications.enabled());
        ui::whenClicked(this, _checkNotifications, [&] { notifications.setEnabled(_checkNotifications->checked()); });
    }
    if (_buttonFBConnect) {
        _buttonFBConnect->setVisible(ApplicationConfig::getInstance().isMobile());
        // The connect dialog may change the id that the tab shows, so the text is refreshed when
        // it closes.
        _buttonFBConnect->setConnectDialogCloseCallback({this, &MenuSettingTab::updateFacebookTexts});
    }
    MenuSettingTabBase::initialize(params);
}

void MenuSettingTab::onLangChanged() {
    MenuSettingTabBase::onLangChanged();
    setTfText("tfNotifications", settingsText("notification"));
    const std::string language = ApplicationConfig::getInstance().serverLang();
    _buttonLanguage->setLabel(player::GameConfig::instance().languagesList()[language].asString());
    widgets::LanguageTile::showFlag(language, *_containerLangIcon);
}

}  // namespace game::dialogs
