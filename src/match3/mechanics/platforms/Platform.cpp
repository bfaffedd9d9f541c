/*
 * Works out where a platform's cells would go and how long they travel, without touching the
 * board. Paths are looked up by step number, while turns are computed from where the cells stand
 * now. The move lists and times are read from previousPositions and moveCandidates, which are
 * filled in from outside, so they can be asked for only once a move has been made.
 */
#include "match3/mechanics/platforms/Platform.h"

#include <algorithm>
#include <numbers>

#include "match3/board/GameCell.h"
#include "match3/mechanics/activation/paths.h"

namespace game::match3 {

Platform::Platform(const PlatformData& settings, std::vector<GameCell*> cells, const LevelCounter& counter)
    : Carrier{settings.id,
              settings.glowed,
              {settings.typeActivation, counter, settings.period, settings.backwardPeriod},
              std::move(cells)},
      data(settings),
      _path{cell()->position()} {
    // The start goes in front of the configured path, so index 0 is the place before the first
    // step.
    _path.insert(_path.end(), data.path.begin(), data.path.end());
}

Platform::Positions Platform::positions() const {
    Positions result(unionCells.size());
    std::ranges::transform(unionCells, result.begin(), &GameCell::position);
    return result;
}

bool Platform::turns() const {
    return data.typeMove == TypeMove::CLOCKWISE || data.typeMove == TypeMove::ANTICLOCKWISE;
}

int Platform::quarterTurns() const {
    return !turns() ? 0 : data.typeMove == TypeMove::CLOCKWISE ? data.speed : -data.speed;
}

float Platform::inTheta() const {
    return std::numbers::pi_v<float> / 2 * static_cast<float>(quarterTurns());
}

Platform::Positions Platform::getRoteteCadidates() const {
    const Position pivot = cell()->position();
    Positions result = positions();
    // A remainder keeps its sign in C++, so adding 4 brings it into 0 to 3: -1 becomes 3, and
    // three quarter turns one way end where a single one the other way does.
    for (int turn = (quarterTurns() % 4 + 4) % 4; turn > 0; --turn) {
        for (Position& position : result) {
            const Position offset = position - pivot;
            // The offset (1, 0) becomes (0, 1), and that becomes (-1, 0).
            position = pivot + Position{-offset.y, offset.x};
        }
    }
    return result;
}

std::optional<Position> Platform::getNextPosition(size_t index) const {
    if (turns()) {
        return _path.front();
    }
    const bool repeats = data.typeMove == TypeMove::PING_PONG || data.typeMove == TypeMove::LOOP;
    const std::optional<size_t> at = getPathIndex(index, _path.size(), repeats ? data.typeMove : TypeMove::ONE_WAY);
    return at ? std::optional(_path[*at]) : std::nullopt;
}

bool Platform::availableMove() {
    return checker.check(isReturning(currentIndex, _path.size(), data.typeMove));
}

Platform::Positions Platform::getMoveList(size_t index) const {
    // A move of two steps gives three entries, the old position and one for each step.
    Positions move{previousPositions[index]};
    for (const Positions& step : moveCandidates) {
        move.push_back(step[index]);
    }
    return move;
}

float Platform::getMoveTime(size_t index) const {
    return getSlideDuration(getMoveList(index), data.speedTime);
}

float Platform::calcDuration() const {
    float longest = 0;
    // In a turn the first cell stays put while others travel, so the cells are timed one by one.
    for (size_t index = 0; index < previousPositions.size(); ++index) {
        longest = std::max(longest, getMoveTime(index));
    }
    return longest;
}

}  // namespace game::match3
