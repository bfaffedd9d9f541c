/*
 * Flies one star clip from the marker of the ended level to a point that the subclass supplies.
 * playStarsAnimation() starts the flight clip together with a tween of the same length. The end of
 * that clip leads to onStarComplete(), which starts the landing clip and lets the counter catch
 * up; the end of the landing clip leads to completeAnimation(), which cleans up and calls back.
 */
#include "screens/map/flights/StarFlight.h"

#include "display/tree/tweenProperties.h"
#include "match3/board/Utils.h"
#include "screens/map/location/commonClips.h"
#include "services/sound/SoundManager.h"
#include "shell/layout/ApplicationLayers.h"

namespace game::screens {

void StarFlight::dispose() {
    _tween.kill();
    _onComplete = nullptr;
    // The member is emptied first, so a repeated call, such as the destructor's after
    // completeAnimation(), finds nothing left to remove.
    if (const Ref<animation::SkeletalAnimationClip> clip = std::exchange(_clip, nullptr)) {
        clip->removeFromParent(true);
    }
}

void StarFlight::playStarsAnimation(Delegate<void()> onComplete) {
    display::Sprite* const holder = _result.endedLevel() ? _location->findHolder(_result.endedLevel()->level) : nullptr;
    const std::optional<Point> target = getStarsEndPoint();
    if (!holder || !target || !(_clip = createCommonClip("starFromLevel"))) {
        // The counter must be released even without a flight, or it would go on leaving the gained
        // stars out.
        onStarLanded();
        onComplete();
        return;
    }
    display::DisplayObjectContainer& layer = *shell::ApplicationLayers::getInstance()->accrualEffectsLayer;
    const Rectangle box = holder->bounds();
    const Point start =
        layer.globalToLocal(holder->parent()->localToGlobal({box.x + box.width / 2, box.y + box.height / 2}));
    const Point end = layer.globalToLocal(*target);

    _onComplete = std::move(onComplete);
    _clip->touchable = false;
    _clip->gotoAndPlay("starFromLevel", 1, {this, &StarFlight::onStarComplete});
    _clip->setX(start.x);
    _clip->setY(start.y);
    _clip->setRotation(match3::Utils::getAngle(start, end));
    layer.addChild(_clip);
    _tween = tween::to(_clip, _clip->totalTime(), {{display::X, end.x}, {display::Y, end.y}});
    if (services::SoundManager* const sounds = services::SoundManager::getInstance()) {
        sounds->playSound("star_fly");
    }
}

void StarFlight::onStarComplete() {
    _clip->gotoAndPlay("starFromLevelFinish", 1, {this, &StarFlight::completeAnimation});
    onStarLanded();
}

void StarFlight::completeAnimation() {
    // Copied because dispose() clears the member. The callback runs last, when the clip and the
    // tween are already gone.
    const Delegate<void()> onComplete = _onComplete;
    dispose();
    onComplete();
}

}  // namespace game::screens
