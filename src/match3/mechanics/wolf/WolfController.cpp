/*
 * Plans and queues the steps of wolves at the end of a cascade, and keeps track of their stuns.
 * Planning clears old targets, then hands out new ones wolf by wolf, so that no two wolves claim
 * the same stone. Each wolf with a target then queues one move or meal on the timeline; one
 * without may recover from its stun instead. The plan and the stun flags live in each wolf's
 * WolfStoneInfo, which connects the hits, the cycle start and the cycle end.
 */
#include "match3/mechanics/wolf/WolfController.h"

#include <algorithm>

#include "match3/board/GameField.h"
#include "match3/board/WolfData.h"
#include "match3/board/gameStoneSorters.h"
#include "match3/explosions/Explosion.h"
#include "match3/generation/cellSelectors.h"
#include "match3/generation/mechanicSelectors.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/mechanics/wolf/WolfViewActions.h"
#include "match3/mechanics/wolf/wolfActions.h"
#include "match3/timeline/GameTimeline.h"
#include "platform/base/quickSort.h"

namespace game::match3 {

namespace {

struct WolfTargetPriority {
    GameStone* wolf;
    WolfTarget target;
};

// Priority decides first and the length of the road only breaks ties: priority 1 at five cells
// goes before priority 2 at one cell.
constexpr auto WolfTargetsSorter = by([](const WolfTargetPriority* each) { return each->target.priority; },
                                      [](const WolfTargetPriority* each) { return std::ssize(each->target.path); });

/// Stones that a wolf could eat, if one of its requirements names them.
StoneSelector TARGET_FOR_WOLF(const std::unordered_set<const GameStone*>& locked) {
    // The set is captured by reference, so the selector must not outlive it. A ghost is accepted
    // only below level 2.
    return [&locked](GameCell* cell, GameStone* stone) {
        return selectors::ALL(cell, stone) && !cell->conveyorDirections && !locked.contains(stone) &&
               !stone->lockCombination && stone->notBlocked() &&
               (stone->getLevel() < 2 || stone->countsAs() != StoneType::GHOST);
    };
}

void endStun(GameStone* wolf) {
    wolf->getInfo().wolf()->stunned = false;
    wolf->getInfo().wolf()->stunnCanRemoved = false;
    wolf->lockCombination = false;
}

/// A wolf faces left or right: the way of its next step, else the side of its target, else as before.
void updateInfoDirection(const GameStone* wolf) {
    WolfStoneInfo& state = *wolf->getInfo().wolf();
    // Kept so that updateWolf can tell whether the wolf has to turn.
    state.oldDirection = state.direction;
    if (state.target) {
        // A step up or down has an x difference of 0, so the side on which the target lies decides
        // instead.
        const int step = state.target->path.front().x - wolf->posX();
        state.direction = Direction::getDirection(step != 0 ? step : state.target->stone->posX() - wolf->posX(), 0);
    }
    if (!state.direction) {
        // The facing from the level data is used only by a wolf that has never had one.
        state.direction = state.oldDirection || !wolf->wolfData ? state.oldDirection : wolf->wolfData->direction;
    }
}

}  // namespace

const ClassInfo& WolfController::info() {
    static const ClassInfo info = ClassInfo::of<WolfController, Object>("match3.mechanics.WolfController")
                                      .inject(&WolfController::_field)
                                      .inject(&WolfController::_gameTimeline)
                                      .inject(&WolfController::_lCController);
    return info;
}

void WolfController::setupSource() {
    _canExecute = true;
    std::ranges::for_each(selectWolfs(SelectType::ALL_FIELD), updateInfoDirection);
}

WolfController::Stones WolfController::selectWolfs(SelectType selectType) const {
    // Level files can give a wolf an effect that makes it behave as another kind of stone.
    const auto isWolf = [](GameCell* cell, GameStone* stone) {
        // The other methods use the wolf info of selected stones without a null test and rely on
        // this check.
        return selectors::WOLF_UPDATE_STONES(cell, stone) && stone->getInfo().wolf();
    };
    return _field->fieldTable()->selectStones(isWolf, selectType);
}

// Stuns.

bool WolfController::availableExplode(const Explosion* explosion) const {
    return explosion->fromBooster || !selectors::isStunnedWolf(explosion->stone());
}

void WolfController::update(const Explosion* explosion) {
    wolfStan(explosion->stone(), false);
}

bool WolfController::wolfStan(GameStone* stone, bool animate) {
    WolfStoneInfo* wolf = stone->getInfo().wolf();
    if (!wolf) {
        return false;
    }
    // A covered wolf is not stunned; the hit only sets skipCycle, which updateWolf clears.
    if (!stone->notBlocked()) {
        wolf->skipCycle = true;
        return false;
    }
    // A new stun, or another hit, starts the waiting time afresh. An animated stun on a wolf that
    // is already stunned leaves the time as it was.
    if (!animate || !wolf->stunned) {
        wolf->stunnCanRemoved = false;
    }
    stone->lockCombination = true;
    // The exchange stands first so that the flag is set in either case. The view is told only when
    // the wolf was not stunned before.
    if (!std::exchange(wolf->stunned, true) && animate) {
        _gameTimeline->show(WolfStunViewAction{stone, true});
    }
    return true;
}

// Lets a stun last past the cycle end of the move that caused it. A wolf hit in move 1 has no
// permission to recover at that move's end; it gets it here at the start of move 2, recovers at
// the end of move 2, and can walk again at the end of move 3. A wolf that has been covered loses
// its stun at once.
void WolfController::executeCycleStartMechanic() {
    CycleStartEndMechanicBase::executeCycleStartMechanic();
    for (GameStone* wolf : selectWolfs()) {
        if (!wolf->notBlocked()) {
            endStun(wolf);
        } else if (selectors::isStunnedWolf(wolf)) {
            wolf->getInfo().wolf()->stunnCanRemoved = true;
        }
    }
}

// The hunt.

bool WolfController::doExecuteCycleEnd(CycleEndMode mode, LevelStatus levelState) {
    return mode == CycleEndMode::CASCADE_END && CycleStartEndMechanicBase::doExecuteCycleEnd(mode, levelState);
}

CycleEndMechanicResult WolfController::internalExecuteCycleEndMechanic() {
    const Stones wolves = selectWolfs();
    updateAllTargets(wolves);
    bool hasStepped = false;
    for (GameStone* wolf : wolves) {
        // updateWolf must be the left operand: the other way round, the first step would
        // short-circuit the call for all later wolves.
        hasStepped = updateWolf(wolf) || hasStepped;
    }
    return hasStepped ? CycleEndMechanicResult::BREAK : CycleEndMechanicResult::NONE;
}

/// The best pair of wolf and target is fixed first. The other wolves then plan again without the stones it claims.
void WolfController::updateAllTargets(const Stones& wolves) const {
    for (const GameStone* wolf : wolves) {
        // Must be done for all wolves before planning, as findTargets passes over a wolf that has
        // a target.
        wolf->getInfo().wolf()->target = nullptr;
    }
    Claims locked;
    // Each round gives one wolf its target, and that wolf offers no pairs afterwards, so the loop
    // ends after at most one round more than there are wolves.
    while (true) {
        std::vector<WolfTargetPriority> pairs;
        for (GameStone* wolf : wolves) {
            for (WolfTarget& target : findTargets(*wolf, locked)) {
                pairs.push_back({wolf, std::move(target)});
            }
        }
        if (pairs.empty()) {
            return;
        }
        std::vector<const WolfTargetPriority*> ranked;
        std::ranges::transform(pairs, std::back_inserter(ranked), [](const WolfTargetPriority& each) { return &each; });
        quickSort(ranked, WolfTargetsSorter);
        const auto& [wolf, target] = *ranked.front();
        // The pairs are gone at the end of the round, so the wolf gets a copy in the field's
        // arena.
        wolf->getInfo().wolf()->target = _field->arena().create<WolfTarget>(target);
        // The next cell is claimed as well as the prey, so that two wolves don't step onto the
        // same stone. For adjacent prey both are one stone, and the set holds it once.
        locked.insert({target.stone, _field->getStone(target.path.front().x, target.path.front().y)});
    }
}

std::vector<WolfTarget> WolfController::findTargets(const GameStone& wolf, const Claims& locked) const {
    const WolfStoneInfo& state = *wolf.getInfo().wolf();
    // The last test also protects the uses of wolfData below and in priorityOf.
    if (state.target || state.stunned || !wolf.notBlocked() || !wolf.wolfData) {
        return {};
    }
    const FieldTable& table = *_field->fieldTable();
    const Area* area = wolf.wolfData->area ? &*wolf.wolfData->area : nullptr;
    const Position start{wolf.posX(), wolf.posY()};
    // The wolf's own cell is put in by hand, because getPath finds nothing from a start that isn't
    // passable.
    std::vector<Position> pathCells{start};
    for (const GameCell* cell : table.selectCells(selectors::WOLF_PATH(locked), SelectType::ACTIVE_FIELD, area)) {
        pathCells.push_back({cell->posX(), cell->posY()});
    }
    const Pathfinder pathFinder(table.width(), table.height(), pathCells);

    std::vector<WolfTarget> targets;
    for (GameStone* stone : table.selectStones(TARGET_FOR_WOLF(locked), SelectType::ACTIVE_FIELD, area)) {
        const std::optional<int> priority = priorityOf(wolf, *stone);
        // The road is searched only for stones that are prey. No priority and no road both end up
        // as an empty optional.
        if (auto path = priority ? pathFinder.getPath(start, {stone->posX(), stone->posY()}) : std::nullopt) {
            targets.push_back({stone, std::move(*path), *priority});
        }
    }
    return targets;
}

// The order of the requirements counts, not the smallest number: with priorities 3 and 1 in that
// order, a stone that serves both gets 3.
std::optional<int> WolfController::priorityOf(const GameStone& wolf, const GameStone& stone) const {
    for (const Ref<LevelRequirement>& requirement : wolf.wolfData->requirements) {
        if (_lCController->isGoalTyped(*requirement, stone, true, false)) {
            return requirement->priority;
        }
    }
    return {};
}

bool WolfController::updateWolf(GameStone* wolf) const {
    constexpr float PAUSE = 0.2f;
    constexpr float PAUSE_AND_TURN = 0.8f;

    WolfStoneInfo& state = *wolf->getInfo().wolf();
    state.skipCycle = false;
    if (!state.target) {
        // A wolf that recovers here was still stunned during planning, so it takes no step in this
        // call.
        if (state.stunnCanRemoved) {
            endStun(wolf);
            _gameTimeline->show(WolfStunViewAction{wolf, false});
        }
        return false;
    }
    updateInfoDirection(wolf);
    // A wolf without an earlier facing takes its first one without a turn being shown.
    const bool turns = state.oldDirection && state.oldDirection != state.direction;
    if (turns) {
        _gameTimeline->show(WolfRotateViewAction{wolf, state.direction}, PAUSE);
    }
    GameStone* next = _field->getStone(state.target->path.front().x, state.target->path.front().y);
    // The prey is eaten only when it stands in the very next cell; any other stone there changes
    // places with the wolf.
    const Ref<BaseAction> step = next == state.target->stone ? Ref<BaseAction>(make<WolfEatAction>(wolf, next))
                                                             : make<WolfMoveAction>(wolf, next);
    // After a turn the step gets 0.8 instead of 0.2, which leaves room for the rotation shown with
    // 0.2.
    _gameTimeline->addAction(step, turns ? PAUSE_AND_TURN : PAUSE);
    return true;
}

}  // namespace game::match3
