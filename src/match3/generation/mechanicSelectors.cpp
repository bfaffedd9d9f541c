/*
 * Decides, for one cell and its stone, whether a chest, ghost, inkwell, flower, wolf or climbing
 * mechanic may act there. The plain functions test the pair at once, while those with parameters
 * return a StoneSelector around a lambda that runs later, so what it holds by reference or pointer
 * has to live as long. The conditions run left to right and stop at the first failure, which is
 * why a null check stands before the stone is read.
 */
#include "match3/generation/mechanicSelectors.h"

#include "match3/board/ClimbData.h"
#include "match3/board/FlowerColorsData.h"
#include "match3/board/PlatformTriggerData.h"
#include "match3/mechanics/flower/FlowerController.h"

namespace game::match3::selectors {

namespace {

/// Whether a chest can throw something at this stone.
bool takesThrow(const GameStone* stone, const StoneTypeSet& reqStoneTypes) {
    // The set works as an exclusion list on the kind a stone was made as: given {FISH}, a stone
    // made as FISH is refused even while it counts as something else.
    return stone && !stone->spawn && stone->ownKind()->regular && !stone->mark && stone->notBlocked() &&
           !reqStoneTypes.contains(stone->ownKind());
}

}  // namespace

bool PLATFORM_TRIGGER_STONES(GameCell*, GameStone* stone) {
    return stone && stone->platformTrigger && !stone->platformTrigger->stoneTypes.empty();
}

StoneSelector REGULAR_CHEST(const StoneTypeSet& reqStoneTypes, bool allowMoving) {
    return [&reqStoneTypes, allowMoving](GameCell* cell, GameStone* stone) {
        // allowMoving loosens two locks: chestSpawnLocked no longer matters, and lockCombination
        // is overlooked for a stone with isMoving set. A resting stone with lockCombination is
        // refused either way.
        return (allowMoving || !cell->chestSpawnLocked) && takesThrow(stone, reqStoneTypes) &&
               stone->effect() == StoneEffect::NONE && ((allowMoving && stone->isMoving) || !stone->lockCombination);
    };
}

StoneSelector REGULAR_BONUS_CHEST(const StoneTypeSet& reqStoneTypes) {
    return [&reqStoneTypes](GameCell* cell, GameStone* stone) {
        return !cell->chestSpawnLocked && takesThrow(stone, reqStoneTypes) &&
               StoneEffect::isRegularBonus(stone->effect()) && !stone->lockCombination && !stone->isDelayedExplosion();
    };
}

StoneSelector GHOST_STONES(int maximumToSelect) {
    const auto isGhost = [](GameCell* cell, GameStone* stone) {
        return countingAs<StoneType::GHOST>(cell, stone) && stone->getLevel() > 0;
    };
    return {isGhost, maximumToSelect};
}

bool FOR_INKWELL(GameCell* cell, GameStone* stone) {
    static const StoneTypeSet others = {StoneType::MOTION, StoneType::FISH,  StoneType::WATER,
                                        StoneType::PLATE,  StoneType::CHEST, StoneType::INKWELL};
    // A mirror alone rules the cell out, but a mirror together with ice or a puddle does not.
    const bool isBareMirror = cell->mirror && !cell->hasIce() && !cell->hasPuddle();
    return stone && !cell->hasInk() && !isBareMirror && !stone->isAmber() && !stone->isSand() &&
           !stone->isInkElement() && !others.contains(stone->countsAs());
}

bool FLOWER_NO_CREATED(GameCell* cell, GameStone* stone) {
    return FLOWER_STONES(cell, stone) && stone->flowerColors && !stone->flowerColors->created && stone->notBlocked();
}

StoneSelector FLOWER_STONES_BY_TYPE(const GameStone* gameStone) {
    return [=](GameCell* cell, GameStone* stone) {
        // A negative index means no match. gameStone is kept as a pointer and handed on at each
        // call, so it must still exist then.
        return FLOWER_STONES(cell, stone) && FlowerController::indexOfFlowerColor(gameStone, stone) >= 0;
    };
}

bool WOLF_UPDATE_STONES(GameCell* cell, GameStone* stone) {
    if (!countingAs<StoneType::WOLF>(cell, stone)) {
        return false;
    }
    const WolfStoneInfo* wolf = stone->getInfo().wolf();
    // A locked wolf passes only with wolf info that says stunned or skipCycle; without that info
    // the lock decides.
    return !stone->lockCombination || (wolf && (wolf->stunned || wolf->skipCycle));
}

bool CLIMB_CELLS(GameCell* cell, GameStone*) {
    return cell->climb && cell->climb->active;
}

bool CLIMB_OUT_VISISIBLE(GameCell* cell, GameStone*) {
    return CLIMB_CELLS(cell, nullptr) && cell->climb->visible && !cell->climb->hide;
}

bool CLIMB_SPAWN_CELLS(GameCell* cell, GameStone*) {
    // The stone comes from the cell because the argument is ignored, so callers may pass null for
    // it.
    return CLIMB_CELLS(cell, nullptr) && cell->climb->type == ClimbData::SPAWN && cell->getStone() &&
           !cell->getStone()->lockCombination;
}

}  // namespace game::match3::selectors
