#pragma once

#include <string>
#include <vector>

#include "match3/board/Position.h"
#include "match3/generation/Selectors.h"
#include "platform/base/OrderedMap.h"

namespace game::match3 {

class GameField;
class RandomGenerator;
class SquareSelectors;
struct StartBoosterData;

/// One choice of the stones that start boosters will land on. It draws from the level's random numbers.
class StartBoosterTargets {
public:
    /// Bonuses only take the place of stones that stonesForDrop accepts, unless the level says where they go.
    StartBoosterTargets(GameField& field, RandomGenerator& random, StoneSelector stonesForDrop);

    /// One stone for a bonus: as near to the centre as can be, and not beside another that was chosen here.
    void selectBonusStone(const StartBoosterData& data);
    /// As many targets for squares as the booster has.
    void selectSquare(const StartBoosterData& data, SquareSelectors& selectors);

    /// The type of the booster for each stone.
    const OrderedMap<GameStone*, std::string>& chosen() const { return _chosen; }

private:
    using Stones = std::vector<GameStone*>;

    Stones nearestCandidates() const;
    Stones nearestWith(bool (StartBoosterTargets::*isFit)(const GameStone*) const) const;
    /// Whether the player can swap the bonus with a plain stone.
    bool hasSwap(const GameStone* stone) const;
    bool hasNearStones(const GameStone* stone) const { return !getNearStones(stone).empty(); }
    Stones getNearStones(const GameStone* stone) const;
    float distanceToCentre(const GameStone* stone) const;
    size_t drawIndex(size_t count) const;

    GameField& _field;
    RandomGenerator& _random;
    StoneSelector _stonesForDrop;
    Position _centre;
    /// The nearest to the centre first.
    Stones _candidates;
    OrderedMap<GameStone*, std::string> _chosen;
};

}  // namespace game::match3
