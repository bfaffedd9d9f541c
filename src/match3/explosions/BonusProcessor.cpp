/*
 * Lets the bonus of an exploding stone act. The bonus is looked up by the stone's effect, the
 * stones it hits are gathered from fixed shapes or from BonusTargets, and each of them gets a
 * child explosion under the one given. A fixed shape first loses the stones that related
 * explosions hit already. Swapped pairs are handed on to BonusPairs, while rockets are aimed by
 * BonusTargets and become a combination instead of child explosions.
 */
#include "match3/explosions/BonusProcessor.h"

#include "match3/board/GameField.h"
#include "match3/board/M3GameConstants.h"
#include "match3/board/StartEffect.h"
#include "match3/explosions/BonusEffects.h"
#include "match3/explosions/BonusPairs.h"
#include "match3/explosions/BonusShapes.h"
#include "match3/explosions/BonusTargets.h"
#include "match3/explosions/Explosion.h"
#include "match3/generation/blockerSelectors.h"
#include "match3/matching/Combination.h"

namespace game::match3 {

namespace {

using Stones = std::vector<GameStone*>;
using E = StoneEffect;

/// Removes the exploding stone and the hole that it left. A flower without a cover stays, because it can be hit several
/// times.
void skipStones(const GameStone* exploding, Stones& result) {
    std::erase_if(result, [&](const GameStone* stone) {
        // The hole is a stone of its own, of type EMPTY, so comparing pointers can't find it; its
        // position tells that it belongs to the destroyed stone.
        const bool isItsHole = stone->countsAs() == StoneType::EMPTY && stone->posX() == exploding->posX() &&
                               stone->posY() == exploding->posY() && exploding->isDestroyed();
        const bool isFreeFlower = stone->countsAs() == StoneType::FLOWER && stone->notBlocked();
        return (stone == exploding || isItsHole) && !isFreeFlower;
    });
}

void skipChildExplosions(const Explosion& explosion, Stones& result) {
    if (result.empty()) {
        return;
    }
    skipStones(explosion.stone(), result);
    for (const Explosion* child : explosion.explosions) {
        skipChildExplosions(*child, result);
    }
}

/// Removes the stones that other explosions of the same tree hit.
void skipExplodedBarriers(const Explosion& explosion, Stones& result) {
    // One of three lists applies: the explosions delayed together, else the parent's tree, else
    // this explosion's own children.
    std::vector<Explosion*> others = explosion.explosions;
    if (explosion.delayedExplosion) {
        others = explosion.delayedTogether;
    } else if (explosion.parentExplosion) {
        // The parent stands for its whole tree, so the stones of all siblings and their
        // descendants drop out as well. The parent's own parent is not looked at.
        others = {explosion.parentExplosion};
    }
    for (const Explosion* other : others) {
        if (other != &explosion) {
            skipChildExplosions(*other, result);
        }
    }
}

// Only E::SQUARE and E::SQUARE_SQUARE have a perk variant; a square that carries a line, a bomb or
// a diagonal keeps the start effect of its table entry.
const StartEffect* startEffectOf(const BonusEffect& bonus, bool squareBomb) {
    if (squareBomb && bonus.effect == E::SQUARE) {
        return StartEffect::SQUARE_BONUS_CHILD_PERK;
    }
    return squareBomb && bonus.effect == E::SQUARE_SQUARE ? StartEffect::SQUARE_SQUARE_CHILD_PERK : bonus.startEffect;
}

}  // namespace

const ClassInfo& BonusProcessor::info() {
    static const ClassInfo info = ClassInfo::of<BonusProcessor, Object>("match3.explosions.BonusProcessor")
                                      .inject(&BonusProcessor::_field)
                                      .inject(&BonusProcessor::_targets)
                                      .inject(&BonusProcessor::_pairs);
    return info;
}

std::vector<Combination*> BonusProcessor::findSuperCombinations(std::span<GameStone* const> stones) {
    return stones.size() == 2 ? _pairs->createCombinations(stones[0], stones[1]) : std::vector<Combination*>();
}

std::vector<Explosion*> BonusProcessor::explodeProcess(Explosion* explosion) {
    const GameStone* stone = explosion->stone();
    const BonusEffect* bonus = findBonusEffect(stone->effect());
    // Two swapped bonuses have exploded as a pair. Only a square still acts on its own: it flies away.
    if (!bonus || !stone->notBlocked() || (explosion->isSuper && !bonus->carried)) {
        return {};
    }
    // Set before the loop, because usesCellDelay is read from it below. After the early return
    // above, the explosion keeps the effect it came with.
    explosion->effect = bonus->explosionEffect;

    std::vector<Explosion*> children;
    for (GameStone* target : explodeBonus(*explosion)) {
        if (target->skipInBonusSelector) {
            // The hit is meant for the cell, so a stand-in takes it instead of the stone.
            target = _field->fieldTable()->createStone(StoneType::RANDOM, target->posX(), target->posY());
        }
        // emplace_back returns a reference to the new element, so child is the pointer just
        // stored.
        Explosion* child = children.emplace_back(_field->arena().create<Explosion>(target));
        child->lockTicks = explosion->effect->usesCellDelay ? toInt(M3GameConstants::EXPLODE_FORCE_TIME * 100) : 0;
        child->startEffect = startEffectOf(*bonus, _targets->squareBomb());
        child->parentExplosion = explosion;
        child->explodeIndestructable = bonus->explodeIndestructable;
        if (bonus->effect == E::SQUARE || bonus->effect == E::SQUARE_SQUARE) {
            reserve(target);
        }
    }
    explosion->explosions.insert(explosion->explosions.end(), children.begin(), children.end());
    return children;
}

std::vector<GameStone*> BonusProcessor::explodeBonus(Explosion& explosion) {
    GameStone* stone = explosion.stone();
    // Dereferenced without a test: the caller must have made sure that the stone's effect has an
    // entry, as explodeProcess does.
    const BonusEffect& bonus = *findBonusEffect(stone->effect());
    if (bonus.carried) {
        return _targets->explodeSquarePair(explosion, bonus);
    }
    if (bonus.effect == E::SQUARE) {
        return _targets->explodeSquare(explosion);
    }
    if (bonus.effect == E::SUPER) {
        return _targets->explodeBonusSuperStones(stone, explosion.parentExplosion);
    }
    if (bonus.effect == E::SUPER_BOMB) {
        return _targets->explodeBonusSuperBombStones(stone);
    }
    if (bonus.effect == E::KEY) {
        return _targets->selectLockAndPortalIn();
    }
    if (bonus.effect == E::ENERGY) {
        return _targets->selectMotion();
    }
    if (bonus.effect == E::ICE_CREAM) {
        return _targets->explodeIceCreamStone(explosion);
    }

    // What is left are the fixed shapes. The milk effects match no branch, so their result stays
    // empty and the explosion gets its new effect but no children.
    Stones result;
    if (bonus.effect == E::HORIZONTAL) {
        bonus_shapes::horizontalLine(*_field, stone, 1, 1, result);
    } else if (bonus.effect == E::VERTICAL) {
        bonus_shapes::verticalLine(*_field, stone, 1, 1, result);
    } else if (bonus.effect == E::DIAGONAL) {
        bonus_shapes::diagonalLine(*_field, stone, 1, result);
    } else if (bonus.effect == E::BOMB) {
        bonus_shapes::bombArray(*_field, stone, result);
    } else if (bonus.effect == E::BIG_BOMB) {
        bonus_shapes::bigBombArray(*_field, stone, result);
    }
    // Lists from BonusTargets have been returned further up and don't pass through this filter.
    skipExplodedBarriers(explosion, result);
    return result;
}

void BonusProcessor::reserve(const GameStone* target) const {
    if (target->countsAs() == StoneType::RANDOM) {
        _field->getCell(target->posX(), target->posY())->destroyFromSquare = true;
    } else if (GameStone* stone = _field->getStone(target->posX(), target->posY())) {
        stone->lockCombination = true;
        stone->destroyFromSquare = true;
        stone->lockExplode = true;
    }
}

Combination* BonusProcessor::createRocketCombination(const CellColor* cellColor, int count) {
    FieldTable& table = *_field->fieldTable();
    // Without a colour the search for mirrors is skipped, and squareArray gets an empty list.
    const BonusTargets::Stones mirrors =
        cellColor ? table.selectStones(selectors::MIRROR_STONES, SelectType::ACTIVE_FIELD) : BonusTargets::Stones{};
    const BonusTargets::Stones targets =
        _targets->squareArray({.cellColor = cellColor, .isRocket = true}, count, mirrors);
    if (targets.empty()) {
        return nullptr;
    }
    GameStone* origin = table.createStone(StoneType::RANDOM, targets.front()->posX(), targets.front()->posY());
    origin->duplicate = true;
    using Line = Combination::Line;
    Combination* rockets = table.arena().create<Combination>(
        origin, nullptr, targets, Line{}, ExplosionEffect::BOSS_AI_BONUS, std::nullopt, Line{}, true);
    rockets->cellColor = cellColor;
    rockets->barrierExploderFlag = 0;
    return rockets;
}

}  // namespace game::match3
