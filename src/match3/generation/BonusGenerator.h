#pragma once

#include <map>
#include <span>
#include <vector>

#include "match3/levels/ParsedStoneDataSource.h"
#include "platform/base/ClassInfo.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {

class GameField;
class GameStone;
class LevelCompleteController;
class LevelCounter;
class RandomGenerator;

/// Once the moves are used up, up to five of the stones that fall in have the colour of one beside the holes: a last
/// match is likely then. It happens again when more moves were bought and used up.
class BonusGenerator : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Takes the level's balance entries for stones.
    void initialize(std::span<const ParsedStoneDataSource> balanceData);
    void dispose() override;

    /// Null while this generator is inactive.
    GameStone* next(int x, int y);

private:
    /// Holes by column.
    using Columns = std::map<int, int>;

    bool hasMovesLeft() const;
    bool isOfLevel(const StoneType* kind) const;
    const StoneType* getStoneType(std::span<GameStone* const> empty);
    const StoneType* getHorizontal(const Columns& columns) const;
    const StoneType* getVertical(Columns columns);
    const StoneType* besideHole(int column, int step) const;
    void applyBoosterHandler(events::Event& event);

    GameField* _field = nullptr;
    events::EventDispatcher* _ed = nullptr;
    LevelCompleteController* _lCController = nullptr;
    RandomGenerator* _random = nullptr;
    LevelCounter* _counter = nullptr;

    /// Each type appears as often as the level lists it.
    std::vector<const StoneType*> _stoneTypes;
    const StoneType* _selectedType = nullptr;
    int _dropped = 0;
    int _maxDropped = 0;
};

}  // namespace game::match3
