/*
 * Turns the selected start boosters into explosions on the board, once and all together. Setup
 * resolves the names to the level's data and adds up the targets needed. At the game's start, or
 * at the end of a cycle once enough moves are made, fresh targets are drawn; if any is missing,
 * nothing is placed and a later cycle can try again. Otherwise the explosions are grouped by kind
 * and queued, and further tries are switched off. Two event handlers then follow one another: the
 * next change of the move count uses the boosters, and the event that they were applied ends the
 * listening.
 */
#include "match3/mechanics/start_boosters/StartBoostersController.h"

#include <algorithm>

#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/board/RandomGenerator.h"
#include "match3/board/StartEffect.h"
#include "match3/boosters/BoosterController.h"
#include "match3/commands/LevelHost.h"
#include "match3/explosions/Exploder.h"
#include "match3/generation/SquareSelectors.h"
#include "match3/generation/stoneSelectors.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/mechanics/CharacterController.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/mechanics/SimplificationController.h"
#include "match3/mechanics/motion/MotionController.h"
#include "match3/mechanics/start_boosters/StartBoosterTargets.h"
#include "match3/mechanics/start_boosters/StartBoostersDropAction.h"
#include "match3/timeline/FieldLockActions.h"
#include "match3/timeline/GameTimeline.h"
#include "platform/util/Cc.h"

