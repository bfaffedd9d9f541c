/*
 * Joins the player's progress to the art of a group of locations, with markers, chests, fireworks
 * and reward pictures. construct() fixes the order: the art's children are renamed to real level
 * numbers, each level holder gets a locked marker or an event chest, and the player's records then
 * open them. Lookups by level go by these names and fail before the renaming. The markers are also
 * kept in a list sorted by their top edges, with which showRoadPointsIn() finds the few whose
 * visibility a scroll can change.
 */
#include "screens/map/location/Location.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <numbers>
#include <stdexcept>

#include "display/tree/tweenProperties.h"
#include "player/M3Repository.h"
#include "player/billing/RewardEvent.h"
#include "player/events/GameEventsManager.h"
#include "player/events/UserGameEvent.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "screens/map/location/commonClips.h"

namespace game::screens {

using display::DisplayObject;
using display::Sprite;
using match3::LocationData;
using player::M3User;
using player::UserLevel;

namespace {

/// The armatures of the level markers, indexed by LevelType.
constexpr std::string_view MARKER_ARMATURES[] = {"levelLabelMc", "levelLabelBonus", "levelLabelHard", "levelLabelBoss",
                                                 "levelLabelBonusBoss"};
/// Room for the stars over a marker, whose bounds are measured while it is locked.
constexpr float ROOM_FOR_STARS = 50;
/// The level whose win opens the chest of "chestConteiner".
constexpr int CHEST_LEVEL = 1000;

std::string numbered(std::string_view prefix, int number) {
    return std::string(prefix) + std::to_string(number);
}

/// The name under which a location shows a numbered child of its art. The art of bonus and event locations serves many:
/// the location's id takes the place of the first two digits there, so "lvl9903" becomes "lvl100203".
std::string nameInLocation(std::string_view prefix, std::string_view name, const LocationData& location) {
    // A name that ends in its digits gives npos here, which is cut to the name's length and leaves
    // an empty rest.
    const size_t end = std::min(name.find_first_not_of("0123456789", prefix.size()), name.size());
    const std::string rest(name.substr(end));
    const int number = numberAfter(prefix, name);
    if (!location.isBonus && !location.isEvent) {
        // With a shift of 100, "lvl12" becomes "lvl112", and whatever follows the digits is kept.
        // The sum is made in 64 bits so that it can't overflow an int.
        return std::string(prefix) + std::to_string(int64_t{number} + location.levelShift) + rest;
    }
    // The shift of a repeated location is already in its id.
    const std::string digits = std::to_string(number);
    // substr() throws for a start beyond the end. The minimum prevents this for a number of one
    // digit, of which nothing remains after the id.
    return numbered(prefix, location.location) + digits.substr(std::min<size_t>(2, digits.size())) + rest;
}

Point centerOfHolder(DisplayObject& holder) {
    return {holder.x() + holder.width() / 2, holder.y() + holder.height() / 2};
}

Ref<LocationBonusWrapper> addChest(Sprite& container, std::string_view name) {
    const auto chest = createCommonClip<LocationBonusWrapper>(LocationBonusWrapper::ARMATURE);
    // Without the armature the result is null, and the callers go on without a chest.
    if (chest) {
        chest->setName(name);
        container.addChild(chest);
    }
    return chest;
}

/// A chest's container has the same name, and takes touches only together with it.
void setChestClickable(LocationBonusWrapper& chest, bool clickable) {
    chest.setClickable(clickable);
    chest.setUseHandCursor(clickable);
    // A chest that is itself a child of the art has the whole location as its parent, which must
    // stay touchable. Comparing the names tells the two cases apart.
    if (chest.parent() && chest.parent()->name() == chest.name()) {
        chest.parent()->touchable = clickable;
    }
}

void showChest(LocationBonusWrapper& chest, bool isEmpty) {
    setChestClickable(chest, !isEmpty);
    isEmpty ? chest.setStateBonusChestEmpty() : chest.setStateBonusChestIdle();
}

void showRewardClip(DisplayObject& element, bool animate) {
    element.setVisible(true);
    element.setAlpha(animate ? 0 : 1);
    if (animate) {
        tween::to(&element, 1.5, {{display::ALPHA, 1}});
    }
    const auto* const container = dynamic_cast<display::DisplayObjectContainer*>(&element);
    for (int i = 0; container && i < container->numChildren(); ++i) {
        auto* const clip = dynamic_cast<animation::SkeletalAnimationClip*>(container->getChildAt(i));
        // With fewer than two behaviors there is no pair of intro and loop to play, so the clip is
        // left as it is.
        if (clip && clip->behaviorsCount() >= 2) {
            clip->playIntroAndLoop();
        }
    }
}

void hideRewardClip(DisplayObject& element, bool animate) {
    element.setAlpha(1);
    // A picture that fades has to stay visible until the tween ends. The callback then comes back
    // here without animation, which hides it and leaves its alpha at 1 for the next time.
    element.setVisible(animate);
    if (animate) {
        tween::to(&element, 0.8, {{display::ALPHA, 0}}).onComplete(&element, [&element] {
            hideRewardClip(element, false);
        });
    }
}

}  // namespace

int numberAfter(std::string_view prefix, std::string_view name) {
    // The prefix is cut off by length and not compared. "lvl12_old" after "lvl" gives 12; without
    // digits, or with a number too large for an int, from_chars() leaves the 0.
    name.remove_prefix(std::min(prefix.size(), name.size()));
    int number = 0;
    std::from_chars(name.data(), name.data() + name.size(), number);
    return number;
}

Ref<Location> Location::createLocation(const Group& group, match3::LevelsManager& levelsManager) {
    const std::string& path = player::LocationFactory::getInstance().getLocationsConfig(group).sceneryPath;
    const Ref<assets::AssetsLibrary> art = assets::AssetManager::getByName(path);
    // The art has to be loaded beforehand, since nothing here loads it.
    if (!art) {
        throw std::runtime_error("The location's art isn't loaded: " + path);
    }
    return make<Location>(art, group, levelsManager);
}

Location::Location(Ref<assets::AssetsLibrary> locationGraphics, Group locations, match3::LevelsManager& levelsManager)
    : _locationGraphics(std::move(locationGraphics)), _locations(std::move(locations)), _levelsManager(levelsManager) {}

void Location::construct() {
    _locationMc = make<LocationUI>(std::exchange(_locationGraphics, nullptr), _locations);
    updateLvlLabels();
    initDefaultLabelsState();
    for (const Ref<const LocationData>& location : _locations) {
        initLevelLabelsByUserLevels(*location);
    }
    createChest();
    createBonusChest();
    _fireworksLayer = make<LocationFireworks>();
    // The fireworks lie over the markers and chests, so touches have to pass through them.
    _fireworksLayer->touchable = false;
    _locationMc->addChild(_fireworksLayer);
}

void Location::dispose() {
    _endingPlayChestOpenAnimation = _fireworksCallback = nullptr;
    // onBonusChestOpened() tests this pointer, so a chest that finishes opening after the disposal
    // starts no fireworks.
    _bonusWrapper = nullptr;
    _fireworksLayer->removeFromParent(true);
}

// Road points.

void Location::updateLvlLabels() {
    for (int i = 0; i < _locationMc->numChildren(); ++i) {
        DisplayObject& child = *_locationMc->getChildAt(i);
        for (const std::string_view prefix : {LEVEL_PREFIX, CHECKPOINT_PREFIX, REWARD_PREFIX}) {
            if (child.name().starts_with(prefix)) {
                child.setName(nameInLocation(prefix, child.name(), *location()));
            }
        }
    }
}

void Location::initDefaultLabelsState() {
    const player::UserRewardEvent& chests = M3User::instance().chests();
    std::vector<Point> centers;
    for (int i = 0; i < _locationMc->numChildren(); ++i) {
        auto* const holder = dynamic_cast<Sprite*>(_locationMc->getChildAt(i));
        if (!holder || !holder->name().starts_with(LEVEL_PREFIX)) {
            continue;
        }
        const int level = numberAfter(LEVEL_PREFIX, holder->name());
        // Outside a running chest event the reward is null, and the level gets its ordinary
        // marker.
        if (const auto reward = chests.available() ? chests.getRewardForLevel(level, true) : nullptr) {
            initLevelEventHolder(*holder, reward->stage(), chests.actionType());
        } else {
            initLevelHolder(*holder);
        }
        centers.push_back(centerOfHolder(*holder));
    }
    // minmax() must not be given an empty range. The centre is the middle of the extremes and not
    // the average: x values of 100, 120 and 500 give 300, not 240.
    if (!centers.empty()) {
        const auto [left, right] = std::ranges::minmax(centers, {}, &Point::x);
        const auto [top, bottom] = std::ranges::minmax(centers, {}, &Point::y);
        _center = {(left.x + right.x) / 2, (top.y + bottom.y) / 2};
    }
}

LevelType Location::getLevelType(int level) const {
    // The levels manager is asked for details only about levels that it has; any other gets the
    // normal marker.
    if (!_levelsManager.hasLevel(level)) {
        return LevelType::Normal;
    }
    // The order of the tests is the ranking: a boss in a bonus location gets a boss marker, and a
    // hard level there gets the bonus one.
    if (_levelsManager.isBossLevel(level)) {
        return LevelType::Boss;
    }
    if (_levelsManager.isBossAILevel(level)) {
        return LevelType::BossAI;
    }
    if (location()->isBonus) {
        return LevelType::Bonus;
    }
    return _levelsManager.getLevelDifficulty(level) > 0 ? LevelType::Hard : LevelType::Normal;
}

void Location::initLevelHolder(Sprite& holder) {
    const LevelType type = getLevelType(numberAfter(LEVEL_PREFIX, holder.name()));
    if (const auto point = createCommonClip<LocationRoadPoint>(MARKER_ARMATURES[static_cast<int>(type)])) {
        point->pointType = type;
        point->setStateLocked();
        // The marker takes its holder's name, by which findLabel() looks for it.
        initHolderParams(point, holder.name(), holder);
    }
}

void Location::initLevelEventHolder(Sprite& holder, int stage, const std::string& eventType) {
    Ref<EventRoadPoint> point = createCommonClip<EventRoadPoint>(eventType + "Event");
    // An event type without an armature of its own falls back to the regular chest.
    if (point || (point = createCommonClip<EventRoadPoint>("RegularChestEvent"))) {
        point->setTime();
        point->setStage(stage);
        // A chest has a different name from an ordinary marker, so findLabelEvent() and
        // findLabel() can tell which of the two a holder contains.
        initHolderParams(point, "event_" + holder.name(), holder);
    }
}

void Location::initHolderParams(const Ref<LocationRoadPoint>& point, std::string_view name, Sprite& holder) {
    point->setName(name);
    holder.addChild(point);
    const Rectangle own = point->bounds();
    // The box is in the space of the holder's parent, with the room for stars added at the top. A
    // holder at y 300 with a marker from -20 and 40 high gives a top of 230 and a height of 90.
    point->locationBounds = {holder.x() + own.x, holder.y() + own.y - ROOM_FOR_STARS, own.width,
                             own.height + ROOM_FOR_STARS};

    const auto topOf = [](const Ref<LocationRoadPoint>& each) { return each->locationBounds.y; };
    // The list must stay sorted by top edge, because showRoadPointsIn() searches it by halving.
    _levelPoints.insert(std::ranges::upper_bound(_levelPoints, topOf(point), {}, topOf), point);
    _tallestPoint = std::max(_tallestPoint, point->locationBounds.height);
    // The new point hasn't been compared with any view, so the next call has to test them all.
    _lastView.reset();
}

void Location::initLevelLabelsByUserLevels(const LocationData& location) {
    bool isPreviousCompleted = true;
    for (int level = location.levelBegin(); level <= location.levelEnd(); ++level) {
        const Ref<UserLevel> record = M3User::instance().findLevel(level);
        if (!record) {
            // The first level without a record ends the loop, and the levels from there on stay
            // locked. The first level of an event is the exception, as it is open before it has a
            // record.
            LocationRoadPoint* const first = level == location.levelBegin() ? findLabelOrEvent(level) : nullptr;
            if (location.isEvent && first) {
                first->setStateZeroStar();
                first->setText(UserLevel::idToName(level));
            }
            return;
        }
        // Records of an earlier run of the event may lie beyond the level that the player has reached in this one.
        if (location.isEvent && !isPreviousCompleted && !record->completed()) {
            return;
        }
        // In an event whose records are completed, open and open, the first two are shown and the
        // third ends the loop.
        isPreviousCompleted = record->completed();
        showProgress(*record, location);
    }
}

/// The level that was just won and the one that it opened are shown as they were before: the map state plays their
/// change.
void Location::showProgress(const UserLevel& record, const LocationData& location) {
    LocationRoadPoint* const point = findLabelOrEvent(record.level);
    if (!point) {
        return;
    }
    const player::LevelResultDO& result = player::M3Repository::getInstance().levelResult;
    const auto isThisLevel = [&](const Ref<UserLevel>& level) { return level && level->level == record.level; };
    // This branch is empty but must come first, or a later one would open the marker before its
    // animation.
    if (isThisLevel(result.openedLevel) && result.isFirstWin() && !record.completed()) {
        // It stays locked, as it was created.
    } else if (isThisLevel(result.endedLevel()) && result.isWon()) {
        point->setStateZeroStar();
    } else if (location.isEvent) {
        const auto event = player::User::instance().events().getLocationEventByLocationId(location.location, false);
        // The event counts from the location's first level: if that is 201, level 203 has index 2.
        // Without such an event no level is the current one.
        const bool isCurrent = event && record.level - location.levelBegin() == event->getLocationCurrentLevelIndex();
        point->setStateStar(0, false, {}, !isCurrent);
    } else {
        point->setStateStar(record.star);
    }
    point->setText(record.name());
}

void Location::removeRewardEventLabel(int level) {
    // The reference keeps the chest alive while the list and the holder let go of it.
    if (const Ref<LocationRoadPoint> chest = refTo(findLabelEvent(level))) {
        std::erase(_levelPoints, chest);
        chest->removeFromParent(true);
        // The holder can't be null here, since the chest was found in it. The new marker starts
        // out locked, so the player's progress has to be applied to it again.
        initLevelHolder(*findHolder(level));
        if (const Ref<UserLevel> record = M3User::instance().findLevel(level)) {
            showProgress(*record, *location());
        }
    }
}

int Location::showRoadPointsIn(const Rectangle& view) {
    // The result counts the tests made, and a point that is near both edges may be counted twice.
    int visited = 0;
    const auto update = [&](auto first, auto last) {
        for (; first != last; ++first, ++visited) {
            (*first)->setVisible(view.intersects((*first)->locationBounds));
        }
    };
    // Only the points that an edge of the view has passed over can change.
    const auto updateBetween = [&](float edgeBefore, float edgeNow) {
        const auto topOf = [](const Ref<LocationRoadPoint>& each) { return each->locationBounds.y; };
        // The search starts one greatest height above the upper of the two positions. If the
        // tallest point is 100 and the edge moves from 500 to 540, tops from 400 to 540 are
        // tested; a point that begins above 400 ends before 500, so the edge hasn't touched it.
        update(std::ranges::lower_bound(_levelPoints, std::min(edgeBefore, edgeNow) - _tallestPoint, {}, topOf),
               std::ranges::upper_bound(_levelPoints, std::max(edgeBefore, edgeNow), {}, topOf));
    };

    const std::optional<Rectangle> before = std::exchange(_lastView, view);
    // The list is sorted by height alone, so a sideways move or a new width can change any point
    // and all are tested. An unchanged view tests none.
    if (!before || before->x != view.x || before->width != view.width) {
        update(_levelPoints.begin(), _levelPoints.end());
    } else if (*before != view) {
        updateBetween(before->top(), view.top());
        updateBetween(before->bottom(), view.bottom());
    }
    return visited;
}

void Location::showStarsHint(const LocationData& location, display::DisplayObjectContainer& hintLayer) const {
    // The arrows of an earlier call are disposed first, so the hint can be shown again after the
    // stars have changed.
    hintLayer.removeChildren(0, -1, true);
    for (int level = location.levelBegin(); level <= location.levelEnd(); ++level) {
        const LocationRoadPoint* const point = findLabelOrEvent(level);
        const Ref<UserLevel> record = M3User::instance().findLevel(level);
        // A level gets an arrow if it has a marker and fewer than three stars, which includes
        // levels not played yet.
        const auto arrow = point && (!record || record->star < 3) ? createCommonClip("StarsHintArrow") : nullptr;
        if (!arrow) {
            continue;
        }
        const Point tip{point->x(), point->y() - (record ? 60 : 0)};
        // The tip is in the space of the marker's holder, 60 units higher for a level with a
        // record. The hint layer has a space of its own, so the point goes through global
        // coordinates.
        const Point place = hintLayer.globalToLocal(point->parent()->localToGlobal(tip));
        arrow->gotoAndPlay("arrow");
        arrow->setRotation(std::numbers::pi_v<float>);
        arrow->setX(place.x);
        arrow->setY(place.y);
        hintLayer.addChild(arrow);
    }
}

// Places.

Sprite* Location::findHolder(int level) const {
    return _locationMc->childSprite(numbered(LEVEL_PREFIX, level));
}

LocationRoadPoint* Location::findLabel(int level) const {
    const Sprite* const holder = findHolder(level);
    return holder ? dynamic_cast<LocationRoadPoint*>(holder->getChildByName(holder->name())) : nullptr;
}

EventRoadPoint* Location::findLabelEvent(int level) const {
    const Sprite* const holder = findHolder(level);
    return holder ? dynamic_cast<EventRoadPoint*>(holder->getChildByName(numbered(EVENT_PREFIX, level))) : nullptr;
}

LocationRoadPoint* Location::findLabelOrEvent(int level) const {
    EventRoadPoint* const chest = findLabelEvent(level);
    return chest ? chest : findLabel(level);
}

Sprite* Location::findMainCharacterCheckpointHolder(int level) const {
    return _locationMc->childSprite(numbered(CHECKPOINT_PREFIX, level));
}

std::optional<Point> Location::pivot() const {
    const DisplayObject* const element = _locationMc->getChildByName("pivot");
    // The element's position is in the space of the art and is converted by the art's parent, so
    // there is no answer until the art has been added to one.
    if (!element || !_locationMc->parent()) {
        return {};
    }
    return _locationMc->parent()->localToGlobal({element->x(), element->y()});
}

Ref<const LocationData> Location::getCenteredLocation(float x, float y) const {
    // A single location is the answer at any distance, even if it has no markers.
    if (_locations.size() == 1) {
        return location();
    }
    Ref<const LocationData> nearest;
    float shortest = INFINITY;
    for (const Ref<const LocationData>& candidate : _locations) {
        for (const int level : {candidate->levelBegin(), candidate->levelEnd()}) {
            if (const LocationRoadPoint* const point = findLabelOrEvent(level)) {
                const Point center = centerOfHolder(*point->parent());
                // The point is compared with the first and last level of each location only, by
                // the sum of both differences: 30 across and 40 down count as 70. It has to be in
                // the space of the art, like the holders.
                if (const float distance = std::abs(center.x - x) + std::abs(center.y - y); distance < shortest) {
                    shortest = distance;
                    nearest = candidate;
                }
            }
        }
    }
    // This is null if none of these end levels has a marker.
    return nearest;
}

// Chests and fireworks.

void Location::createChest() {
    Sprite* const container = _locationMc->childSprite(CHEST);
    if (container && (_chestWrapper = addChest(*container, CHEST))) {
        const player::LevelResultDO& result = player::M3Repository::getInstance().levelResult;
        // endedLevel() is dereferenced, so isFirstWin() has to be asked before it.
        const bool isJustEarned = result.isFirstWin() && result.endedLevel()->level == CHEST_LEVEL;
        // A chest that has just been earned is still shown full although its level is completed,
        // so that playChestOpenAnimation() has something to open.
        showChest(*_chestWrapper, M3User::instance().isCompleteConcreteLevel(CHEST_LEVEL) && !isJustEarned);
    }
}

void Location::createBonusChest() {
    Sprite* container = _locationMc->childSprite(BONUS_CHEST);
    if (!container && !(container = _locationMc->childSprite(LocationUI::OWN_BONUS_CHEST))) {
        return;
    }
    // Both kinds of container go on under one name, which is also the name that a chest added to
    // it gets and that setChestClickable() compares.
    container->setName(BONUS_CHEST);
    // The container may be the chest itself. If the cast fails, a chest is created inside it.
    _bonusWrapper = refTo(dynamic_cast<LocationBonusWrapper*>(container));
    if (_bonusWrapper || (_bonusWrapper = addChest(*container, BONUS_CHEST))) {
        // After any first win the chest starts out full, whichever level was won, and
        // playFinishLocationAnimation() can then open it.
        const bool mayBeJustEarned = player::M3Repository::getInstance().levelResult.isFirstWin();
        showChest(*_bonusWrapper,
                  !mayBeJustEarned && M3User::instance().isCompleteEndLevelOnLocation(location()->location));
    }
}

void Location::playChestOpenAnimation(Delegate<void()> callback) {
    // The callback runs at once where there is no chest, so a sequence that waits for it goes on.
    if (!_chestWrapper) {
        callback();
        return;
    }
    // Taps are turned off before the opening starts, and the empty chest stays unclickable
    // afterwards.
    setChestClickable(*_chestWrapper, false);
    _endingPlayChestOpenAnimation = std::move(callback);
    _chestWrapper->setStateBonusChestOpen({this, &Location::onChestOpened});
}

void Location::onChestOpened() {
    _chestWrapper->setStateBonusChestEmpty();
    // The member is emptied before the call, so the callback can start another opening without
    // losing its own callback.
    std::exchange(_endingPlayChestOpenAnimation, {})();
}

void Location::playFinishLocationAnimation(Delegate<void()> callback, bool bonusLocation) {
    // Once the fireworks are disposed nothing is played, and the callback isn't called.
    if (_fireworksLayer->disposed()) {
        return;
    }
    if (bonusLocation && _bonusWrapper) {
        // The fireworks wait until the chest is open, so the callback is stored here for
        // onBonusChestOpened() to pass on.
        _fireworksCallback = std::move(callback);
        setChestClickable(*_bonusWrapper, false);
        _bonusWrapper->setStateBonusChestOpen({this, &Location::onBonusChestOpened});
    } else {
        _fireworksLayer->playFireworks(std::move(callback));
    }
}

void Location::onBonusChestOpened() {
    if (_bonusWrapper) {
        _bonusWrapper->setStateBonusChestEmpty();
        _fireworksLayer->playFireworks(std::exchange(_fireworksCallback, {}));
    }
}

// Reward pictures.

std::map<int, RewardMapItem> Location::getRewards() const {
    const auto idIfPresent = [this](std::string id) { return getRewardClip(id) ? id : ""; };
    std::map<int, RewardMapItem> rewards;
    for (const Ref<const LocationData>& location : _locations) {
        for (int level = location->levelBegin(); level <= location->levelEnd(); ++level) {
            RewardMapItem item{idIfPresent(std::to_string(level)), idIfPresent(std::to_string(level) + "_old")};
            // A level is listed if it has at least one of its two pictures. Level 12 looks for
            // "12" and "12_old", and a missing one leaves its id empty.
            if (!item.newItem.empty() || !item.oldItem.empty()) {
                rewards.emplace(level, std::move(item));
            }
        }
    }
    return rewards;
}

DisplayObject* Location::getRewardClip(std::string_view id) const {
    return id.empty() ? nullptr : _locationMc->getChildByName(std::string(REWARD_PREFIX) + std::string(id));
}

void Location::showReward(std::string_view id, bool visible, bool animate) {
    if (DisplayObject* const element = getRewardClip(id)) {
        // A fade that is still running would go on changing the alpha, and the end of a hiding one
        // would make a picture vanish that has just been shown again.
        tween::Tweens::killTweensOf(element);
        visible ? showRewardClip(*element, animate) : hideRewardClip(*element, animate);
    }
}

}  // namespace game::screens
