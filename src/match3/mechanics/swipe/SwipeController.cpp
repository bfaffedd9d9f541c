/*
 * Turns touches into a path of stones and the path into an explosion. followFinger() picks a
 * neighbour by angle and passes it to nextSwipe(), which edits _list, renews the bonus preview and
 * calls updateView(). That in turn rebuilds _cacheNeighbour, the set from which the next step is
 * chosen. endSwipe() builds the combination from this state before release() wipes it.
 */
#include "match3/mechanics/swipe/SwipeController.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "match3/board/GameField.h"
#include "match3/board/M3GameEvent.h"
#include "match3/generation/blockerSelectors.h"
#include "match3/matching/Combination.h"
#include "match3/mechanics/swipe/SwipeBonusController.h"
#include "match3/mechanics/swipe/SwipeViewActions.h"
#include "match3/mechanics/swipe/swipeRules.h"
#include "match3/replay/ReplayRecorder.h"
#include "match3/statistics/CategoryLevels.h"
#include "match3/timeline/ExplodeSwipeCombinationAction.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {

namespace {

constexpr int SECTORS = 8;
constexpr double FULL_TURN = 2 * std::numbers::pi;
// 45 degrees, one sector for each direction.
constexpr double SECTOR_RAD = FULL_TURN / SECTORS;

}  // namespace

const ClassInfo& SwipeController::info() {
    static const ClassInfo info = ClassInfo::of<SwipeController, Object>("match3.mechanics.SwipeController")
                                      .inject(&SwipeController::_ed)
                                      .inject(&SwipeController::_field)
                                      .inject(&SwipeController::_timeLine)
                                      .inject(&SwipeController::_swipeBonus)
                                      .inject(&SwipeController::_recorder)
                                      .inject(&SwipeController::_statistics);
    return info;
}

void SwipeController::startSwipe(GameStone* swipeStone) {
    _timeLine->show(PlaySoundViewAction{"l_swipe_click"});
    if (!swipeStone->notBlocked()) {
        return;
    }
    // It must run before the fields below are overwritten: release() gives the old stone its
    // `allowedMove` back, and needs _swipeStone and _wasAllowedMove for that.
    cancelSwipe();  // the end of the last touch never arrived
    _recorder->startSwipe();
    _swipeStone = swipeStone;
    _wasAllowedMove = std::exchange(swipeStone->allowedMove, false);
    _ed->dispatchEvent(events::Event(M3GameEvent::STOP_HINTS));
    _timeLine->show(ToggleHintsLayerAction{false});
    // Also fills _cacheNeighbour, without which no first step would be accepted.
    updateView();
}

// Drawing the path.

void SwipeController::followFinger(Point finger) {
    constexpr float NEAREST = 51.2f;
    constexpr float FARTHEST = 150;
    if (!swipeStarted()) {
        return;
    }
    const Point centre{(static_cast<float>(lastStone()->posX()) + 0.5f) * CELL,
                       (static_cast<float>(lastStone()->posY()) + 0.5f) * CELL};
    const float distance = (centre - finger).length();
    // Too near, the finger is still on the last stone; too far, its direction says little about
    // the next one. Both limits themselves are accepted.
    if (distance < NEAREST || distance > FARTHEST) {
        return;
    }
    // The board's y grows downwards, so a finger to the right gives -90 degrees here and 90 below,
    // and one to the left gives 90 and then 270. Straight up becomes a full turn instead of 0,
    // which isInSector() accepts for direction 0.
    const double anticlockwise = std::atan2(centre.x - finger.x, centre.y - finger.y);
    const double angle = anticlockwise < 0 ? -anticlockwise : FULL_TURN - anticlockwise;
    for (int index = 0; index < SECTORS; ++index) {
        const Direction* direction = Direction::directions()[static_cast<size_t>(index)];
        // The path goes on before the finger reaches the stone's centre, so a finger still short of it isn't going
        // back.
        const bool isStepBack = _lastDirection && distance < CELL && Direction::isOpposite(direction, _lastDirection);
        GameStone* next = reachableNeighbour(index);
        if (next && next->allowedSwap && isInSector(angle, index) && !isStepBack) {
            // Set before nextSwipe(), which clears it again when the step cuts or replaces the
            // path.
            _lastDirection = direction;
            nextSwipe(next);
            return;
        }
    }
}

GameStone* SwipeController::reachableNeighbour(int directionIndex) const {
    // The wrap lets isInSector() ask for the neighbours -1 and 8, which become 7 and 0.
    const Direction* direction = Direction::directions()[static_cast<size_t>((directionIndex + SECTORS) % SECTORS)];
    GameStone* stone =
        _field->getStoneNear(lastStone()->posX(), lastStone()->posY(), direction, SelectType::ACTIVE_FIELD);
    return isNeighbourAvailableStone(stone) ? stone : nullptr;
}

/// Whether an angle, clockwise from "up", belongs to a direction. Its sector is wider on a side where the path couldn't
/// go on anyway.
bool SwipeController::isInSector(double angle, int directionIndex) const {
    const auto halfWidth = [this](int neighbour) {
        // Half a sector is 22.5 degrees, and 15 more towards a neighbour that can't be reached.
        // Direction 2 spans 67.5 to 112.5 degrees, or begins at 52.5 if direction 1 is out of
        // reach.
        return SECTOR_RAD / 2 + (reachableNeighbour(neighbour) ? 0 : SECTOR_RAD / 3);
    };
    const double start = directionIndex * SECTOR_RAD - halfWidth(directionIndex - 1);
    const double end = directionIndex * SECTOR_RAD + halfWidth(directionIndex + 1);
    // Only direction 0 starts below zero. With both neighbours reachable it takes angles above
    // 337.5 and up to 22.5 degrees. The start is excluded and the end included, so a shared border
    // belongs to one sector.
    return start < 0 ? angle > start + FULL_TURN || angle <= end : angle > start && angle <= end;
}

