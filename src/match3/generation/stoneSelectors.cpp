/*
 * Builds selectors that filter stones by kind, effect, mark, level and locks. Each factory copies
 * or moves its arguments into a lambda, so the selector owns its sets and can outlive the call
 * that made it. Kinds and effects are compared by address, which relies on one shared object for
 * each of them.
 */
#include "match3/generation/stoneSelectors.h"

namespace game::match3::selectors {

bool DESTRUCTIBLE_FROM_POSTER(GameCell* cell, GameStone* stone) {
    // The flower test looks at the stone the cell holds, not at the one passed in, so a cell with
    // a flower is refused whichever stone is tested.
    return isDestructible(stone) && !countingAs<StoneType::FLOWER>(cell, cell->getStone());
}

StoneSelector BY_STONE_TYPE(const StoneType* stoneType, bool mark, int level) {
    return [=](GameCell*, GameStone* stone) {
        // With mark false, marked and unmarked stones both pass. For level 2, a bomb of level 1
        // passes but still has to meet the type and mark conditions.
        return stone && stone->countsAs() == stoneType && (!mark || stone->mark) &&
               (level < 0 || level == stone->getLevel() || stone->effect() == StoneEffect::BOMB);
    };
}

StoneSelector BY_STONE_EFFECT(const StoneEffect* stoneEffect) {
    return [=](GameCell*, GameStone* stone) { return stone && stone->effect() == stoneEffect; };
}

StoneSelector BY_STONE_TYPE_EFFECTS(const StoneType* stoneType, std::optional<StoneEffectSet> effects, bool mark) {
    return [=](GameCell*, GameStone* stone) {
        // No set and an empty set differ: without a set every effect passes, with an empty one
        // none does.
        return stone && stone->countsAs() == stoneType && (!effects || effects->contains(stone->effect())) &&
               (!mark || stone->mark);
    };
}

StoneSelector BY_STONE_TYPE_EFFECTS_NO_BLOCKERS(const GameStone* target, StoneEffectSet effects,
                                                bool skipLockCombination) {
    // The kind is read once, here, so target must not be null. Later calls only compare its
    // address, and a change of its kind has no effect on the selector.
    return [=, kind = target->ownKind()](GameCell*, GameStone* stone) {
        return stone && stone != target && !(skipLockCombination && stone->lockCombination) &&
               stone->countsAs() == kind && !stone->mark && stone->notBlocked() && effects.contains(stone->effect());
    };
}

StoneSelector BY_STONE_TYPE_NO_BLOCKERS(const StoneType* stoneType) {
    return [=](GameCell*, GameStone* stone) {
        return stone && !stone->lockFall && !stone->isDelayedExplosion() && stone->countsAs() == stoneType &&
               !stone->isAmber() && !stone->isSand() && !stone->isInkElement();
    };
}

StoneSelector SHUFFLE_STONES(StoneTypeSet types) {
    return [=](GameCell* cell, GameStone* stone) {
        // The given kinds skip the regular and effect conditions, but a mark, a blocker or a cell
        // locked for motion still keeps them out.
        return stone && !cell->isLockMotion() &&
               (types.contains(stone->ownKind()) ||
                (stone->ownKind()->regular && stone->effect() == StoneEffect::NONE)) &&
               !stone->mark && stone->notBlocked();
    };
}

StoneSelector START_BOOSTERS_STONES(StoneTypeSet reqStoneTypes) {
    // Starts from a shuffle without extra kinds, which leaves regular stones without an effect,
    // and then takes out the required types.
    return [=, shuffled = SHUFFLE_STONES()](GameCell* cell, GameStone* stone) {
        return shuffled.check(cell, stone) && !reqStoneTypes.contains(stone->ownKind());
    };
}

StoneSelector CLIMB_STONE_MOVABLE(std::unordered_set<const GameStone*> ignore) {
    return [ignore = std::move(ignore)](GameCell* cell, GameStone* stone) {
        return CLIMB_STONE(cell, stone) && stone->isMovable() && !stone->lockCombination && !ignore.contains(stone);
    };
}

StoneSelector MOTION_STONE(std::optional<StoneEffectSet> effects) {
    return [=](GameCell*, GameStone* stone) {
        return stone && stone->ownKind() == StoneType::MOTION && (!effects || effects->contains(stone->effect()));
    };
}

}  // namespace game::match3::selectors
