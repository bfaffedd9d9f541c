/*
 * Decides which stones a boss's blocker may hit. The selectors are either plain predicates or
 * functions that return a lambda holding its own copy of the argument. Each one passes through
 * mayBeCovered() before it reads the stone, and that check also turns away null, so the conditions
 * after it may dereference the stone; keep that order when adding one.
 */
#include "match3/ai/boss/bossSpawnSelectors.h"

#include "match3/board/ColumnData.h"
#include "match3/board/GameCell.h"
#include "match3/board/GameStone.h"

namespace game::match3::selectors {

namespace {

bool mayBeCovered(const GameStone* stone) {
    return stone && stone->effect() != StoneEffect::KEY && !stone->mark && stone->notBlocked();
}

bool isFreeRegular(const GameStone* stone) {
    return mayBeCovered(stone) && stone->ownKind()->regular;
}

bool isColumnTarget(GameCell* cell) {
    if (!cell->isColumn()) {
        return false;
    }
    // A cell that the column doesn't list gives null and counts as level 0. With a level of 0 the
    // cell is refused while the column stands, and accepted once the column is destroyed.
    const int* level = cell->columnData->cells.find(cell);
    return cell->columnData->desroyed || (level && *level != 0);
}

bool isBossTarget(GameCell* cell, const GameStone* stone, bool columnSelect) {
    return mayBeCovered(stone) && (stone->ownKind()->regular || (columnSelect && isColumnTarget(cell)));
}

bool hasNoMirrorOrInk(const GameCell* cell) {
    return !cell->mirror && !cell->hasInk();
}

}  // namespace

StoneSelector BOSS_FIGHT_SPAWN(bool columnSelect) {
    return [=](GameCell* cell, GameStone* stone) { return isBossTarget(cell, stone, columnSelect); };
}

StoneSelector BOSS_FIGHT_SPAWN_EFFECT_NONE(bool columnSelect) {
    return [=](GameCell* cell, GameStone* stone) {
        return isBossTarget(cell, stone, columnSelect) && stone->effect() == StoneEffect::NONE;
    };
}

StoneSelector BOSS_FIGHT_SPAWN_GNOME(bool columnSelect) {
    return [=](GameCell* cell, GameStone* stone) {
        return isBossTarget(cell, stone, columnSelect) && stone->effect() != StoneEffect::ENERGY;
    };
}

StoneSelector BOSS_FIGHT_SPAWN_NO_MIRROR(bool columnSelect) {
    return [=](GameCell* cell, GameStone* stone) {
        return isBossTarget(cell, stone, columnSelect) && hasNoMirrorOrInk(cell);
    };
}

bool BOSS_FIGHT_SPAWN_NO_MIRROR_COLUMN_AVAILABLE(GameCell* cell, GameStone* stone) {
    // Goes by the stone's own kind and doesn't read the column's data, unlike the selectors with
    // columnSelect.
    return mayBeCovered(stone) && hasNoMirrorOrInk(cell) &&
           (stone->ownKind()->regular || stone->ownKind() == StoneType::EMPTY_COLUMN);
}

StoneSelector BOSS_FIGHT_SPAWN_EMPTYNET(bool columnSelect) {
    return [=](GameCell* cell, GameStone* stone) {
        // The bonus check applies to coloured stones only. isColumnTarget() also accepts destroyed
        // columns, so the last condition narrows it to standing ones.
        return (isFreeRegular(stone) && !StoneEffect::isBonus(stone->effect())) ||
               (columnSelect && mayBeCovered(stone) && isColumnTarget(cell) && !cell->columnData->desroyed);
    };
}

bool BOSS_FIGHT_SPAWN_FLOWER(GameCell*, GameStone* stone) {
    return isFreeRegular(stone) && stone->effect() != StoneEffect::CLIMB;
}

StoneSelector BOSS_FIGHT_SPAWN_ICE(int iceLevel) {
    return [=](GameCell* cell, GameStone* stone) {
        // The limit is exclusive: a limit of 2 takes ice of level 1 but not of level 2.
        return isFreeRegular(stone) && !cell->mirror && cell->iceLevel < iceLevel;
    };
}

StoneSelector BOSS_FIGHT_SPAWN_POSTER(int iceLevel) {
    return [=](GameCell* cell, GameStone* stone) {
        // The mirror is not looked at here, in contrast to BOSS_FIGHT_SPAWN_ICE.
        return isFreeRegular(stone) && cell->activePoster && cell->iceLevel < iceLevel;
    };
}

}  // namespace game::match3::selectors
