#include "board_view/stones/FallAnimator.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/stones/BounceAnimator.h"
#include "board_view/stones/StoneWrapper.h"
#include "match3/board/GameStone.h"
#include "match3/board/M3GameConstants.h"

namespace game::board_view {

using match3::M3GameConstants;
using match3::PathItem;

namespace {

constexpr float CELL = CellsLayer::CELL;
/// How much is seen of a stone in the gap that it falls through.
constexpr float ALPHA_IN_GAP = 0.1F;

float faster(float speed, float stepTime) {
    return std::min(speed + stepTime * M3GameConstants::GRAVITY, M3GameConstants::MAX_SPEED);
}

/// As fast as the steps that the stone has fallen already have made it.
float speedAfter(int steps) {
    float speed = M3GameConstants::STONE_SPEED;
    for (int i = 1; i < steps; ++i) {
        speed += CELL / speed * M3GameConstants::GRAVITY;
    }
    return std::min(speed, M3GameConstants::MAX_SPEED);
}

void putBetween(PathItem& item, const PathItem& a, const PathItem& b) {
    const Point middle = (CellsLayer::getPoint(a.posX, a.posY) + CellsLayer::getPoint(b.posX, b.posY)) * 0.5F;
    item.x = middle.x;
    item.y = middle.y;
}

}  // namespace

FallAnimator::FallAnimator(StoneWrapper& wrapper, std::vector<PathItem> path, float advanceTime)
    : _wrapper(wrapper), _speed(speedAfter(wrapper.stone().spawnIteration)) {
    if (path.size() == 1 || path.front().fallThu) {
        // From where the stone is seen.
        PathItem start{.posX = wrapper.stone().posX(), .posY = wrapper.stone().posY(), .gravity = path.front().gravity};
        start.x = wrapper.x();
        start.y = wrapper.y();
        _points.push_back(start);
    }
    append(path);
    setTime(advanceTime, totalTime());
}

void FallAnimator::append(const std::vector<PathItem>& path) {
    for (PathItem item : path) {
        const Point point = CellsLayer::getPoint(item.posX, item.posY);
        item.x = point.x;
        item.y = point.y;
        _points.push_back(item);
    }
    calcTotalTime();
}

void FallAnimator::continueFall(const std::vector<PathItem>& path) {
    append(path);
}

void FallAnimator::calcTotalTime() {
    float speed = _speed;
    float time = 0;
    for (size_t i = 1; i < _points.size(); ++i) {
        PathItem& from = _points[i - 1];
        const float step = CELL / speed;
        from.timeStart = time;
        from.duration = _points[i].teleport ? 0 : step;
        if (_points[i].fallThu && i + 2 < _points.size()) {
            // Half a step to the edge of the gap, over it in no time, and half a step on from its other edge.
            PathItem& in = _points[i];
            PathItem& out = _points[i + 1];
            putBetween(in, from, in);
            putBetween(out, out, _points[i + 2]);
            in.alpha = out.alpha = ALPHA_IN_GAP;
            from.duration = out.duration = step / 2;
            in.duration = 0;
            in.timeStart = out.timeStart = time + step / 2;
            i += 2;
            time += step;
            speed = faster(speed, step);
        } else if (!_points[i].teleport) {
            time += step;
            speed = faster(speed, step);
        }
    }
    _points.back().timeStart = time;
    setTime(elapsed(), time);
}

void FallAnimator::progressAnimation(float progress) {
    const float time = totalTime() * progress;
    size_t point = _points.size() - 1;
    while (point > 0 && (point == _points.size() - 1 || _points[point].timeStart > time)) {
        --point;
    }
    if (point != _curPoint) {
        enter(point);
    }
    const PathItem& from = _points[point];
    const PathItem& to = _points[std::min(point + 1, _points.size() - 1)];
    const float share = from.duration > 0 ? std::min((time - from.timeStart) / from.duration, 1.0F) : 1;
    if (_animateTeleport) {
        _wrapper.setTeleportEffect(share);
    }
    _wrapper.setPosition({std::lerp(from.x, to.x, share), std::lerp(from.y, to.y, share)});
    _wrapper.setAlpha(std::lerp(from.alpha, to.alpha, share));
    if (from.x != to.x || from.y != to.y) {
        _wrapper.setVisible(from.visible || to.visible);
    }
}

void FallAnimator::enter(size_t point) {
    leaveTeleport();
    _curPoint = point;
    if (_points[point].teleport) {
        _wrapper.createFakeTeleportView(_points[point]);
        _animateTeleport = true;
    }
}

void FallAnimator::leaveTeleport() {
    if (std::exchange(_animateTeleport, false)) {
        _wrapper.completeTeleportEffect();
    }
}

/// Where the last step was slanted, nothing bounces.
void FallAnimator::disposedInNextFarame() {
    const PathItem& last = _points.back();
    const PathItem& before = _points[_points.size() - 2];
    Point height;
    if (last.gravity && (before.x == last.x || before.y == last.y)) {
        height =
            Point{static_cast<float>(last.gravity->x), static_cast<float>(last.gravity->y)} * -BounceAnimator::HEIGHT;
    }
    const auto bounce = make<BounceAnimator>(_wrapper, Point{last.x, last.y}, height);
    _wrapper.setCurrentAnimator(bounce);
    bounce->play();
}

void FallAnimator::finish() {
    TweenAnimator::finish();
    leaveTeleport();
    const PathItem& last = _points.back();
    _wrapper.setPosition({last.x, last.y});
    _wrapper.setAlpha(last.alpha);
    _wrapper.setVisible(last.visible);
}

}  // namespace game::board_view
