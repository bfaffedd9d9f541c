#pragma once

#include <deque>
#include <unordered_map>

#include "match3/levels/BalanceDataSource.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class GameCell;
class GameField;
class GameStone;
class GeneratorContainer;
class RandomGenerator;
class StoneGenerator;
struct FieldBuilderDO;

/// Gives the stones that a level fixes for single cells, one after the other.
class StoneListGenerator : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Call after the StoneGenerator's, once the board has its size.
    void initialize();

    /// Null for a cell without a list, and once its list is used up.
    GameStone* next(const GameCell* cell);

private:
    struct StoneListGeneratorData {
        explicit StoneListGeneratorData(const DropStoneItem& item);

        const StoneType* stoneType;
        int level = 1;
        /// Null for none.
        const StoneEffect* effect;
        bool isMark;
    };

    const StoneType* drawKind(const GameCell* cell);

    FieldBuilderDO* _builderDO = nullptr;
    GameField* _field = nullptr;
    RandomGenerator* _random = nullptr;
    StoneGenerator* _stoneGenerator = nullptr;
    GeneratorContainer* _generator = nullptr;

    std::unordered_map<const GameCell*, std::deque<StoneListGeneratorData>> _list;
};

}  // namespace game::match3
