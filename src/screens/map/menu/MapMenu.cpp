/*
 * Wires the menu over a location's map and decides from the location's kind and the player's
 * progress which ways out it offers. Neighbouring locations are reached by pulling the scroll,
 * through two loaders whose callbacks end in goToLocation(), as does the back button.
 * onUIInitialized() sets everything up once the bound elements exist, and updateNavButtons() runs
 * again with each update of the user, so that the loaders follow the player's progress.
 */
#include "screens/map/menu/MapMenu.h"

#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/statistics/CategoryMetagame.h"
#include "player/M3Repository.h"
#include "player/dialogs/mapDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/user/M3User.h"
#include "player/user/UserEvent.h"
#include "screens/map/checkoutToLocation.h"
#include "screens/map/menu/DovizUdivLocationMapLoader.h"
#include "screens/map/menu/UIMapStateVideoAdButton.h"
#include "services/text/T.h"
#include "widgets/menu/ButtonGamePromo.h"
#include "widgets/menu/SettingsButton.h"
#include "widgets/menu/UIActionButton.h"
#include "widgets/menu/UIEventButton.h"
#include "widgets/menu/UIEventsButtonDovizudiv.h"
#include "widgets/menu/UIPiggyButton.h"
#include "widgets/panels/CoinsPanel.h"
#include "widgets/panels/ResourcesPanel.h"

