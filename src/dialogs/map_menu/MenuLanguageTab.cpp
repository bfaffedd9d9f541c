/*
 * Fills a scrolling list with a tile for each configured language, ticks the one in use on the
 * server, and acts on a tap. The base class sets up the shared controls and calls onLangChanged(),
 * so both titles are filled on opening too. A tap goes back to the settings tab first and asks for
 * the language after that.
 */
#include "dialogs/map_menu/MenuLanguageTab.h"

#include "dialogs/map_menu/MapMenuDialog.h"
#include "dialogs/settings/settingsActions.h"
#include "player/config/GameConfig.h"
#include "shell/config/ApplicationConfig.h"
#include "widgets/choices/LanguageTile.h"

namespace game::dialogs {

const ClassInfo& MenuLanguageTab::info() {
    static const ClassInfo info = ClassInfo::of<MenuLanguageTab, MenuSettingTabBase>("dialogs.MenuLanguageTab")
                                      .bind(&MenuLanguageTab::_scrollController, "ContainerItems");
    return info;
}

void MenuLanguageTab::construct() {
    MenuSettingTabBase::construct();
    setTemplates(
        {.socialLandscape = "LanguageBlock_mob_portrait", .mobileLandscape16x10 = "LanguageBlock_mob_landscape"});
}

void MenuLanguageTab::initialize(const player::MapMenuTabParams* params) {
    setUpList(*_scrollController, /*springsAtTop=*/true);
    for (const auto& [key, label] : player::GameConfig::instance().languagesList().entries()) {
        const auto tile = make<widgets::LanguageTile>();
        tile->setName("language_" + key);
        tile->setContent(key, label.asString(), {this, &MenuLanguageTab::onLanguageSelect});
        // No tile is ticked if the server's language is missing from the configured ones.
        tile->checkIcon(key == shell::ApplicationConfig::getInstance().serverLang());
        _scrollController->addItem(tile);
    }
    // One layout pass after the last tile has been added.
    _scrollController->repositionItems();
    MenuSettingTabBase::initialize(params);
}

void MenuLanguageTab::onLangChanged() {
    MenuSettingTabBase::onLangChanged();
    setTfText("tfTitle_second", settingsText("language"));
}

void MenuLanguageTab::onLanguageSelect(const std::string& languageKey) {
    const std::string chosen = languageKey;  // the key belongs to a tile, which goes with this tab
    _dialog->selectTab(player::MapMenuDialogParams::SETTINGS);
    chooseLanguage(chosen);
}

}  // namespace game::dialogs
