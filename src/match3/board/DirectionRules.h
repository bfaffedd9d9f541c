// Rules that decide which stones belong to a walk in a line over the board.
#pragma once

#include "match3/ai/GoalPriorityUtils.h"
#include "match3/board/GameStone.h"
#include "match3/generation/stoneSelectors.h"

namespace game::match3 {

/// Called for each next stone, with the previous stone (null at the start of a walk from an empty cell) and the stone
/// type that the walk looks for (may be null).
///
/// Used as a walk's check rule, false ends the walk; used as its skip rule, false only leaves that stone out.
using DirectionRule = bool (*)(const GameStone* stone, const GameStone* nextStone, const StoneType* stoneType);

// The rules are objects, so that they can be inlined into walks. Each is also a DirectionRule.

inline constexpr auto RULE_ANY = [](const GameStone*, const GameStone*, const StoneType*) { return true; };

namespace rules {

/// The conditions, besides equal types, under which two neighbours can match.
inline bool matchable(const GameStone* stone, const GameStone* nextStone, const StoneType* stoneType) {
    return !nextStone->isAmber() && !nextStone->isSand() && nextStone->inkElementLevel <= 1 &&
           (!stone || (!stone->isSand() && stone->inkElementLevel < 2)) &&
           (stoneType != StoneType::CRAFT || !stone || stone->getLevel() == nextStone->getLevel());
}

}  // namespace rules

/// Accepts a stone that could match if it had another colour.
inline constexpr auto RULE_ANY_TYPE = [](const GameStone* stone, const GameStone* nextStone,
                                         const StoneType* stoneType) {
    return nextStone->canMatch() && rules::matchable(stone, nextStone, stoneType);
};

/// Accepts a stone that really matches.
inline constexpr auto RULE_EQUAL_TYPE = [](const GameStone* stone, const GameStone* nextStone,
                                           const StoneType* stoneType) {
    return nextStone->countsAs() == stoneType && !nextStone->lockCombination && stoneType != StoneType::RANDOM &&
           nextStone->canMatch() && nextStone->getLevel() >= 1 && rules::matchable(stone, nextStone, stoneType);
};

/// Accepts stones that are still of the random type.
inline constexpr auto RULE_RANDOM_STONES = [](const GameStone* stone, const GameStone* nextStone,
                                              const StoneType* stoneType) {
    return nextStone->countsAs() == stoneType && stoneType == StoneType::RANDOM && !nextStone->isAmber() &&
           !nextStone->isSand() && !nextStone->isInkElement() && !(stone && stone->isSand());
};

inline constexpr auto RULE_TYPE_RANDOM = [](const GameStone*, const GameStone* nextStone, const StoneType*) {
    return nextStone->ownKind() == StoneType::RANDOM && !nextStone->isAmber() && !nextStone->isInkElement();
};

inline constexpr auto RULE_REGULAR = [](const GameStone*, const GameStone* nextStone, const StoneType*) {
    return nextStone->countsAs()->regular;
};

inline constexpr auto RULE_NO_EMTY = [](const GameStone*, const GameStone* nextStone, const StoneType*) {
    return nextStone && nextStone->countsAs() != StoneType::EMPTY;
};

inline constexpr auto RULE_MOVABLE = [](const GameStone*, const GameStone* nextStone, const StoneType*) {
    return nextStone->isMovable();
};

/// Leaves out what explosions can't hurt now.
inline constexpr auto RULE_SKIP_DESTRUCTABLE = [](const GameStone*, const GameStone* nextStone, const StoneType*) {
    return !nextStone->isIndestructible() || nextStone->countsAs() == StoneType::SWIPE;
};

/// Leaves out what a bonus may not choose as its target.
inline constexpr auto RULE_DESTRUCTIBLE = [](const GameStone*, const GameStone* nextStone, const StoneType*) {
    return selectors::isDestructible(nextStone);
};

/// Stones that serve a goal of the level.
class RULE_GOALL {
public:
    explicit RULE_GOALL(const GoalPriorityUtils* goalUtils) : _goalUtils(goalUtils) {}

    bool operator()(const GameStone*, const GameStone* nextStone, const StoneType*) const {
        return nextStone && _goalUtils->checkStone(nextStone);
    }

private:
    const GoalPriorityUtils* _goalUtils;
};

/// Ends a line after a given number of swirls. It counts them, so each walk needs a new instance.
class RULE_LINE_SELECTOR {
public:
    explicit RULE_LINE_SELECTOR(int maxSwirl) : _maxSwirl(maxSwirl) {}

    bool operator()(const GameStone* stone, const GameStone* nextStone, const StoneType*) {
        const bool isSwirl = nextStone->ownKind() == StoneType::SWIRL && !nextStone->isAmber() &&
                             !nextStone->isSand() && !nextStone->isInkElement();
        _swirlCount += isSwirl;
        return !stone || _swirlCount < _maxSwirl || (isSwirl && _swirlCount == _maxSwirl);
    }

private:
    int _swirlCount = 0;
    int _maxSwirl;
};

}  // namespace game::match3
