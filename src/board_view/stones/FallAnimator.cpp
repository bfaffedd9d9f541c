#include "board_view/stones/FallAnimator.h"

#include <cmath>

#include "board_view/cells/CellsLayer.h"
#include "board_view/stones/BounceAnimator.h"
#include "board_view/stones/StoneWrapper.h"
#include "match3/board/GameStone.h"
#include "match3/board/M3GameConstants.h"
#include "platform/base/Numbers.h"

namespace game::board_view {

using match3::M3GameConstants;
using match3::PathItem;

namespace {

/// The alpha of a stone at both edges of a gap through which it falls.
constexpr float ALPHA_IN_GAP = 0.1F;

/// The speed after falling one more cell.
float faster(float speed) {
    return std::min(speed + CELL / speed * M3GameConstants::GRAVITY, M3GameConstants::MAX_SPEED);
}

float speedAtStep(int step) {
    float speed = M3GameConstants::STONE_SPEED;
    for (int i = 1; i < step; ++i) {
        speed = faster(speed);
    }
    return speed;
}

Point centreOf(const PathItem& item) {
    return CellsLayer::getPoint(item.posX, item.posY);
}

Point placeOf(const PathItem& item) {
    return {item.x, item.y};
}

void put(PathItem& item, Point place) {
    item.x = place.x;
    item.y = place.y;
}

/// The start of a path that doesn't name one. The view's own position is used, because the rules have the stone at its
/// end already.
PathItem whereItIsSeen(const StoneWrapper& wrapper, const PathItem& next) {
    return {.posX = wholePart<int>(std::floor(wrapper.x() / CELL)),
            .posY = wholePart<int>(std::floor(wrapper.y() / CELL)),
            .x = wrapper.x(),
            .y = wrapper.y(),
            .sX = wrapper.scaleX(),
            .sY = wrapper.scaleY(),
            .gravity = next.gravity,
            .visible = next.visible};
}

/// A fall through a gap takes half a step to its near edge, no time for the gap itself, and half a step from its far
/// edge.
void fallThrough(PathItem& from, PathItem& in, PathItem& out, const PathItem& land) {
    put(in, (centreOf(from) + centreOf(in)) * 0.5F);
    put(out, (centreOf(out) + centreOf(land)) * 0.5F);
    in.alpha = out.alpha = ALPHA_IN_GAP;
    from.duration /= 2;
    in.duration = 0;
    out.duration = from.duration;
    in.timeStart = out.timeStart = from.timeStart + from.duration;
}

}  // namespace

void FallAnimator::initFall(StoneWrapper& wrapper, std::span<const PathItem> points, float advanceTime) {
    initAnimation(advanceTime);
    _wrapper = &wrapper;
    _speed = speedAtStep(wrapper.stone().spawnIteration);
    _curPoint.reset();
    _points.clear();
    if (points.size() == 1 || points.front().fallThu) {
        _points.push_back(whereItIsSeen(wrapper, points.front()));
    }
    continueFall(points);
}

void FallAnimator::continueFall(std::span<const PathItem> points) {
    _nextFrameDispose = false;
    for (const PathItem& item : points) {
        put(_points.emplace_back(item), centreOf(item));
    }
    calcTotalTime();
}

/// Calculates when each point of the path is reached. A diagonal step takes as long as a straight one at the same
/// speed.
void FallAnimator::calcTotalTime() {
    float speed = _speed;
    _totalTime = 0;
    for (size_t i = 1; i < _points.size(); ++i) {
        PathItem& from = _points[i - 1];
        from.timeStart = _totalTime;
        if (_points[i].teleport) {
            from.duration = 0;
            continue;
        }
        from.duration = CELL / speed;
        _totalTime += from.duration;
        speed = faster(speed);
        if (_points[i].fallThu && i + 2 < _points.size()) {
            fallThrough(from, _points[i], _points[i + 1], _points[i + 2]);
            i += 2;
        }
    }
}

void FallAnimator::progressAnimation() {
    const float time = _totalTime * progress();
    size_t point = _points.size() - 2;
    while (point > 0 && _points[point].timeStart > time) {
        --point;
    }
    if (point != _curPoint) {
        enter(point);
    }
    const PathItem& from = _points[point];
    const PathItem& to = _points[point + 1];
    const float share = from.duration > 0 && progress() < 1 ? (time - from.timeStart) / from.duration : 1;
    if (_animateTeleport) {
        _wrapper->setTeleportEffect(share);
    }
    _wrapper->setPosition({std::lerp(from.x, to.x, share), std::lerp(from.y, to.y, share)});
    _wrapper->setScaleX(std::lerp(from.sX, to.sX, share));
    _wrapper->setScaleY(std::lerp(from.sY, to.sY, share));
    if (from.alpha != to.alpha) {
        _wrapper->setAlpha(std::lerp(from.alpha, to.alpha, share));
    }
    if (placeOf(from) != placeOf(to)) {
        _wrapper->setVisibleEx(from.visible || to.visible);
    }
}

void FallAnimator::enter(size_t point) {
    const PathItem& target = _points[point];
    _wrapper->setAlpha(target.alpha);
    leaveTeleport();
    if (target.teleport) {
        if (point > 0) {
            // In the last frame the view was still short of the teleport. It has to be exactly there, because its copy
            // is cut at the cell's edge.
            _wrapper->setPosition(placeOf(_points[point - 1]));
        }
        _wrapper->createFakeTeleportView(target, true);
        _animateTeleport = true;
    }
    _wrapper->updateMirrored();
    _curPoint = point;
}

void FallAnimator::leaveTeleport() {
    if (std::exchange(_animateTeleport, false)) {
        _wrapper->completeTeleportEffect();
    }
}

/// Starts the bounce at the end of a fall. Only a stone that fell in a straight line jumps up.
void FallAnimator::disposedInNextFarame() {
    const PathItem& last = _points.back();
    const PathItem& before = _points[_points.size() - 2];
    const float height = before.x == last.x || before.y == last.y ? -M3GameConstants::BOUNCE_HEIGHT : 0;
    const Ref<BounceAnimator> bounce = BounceAnimator::borrowObject();
    bounce->init(*_wrapper, M3GameConstants::BOUNCE_SCALE_MAIN, M3GameConstants::BOUNCE_SCALE_SECONDARY,
                 static_cast<float>(last.gravity->realRotation()), placeOf(last), height, M3GameConstants::BOUNCE_TIME,
                 0);
    _wrapper->setCurrentAnimator(bounce);
    bounce->play();
}

void FallAnimator::finish() {
    if (_wrapper) {
        const PathItem& last = _points.back();
        _wrapper->setPosition(placeOf(last));
        _wrapper->setAlpha(last.alpha);
        _wrapper->setVisibleEx(last.visible);
        _wrapper->setScale(1);
        leaveTeleport();
    }
    StoneAnimator::finish();
}

}  // namespace game::board_view
