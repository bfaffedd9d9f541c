/*
 * Draws one row of the overview, in a view for open locations or one for locked ones, and handles
 * its button. A container creates the view that fits its lock state; showRow() then stores the
 * location, lets the derived updateLocation() fill in what is special to it, and sets the
 * highlight and the avatars. Views are reused for other rows, so what one row sets the next must
 * set again. The button goes to the map if _enableBonusLocation is set and otherwise opens the
 * dialog about missing stars.
 */
#include "dialogs/map_menu/OverviewMapTabItem.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "dialogs/map_menu/currentMap.h"
#include "match3/levels/LocationManager.h"
#include "platform/util/StringUtils.h"
#include "player/dialogs/mapDialogs.h"
#include "player/locations/LocationFactory.h"
#include "player/user/M3User.h"
#include "services/text/T.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/elements/whenClicked.h"
#include "widgets/social/AvatarLoader.h"

namespace game::dialogs {

using match3::LocationData;
using match3::LocationManager;
using player::LocationFactory;
using player::M3User;

namespace {

// A map already on screen is told to show the location; otherwise the game is asked to change to
// the map state. The dialogs close in both cases.
void checkoutToLocation(const Ref<const LocationData>& location) {
    if (screens::MapState* const map = currentMap()) {
        map->showEarnStars(location);
    } else {
        shell::Repository::getInstance()->stateManager->manualStateRequest(
            shell::StateIds::MAP, {.location = location, .showStarsHint = !location->isBonus});
    }
    ui::DialogManager::getInstance().closeAll();
}

/// Belongs to no view, because the view may show another row by the time the player has paid.
void onLocationUnlocked(int locationId) {
    // Without a record for the id, nothing happens.
    if (const Ref<player::UserLocation> record = M3User::instance().findLocation(locationId)) {
        checkoutToLocation(record->locationData);
    }
}

}  // namespace

// A record alone isn't enough, because it may exist for a location not yet opened.
bool OverviewRow::isLocked() const {
    const Ref<player::UserLocation> record = M3User::instance().findLocation(location->location);
    return !record || !record->opened;
}

// What both views share.

const ClassInfo& OverviewMapItemBase::info() {
    static const ClassInfo info = ClassInfo::of<OverviewMapItemBase, UIOrientation>("dialogs.OverviewMapItemBase")
                                      .bind(&OverviewMapItemBase::_tfTtitle, "tfTtitle")
                                      .bind(&OverviewMapItemBase::_buttonPlay, "ButtonPlay")
                                      .bind(&OverviewMapItemBase::_highlightBg, "OverviewSelectedBg");
    return info;
}

void OverviewMapItemBase::build(std::string templateName) {
    setAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
    setTemplates({.socialLandscape = std::move(templateName)});
    ui::whenClicked(this, _buttonPlay, [this] { onPlayBonusLocation(); });
}

std::string OverviewMapItemBase::itemText(std::string_view id) {
    return services::T::domainText("overviewMapItem", id);
}

// For levels 21 to 35, the mark in the text becomes "21 - 35".
std::string OverviewMapItemBase::levelsText(std::string_view id, const LocationData& location) {
    return StringUtils::replaceAll(itemText(id), "{{levels}}",
                                   fmt::format("{} - {}", location.levelBegin(), location.levelEnd()));
}

void OverviewMapItemBase::showRow(const OverviewRow& row) {
    // Set first, because updateLocation() reads the location from here.
    _locationData = row.location;
    updateLocation();
    _highlightBg->setVisible(row.selected);

    // For each number of friends, the friend in each of the three frames. A single one has the middle frame.
    constexpr int NOBODY = -1;
    // With two friends, friend 1 gets the second frame and friend 0 the third. Five friends count
    // as three, so the first three are shown, friend 0 again in the third frame.
    constexpr std::array<std::array<int, 3>, 4> FRIEND_IN_FRAME{
        {{NOBODY, NOBODY, NOBODY}, {NOBODY, 0, NOBODY}, {NOBODY, 1, 0}, {2, 1, 0}}};
    // The player's own avatar takes the place of the friends': the first line of the table then
    // empties their frames. A locked row doesn't show it.
    const bool showsPlayer = row.showAvatar && !row.isLocked();
    const auto& friends = FRIEND_IN_FRAME[showsPlayer ? 0 : std::min<size_t>(row.friendAvatars.size(), 3)];
    showAvatar("SmallAvatarPlayer", showsPlayer ? &shell::Repository::getInstance()->socialUser.photo : nullptr);
    // Empty frames are passed on too, so that avatars from the row shown before are removed.
    for (size_t frame = 0; frame < friends.size(); ++frame) {
        showAvatar(fmt::format("SmallAvatarFriends_{}", frame + 1),
                   friends[frame] == NOBODY ? nullptr : &row.friendAvatars[static_cast<size_t>(friends[frame])]);
    }
}

/// Without a photo the frame is hidden.
void OverviewMapItemBase::showAvatar(const std::string& path, const std::string* photo) const {
    constexpr float SIZE = 46;
    DisplayObjectContainer* const container = getContainer(path + ".ContainerAvatar");
    if (!container) {
        return;
    }
    // Done before the photo is tested, so that a reused view drops its old avatar even when the
    // frame gets hidden.
    container->removeChildren(0, -1, true);
    getElement(path)->setVisible(photo != nullptr);
    if (photo) {
        container->addChild(make<widgets::AvatarLoader>(*photo, SIZE, SIZE));
    }
}

int OverviewMapItemBase::starsInParentLocation() const {
    if (!_locationData->isBonus) {
        return 0;
    }
    return M3User::instance().getCurrentStarsByLocation(
        *LocationManager::getInstance().getLocationById(_locationData->parentLocation()));
}

void OverviewMapItemBase::onPlayBonusLocation() const {
    if (_enableBonusLocation) {
        checkoutToLocation(_locationData);
        return;
    }
    // The stars are counted afresh for the dialog, since they may have grown after the row was
    // filled.
    const auto params = make<player::NoStarsWindowParams>();
    params->curStars = starsInParentLocation();
    params->needStars = _locationData->needStars;
    params->bonusLocation = _locationData->location;
    params->onSuccessCallback = &onLocationUnlocked;
    ui::DialogManager::getInstance().createWindow(player::NO_STARS_DIALOG, params, {.top = true});
}

// An open location.

const ClassInfo& OverviewMapTabItem::info() {
    using Self = OverviewMapTabItem;
    static const ClassInfo info = ClassInfo::of<Self, OverviewMapItemBase>("dialogs.OverviewMapTabItem")
                                      .bind(&Self::_tfLevel, "tfLevel")
                                      .bind(&Self::_tfLevelCount, "tfLevelCount")
                                      .bind(&Self::_tfStarsCount, "tfStarsCount")
                                      .bind(&Self::_iconContainer, "ContainerLocationImg")
                                      .bind(&Self::_levelDoneIcon, "LevelDone")
                                      .bind(&Self::_levelsIcon, "NormalLevelsIcon")
                                      .bind(&Self::_starIcon, "StarSmallIcon")
                                      .bind(&Self::_medal, "MedalGoldBg")
                                      .bind(&Self::_defaultRibbon, "OverviewDefaultRibbon")
                                      .bind(&Self::_goldRibbon, "OverviewCurrentRibbon")
                                      .bind(&Self::_pointMarker, "PointMarkerBg");
    return info;
}

void OverviewMapTabItem::construct() {
    OverviewMapItemBase::construct();
    build("overviewMapItem");
    _buttonPlay->setLabel(itemText("btnPlay"));
    // This view is made for open locations, so the button leads straight to the map.
    // OverviewMapItem, which derives from it, sets the flag anew for each row.
    _enableBonusLocation = true;
}

void OverviewMapTabItem::updateLocation() {
    constexpr int STARS_PER_LEVEL = 3;
    const LocationData& location = *_locationData;
    const Ref<const LocationData> focused = focusedMapLocation();
    _pointMarker->setVisible(focused && focused->location == location.location);
    showPicture(location);
    if (location.isBonus) {
        // The number in the title is one less than the parent's: a parent of 5 gives 4.
        showTitle(
            services::T::domainText("common", "candyfactory_title", {{std::to_string(location.parentLocation() - 1)}}));
        showLevels();
    } else {
        showTitle(LocationFactory::getLocationTitle(location), levelsText("txtLevels", location));
        // A location of 15 levels has 45 stars to gather.
        showStars(M3User::instance().getCurrentStarsByLocation(location), STARS_PER_LEVEL * location.levelsCount());
    }
}

/// Without a range of levels, the title stands in the middle of the ribbon.
void OverviewMapTabItem::showTitle(const std::string& title, const std::string& levels) {
    _tfTtitle->setText(title);
    // Counted from the template's y and not from the present one, or a reused view would drift
    // down from row to row. With a level text 20 high, a title alone stands 10 lower.
    _tfTtitle->setY(getLayerTemplate("tfTtitle")->y + (levels.empty() ? _tfLevel->height() / 2 : 0));
    setTfObjectText(_tfLevel, levels, !levels.empty());
}

void OverviewMapTabItem::showPicture(const LocationData& location) {
    constexpr int WIDTH = 224;
    constexpr int HEIGHT = 126;
    updateIcon(LocationFactory::getLocationIconPath(location), _iconContainer,
               {.maxWidth = WIDTH, .maxHeight = HEIGHT});
}

void OverviewMapTabItem::showStars(int current, int needed) {
    // A total of 0 never counts as finished, though 0 of 0 would pass the second test.
    showProgress(/*isInStars=*/true, current, needed, needed > 0 && current >= needed);
}

void OverviewMapTabItem::showLevels() {
    const M3User& user = M3User::instance();
    const bool isFinished = user.isCompleteEndLevelOnLocation(_locationData->location);
    // The level reached isn't counted as done until the location is finished. From level 101 with
    // 104 reached, 3 are done; at the end, 110 reached gives 9 + 1 = 10 of 10.
    const int done = user.findLastLevelOnLocation(_locationData->location) - _locationData->levelBegin();
    showProgress(/*isInStars=*/false, isFinished ? done + 1 : done, _locationData->levelsCount(), isFinished);
}

// Both counters get the same text, and isInStars chooses which one is seen with its icon. The
// finished state swaps the default ribbon for the gold one and brings out the medal and the mark.
void OverviewMapTabItem::showProgress(bool isInStars, int done, int total, bool isFinished) {
    const std::string progress = fmt::format("{}/{}", done, total);
    setTfObjectText(_tfStarsCount, progress, isInStars);
    setTfObjectText(_tfLevelCount, progress, !isInStars);
    _starIcon->setVisible(isInStars);
    _levelsIcon->setVisible(!isInStars);
    for (DisplayObject* const mark : {_levelDoneIcon, _medal, _goldRibbon}) {
        mark->setVisible(isFinished);
    }
    _defaultRibbon->setVisible(!isFinished);
}

// A locked location.

void OverviewMapTabItemLock::construct() {
    OverviewMapItemBase::construct();
    build("overviewMapItemLock");
    _buttonPlay->setLabel(services::T::domainText("noStarsDialog", "btnOpen"));
}

void OverviewMapTabItemLock::updateLocation() {
    const LocationData& location = *_locationData;
    const M3User& user = M3User::instance();
    const int parent = location.parentLocation();
    _tfTtitle->setText(location.isBonus
                           ? levelsText("txtUnlockLevels", *LocationManager::getInstance().getLocationById(parent))
                           : itemText("txtUnlock"));
    // A main location shows the button if the player has a record of it, though it isn't opened.
    // For a bonus location, reaching the first location of the parent's group is enough.
    _buttonPlay->setVisible(user.findLocation(location.location) ||
                            (location.isBonus && user.findLocation(LocationFactory::getFirstOfGroup(parent))));
}

// The placeholder.

Ref<display::DisplayObject> OverviewMapTabItemContainer::createView() {
    // Has to agree with the pool the container was given, since a pooled view is lent again to
    // other containers.
    if (_isLocked) {
        return make<OverviewMapTabItemLock>();
    }
    return make<OverviewMapTabItem>();
}

void OverviewMapTabItemContainer::dispose() {
    hide();
    InteractiveScrollableItem::dispose();
}

}  // namespace game::dialogs