namespace game::match3 {

namespace {

struct StartBoosterKind {
    // Serves three times: to find the level's data, to match the selected names, and to match the
    // type stored with each target. Data whose type differs from this name would get targets that
    // end up in no group.
    std::string_view name;
    /// The bonus that the booster creates; null for the square, which destroys its targets.
    const StoneEffect* effect;
};

/// The boosters choose their targets, and are thrown, in this order.
const StartBoosterKind START_BOOSTER_KINDS[] = {
    {"makeSuper", StoneEffect::SUPER},       {"makeIceCream", StoneEffect::ICE_CREAM}, {"explodeSquare", nullptr},
    {"makeLine", StoneEffect::VIRTUAL_LINE}, {"makeBomb", StoneEffect::BOMB},
};

}  // namespace

const ClassInfo& StartBoostersController::info() {
    static const ClassInfo info =
        ClassInfo::of<StartBoostersController, Object>("match3.mechanics.start_boosters.StartBoostersController")
            .inject(&StartBoostersController::_ed)
            .inject(&StartBoostersController::_field)
            .inject(&StartBoostersController::_timeline)
            .inject(&StartBoostersController::_builderDO)
            .inject(&StartBoostersController::_exploder)
            .inject(&StartBoostersController::_selectors)
            .inject(&StartBoostersController::_simplification)
            .inject(&StartBoostersController::_motionController)
            .inject(&StartBoostersController::_character)
            .inject(&StartBoostersController::_boosterController)
            .inject(&StartBoostersController::_host)
            .inject(&StartBoostersController::_lCController)
            .inject(&StartBoostersController::_counter)
            .inject(&StartBoostersController::_random)
            .preDestroy(&StartBoostersController::stopListening);
    return info;
}

// Removes both handlers, although at most one is registered at a time. It therefore relies on the
// removal of an unregistered one having no effect. It also runs before destruction, so that no
// event reaches a dead object.
void StartBoostersController::stopListening() {
    _ed->removeEventListener(BoosterController::APPLY_START_BOOSTERS,
                             {this, &StartBoostersController::applyStartBoostersHandler});
    _ed->removeEventListener(M3GameEvent::UPDATE_MOVES_COUNT, {this, &StartBoostersController::userMarchHandler});
}

void StartBoostersController::setupSource() {
    // The required stone types are read only once, so they must be known before this runs.
    _stonesForDrop = selectors::START_BOOSTERS_STONES(_lCController->getReqStoneTypes());
    // A name counts as selected once, even if it is in both lists.
    const auto isSelected = [this](const std::string& name) {
        return std::ranges::count(_builderDO->selectedStartBoosters, name) +
                   std::ranges::count(_simplification->startBoosters(), name) >
               0;
    };
    for (const StartBoosterKind& kind : START_BOOSTER_KINDS) {
        const StartBoosterData* data = _builderDO->boosters.getData(kind.name);
        // The plain and the "_video" form of a booster share the same data but add up: if both are
        // selected and the count is 1, the data is listed twice and 2 targets are needed.
        for (const char* origin : {"", "_video"}) {
            if (data && isSelected(std::string(kind.name) + origin)) {
                _selectedBoosters.push_back(data);
                // A bonus gets one target per entry in the list, whatever its count says, so its
                // count must be 1 for the totals to match later. Only squares can use a higher
                // one.
                _needStones += data->count;
            }
        }
    }
    _canExecute = _needStones > 0;
}

// With a firstMove of 0 the boosters can be placed at the game's start. With 3 they wait until the
// counter has reached 3.
bool StartBoostersController::checkMoves() const {
    return _counter->getValue("move_count") >= _builderDO->boosters.firstMove;
}

bool StartBoostersController::doExecuteGameStart() {
    return _canExecute && !_timeline->cycleStarted() && !_timeline->tutorial;
}

bool StartBoostersController::doExecuteCycleStart(CycleMode, LevelStatus levelState) {
    return _canExecute && levelState == LevelStatus::PLAYING;
}

void StartBoostersController::executeCycleStartMechanic() {
    // The decision is kept for the end of this cycle. If the moves are reached only while the
    // cycle runs, the boosters wait for the next one, because the field was not locked for them at
    // this start.
    _executeCycleEnd = checkMoves();
    if (_executeCycleEnd) {
        _timeline->addAction(make<DeactivateFieldAction>("BOOSTER"), 0);
    }
}

bool StartBoostersController::doExecuteCycleEnd(CycleEndMode, LevelStatus levelState) {
    return _canExecute && _executeCycleEnd && levelState == LevelStatus::PLAYING && !_timeline->tutorial;
}

CycleEndMechanicResult StartBoostersController::internalExecuteCycleEndMechanic() {
    return executeBoostersMechanic() ? CycleEndMechanicResult::BREAK : CycleEndMechanicResult::NONE;
}

/// Returns whether the boosters were placed.
bool StartBoostersController::executeBoostersMechanic() {
    if (!checkMoves()) {
        return false;
    }
    // New targets for each try, since the stones may have changed since the last one.
    StartBoosterTargets targets(*_field, *_random, _stonesForDrop);
    for (const StartBoosterData* data : _selectedBoosters) {
        if (data->type == "explodeSquare") {
            targets.selectSquare(*data, *_selectors);
        } else {
            targets.selectBonusStone(*data);
        }
    }
    // All or nothing. So far only random numbers have been used up and the board is untouched, so
    // it is enough to return; _canExecute stays true for another try.
    if (std::ssize(targets.chosen()) != _needStones) {
        return false;
    }

    StartBoostersDropAction::Groups groups;
    // Goes through the kinds again, so that the groups are thrown in the order of the table and
    // not in that of the map.
    for (const StartBoosterKind& kind : START_BOOSTER_KINDS) {
        const StoneEffect* effect = kind.effect;
        std::vector<Explosion*> group;
        for (const auto& [stone, type] : targets.chosen()) {
            if (type != kind.name) {
                continue;
            }
            // The direction is drawn for the first line only. After that effect holds a real line,
            // so a second stone in the same group gets the same direction.
            if (effect == StoneEffect::VIRTUAL_LINE) {
                effect = StoneEffect::getRandomLine(_random->nextDouble());
            }
            group.push_back(effect ? createSpawnExplosion(stone, effect) : createSquareExplosion(stone));
        }
        // A kind without targets makes no group and isn't reported. One with several targets is
        // reported once.
        if (!group.empty()) {
            _host->startBoosterPlaced(kind.name);
            groups.push_back(std::move(group));
        }
    }
    _timeline->addAction(make<DeactivateFieldAction>("BOOSTER"), 0);
    _timeline->addAction(make<StartBoostersDropAction>(std::move(groups), _character), 0);
    completeSpawn();
    return true;
}

Explosion* StartBoostersController::createSpawnExplosion(GameStone* stone, const StoneEffect* effect) const {
    GameStone* bonus = _field->fieldTable()->createStone(stone->countsAs(), stone->posX(), stone->posY());
    // The effect is set before the stone is mirrored, so that what is passed on is already the
    // bonus and not a plain stone.
    bonus->updateStoneEffect(effect);
    _field->mirrorUpdateStone(bonus, false);

    // The old stone goes without a visible explosion, and the bonus travels with it as spawnStone.
    // The flag is set to 0 only here; a square keeps the value from createExplosion.
    Explosion* explosion = _exploder->createExplosion(stone, ExplosionEffect::INVISIBLE);
    explosion->startEffect = StartEffect::SPAWN_START_BOOSTER;
    explosion->spawnStone = bonus;
    explosion->fromBooster = true;
    explosion->barrierExploderFlag = 0;
    return explosion;
}

// Has no spawnStone, so nothing is handed over to take the place of the destroyed stone.
Explosion* StartBoostersController::createSquareExplosion(GameStone* stone) const {
    Explosion* explosion = _exploder->createExplosion(stone);
    explosion->startEffect = StartEffect::SQUARE_START_BOOSTER;
    explosion->fromBooster = true;
    return explosion;
}

void StartBoostersController::completeSpawn() {
    Cc::log("Start boosters complete Spawn");
    // Each of the three checks for whether to run asks for this flag, so the boosters can't be
    // placed a second time.
    _canExecute = false;
    _motionController->reset();
    _ed->addEventListener(M3GameEvent::UPDATE_MOVES_COUNT, {this, &StartBoostersController::userMarchHandler});
}

void StartBoostersController::userMarchHandler(events::Event&) {
    Cc::log("Start boosters use");
    // The old handler goes first, so that this runs for one move only. The new one must be in
    // place before useStartBoosters, or an event sent during that call would be missed.
    stopListening();
    _ed->addEventListener(BoosterController::APPLY_START_BOOSTERS,
                          {this, &StartBoostersController::applyStartBoostersHandler});
    _boosterController->useStartBoosters();
}

// Nothing is left to do but to stop listening, so later events of this kind are ignored.
void StartBoostersController::applyStartBoostersHandler(events::Event&) {
    Cc::log("Start boosters write off");
    stopListening();
}

}  // namespace game::match3