bool SwipeController::isNeighbourAvailableStone(const GameStone* stone) const {
    return std::ranges::count(_cacheNeighbour, stone) > 0;
}

void SwipeController::nextSwipe(GameStone* stone) {
    if (!swipeStarted() || !isNeighbourAvailableStone(stone)) {
        return;
    }
    const std::vector<GameStone*> before = _list;
    const auto inPath = std::ranges::find(_list, stone);
    // Extending is tried first. While the path is empty, lastStone() is the swipe stone, so the
    // first stone has to lie near that.
    if (inPath == _list.end() && swipe::availableStone(stone, _swipeBonus->colorOf(_list)) &&
        swipe::checkDistance(lastStone(), stone)) {
        _list.push_back(stone);
    } else if (stone == _swipeStone && _list.size() < 2) {
        // Back on the swipe stone with at most one stone drawn: the path starts afresh.
        _lastDirection = nullptr;
        _list.clear();
    } else if (_list.size() == 1 && swipe::availableStone(stone) && swipe::checkDistance(_swipeStone, stone)) {
        _lastDirection = nullptr;
        // A lone first stone is swapped for another one near the swipe stone. No colour is asked
        // for, since the path takes its colour from the new stone.
        _list.front() = stone;
    } else if (inPath != _list.end()) {
        _lastDirection = nullptr;
        // The touched stone stays as the new end: with A, B, C, D drawn, touching B leaves A, B.
        // Touching the last stone changes nothing.
        _list.erase(inPath + 1, _list.end());
    }
    if (_list == before) {
        return;
    }
    // Must precede updateView(): colorOf() looks up the previewed stones to read their own colour,
    // and the reachable stones depend on that colour.
    _swipeBonus->updateBonuses(_list);
    updateView();
    _timeLine->show(UpdateStonesAction{_swipeBonus->changedStones()});
    _ed->dispatchEvent(events::Event(M3GameEvent::SWIPE_LIST_CHANGE));
}

void SwipeController::updateView() {
    std::vector<GameStone*> visible = _field->fieldTable()->selectStones(
        swipeStarted() ? selectors::BARRIERS : selectors::ALL, SelectType::ACTIVE_FIELD);
    if (swipeStarted()) {
        // Rebuilt only during a swipe. Afterwards the old stones remain in it, so followFinger()
        // and nextSwipe() check swipeStarted() before they use it.
        _cacheNeighbour = swipe::neighbourAvailableStones(*_field, _swipeStone, _list, _swipeBonus->colorOf(_list));
        visible.insert(visible.end(), _cacheNeighbour.begin(), _cacheNeighbour.end());
    }
    _timeLine->show(SwipeUpdateViewAction{_swipeStone, _list, std::move(visible)});
}

// Lifting the finger.

void SwipeController::endSwipe() {
    if (!swipeStarted()) {
        return;
    }
    // The combination and the record both need the swipe stone and the path, which release()
    // clears.
    Combination* combination = createSwipeCombination(_swipeStone, _list);
    _recorder->swipe(combination != nullptr, *_swipeStone, _list);
    release();
    updateView();
    if (!combination) {
        _timeLine->show(ToggleHintsLayerAction{true});
        _ed->dispatchEvent(events::Event(M3GameEvent::START_HINTS));
        return;
    }
    ++_statistics->activatedSwipesCount;
    _statistics->swipedSwipesCount += static_cast<int>(combination->stones().size());
    _timeLine->show(PlaySoundViewAction{"l_swipe_bang"});
    _timeLine->addAction(make<ExplodeSwipeCombinationAction>(combination), 0);
}

void SwipeController::cancelSwipe() {
    if (!swipeStarted()) {
        return;
    }
    // With an empty path createSwipeCombination() returns null, so endSwipe() takes its branch
    // without an explosion, and the hints come back.
    _list.clear();
    endSwipe();
    // endSwipe() doesn't show the stones that lost their preview, so it is done here.
    _timeLine->show(UpdateStonesAction{_swipeBonus->changedStones()});
}

void SwipeController::release() {
    _swipeBonus->resetBonuses();
    // Needs a running swipe, as the old pointer is dereferenced without a check; endSwipe() makes
    // sure of it.
    std::exchange(_swipeStone, nullptr)->allowedMove = _wasAllowedMove;
    _list.clear();
    _lastDirection = nullptr;
}

Combination* SwipeController::createSwipeCombination(GameStone* swipe, std::span<GameStone* const> list) const {
    if (!swipe || list.size() < 2) {
        return nullptr;
    }
    auto* combination = _field->arena().create<Combination>(
        swipe, nullptr, list, Combination::Stones{}, ExplosionEffect::SWIPE, std::nullopt, Combination::Stones{}, true);
    combination->userMarch = true;
    combination->isSuper = true;
    combination->swipe = true;
    return combination;
}

}  // namespace game::match3
