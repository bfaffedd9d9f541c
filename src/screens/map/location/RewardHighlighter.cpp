/*
 * Shows each rewarded level's picture in the version that fits its state, and previews a change
 * while the pointer is over a marker. setRewards() must come before showRewardsOnHover(), which
 * listens only if a location is set. A touch event leads to the marker under it, the marker's name
 * gives the level, and the level gives the pictures. One picture at a time is highlighted; it is
 * remembered with its former visibility, and put back before the next one is touched.
 */
#include "screens/map/location/RewardHighlighter.h"

#include "display/tree/TouchEvent.h"
#include "player/user/M3User.h"

namespace game::screens {

using display::TouchPhase;

void RewardHighlighter::setRewards(const Ref<Location>& location) {
    _location = location;
    _rewards = location->getRewards();
    for (const auto& [level, item] : _rewards) {
        const bool isCompleted = player::M3User::instance().isCompleteConcreteLevel(level);
        location->showReward(item.oldItem, !isCompleted, false);
        location->showReward(item.newItem, isCompleted, false);
    }
}

void RewardHighlighter::showRewardsOnHover(bool on) {
    _hearingTouches.release();
    if (on && _location) {
        _hearingTouches = _location->locationMc()->listen(display::TouchEvent::TOUCH,
                                                          {this, &RewardHighlighter::locationMc_touchHandler});
    }
}

void RewardHighlighter::stop() {
    _hearingTouches.release();
    _rewards.clear();
    _location = nullptr;
    _lastRewardItem = nullptr;
}

const RewardMapItem* RewardHighlighter::getRewardInfo(int level) const {
    const auto found = _rewards.find(level);
    return found == _rewards.end() ? nullptr : &found->second;
}

void RewardHighlighter::locationMc_touchHandler(display::TouchEvent& event) {
    const display::Touch* const touch = _location ? event.getTouch(_location->locationMc().get()) : nullptr;
    if (!touch) {
        return;
    }
    const Ref<LocationRoadPoint> point = refTo(dynamic_cast<LocationRoadPoint*>(touch->target()));
    const bool isPointing = touch->phase() == TouchPhase::HOVER || touch->phase() == TouchPhase::MOVED;
    // Pressing or releasing on a marker, or moving within the same one, leaves the preview as it
    // is. A target that is no marker passes this test in every phase and so ends the preview.
    if (point && (!isPointing || point == _lastRoadPoint.lock())) {
        return;
    }
    sceneryUndoRewardHighlight();
    _lastRoadPoint = point;
    if (point) {
        onSceneryRoadPointMouseOver(numberAfter(Location::LEVEL_PREFIX, point->name()));
    }
}

/// Previews the picture that a win would bring, or else the loss of the old one.
void RewardHighlighter::onSceneryRoadPointMouseOver(int level) {
    // With a new picture, an unwon level shows it at 0.75 and a won one needs no preview. Without
    // one, the old picture is dimmed to 0.5 before the win, and after it comes back at 0.75.
    const RewardMapItem* const item = getRewardInfo(level);
    if (!item) {
        return;
    }
    const bool isCompleted = player::M3User::instance().isCompleteConcreteLevel(level);
    if (display::DisplayObject* const picture = _location->getRewardClip(item->newItem)) {
        if (!isCompleted) {
            highlight(*picture, 0.75F);
        }
    } else if (display::DisplayObject* const old = _location->getRewardClip(item->oldItem)) {
        highlight(*old, isCompleted ? 0.75F : 0.5F);
    }
}

void RewardHighlighter::highlight(display::DisplayObject& picture, float alpha) {
    _lastRewardItem = refTo(&picture);
    // Must be read before the picture is made visible, or undoing would leave a hidden picture on
    // the map.
    _lastRewardItemVisible = picture.visible();
    picture.setVisible(true);
    picture.setAlpha(alpha);
}

void RewardHighlighter::sceneryUndoRewardHighlight() {
    // The exchange empties the field, so undoing twice changes nothing.
    if (const Ref<display::DisplayObject> picture = std::exchange(_lastRewardItem, nullptr)) {
        picture->setAlpha(1);
        picture->setVisible(_lastRewardItemVisible);
    }
}

}  // namespace game::screens
