/*
 * Tests stones for layers and blocking kinds, and builds the filter for shuffles.
 */
#include "match3/generation/StoneSelectors.h"

namespace game::match3::selectors {

bool BLOCKERS(GameCell*, GameStone* stone) {
    static const StoneTypeSet blockers = {StoneType::EMPTY_NET, StoneType::PLATE, StoneType::GNOME,
                                          StoneType::LOCK,      StoneType::WATER, StoneType::GHOST};
    return stone && (stone->isNet() || stone->isAmber() || stone->isSand() || stone->isInkElement() ||
                     blockers.contains(stone->countsAs()));
}

bool BLOCKERS_CELLS(GameCell* cell, GameStone* stone) {
    // Either argument may be null; a layer on the cell is enough by itself.
    return (cell && (cell->hasPuddle() || cell->hasIce() || cell->hasInk())) || BLOCKERS(cell, stone);
}

StoneSelector SHUFFLE_STONES(StoneTypeSet types) {
    return [types](GameCell* cell, GameStone* stone) {
        // The given kinds pass with any effect, while other regular stones need the effect NONE.
        // Without a cell, the test for locked motion is left out.
        return stone && !stone->mark && stone->notBlocked() && !(cell && cell->isLockMotion()) &&
               (types.contains(stone->ownKind()) ||
                (stone->ownKind()->regular && stone->effect() == StoneEffect::NONE));
    };
}

}  // namespace game::match3::selectors