namespace game::screens {

const ClassInfo& MapMenu::info() {
    // The names are paths within the template, with dots leading to nested elements. The same
    // bindings serve all the layouts set in construct(), so a new layout needs these names too,
    // apart from the two marked optional.
    static const ClassInfo info = ClassInfo::of<MapMenu, UIOrientation>("screens.MapMenu")
                                      .bind(&MapMenu::_resourcesPanel, "PanelResources")
                                      .bind(&MapMenu::_settingsMenu, "MainMenu")
                                      .bind(&MapMenu::_backButton, "ButtonBack")
                                      .bind(&MapMenu::_bonusLockButton, "bonusLocButton")
                                      .bind(&MapMenu::_buttonMetagame, "ButtonMetagame")
                                      .bind(&MapMenu::_bonusTitle, "BonusLocationTitle")
                                      .bind(&MapMenu::_bonusTitleTf, "BonusLocationTitle.tfTitle")
                                      .bind(&MapMenu::_loaderPrev, "LocationLoad_prev")
                                      .bind(&MapMenu::_loaderNext, "LocationLoad_next")
                                      .bind(&MapMenu::_seasonActionButton, "SaleButton")
                                      .bind(&MapMenu::_eventButton, "EventButton")
                                      .bind(&MapMenu::_buttonEvents, "ButtonEvents")
                                      .bind(&MapMenu::_buttonBarrel, "ButtonBarrel")
                                      .bind(&MapMenu::_buttonGamePromo, "ButtonGamePromo")
                                      .bind(&MapMenu::_videoAdButton, "ButtonVideoAdv")
                                      .bind(&MapMenu::_mailIcon, "IconMail.ButtonMail", ClassInfo::Need::Optional)
                                      .bind(&MapMenu::_settingsPanel, "Settings", ClassInfo::Need::Optional);
    return info;
}

void MapMenu::construct() {
    StateUI::construct();
    setName("MainMenu");
    setAutoScale(true);
    setAtlases(assets::CoreLoaderBase::UI_ATLAS);
    setTemplates({.library = assets::CoreLoaderBase::UI,
                  .socialLandscape = "mapUI_4x3",
                  .socialPortrait = "mapUI_3x4",
                  .mobileLandscape16x10 = "mapUI_16x9",
                  .mobilePortrait10x16 = "mapUI_9x16"});
}

void MapMenu::onUIInitialized() {
    using display::Event;
    _resourcesPanel->coinsPanel()->addEventListener(Event::TRIGGERED, {this, &MapMenu::showCoinsShop});
    _backButton->addEventListener(Event::TRIGGERED, {this, &MapMenu::onOpenMain});
    _bonusLockButton->addEventListener(Event::TRIGGERED, {this, &MapMenu::onBonusLocationDialog});
    _buttonMetagame->addEventListener(Event::TRIGGERED, {this, &MapMenu::onMetagameHandler});
    // The map runs upwards: the spring at the bottom leads to the lower number and the one at the
    // top to the higher. From location 5 they lead to 4 and 6.
    _loaderPrev->init("bottom", *_scroll, _location->location - 1, {this, &MapMenu::onPrevLocation});
    _loaderNext->init("top", *_scroll, _location->location + 1, {this, &MapMenu::onNextLocation});

    const farm::FarmGameConfig& farm = farm::FarmGameConfig::instance();
    // The comparison is strict: if openMetaLevel() is 10, the button appears once findLastLevel()
    // gives 11.
    _buttonMetagame->setVisible(farm.isFarmAvaliable() &&
                                farm.openMetaLevel() < player::M3User::instance().findLastLevel());
    // A bonus or event location has the back button as its way out. The button to a bonus location
    // appears only on a location that has one and is not itself a bonus location.
    _backButton->setVisible(_location->isBonus || _location->isEvent);
    _bonusTitle->setVisible(_location->isBonus);
    _bonusLockButton->setVisible(_location->numBonusLocation != 0 && !_location->isBonus);
    // setNewStars() looks up the bonus location and uses it unchecked, so it must not be called
    // where there is none. No stars are in flight yet, hence the 0.
    if (_bonusLockButton->visible()) {
        _bonusLockButton->setNewStars(0, _location->location);
    }

    onLangChanged();
    // Sets the loaders' first state; later ones come from the listener below, for instance when
    // the player opens the next location.
    updateNavButtons();
    _listening =
        player::M3Repository::getInstance().listen(player::UserEvent::USER_UPDATED, {this, &MapMenu::onUserUpdate});
}

// For a bonus location whose parent is location 4, the title carries the number 3.
void MapMenu::onLangChanged() {
    // The first location has no bonus location, so the second one's is number 1.
    _bonusTitleTf->setText(
        services::T::domainText("common", "candyfactory_title", {{std::to_string(_location->parentLocation() - 1)}}));
}

void MapMenu::updateNavButtons() {
    // A neighbour can be entered if the player has it and the game's data contain it; either alone
    // is not enough. From a bonus location neither end leads anywhere, as its number has no
    // neighbours in the regular order.
    const auto canGoTo = [this](int id) {
        return !_location->isBonus && player::M3User::instance().findLocation(id) &&
               match3::LocationManager::getInstance().isLocationExist(id);
    };
    _loaderPrev->setEnabled(canGoTo(_location->location - 1));
    _loaderNext->setEnabled(canGoTo(_location->location + 1));
}

void MapMenu::goToLocation(int locationId) {
    // Both loaders are switched off first, so that another pull does not ask for a second location
    // while this change is under way.
    _loaderPrev->setEnabled(false);
    _loaderNext->setEnabled(false);
    checkoutToLocation(locationId);
}

void MapMenu::showCoinsShop(display::Event& /*event*/) {
    widgets::CoinsPanel::showCoinsShop();
}

void MapMenu::onOpenMain(display::Event& /*event*/) {
    // An event location leads back to the last location the player has opened, a bonus location to
    // the regular one it belongs to.
    goToLocation(_location->isEvent ? player::M3User::instance().findLastOpenedLocation()
                                    : _location->parentLocation());
}

void MapMenu::onBonusLocationDialog(display::Event& /*event*/) {
    // The button does not enter the bonus location itself; it opens the map's menu dialog with the
    // parameters of its overview tab.
    const auto params = make<player::MapMenuDialogParams>(player::MapMenuDialogParams::MAP);
    params->tabParams = make<player::OverviewTabParams>(true);
    player::openDialog(player::MAP_MENU_DIALOG, params);
}

void MapMenu::onMetagameHandler(display::Event& /*event*/) {
    // Set before the request, so that whatever runs during the change of state already finds the
    // flag.
    farm::CategoryMetagame::getInstance().metagameButtonClicked = true;
    player::M3Repository::getInstance().stateManager->manualStateRequest(shell::StateIds::FARM, {});
}

}  // namespace game::screens
