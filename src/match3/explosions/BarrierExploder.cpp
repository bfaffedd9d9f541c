/*
 * Breaks the barriers beside an exploding stone. For each neighbour, update runs the cheap
 * mayBreak, then breaks, which weighs the explosion's group flags, its cause and whether the
 * neighbour already explodes in the same tree. A neighbour that the field agrees to remove gets an
 * explosion of its own, which is queued and hung under the one that caused it. That link is what
 * later searches of the tree rely on.
 */
#include "match3/explosions/BarrierExploder.h"

#include <algorithm>

#include "match3/board/GameField.h"
#include "match3/board/PlatformTriggerData.h"
#include "match3/explosions/Explosion.h"
#include "match3/mechanics/column/ColumnController.h"
#include "match3/timeline/ExplodeAction.h"
#include "match3/timeline/GameTimeline.h"

namespace game::match3 {

namespace {

// Bits of barrierExploderFlag, so groups can be combined: a flag of 5 allows A and C.
enum Group { A = 1, B = 2, C = 4, D = 8 };

const StoneTypeSet GROUP_A{StoneType::PLATE, StoneType::MILK,    StoneType::CHEST,
                           StoneType::HORN,  StoneType::INKWELL, StoneType::GHOST};

Explosion* rootOf(Explosion* explosion) {
    while (explosion->parentExplosion) {
        explosion = explosion->parentExplosion;
    }
    return explosion;
}

// A lock with ink on it doesn't count as an ink element here, though amber or sand on it still
// puts it in the group.
bool isInGroupB(const GameStone* stone, const StoneType* kind) {
    return kind == StoneType::WATER || kind == StoneType::FISH || stone->isAmber() || stone->isSand() ||
           (stone->isInkElement() && kind != StoneType::LOCK);
}

/// Whether a platform's trigger counts the explosion of a stone of this kind.
bool checkTrigerActive(const GameStone* triger, const StoneType* exploded) {
    const PlatformTriggerData* data = triger->platformTrigger;
    if (!data || !data->activeType) {
        return false;
    }
    // With RANDOM asked for, any regular stone counts; otherwise the kind must be the same. A
    // trigger that still has blockers takes any kind, but only if it has data with an active type.
    const StoneType* asked = data->activeType->stoneType;
    return (asked == StoneType::RANDOM && exploded->regular) || asked == exploded || triger->getBlockersLevel() > 0;
}

/// Whether the stone explodes in this tree. The search goes down the tree and, from a delayed explosion, to those that
/// were delayed together with it.
bool holds(Explosion* explosion, const GameStone* stone, unsigned search) {
    // Explosions that were delayed together can lead back to each other. The mark of the current
    // search stops the recursion there and spares a second visit.
    if (explosion->lastSearch == search) {
        return false;
    }
    explosion->lastSearch = search;
    const auto holdsToo = [&](Explosion* next) { return holds(next, stone, search); };
    return explosion->stone() == stone ||
           (explosion->delayedExplosion && std::ranges::any_of(explosion->delayedTogether, holdsToo)) ||
           std::ranges::any_of(explosion->explosions, holdsToo);
}

}  // namespace

const ClassInfo& BarrierExploder::info() {
    static const ClassInfo info = ClassInfo::of<BarrierExploder, Object>("match3.explosions.BarrierExploder")
                                      .inject(&BarrierExploder::_field)
                                      .inject(&BarrierExploder::_columnController)
                                      .inject(&BarrierExploder::_timeline);
    return info;
}

void BarrierExploder::update(Explosion* explosion) {
    const GameStone* stone = explosion->stone();
    // Only a matchable stone that nothing covers reaches its neighbours, and a super explosion
    // never does so here.
    if (explosion->barrierExploderFlag == 0 || !stone || explosion->isSuper || !stone->ownKind()->canMatch ||
        !stone->notBlocked()) {
        return;
    }
    for (const Direction* direction : Direction::normal()) {
        GameStone* neighbour = _field->getStoneNear(stone->posX(), stone->posY(), direction, SelectType::ACTIVE_FIELD);
        if (!neighbour || !mayBreak(neighbour)) {
            continue;
        }
        const Hit hit{explosion, rootOf(explosion), explosion->parentEffect(), neighbour, neighbour->countsAs()};
        if (breaks(hit) && _field->removeStone(neighbour)) {
            addExplosion(hit);
        }
    }
}

/// A quick test that rules out most neighbours before their explosions are searched.
bool BarrierExploder::mayBreak(const GameStone* neighbour) const {
    // A covered neighbour passes whatever its kind, unless it is held by a lockCombination. For an
    // uncovered one that hold matters too, except for a flower.
    if (!neighbour->notBlocked()) {
        return !neighbour->lockCombination;
    }
    const StoneType* kind = neighbour->countsAs();
    if (neighbour->lockCombination && kind != StoneType::FLOWER) {
        return false;
    }
    // An empty place in a column's cell isn't a plain hole, since the column itself may break.
    const bool isPlainHole =
        kind == StoneType::EMPTY && !_field->getCell(neighbour->posX(), neighbour->posY())->isColumn();
    return !kind->regular && !isPlainHole;
}

bool BarrierExploder::breaks(const Hit& hit) const {
    const int groups = hit.explosion->barrierExploderFlag;
    const GameStone* exploding = hit.explosion->stone();
    const GameStone* neighbour = hit.neighbour;
    // Keeps a barrier from being hit twice in one tree. Only an uncovered flower in group D is
    // judged without it, because several stones may each take a leaf.
    const bool stillStands = !explodedByParentExplosion(hit);

    if ((groups & A) && hit.cause->aGroup && stillStands &&
        (isInGroupA(hit) || checkTrigerActive(neighbour, exploding->ownKind()))) {
        return true;
    }
    if ((groups & B) && hit.cause != ExplosionEffect::SUPER_SUPER && stillStands && isInGroupB(neighbour, hit.kind)) {
        return true;
    }
    if ((groups & C) && hit.cause->cGroup && stillStands && hit.kind == StoneType::SWIRL) {
        return true;
    }
    // A bare flower loses one leaf for each stone beside it.
    return (groups & D) && hit.kind == StoneType::FLOWER && hit.explosion->effect != ExplosionEffect::CLIMB_FLY &&
           !exploding->duplicate && (neighbour->notBlocked() || (stillStands && hit.cause == ExplosionEffect::NONE));
}

bool BarrierExploder::isInGroupA(const Hit& hit) const {
    // A ghost of level 1 breaks as part of the group. At level 2 it doesn't, unless the column
    // test lets it.
    const bool isStrongGhost = hit.kind == StoneType::GHOST && hit.neighbour->getLevel() > 1;
    return (GROUP_A.contains(hit.kind) && !isStrongGhost) || availableColumnBarrier(hit) ||
           ((hit.kind == StoneType::GNOME || hit.kind == StoneType::WOLF) && hit.neighbour->isNet());
}

bool BarrierExploder::availableColumnBarrier(const Hit& hit) const {
    return hit.root->effect != ExplosionEffect::EXCALIBUR && hit.cause != ExplosionEffect::SWIPE &&
           _columnController->availableExplode(_field->getCell(hit.neighbour->posX(), hit.neighbour->posY()),
                                               hit.neighbour);
}

bool BarrierExploder::explodedByParentExplosion(const Hit& hit) const {
    // Each search takes a new number, so marks left by earlier searches don't count as visited.
    return holds(hit.root, hit.neighbour, ++_searches);
}

void BarrierExploder::addExplosion(const Hit& hit) {
    const bool isMilk = hit.kind == StoneType::MILK;
    auto* barrier =
        _field->arena().create<Explosion>(hit.neighbour, isMilk ? ExplosionEffect::MILK : ExplosionEffect::BARRIER);
    barrier->parentExplosion = hit.explosion;
    // A barrier beside the root explosion gets 0.1, and one further down the tree gets 0.11.
    _timeline->addAction(make<ExplodeAction>(barrier), hit.explosion == hit.root ? 0.1f : 0.11f);
    // From now on a search from the root finds this neighbour, so another stone of the tree won't
    // break it again.
    hit.explosion->explosions.push_back(barrier);
}

}  // namespace game::match3
