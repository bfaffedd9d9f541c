/*
 * Tells whether a cell holds something to clear, either a blocker on the cell or its stone, or a
 * stone that counts as one of a fixed set of kinds.
 */
#include "match3/board/LevelSource.h"

#include "match3/board/GameCell.h"
#include "match3/board/GameStone.h"

namespace game::match3 {

bool LevelSource::checkIfStoneIsZurivHandTarget(const GameCell* cell, const GameStone* stone) {
    static const StoneTypeSet clearedKinds = {StoneType::WATER, StoneType::PLATE, StoneType::FISH,
                                              StoneType::MILK,  StoneType::SWIRL, StoneType::INKWELL};
    if (!cell) {
        return false;
    }
    stone = stone ? stone : cell->getStone();
    // A cell without a stone fails even under ice or ink, because the stone is tested before any
    // blocker.
    return stone && (cell->hasIce() || cell->isClinch() || cell->hasInk() || stone->mark || !stone->notBlocked() ||
                     stone->effect() == StoneEffect::MILK_2 || clearedKinds.contains(stone->countsAs()));
}

}  // namespace game::match3
