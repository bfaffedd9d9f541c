/*
 * Plays up to three star clips, one after another, over the marker of the level that was just
 * ended. playStarsAnimation() finds the marker, schedules the clips and the end, and calls place()
 * to put this layer over the marker. A resize during the animation runs place() again, because the
 * marker's position on the screen may have changed. completeAnimation() empties the layer and
 * calls back.
 */
#include "screens/map/flights/StarsToLevelLayer.h"

#include <algorithm>

#include "match3/board/Utils.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"
#include "screens/map/flights/StarFlight.h"
#include "screens/map/location/commonClips.h"
#include "shell/Repository.h"

namespace game::screens {

namespace {

constexpr double DELAY_STARS = 0.5;
constexpr double STARS_ANIMATION_LENGTH = 1;
/// The stars come from the left. Left of this x they are turned, so that they come from within the screen.
constexpr float ROTATE_STARS_MAX_X = 250;
constexpr float ROTATE_STARS_DEGREES = -75;

}  // namespace

StarsToLevelLayer::StarsToLevelLayer(const player::LevelResultDO& result, const Ref<DisplayObjectContainer>& ui,
                                     Ref<Location> location)
    : _result(result), _ui(ui), _location(std::move(location)) {}

void StarsToLevelLayer::construct() {
    Sprite::construct();
    touchable = false;
    setScale(0.5F);
    _hearingResize = shell::Repository::getInstance()->resizer()->listen(shell::GameResizer::GAME_RESIZE_FINISH,
                                                                         {this, &StarsToLevelLayer::onResize});
    place();
}

void StarsToLevelLayer::dispose() {
    _hearingResize.release();
    tween::Tweens::killTweensOf(this);
    Sprite::dispose();
}

bool StarsToLevelLayer::isNeedShowStars() const {
    return _result.isWon() && _result.gainedStars() > 0;
}

void StarsToLevelLayer::playStarsAnimation(Delegate<void()> onComplete) {
    const int stars = std::clamp(_result.gainedStars(), 0, 3);
    // Holding the marker also tells place() that there is something to align with. With no stars
    // or no marker, the caller is called back at once and nothing is scheduled.
    _currentContainer = stars > 0 ? refTo(_location->findHolder(_result.endedLevel()->level)) : nullptr;
    if (!_currentContainer) {
        onComplete();
        return;
    }
    _onComplete = std::move(onComplete);
    for (int i = 0; i < stars; ++i) {
        tween::Delayed::call(DELAY_STARS * i, this, &StarsToLevelLayer::showStarAnimation);
    }
    // With three stars the clips start at 0, 0.5 and 1, and the end comes at 0.5 * 3 + 1 = 2.5, so
    // the last one has 1.5 to play. A longer clip would be cut off by completeAnimation().
    tween::Delayed::call(DELAY_STARS * stars + STARS_ANIMATION_LENGTH, this, &StarsToLevelLayer::completeAnimation);
    place();
}

void StarsToLevelLayer::onResize(events::Event& /*event*/) {
    place();
}

void StarsToLevelLayer::place() {
    const Ref<DisplayObjectContainer> ui = _ui.lock();
    if (!ui) {
        return;
    }
    ui->addChild(refTo(this));
    // Until an animation starts there is no marker, and the layer is only attached to its parent.
    if (_currentContainer) {
        // The animation is drawn for this point: halfway from the holder's origin to its lower right corner.
        const Rectangle box = _currentContainer->getBounds(_currentContainer.get());
        const Point point = ui->globalToLocal(_currentContainer->localToGlobal({box.right() / 2, box.bottom() / 2}));
        setX(point.x);
        setY(point.y);
        // The rotation is set in both cases, because a resize can move the marker across the
        // limit: at x = 249 the layer is turned by -75 degrees, at 250 it is upright.
        setRotation(point.x < ROTATE_STARS_MAX_X ? match3::Utils::gradToRad(ROTATE_STARS_DEGREES) : 0);
    }
}

void StarsToLevelLayer::showStarAnimation() {
    if (const auto star = createCommonClip("starToLevel")) {
        star->gotoAndPlay("starToLevel");
        addChild(star);
    }
}

void StarsToLevelLayer::completeAnimation() {
    // Finished clips stay on the layer until here, so all of them are removed together.
    removeChildren(0, -1, true);
    _currentContainer = nullptr;
    // The member is emptied before the call, so a callback that starts the next animation doesn't
    // lose its own.
    std::exchange(_onComplete, {})();
}

}  // namespace game::screens
