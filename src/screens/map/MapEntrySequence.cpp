/*
 * Runs the map's entry animations as a chain in which each step starts the next, either directly
 * or through a callback made by then(). play() starts the chain, and finish() ends it by calling
 * the owner back. The steps share the repository's level result, which they read when they run,
 * and three star layers that construct() creates. After dispose() the callbacks made by then() do
 * nothing, so the chain stops where it is.
 */
#include "screens/map/MapEntrySequence.h"

#include <algorithm>

#include "display/tree/tweenProperties.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/M3Analytics.h"
#include "player/user/M3User.h"
#include "screens/map/MapState.h"
#include "screens/map/StateDialogsHelper.h"
#include "screens/map/menu/MapMenu.h"
#include "services/sound/SoundManager.h"

namespace game::screens {

MapEntrySequence::MapEntrySequence(Ref<Location> view, Ref<MapMenu> menu, MapCamera& camera, MapAvatars& avatars)
    : _levelResult(player::M3Repository::getInstance().levelResult),
      _view(std::move(view)),
      _menu(std::move(menu)),
      _camera(camera),
      _avatars(avatars) {}

void MapEntrySequence::construct() {
    // The panels come first, because prepareBonusLocationUI() needs them when stars are to fly to
    // the bonus location.
    const StarsFromLevelToBonusLayer::BonusPanels panels = initBonusLocationPanels();
    _starsToLevelLayer = make<StarsToLevelLayer>(_levelResult, _menu, _view);
    _starsFromLevelLayer = make<StarsFromLevelToBonusLayer>(_levelResult, _view, _menu->getBonusLockButton());
    _starsFromLevelToFarm = make<StarsFromLevelToFarm>(_levelResult, _view, _menu->getMetaButton());
    if (_starsFromLevelLayer->isNeedShowStars()) {
        _starsFromLevelLayer->prepareBonusLocationUI(panels);
    }
}

void MapEntrySequence::dispose() {
    // Makes a second call harmless. The flag is set before the layers go, so a callback fired
    // while they are being removed no longer starts a step.
    if (std::exchange(_isDisposed, true)) {
        return;
    }
    tween::Tweens::killTweensOf(this);
    _starsToLevelLayer->removeFromParent(true);
    _starsFromLevelLayer->dispose();
    _starsFromLevelToFarm->dispose();
}

Delegate<void()> MapEntrySequence::then(void (MapEntrySequence::*step)()) {
    return Delegate<void()>::closure(this, [this, step] {
        // Checked when the callback runs, not when it is made, since the sequence may be disposed
        // during an animation.
        if (!_isDisposed) {
            (this->*step)();
        }
    });
}

StarsFromLevelToBonusLayer::BonusPanels MapEntrySequence::initBonusLocationPanels() const {
    const Ref<const match3::LocationData>& location = _view->location();
    display::DisplayObjectContainer* const place = _view->locationMc()->getContainerForBonusUI();
    // Without a bonus location, or without a place for its panel, the result is empty and the map
    // gets no panel.
    if (location->numBonusLocation <= 0 || !place) {
        return {};
    }
    const auto panel = make<UIBonusLocationMapPanel>(location);
    place->addChild(panel);
    // Keyed by the location's number: location 4 gives one entry, 4 with its panel.
    return {{location->location, panel}};
}

void MapEntrySequence::play(Delegate<void()> onComplete) {
    _onComplete = std::move(onComplete);
    if (_levelResult.isWon()) {
        // Kept for onStarsAnimationCompleted(), which runs after play() has returned.
        _wonLevel = _levelResult.endedLevel();
        showLevelUpdateLocation(*_wonLevel);
    }
    if (_starsToLevelLayer->isNeedShowStars()) {
        _starsToLevelLayer->playStarsAnimation(then(&MapEntrySequence::showStarsToBonusLocation));
    } else {
        showStarsToBonusLocation();
    }
}

// The won level's marker, which is animated alongside the steps.

void MapEntrySequence::showLevelUpdateLocation(const player::UserLevel& level) {
    // Done before the marker is looked up, so the label goes even if the level has no marker here.
    if (level.star > 0) {
        _view->removeRewardEventLabel(level.level);
    }
    LocationRoadPoint* const marker = _view->findLabel(level.level);
    if (!marker) {
        return;
    }
    // A win without stars changes only the marker: no reward, no sound and no later callback.
    if (level.star <= 0) {
        marker->setStateZeroStar();
        return;
    }
    _view->showReward(getNewRewardItemName(level.level), false, false);
    marker->setStateStar(level.star, true, then(&MapEntrySequence::onStarsAnimationCompleted));
    // Three stars on a first win play "star". Three stars on a repeated win, or two on a first
    // one, play "win".
    services::SoundManager::getInstance()->playJingle(level.star > 2 && _levelResult.isFirstWin() ? "star" : "win");
}

void MapEntrySequence::onStarsAnimationCompleted() {
    // Looks the marker up again instead of keeping a pointer through the animation, and skips it
    // if it is gone.
    if (LocationRoadPoint* const marker = _view->findLabel(_wonLevel->level)) {
        marker->setStateStar(_wonLevel->star);
    }
    _view->showReward(getNewRewardItemName(_wonLevel->level), true, true);
}

std::string MapEntrySequence::getNewRewardItemName(int level) const {
    const std::string key = std::to_string(level);
    const Value& item = _view->location()->mapRewards[key]["newItem"];
    // A level without a "newItem" entry uses its own number as the name, so level 12 gives "12".
    return item.isNull() ? key : item.toText();
}

// The steps.

void MapEntrySequence::showStarsToBonusLocation() {
    // Each step has to go on in both branches, by callback after its animation or directly when
    // there is nothing to show. A branch without either would leave the sequence hanging, and
    // onComplete would not be called.
    if (_starsFromLevelLayer->isNeedShowStars()) {
        _starsFromLevelLayer->playStarsAnimation(then(&MapEntrySequence::showStarsFromLevelToFarm));
    } else {
        showStarsFromLevelToFarm();
    }
}

void MapEntrySequence::showStarsFromLevelToFarm() {
    if (_starsFromLevelToFarm->isNeedShowStars()) {
        _starsFromLevelToFarm->playStarsAnimation(then(&MapEntrySequence::showAvatar));
    } else {
        showAvatar();
    }
}

void MapEntrySequence::showAvatar() {
    Cc::debugch(MapState::CHANNEL, "showAvatar");
    // Must come before walkAvatar(), which needs the photo to exist and to stand at the level
    // where the walk starts.
    _avatars.updateAvatar();
    // Only a first win unlocks a level, and one that is already completed needs no unlocking.
    if (_levelResult.isFirstWin() && _levelResult.openedLevel && !_levelResult.openedLevel->completed()) {
        showLevelOpen(*_levelResult.openedLevel);
    }
    // Doesn't wait for the unlocking, which plays alongside the walk.
    walkAvatar();
}

void MapEntrySequence::showLevelOpen(const player::UserLevel& level) {
    constexpr double UNLOCK_DELAY = 0.5;
    // Counts before reporting, so the session's first opened level is reported as 1. It counts
    // even if the level has no marker on this map.
    const int levelsOpened = ++player::Analytics::getInstance().sessionProgress.levelsOpened;
    player::Analytics::trackDesign("Progress:OpenLevelsPerSession", levelsOpened,
                                   player::M3Analytics::areaLevel(level.level));
    if (const Ref<LocationRoadPoint> marker = refTo(_view->findLabelOrEvent(level.level))) {
        // The closure holds its own reference, which keeps the marker alive through the delay. The
        // new text below appears without waiting.
        tween::Delayed::call(UNLOCK_DELAY, this, [marker] { marker->setStateUnlockedAnimation(); });
        marker->setText(level.name());
    }
}

void MapEntrySequence::walkAvatar() {
    constexpr float WALK_SECONDS = 2;
    const Ref<player::UserLevel>& ended = _levelResult.endedLevel();
    const int next = player::M3User::instance().findLastLevelOnLocation(_view->location()->location);
    const std::optional<Point> target = _camera.getHolderPoint(next, true);
    widgets::AvatarHolder* const avatar = _avatars.playerAvatar();
    // The photo walks only to the level right after the ended one: from 14 to 15. After a replay
    // of 9 with 15 as the last level, it stays and the chest step follows at once. The same
    // happens when the photo or the target point is missing.
    if (!ended || next != ended->level + 1 || !avatar || !target) {
        checkNeedOpenChest();
        return;
    }
    // Only the photo's arrival continues the sequence. The camera scrolls for the same 2 seconds,
    // so both arrive together.
    avatar->moveTo(target->x, target->y, WALK_SECONDS, then(&MapEntrySequence::avatarMovementComplete));
    _camera.scrollMap(*target, true, WALK_SECONDS);
}

void MapEntrySequence::avatarMovementComplete() {
    constexpr double REST_SECONDS = 0.5;
    // No target is given for killTweensOf() to find here; the check inside then() is what stops
    // the step after a dispose().
    tween::Delayed::call(REST_SECONDS, then(&MapEntrySequence::checkNeedOpenChest));
}

void MapEntrySequence::checkNeedOpenChest() {
    const Ref<player::UserSpecialOffer>& offers = player::M3User::instance().specialOffer();
    // The offers may be null; then, as without a matching gift, the chest is skipped.
    if (offers && std::ranges::any_of(offers->data(), &player::BillingAction::isLevel1000Gift)) {
        Cc::debugch(MapState::CHANNEL, "locationView.playChestOpenAnimation");
        _view->playChestOpenAnimation(then(&MapEntrySequence::checkNeedPlayFireworks));
    } else {
        checkNeedPlayFireworks();
    }
}

void MapEntrySequence::checkNeedPlayFireworks() {
    constexpr double FIREWORKS_DELAY = 1;
    const match3::LocationData& location = *_view->location();
    if (!StateDialogsHelper::checkCompleteLocation(_levelResult, location.levelEnd())) {
        finish();
        return;
    }
    // Bound to `this`, so killTweensOf() in dispose() can cancel the wait before the fireworks.
    tween::Delayed::call(FIREWORKS_DELAY, this, &MapEntrySequence::fireworkPlay);
    if (!location.isBonus) {
        // Finishing location 4 reports 5 as opened, right away and not after the fireworks. Bonus
        // locations report nothing.
        const int opened = location.location + 1;
        player::Analytics::trackDesign("Progress:Location:Open", opened, player::M3Analytics::areaLocation(opened));
    }
}

void MapEntrySequence::fireworkPlay() {
    Cc::debugch(MapState::CHANNEL, "fireworkPlay");
    _view->playFinishLocationAnimation(then(&MapEntrySequence::finish), _view->location()->isBonus);
}

void MapEntrySequence::finish() {
    // Empties _onComplete before calling it, so a play() from within the callback can store a new
    // one that isn't wiped afterwards. With nothing to animate, the call happens while play() is
    // still running.
    std::exchange(_onComplete, nullptr)();
}

}  // namespace game::screens
