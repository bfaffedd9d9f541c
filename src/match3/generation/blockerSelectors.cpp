/*
 * Decides what counts as a blocker, in tests that build on one another. BLOCKERS looks at the
 * stone alone, BLOCKERS_CELLS adds the cell's layers, and the two motion tests add pieces on top
 * of that. A kind added to BLOCKERS therefore also affects the camera and motion tests.
 */
#include "match3/generation/blockerSelectors.h"

#include "match3/board/MotionData.h"

namespace game::match3::selectors {

bool BLOCKERS(GameCell*, GameStone* stone) {
    static const StoneTypeSet blockers = {StoneType::EMPTY_NET, StoneType::PLATE, StoneType::GNOME,
                                          StoneType::LOCK,      StoneType::WATER, StoneType::GHOST};
    return stone && (stone->isNet() || stone->isAmber() || stone->isSand() || stone->isInkElement() ||
                     blockers.contains(stone->countsAs()));
}

StoneSelector BLOCKERS_BY_TYPE(std::string_view type) {
    // The ink entry asks for a stone first, so an inked cell without one isn't selected, though
    // INK_WITH_INK_ELEMENT alone would accept it.
    static const struct {
        std::string_view type;
        bool (*check)(GameCell*, GameStone*);
    } table[] = {
        {"destroyNet", NET},
        {"destroyAmber", AMBER},
        {"destroySand", SAND},
        {"ink_element", [](GameCell* cell, GameStone* stone) { return stone && INK_WITH_INK_ELEMENT(cell, stone); }},
    };
    for (const auto& [name, check] : table) {
        if (name == type) {
            return check;
        }
    }
    // Unknown text still gives a selector that can be called.
    return [](GameCell*, GameStone*) { return false; };
}

bool BLOCKERS_CAMERA(GameCell* cell, GameStone* stone) {
    static const StoneTypeSet others = {StoneType::MILK, StoneType::FLOWER, StoneType::FISH};
    // Built on BLOCKERS, not BLOCKERS_CELLS, so puddles, ice and ink on cells don't count here.
    return BLOCKERS(cell, stone) || (stone && others.contains(stone->countsAs()));
}

bool BLOCKERS_CELLS(GameCell* cell, GameStone* stone) {
    return (cell && (cell->hasPuddle() || cell->hasIce() || cell->hasInk())) || BLOCKERS(cell, stone);
}

bool MOTION_BLOCKERS_CELLS(GameCell* cell, GameStone* stone) {
    return MOTION_BLOCKERS_CELLS_SQUARE(cell, stone) || countingAs<StoneType::FLOWER>(cell, stone);
}

bool MOTION_BLOCKERS_CELLS_SQUARE(GameCell* cell, GameStone* stone) {
    static const StoneTypeSet pieces = {StoneType::FISH, StoneType::WOLF, StoneType::HORN, StoneType::PLATFORM_BTN,
                                        StoneType::PLATFORM_LEVER};
    return BLOCKERS_CELLS(cell, stone) || (stone && pieces.contains(stone->countsAs()));
}

bool PORTAL_IN(GameCell* cell, GameStone*) {
    // The cell must not be null. A portal entry whose keyCount is 0 is no longer selected.
    return cell->motionData && cell->motionData->motionType == MotionData::PORTAL_IN && cell->motionData->keyCount > 0;
}

}  // namespace game::match3::selectors
