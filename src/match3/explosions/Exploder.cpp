/*
 * Builds a tree of explosions from each match, queues such trees on the timeline, and applies
 * single hits to stones. explodeCombinations makes a root for a match's centre with children for
 * its other stones, then lets three controllers amend the root. createExplodeActionsRecurcive
 * turns trees into timed actions, each child's time counted from its parent. explodeStone notes
 * the stone's state, changes the stone, then counts what is gone. The Explosion object carries the
 * flags between these steps, so their order matters.
 */
#include "match3/explosions/Exploder.h"

#include <algorithm>

#include "match3/board/GameField.h"
#include "match3/board/LevelCounterController.h"
#include "match3/board/StartEffect.h"
#include "match3/explosions/ScoreController.h"
#include "match3/matching/BonusCollector.h"
#include "match3/mechanics/CraftController.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/mechanics/RuneController.h"
#include "match3/mechanics/SandController.h"
#include "match3/mechanics/cell_color/CellColorController.h"
#include "match3/timeline/ActionsFactory.h"
#include "match3/timeline/ExplodeAction.h"
#include "match3/timeline/FallStonesSetLockAction.h"
#include "match3/timeline/GameTimeline.h"

namespace game::match3 {

namespace {

/// Marks in the explosion which of the stone's layers this hit takes: the outermost one.
void notePeeledLayer(Explosion& explosion) {
    // Reads the layers and levels as they are before the hit, so it must run before applyExplode.
    // The branch order decides which layer is recorded when a stone has several: with both amber
    // and sand, only AMBER is noted.
    const GameStone* stone = explosion.stone();
    if (stone->isAmber()) {
        explosion.amberExploded = true;
        explosion.addPrepareEffect(PrepareEffect::AMBER, stone->amberLevel);
    } else if (stone->isInkElement()) {
        explosion.inkElementExploded = true;
        explosion.addPrepareEffect(PrepareEffect::INK_ELEMENT, stone->inkElementLevel);
    } else if (stone->isNet()) {
        explosion.netExploded = true;
        explosion.addPrepareEffect(PrepareEffect::NET, stone->netLevel);
    } else if (stone->ownKind() == StoneType::EMPTY_NET) {
        // barrierUpdateCounter counts a net when this flag is set and isNet() is false, which is
        // already the case in this branch. The flag is therefore set only at level 1; a hit at
        // level 2 adds the prepare effect but no count.
        explosion.netExploded = stone->getLevel() == 1;
        explosion.addPrepareEffect(PrepareEffect::NET, stone->getLevel());
    } else if (stone->isSand()) {
        explosion.sandExploded = true;
        explosion.addPrepareEffect(PrepareEffect::SAND, stone->sandLevel);
    }
}

// Either effect can ask for the lock; the start effect may be null, the explosion's own effect is
// never null.
bool locksFall(const Explosion& explosion) {
    return explosion.effect->lockFall || (explosion.startEffect && explosion.startEffect->lockFall);
}

}  // namespace

const ClassInfo& Exploder::info() {
    // Built once, on the first call. A pointer field left out of this list keeps its nullptr
    // default, as nothing else here sets it.
    static const ClassInfo info = ClassInfo::of<Exploder, Object>("match3.explosions.Exploder")
                                      .inject(&Exploder::_field)
                                      .inject(&Exploder::_levelCounter)
                                      .inject(&Exploder::_levelCountControll)
                                      .inject(&Exploder::_scoreController)
                                      .inject(&Exploder::_bonusCollector)
                                      .inject(&Exploder::_lCController)
                                      .inject(&Exploder::_craftController)
                                      .inject(&Exploder::_colorController)
                                      .inject(&Exploder::_sandController)
                                      .inject(&Exploder::_actionsFactory)
                                      .inject(&Exploder::_timeline);
    return info;
}

std::vector<Explosion*> Exploder::explodeCombinations(std::span<Combination* const> combinations) {
    std::vector<Explosion*> roots;
    for (Combination* combination : combinations) {
        Explosion* root = roots.emplace_back(explodeCombination(*combination));
        // The controllers need the finished tree, so they run after explodeCombination. They share
        // one root and run in this order, so a later one sees what an earlier one changed in it.
        _bonusCollector->updateExplosion(*root, *combination);
        _craftController->updateExplosion(root, *combination);
        _colorController->updateExplosion(root);
    }
    return roots;
}

Explosion* Exploder::explodeCombination(const Combination& combination) {
    GameStone* centre = combination.stone();
    Explosion* root;
    // A centre that is already destroyed still gets a root, because the other stones need a
    // parent. That root has just its effect and subType, without the match's sound, spawn stone,
    // colour or start effect.
    if (centre->isDestroyed()) {
        root = createExplosion(centre, combination.effect());
    } else {
        root = createPart(combination, centre, combination.effect());
        root->isSuper = combination.isSuper;
        root->mergeStone = combination.mergeStone;
        root->data = combination.data;
        root->otherStone = combination.otherStone;
        root->startEffect = combination.startEffect;
        root->cellColor = combination.cellColor;
        root->direction = combination.direction();
    }
    root->subType = combination.subType;

    for (GameStone* stone : combination.stones()) {
        // The centre already is the root, and a stone destroyed earlier must not be hit again by
        // this match.
        if (stone == centre || stone->isDestroyed()) {
            continue;
        }
        Explosion* child = createPart(combination, stone, combination.getEffectStone(stone));
        child->parentExplosion = root;
        // parentEffect() prefers this over the parent's own effect, so the child still reports the
        // match's effect if root->effect is changed later.
        child->parentCombinationEffect = root->effect;
        child->startEffect = combination.getStartEffectStone(stone);
        root->explosions.push_back(child);
    }
    return root;
}

// Sets what the centre and the other stones of a match have in common; the fields that belong to
// the root alone are set in explodeCombination.
Explosion* Exploder::createPart(const Combination& combination, GameStone* stone, const ExplosionEffect* effect) {
    Explosion* explosion = createExplosion(stone, effect);
    explosion->spawnStone = combination.getSpawnStone(stone);
    explosion->soundToPlay = combination.soundToPlay();
    explosion->userMarch = combination.userMarch;
    explosion->fromBooster = combination.fromBooster();
    explosion->barrierExploderFlag = combination.barrierExploderFlag;
    return explosion;
}

float Exploder::createExplodeActionsRecurcive(const std::vector<Explosion*>& explosions, float parentDelay) {
    // An empty list returns parentDelay, so for an explosion without children the end is its own
    // delay plus its action's offset.
    float latest = parentDelay;
    // Only the explosions that were there at the start: an action may run as soon as it is queued and add further ones,
    // which are queued by themselves.
    for (size_t index = 0, count = explosions.size(); index < count; ++index) {
        Explosion* explosion = explosions[index];
        const Ref<BaseAction> action = _actionsFactory->createExplodeAction(explosion);
        const float delay = explosion->delay() + parentDelay;
        // Children are queued before their parent's action. If that action ran at once and added
        // explosions, they would otherwise be in the list already and be queued twice. Example:
        // with parentDelay 0, a delay of 0.5 and an offset of 0.2, a child with a delay of 0.12 is
        // queued at 0.82.
        const float end = createExplodeActionsRecurcive(explosion->explosions, delay + action->offset());
        latest = std::max({latest, delay, end});
        _timeline->addAction(action, delay);
        if (locksFall(*explosion)) {
            // The lock starts at 0, not at this explosion's delay, so falling stops while the
            // explosion is still pending. It is released at the end of this explosion's own
            // subtree, not of the whole list.
            _timeline->addAction(make<FallStonesSetLockAction>(true), 0);
            _timeline->addAction(make<FallStonesSetLockAction>(false), end);
        }
    }
    return latest;
}

Explosion* Exploder::createExplosion(GameStone* stone, const ExplosionEffect* effect) {
    // The arena owns the explosion, so callers keep plain pointers and don't delete them. A null
    // effect becomes NONE in the constructor.
    return _field->arena().create<Explosion>(stone, effect);
}

Ref<BaseAction> Exploder::createExplodeAction(Explosion* explosion) {
    // Only makes the action; the caller still has to queue it with addActionToTimeline. Child
    // explosions aren't queued here, unlike in createExplodeActionsRecurcive.
    return make<ExplodeAction>(explosion);
}

void Exploder::addActionToTimeline(const Ref<BaseAction>& action, float delay) {
    _timeline->addAction(action, delay);
}

void Exploder::explodeStone(Explosion* explosion, bool calcRegular) {
    GameStone* stone = explosion->stone();
    // The sound, the view flag, the peeled layer and the score are all taken from the stone before
    // applyExplode changes it.
    explosion->generateSoundFromStoneState();
    explosion->showView = explosion->showView || stone->getTotalLevel() >= 1;
    notePeeledLayer(*explosion);
    _scoreController->addScoreForStone(explosion, stone, calcRegular);
    GameCell* cell = _field->getCell(stone->posX(), stone->posY());
    if (cell && explosion->inkElementExploded) {
        cell->inkCounter = 0;  // ink that was hit begins anew to grow
    }

    // Has to be remembered before the hit: afterwards a stone that just lost its last blocker
    // looks like one that never had any.
    const bool wasBlocked = stone->getBlockersLevel() > 0;
    stone->applyExplode();
    if (!stone->isDestroyed()) {
        // Only a survivor can explode later, so it keeps the cause and the time of this hit for
        // that.
        if (stone->isDelayedExplosion()) {
            stone->parentExplosion = explosion->parentExplosion;
            stone->explodeTime = _timeline->getTime();
        }
        if (stone->canMatch() || (wasBlocked && stone->getBlockersLevel() == 0)) {
            stone->lastStepMove = true;
        }
    }
    // Both counts compare the explosion's flags with what is left of the stone, so they must
    // follow applyExplode.
    addStoneCouts(explosion);
    barrierUpdateCounter(explosion);
}

void Exploder::count(Explosion* explosion, std::string_view key, std::string_view requirementType) {
    // The flight comes first because addFlyEffect asks whether the goal is still open. Counted
    // first, the piece that completes a goal could lose its flight.
    addFlyEffect(explosion, nullptr, requirementType);
    _levelCountControll->addCounterValue(explosion, key, 1);
}

void Exploder::addStoneCouts(Explosion* explosion) {
    GameStone* stone = explosion->stone();
    // Duplicates are left out of all the counts in this block, including the decrease of
    // stone_count.
    if (stone->isDestroyed() && !stone->duplicate) {
        if (stone->counterEffect) {
            count(explosion, stone->counterEffect->name);
            // Cleared after its name was counted, so that another hit on the same stone doesn't
            // count it again.
            stone->clearCounterEffect();
        }
        const StoneType* kind = stone->countsAs();
        if (kind == StoneType::WATER) {
            count(explosion, "water_destroy", "water");
            // Destroyed water raises one counter and lowers another: water_destroy goes up by 1,
            // water goes down by 1, and the flight looks for the goal named water.
            _levelCountControll->decrementCounterValue(explosion, "water", 1);
        } else if (kind == StoneType::MILK || kind == StoneType::SUPER || kind == StoneType::SWIPE) {
            // These kinds only raise their counter; no flight is added for them.
            _levelCountControll->addCounterValue(explosion, kind->name, 1);
        } else {
            count(explosion, kind->name);
        }
        if (stone->mark) {
            count(explosion, "mark");
        }
        if (kind->rune && !stone->getEscaped()) {  // RuneController has subtracted those that escape
            _levelCounter->decrementCounterValue(RuneController::ON_FIELD, 1);
        }
        _levelCounter->decrementCounterValue("stone_count", 1);
    }
    // Outside the block above, so the subtype counts for each hit, even when the stone survives.
    if (!explosion->subType.empty()) {
        count(explosion, explosion->subType);
    }
}

void Exploder::barrierUpdateCounter(Explosion* explosion) {
    const GameStone* stone = explosion->stone();
    // Each layer counts once, when its last level goes: the flag tells that this hit struck the
    // layer, and the test of the stone that nothing of it remains.
    if (explosion->netExploded && !stone->isNet()) {
        count(explosion, "destroyNet");
    }
    if (explosion->amberExploded && !stone->isAmber()) {
        count(explosion, "destroyAmber");
    }
    if (explosion->sandExploded && !stone->isSand()) {
        count(explosion, "destroySand_destroy", "destroySand");
        _sandController->updateSandCount(false, false);
    }
    if (explosion->inkElementExploded && !stone->isInkElement()) {
        count(explosion, "ink_element_destroy", "ink_element");
    }
    if (stone->countsAs() == StoneType::GHOST && stone->getLevel() <= 0) {
        _levelCountControll->addCounterValue(explosion, "ghosts_level_count", 1);
    }
}

void Exploder::addFlyEffect(Explosion* explosion, const StoneType* flowerType, std::string_view requirementType) {
    LevelRequirement* requirement = _lCController->getRequirmentByType(requirementType, _field->player);
    // A flowerType skips the test for completion, but not the need for a requirement of this type
    // in the level.
    if (requirement && (flowerType || !_lCController->isRequirementComplete(*requirement))) {
        explosion->flyEffects.push_back({explosion->stone(), requirement, flowerType, std::string(requirementType)});
    }
}

void Exploder::addDelays(Explosion* explosion, Delays& delays) {
    constexpr float BETWEEN_HITS = 0.5f;
    const GameStone* stone = explosion->stone();
    // The map holds the delay for the next hit of each stone. The first visit stores 0.5 and adds
    // nothing, the second adds 0.5 and stores 1.0, the third adds 1.0.
    const auto [next, isFirst] = delays.try_emplace(stone, BETWEEN_HITS);
    if (!isFirst) {
        if (stone->isIndestructible()) {
            next->second = BETWEEN_HITS;
        } else {
            explosion->addDelaySec(next->second);
            next->second += BETWEEN_HITS;
        }
    }
    // Parents are visited before their children, so the order of hits is that of the tree, not of
    // time. Passing the same map for several trees spaces their hits together.
    for (Explosion* child : explosion->explosions) {
        addDelays(child, delays);
    }
}

}  // namespace game::match3
