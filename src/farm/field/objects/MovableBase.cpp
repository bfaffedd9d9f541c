/*
 * Moves an object along a list of cells, one step at a time. initMove() stores the path, and
 * beginStep() either opens the next step or ends the walk. While a step runs, the juggler calls
 * advanceTime(), which moves the object and calls beginStep() again on arrival. The object is in
 * the juggler only while the path has a current cell, because advanceTime() reads that cell
 * unchecked.
 */
#include "farm/field/objects/MovableBase.h"

#include <cmath>
#include <numbers>

#include "display/tree/Scenery.h"
#include "farm/field/BuilderField.h"
#include "farm/field/views/AnimationClipObjectView.h"

namespace game::farm {

void MovableBase::dispose() {
    leaveJuggler();
    BuildingBase::dispose();
}

animation::SkeletalAnimationClip* MovableBase::getClip() const {
    const auto* const clipView = dynamic_cast<const AnimationClipObjectView*>(view());
    return clipView ? clipView->clip().get() : nullptr;
}

float MovableBase::facing(Point from, Point to) {
    constexpr float MIRRORED_FROM = 0.7853F;
    constexpr float MIRRORED_UP_TO = 3.9269F;
    // The angle is brought into 0 to 2 pi, and 45 up to 225 degrees is mirrored. A step along +y
    // gives 1.57 and so -1; one along -y gives -1.57, which becomes 4.71 and so 1.
    float angle = std::atan2(to.y - from.y, to.x - from.x);
    angle += angle < 0 ? 2 * std::numbers::pi_v<float> : 0;
    return angle >= MIRRORED_FROM && angle < MIRRORED_UP_TO ? -1 : 1;
}

void MovableBase::initMove(const std::vector<const RoadCell*>& path, bool immidiately) {
    if (path.empty() || (!_movePath.empty() && !immidiately) || disposed()) {
        return;
    }
    if (!_movePath.empty()) {
        endWalk();
    }
    for (const RoadCell* cell : path) {
        _movePath.push_back({cell->x, cell->y});
    }
    _movePathIndex = 0;
    beginStep();
}

void MovableBase::jumpTo(float toIsoX, float toIsoY, float toIsoZ) {
    endWalk();
    isoZ = toIsoZ;
    moveTo({toIsoX, toIsoY});
}

void MovableBase::beginStep() {
    // The end of the path is tested first, since the blocker test indexes it. Blockers are looked
    // up anew at each step, so one placed during the walk still stops it.
    if (_movePathIndex == _movePath.size() || !builderField() ||
        builderField()->getObject(PathBlockerSelector{_movePath[_movePathIndex]})) {
        endWalk();
    } else {
        initMoveAnimation({isoX, isoY}, _movePath[_movePathIndex]);
    }
}

void MovableBase::endWalk() {
    _movePath.clear();
    endMoveAnimation();
}

void MovableBase::initMoveAnimation(Point /*from*/, Point /*to*/) {
    if (!std::exchange(_isMovingInProgress, true)) {
        display::Scenery::current->juggler.add(this);
    }
}

void MovableBase::endMoveAnimation() {
    leaveJuggler();
    _isMovingInProgress = false;
}

void MovableBase::advanceTime(float seconds) {
    const float step = _speed * seconds;
    const Point to = _movePath[_movePathIndex];
    // Snaps to the cell once less than a step remains, which prevents overshooting. At speed 2 and
    // 0.05 seconds a step is 0.1 tiles.
    if (std::hypot(to.x - isoX, to.y - isoY) < step) {
        moveTo(to);
        ++_movePathIndex;
        beginStep();
    } else {
        const float angle = std::atan2(to.y - isoY, to.x - isoX);
        moveTo({isoX + std::cos(angle) * step, isoY + std::sin(angle) * step});
    }
}

void MovableBase::moveTo(Point iso) {
    if (field()) {
        field()->moveIsoSprite(*this, iso.x, iso.y, isoZ);
        onIsoPositionChanged();
    }
}

}  // namespace game::farm
