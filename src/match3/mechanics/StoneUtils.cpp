/*
 * Applies one set of optional blocker parameters to a stone and its cell. updateParams() runs its
 * steps in a fixed order, each reading the stone as the steps before left it, so a later layer can
 * remove an earlier one or replace the kind. The isNotInteraction checks decide when a layer and a
 * kind exclude each other.
 */
#include "match3/mechanics/StoneUtils.h"

#include <algorithm>

#include "match3/ai/BossBlockerDataParams.h"
#include "match3/board/GameCell.h"
#include "match3/board/GameStone.h"

namespace game::match3 {

namespace {

using T = StoneType;

// With a positive ink element level, the kind that the stone counts as can qualify it: EMPTY,
// FISH, WATER or PLATE. Otherwise its own kind must be regular or EMPTY, or INKWELL or GHOST when
// an effect is put on too.
bool mayBecomeRandom(const GameStone& stone, const BossBlockerDataParams& params) {
    const T* kind = stone.countsAs();
    if (params.inkElementLevel.value_or(0) > 0 &&
        (kind == T::EMPTY || StoneUtils::isNotInteractionWithInkElement(kind))) {
        return true;
    }
    const T* own = stone.ownKind();
    return own->regular || own == T::EMPTY || (params.effect && (own == T::INKWELL || own == T::GHOST));
}

void changeKind(GameStone& stone, GameCell& cell, const BossBlockerDataParams& params) {
    const T* kind = params.stoneType;
    // RANDOM is refused for stones that fail mayBecomeRandom(), and this branch clears no layers.
    // Other kinds skip that test, but first lose the layers they can't lie under.
    if (kind == T::RANDOM) {
        if (mayBecomeRandom(stone, params)) {
            stone.setStoneType(kind);
        }
        return;
    }
    if (StoneUtils::isNotInteractionWithSand(kind)) {
        stone.sandLevel = 0;
    }
    if (StoneUtils::isNotInteractionWithInk(kind)) {
        cell.inkLevel = 0;
    }
    if (StoneUtils::isNotInteractionWithInkElement(kind)) {
        stone.inkElementLevel = 0;
    }
    stone.setStoneType(kind);
}

void coverWithSand(GameStone& stone, int level) {
    // A kind that can't lie under sand gives way: FISH with level 2 becomes RANDOM with sandLevel
    // 2. Level 0 just takes the sand off.
    if (level != 0 && StoneUtils::isNotInteractionWithSand(stone.countsAs())) {
        stone.setStoneType(T::RANDOM);
        stone.amberLevel = 0;
        stone.inkElementLevel = 0;
    } else if (level != 0) {
        (stone.isAmber() ? stone.amberLevel : stone.inkElementLevel) = 0;
    }
    stone.sandLevel = level;
}

void coverWithInkElement(GameStone& stone, int level) {
    if (level > 0) {
        stone.sandLevel = 0;
    }
    if (StoneUtils::isNotInteractionWithInkElement(stone.countsAs())) {
        stone.setStoneType(T::RANDOM);
    }
    stone.inkElementLevel = level;
}

}  // namespace

bool StoneUtils::isNotInteractionWithInkElement(const StoneType* type) {
    static const StoneTypeSet kinds{T::FISH, T::WATER, T::PLATE};
    return kinds.contains(type);
}

bool StoneUtils::isNotInteractionWithSand(const StoneType* type) {
    static const StoneTypeSet kinds{T::FISH, T::PLATE, T::WATER, T::LOCK, T::HORN, T::RUNE_ANY};
    return kinds.contains(type) || type->rune;
}

bool StoneUtils::isNotInteractionWithInk(const StoneType* type) {
    static const StoneTypeSet kinds{T::FISH, T::WATER, T::CHEST, T::INKWELL};
    return kinds.contains(type);
}

void StoneUtils::setRegularTypeIfNeed(GameStone* stone) {
    if (stone && !stone->ownKind()->regular) {
        stone->setStoneType(T::RED);
    }
}

void StoneUtils::defaultStoneType(GameStone* stone) {
    if (stone && stone->ownKind() == T::EMPTY) {
        stone->setStoneType(T::RED);
    }
}

// Both pointers must be valid, since the net and ice steps use them whatever the parameters hold.
void StoneUtils::updateParams(GameStone* stone, GameCell* cell, const BossBlockerDataParams& updatedParams) {
    const BossBlockerDataParams& params = updatedParams;
    if (params.level) {
        stone->setLevel(*params.level);
    }
    if (params.regularOnly) {
        setRegularTypeIfNeed(stone);
    }
    if (params.stoneType) {
        changeKind(*stone, *cell, params);
    }
    if (params.sandLevel) {
        coverWithSand(*stone, *params.sandLevel);
    }
    if (params.inkLevel && !isNotInteractionWithInk(stone->countsAs())) {
        cell->inkLevel = *params.inkLevel;
    }
    // Comes after the sand step, so amber wins when both are asked for.
    if (params.amberLevel.value_or(0) > 0) {
        stone->sandLevel = 0;
    }
    if (params.inkElementLevel) {
        coverWithInkElement(*stone, *params.inkElementLevel);
    }
    stone->netLevel = params.netLevel.value_or(stone->netLevel);
    stone->amberLevel = params.amberLevel.value_or(stone->amberLevel);
    stone->mark = params.mark.value_or(stone->mark);
    if (params.effect) {
        stone->setEffect(params.effect);
        stone->setLevel(params.level.value_or(stone->level()));
    }
    // Ice is never lowered here: 2 stays 2 when 1 is asked for.
    cell->iceLevel = std::max(cell->iceLevel, params.setIceLevel.value_or(0));
}

}  // namespace game::match3
