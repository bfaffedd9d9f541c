/*
 * Lists the main or the bonus locations as rows and opens the list at the one that matters now.
 * The work runs in two steps: chooseLocations() settles which rows to highlight and to centre,
 * then updateLocationsTile() rebuilds the rows and scrolls. A change of mode, a finished resize
 * and a credited payment repeat both steps, while news of friends repeats the second alone. The
 * rebuild keeps its scroll target in _scrollPosition, which the button back to the current place
 * reads for its visibility and its jump.
 */
#include "dialogs/map_menu/MenuOverviewMapTab.h"

#include <algorithm>
#include <cmath>

#include "dialogs/map_menu/OverviewMapTabComingSoon.h"
#include "dialogs/map_menu/OverviewMapTabItem.h"
#include "dialogs/map_menu/currentMap.h"
#include "match3/levels/LocationManager.h"
#include "player/billing/BillingApi.h"
#include "player/social/tops/GameTopHelper.h"
#include "player/user/M3User.h"
#include "services/text/T.h"
#include "ui/elements/whenClicked.h"

namespace game::dialogs {

using match3::LocationManager;
using player::GameTopHelper;
using player::M3User;

namespace {

// Serves both as the tiles' height and as the step between the middles of rows in
// updateLocationsTile(). If the two differed, the list would open off centre.
constexpr float EPISODE_HEIGHT = 169;
constexpr float COMING_SOON_HEIGHT = 85;
constexpr float EPISODES_BOTTOM_OFFSET = 25;

}  // namespace

const ClassInfo& MenuOverviewMapTab::info() {
    using Self = MenuOverviewMapTab;
    static const ClassInfo info = ClassInfo::of<Self, BaseMenuTab>("dialogs.MenuOverviewMapTab")
                                      .bind(&Self::_scrollController, "ContainerItems")
                                      .bind(&Self::_tfTitle, "tfTitle")
                                      .bind(&Self::_buttonMain, "ButtonMain")
                                      .bind(&Self::_buttonMainSelected, "ButtonMain_selected")
                                      .bind(&Self::_buttonBonus, "ButtonBonus")
                                      .bind(&Self::_buttonBonusSelected, "ButtonBonus_selected")
                                      .bind(&Self::_buttonTop, "ButtonTop");
    return info;
}

void MenuOverviewMapTab::construct() {
    BaseMenuTab::construct();
    setTemplates(blockTemplates("OveviewBlock"));
}

void MenuOverviewMapTab::initialize(const player::MapMenuTabParams* params) {
    const auto text = [](std::string_view id) { return services::T::domainText("overviewMapDialog", id); };
    _tfTitle->setText(text("txtTitle"));
    setUpList(*_scrollController);
    _scrollController->setReverseChild(true);
    _scrollController->setOffset({}, {0, EPISODES_BOTTOM_OFFSET});
    _scrollController->addEventListener(display::Event::CHANGE, {this, &MenuOverviewMapTab::onScroll});
    _scrollController->addEventListener(ui::UIScrollController::RESIZE_FINISH,
                                        {this, &MenuOverviewMapTab::onResizeFinish});

    const auto* const request = dynamic_cast<const player::OverviewTabParams*>(params);
    // An explicit request wins. Without one, or with params of another type, the bonus list opens
    // if the map shows a bonus location; with no map the main list does.
    _bonusSelected = request ? request->openBonus : currentMap() && currentMap()->location()->isBonus;
    _buttonMain->setTabButtonSelected(_buttonMainSelected);
    _buttonMain->addOtherGroup(_buttonBonus, _buttonBonusSelected);
    _buttonMain->start(true, {this, &MenuOverviewMapTab::onModeChanged});
    _buttonMain->setIsSelected(!_bonusSelected);
    _buttonMain->setLabels(text("btnMain"));
    _buttonBonus->setLabels(text("btnBonus"));
    ui::whenClicked(this, _buttonTop, [this] { onTopClick(); });

    update();
    _hearingFriendsTop =
        GameTopHelper::getInstance().listen(events::Event::COMPLETE, {this, &MenuOverviewMapTab::updateFriendsTop});
    // Asked for after listening has begun, so that an answer that comes at once isn't missed.
    GameTopHelper::getInstance().friendsTop();
    _hearingPayments = player::BillingApi::getInstance().listen(player::BillingApi::ORDER_CREDITED,
                                                                {this, &MenuOverviewMapTab::onPaymentCredited});
    _visit.open();
}

void MenuOverviewMapTab::onDesrtoying() {
    // The percentage belongs to the visit, so it is noted before the visit closes. If initialize()
    // never ran, there is none to note.
    if (_visit.isOpen()) {
        noteViewedPercent();
        _visit.close();
    }
    _hearingFriendsTop.release();
    _hearingPayments.release();
}

void MenuOverviewMapTab::noteViewedPercent() {
    _visit.noteViewed(_bonusSelected ? BONUS_LIST : MAIN_LIST, _scrollController->getViewedPercent());
}

void MenuOverviewMapTab::onModeChanged() {
    // Must precede the change of _bonusSelected, or the percentage would be put down to the list
    // being entered.
    noteViewedPercent();
    _bonusSelected = _buttonBonus->isSelected();
    update();
}

void MenuOverviewMapTab::update() {
    chooseLocations();
    updateLocationsTile();
}

/// The map of an event has no row. Like a bonus list without the shown location, the list then opens where the player
/// has got to.
void MenuOverviewMapTab::chooseLocations() {
    _currentLocation = _centredLocation = 0;
    const LocationManager::Location focused = focusedMapLocation();
    if (!focused) {
        return;
    }
    if (!focused->isEvent) {
        // With the map on main location 7, the main list highlights 7 and the bonus list its
        // numBonusLocation. With the map on a bonus location, the bonus list highlights that
        // location and the main list its parent.
        _currentLocation = focused->isBonus == _bonusSelected ? focused->location
                           : _bonusSelected                   ? focused->numBonusLocation
                                                              : focused->parentLocation();
    }
    // False for a main location seen from the bonus list: its bonus row is highlighted, but the
    // list centres on the last opened bonus location.
    const bool isOnMap = !focused->isEvent && (focused->isBonus || !_bonusSelected);
    _centredLocation = isOnMap ? _currentLocation : M3User::instance().findLastOpenedLocation(_bonusSelected);
}

void MenuOverviewMapTab::updateLocationsTile() {
    const LocationManager& locations = LocationManager::getInstance();
    const M3User& user = M3User::instance();
    const float width = std::trunc(_scrollController->viewPort().width);
    const int lastOpened = user.findLastOpenedLocation(_bonusSelected);
    _scrollController->clearContent();
    // With a map the target starts at 0, in case the centred row isn't listed. Without one it
    // stays empty, which hides the top button.
    _scrollPosition = focusedMapLocation() ? std::optional(0.0F) : std::nullopt;

    int lastListed = 0;
    float middleOfRow = EPISODE_HEIGHT / 2;
    for (const auto& location : _bonusSelected ? locations.sortBonusLocation() : locations.sortLocation()) {
        if (!location->exist || location->isEvent) {
            continue;
        }
        lastListed = location->location;
        if (lastListed == _centredLocation) {
            // With a view 600 high, the third row has its middle at 84.5 + 2 * 169 = 422.5, so the
            // list scrolls to 122.5. The first row would give -215.5, which becomes 0.
            _scrollPosition = std::max(0.0F, middleOfRow - _scrollController->viewPort().height / 2);
        }
        middleOfRow += EPISODE_HEIGHT;
        const auto friends = _friendsOnLevels.find(lastListed);
        const OverviewRow row{
            .location = location,
            .friendAvatars = friends == _friendsOnLevels.end() ? std::vector<std::string>() : friends->second,
            .showAvatar = lastListed == lastOpened,
            .selected = lastListed == _currentLocation};
        const auto tile =
            make<OverviewMapTabItemContainer>(row, row.isLocked() ? _scrollLockItemsPool : _scrollItemsPool);
        tile->setTileSize(width, EPISODE_HEIGHT);
        tile->setName(location->assetId);
        _scrollController->addItem(tile);
        // Cycled locations stop at the second one past the last opened: with 40 opened, the loop
        // goes on after 41, and 42 is added and ends the list.
        if (location->isCycled && lastListed > lastOpened + 1) {
            break;
        }
    }
    if (lastListed != 0 && user.isCompleteEndLevelOnLocation(lastListed)) {
        const auto tile = make<OverviewMapTabComingSoon>();
        tile->setTileSize(width, COMING_SOON_HEIGHT);
        _scrollController->addItem(tile);
    }
    _scrollController->repositionItems();
    _scrollController->setPosition({0, _scrollPosition.value_or(0)});
    _scrollController->resetViewedInfo();
    updateTopButton();
}

void MenuOverviewMapTab::updateFriendsTop(events::Event& /*event*/) {
    _friendsOnLevels.clear();
    for (const Ref<shell::SocialUser>& user : GameTopHelper::getInstance().friendsTopCache()) {
        _friendsOnLevels[LocationManager::getInstance().getLocationFromLevel(user->level)->location].push_back(
            user->photo);
    }
    // A rebuild also scrolls the list back to its target, so it is spared when no friend has a
    // place in it.
    if (!_friendsOnLevels.empty()) {
        updateLocationsTile();
    }
}

void MenuOverviewMapTab::updateTopButton() {
    const Rectangle seen = _scrollController->currentPosition();
    // In a view 600 high the button appears once the list is more than 300 away from its target,
    // in either direction.
    _buttonTop->setVisible(_scrollPosition && std::abs(*_scrollPosition - seen.y) > seen.height / 2);
}

void MenuOverviewMapTab::onTopClick() {
    constexpr float SECONDS = 0.2F;
    _visit.trackClick("Current");
    _scrollController->setPosition({0, _scrollPosition.value_or(0)}, true, SECONDS);
}

}  // namespace game::dialogs
