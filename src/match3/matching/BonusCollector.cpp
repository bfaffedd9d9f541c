/*
 * Turns a match into a bonus when its shape earns one. The shape table gives the bonus, the order
 * of the match's stones decides which of them hosts it, and the new bonus stone is attached to the
 * explosion that was built for the match. The host's colour and the stone counter are then
 * adjusted, and the plain stones of the match are made to fly together. The explosion and its
 * children must exist before updateExplosion runs.
 */
#include "match3/matching/BonusCollector.h"

#include <algorithm>

#include "match3/board/GameField.h"
#include "match3/board/M3GameConstants.h"
#include "match3/board/StoneCounter.h"
#include "match3/board/gameStoneSorters.h"
#include "match3/explosions/Explosion.h"
#include "match3/statistics/CategoryLevels.h"
#include "platform/base/quickSort.h"

namespace game::match3 {

namespace {

using Stones = Combination::Stones;

/// Whether the stone's own effect stays when a match creates a bonus.
bool keepsEffect(const GameStone* stone) {
    const StoneEffect* effect = stone->effect();
    return effect == StoneEffect::KEY || effect == StoneEffect::ENERGY || effect == StoneEffect::CLIMB;
}

/// Puts the stone that will become the bonus first. It is the moved one, but a line of five that the player didn't make
/// gets its bonus in the middle.
void sortStonesForCenterFirst(bool userMarch, Stones& stones, const StoneEffect* bonus) {
    // The size of five includes the centre, which updateExplosion has put into the list before.
    if (userMarch || bonus != StoneEffect::SUPER || stones.size() != 5) {
        return;
    }
    quickSort(stones, GameStoneZSorter);
    // Index 2 is the middle of five stones in order. For a row at x 2 to 6 it is the stone at x 4,
    // and sorting by the distance to it brings that stone to the front.
    const Position middle{stones[2]->posX(), stones[2]->posY()};
    quickSort(stones, GameStoneDistanceSorter(middle));
}

/// Lets the stones of the match fly into the new bonus.
void gather(Explosion& explosion) {
    for (Explosion* child : explosion.explosions) {
        // Children that already have an effect keep it, and so do stones with their own effect and
        // stones that can't move.
        if (child->effect == ExplosionEffect::NONE && child->stone()->effect() == StoneEffect::NONE &&
            child->stone()->isMovable()) {
            child->effect = ExplosionEffect::COMBINE_TWEEN;
            child->addDelaySec(M3GameConstants::COMBINE_SECONDARY_DURATION);
        }
    }
}

}  // namespace

const ClassInfo& BonusCollector::info() {
    static const ClassInfo info = ClassInfo::of<BonusCollector, Object>("match3.matching.BonusCollector")
                                      .inject(&BonusCollector::_field)
                                      .inject(&BonusCollector::_statistics)
                                      .inject(&BonusCollector::_stoneCounter);
    return info;
}

std::span<const BonusShape> BonusCollector::effectsCheckers() const {
    // The table is static because the returned span only points to it.
    static const BonusShape table[] = {
        {StoneEffect::NONE, shapes::NoneChecker},
        {StoneEffect::SUPER, shapes::FiveLineChecker},
        {StoneEffect::BOMB, shapes::BombChecker},
        {StoneEffect::HORIZONTAL, shapes::HorizontalLineChecker},
        {StoneEffect::VERTICAL, shapes::VerticalLineChecker},
        {StoneEffect::SQUARE, shapes::SquareChecker},
    };
    return table;
}

const StoneEffect* BonusCollector::getBonus(const Combination& combination) const {
    // The first hit wins, so the order of the table is the ranking: a match that passes both the
    // SUPER and the BOMB check becomes SUPER. A match that passes the NONE check gets no bonus,
    // whatever the later checks would say.
    for (const BonusShape& shape : effectsCheckers()) {
        if (shape.check(combination)) {
            return shape.effect;
        }
    }
    return StoneEffect::NONE;
}

GameStone* BonusCollector::getStoneForBonus(const Stones& stones) {
    // The order of the list matters, as the first suitable stone is taken. With a bonus in front
    // and a plain unblocked stone behind it, the plain one becomes the host.
    const auto found = std::ranges::find_if(stones, [](const GameStone* stone) {
        return (stone->effect() == StoneEffect::NONE || keepsEffect(stone)) && !stone->isDelayedExplosion() &&
               stone->notBlocked();
    });
    return found != stones.end() ? *found : nullptr;
}

void BonusCollector::updateExplosion(Explosion& explosion, Combination& combination) const {
    if (!enabled || combination.isSuper) {
        return;
    }
    Stones& stones = combination.stones();
    // The centre stays in the list even if no bonus follows. A second call for the same match
    // would insert it again.
    stones.insert(stones.begin(), combination.stone());
    const StoneEffect* bonus = getBonus(combination);
    if (bonus == StoneEffect::NONE) {
        return;
    }
    sortStonesForCenterFirst(combination.userMarch, stones, bonus);
    GameStone* host = getStoneForBonus(stones);
    if (!host) {
        return;
    }

    // The host's colour has to be read here, before the host may be turned into RANDOM below.
    explosion.createdBonus = _field->fieldTable()->createStone(host->countsAs(), host->posX(), host->posY());
    explosion.createdBonus->setEffect(bonus);
    explosion.isBonus = true;
    explosion.addDelaySec(M3GameConstants::COMBINE_MAIN_DURATION);
    _field->mirrorUpdateStone(explosion.createdBonus);
    // Adds 1 for a swipe and 0 otherwise. The table above has no SWIPE or ICE_CREAM, so these come
    // only from an override of effectsCheckers.
    _statistics->createdSwipesCount += bonus == StoneEffect::SWIPE;

    const bool keepsColour =
        bonus == StoneEffect::SUPER || bonus == StoneEffect::SWIPE || bonus == StoneEffect::ICE_CREAM;
    // A host with a key, energy or climb effect also stays as it is, so that the effect isn't
    // lost.
    if (!keepsColour && !keepsEffect(host)) {
        // The stone's colour is counted when the new bonus goes off, not now. The generators don't get the stone back.
        _stoneCounter->decreaseStoneCounter(host);
        host->setStoneType(StoneType::RANDOM);
        host->setEffect(StoneEffect::NONE);
        _stoneCounter->increaseStoneCounter(host);
    }
    gather(explosion);
}

}  // namespace game::match3
