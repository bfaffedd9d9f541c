/*
 * Keeps a tally of the stones on the board, in a map from a packed integer key to a count. The key
 * combines type, effect, level and goal mark, and both counting and lookup build it with getKey(),
 * so they agree on what one sort is. update() rebuilds the tally from the cells, and the increase
 * and decrease methods adjust it stone by stone in between.
 */
#include "match3/board/StoneCounter.h"

#include "match3/board/FieldTable.h"

namespace game::match3 {

namespace {

int keyOf(const GameStone* stone) {
    return StoneCounter::getKey(stone->countsAs(), stone->effect(), stone->getLevel(), stone->mark);
}

}  // namespace

const ClassInfo& StoneCounter::info() {
    static const ClassInfo info =
        ClassInfo::of<StoneCounter, Object>("match3.board.StoneCounter").inject(&StoneCounter::_fieldTable);
    return info;
}

// Level 2, effect id 4 and type id 7 give 2 * 10000 + 4 * 100 + 7 = 20407, or 20507 with a mark.
// Type ids must stay below 100 to keep clear of the effect's digits.
int StoneCounter::getKey(const StoneType* stoneType, const StoneEffect* stoneEffect, int level, bool isMark) {
    const StoneEffect* effect = stoneEffect ? stoneEffect : StoneEffect::NONE;
    // These three effects replace the type, so such stones share one count whatever type they were
    // made from.
    const StoneType* kind = effect == StoneEffect::SUPER       ? StoneType::SUPER
                            : effect == StoneEffect::SWIPE     ? StoneType::SWIPE
                            : effect == StoneEffect::ICE_CREAM ? StoneType::ICE_CREAM
                                                               : stoneType;
    // Level files may contain any level, so this is calculated with unsigned numbers, which may wrap around.
    // NOLINTBEGIN(clang-analyzer-core.NullDereference): it takes the constant NONE for null
    return static_cast<int>(static_cast<unsigned>(level) * 10000 +
                            static_cast<unsigned>(effect->id * 100 + kind->id + (isMark ? 100 : 0)));
    // NOLINTEND(clang-analyzer-core.NullDereference)
}

void StoneCounter::update() {
    _stoneNum.clear();
    for (const GameCell* cell : _fieldTable->selectCells([](GameCell* cell) { return cell->getStone() != nullptr; })) {
        increaseStoneCounter(cell->getStone());
    }
}

int StoneCounter::stoneNumById(const StoneType* stoneType, const StoneEffect* stoneEffect, int level,
                               bool isMark) const {
    const auto found = _stoneNum.find(getKey(stoneType, stoneEffect, level, isMark));
    return found != _stoneNum.end() ? found->second : 0;
}

void StoneCounter::increaseStoneCounter(const GameStone* stone) {
    ++_stoneNum[keyOf(stone)];
}

// The key comes from the stone's present state, so call this before its type, effect, level or
// mark changes; afterwards another entry would be reduced.
void StoneCounter::decreaseStoneCounter(const GameStone* stone) {
    const auto found = _stoneNum.find(keyOf(stone));
    if (found != _stoneNum.end()) {
        --found->second;
    }
}

}  // namespace game::match3
