/*
 * Sets up a level in a context of its own and keeps it playing. startTest() maps the rules, builds
 * the field, sets the weights and adds the listeners before the game starts. From then on each
 * completed analysis leads to onCombinationFound(), which queues the chosen move on the timeline,
 * until the end of the level is recorded and passed on as COMPLETE.
 */
#include "match3/ai/clone/BaseCloneGame.h"

#include "match3/ai/HintsManager.h"
#include "match3/board/GameField.h"
#include "match3/board/InteractionController.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/levels/FieldBuilder.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/levels/M3GameConfigurationBase.h"
#include "match3/matching/Combination.h"
#include "match3/mechanics/swipe/SwipeController.h"
#include "match3/timeline/ExplodeSwipeCombinationAction.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/SwapAction.h"

namespace game::match3 {

void BaseCloneGame::startTest(int gameId, const DataSources& dataSources, std::span<const BehaviorData> weight,
                              int loseStreak, bool ckQueue, bool prioritySelect) {
    _gameId = gameId;
    // emplace() destroys the context of an earlier run, and with it the level that the plain
    // pointers below referred to.
    context::Injector& injector = _context.emplace().injector();
    injector.map<M3GameConfigurationBase>().toValue(_rules);
    _rules->configureMatch3LogicClasses(injector);

    const auto builderDO = std::make_shared<FieldBuilderDO>(dataSources);
    builderDO->isClone = true;
    builderDO->hand = false;
    builderDO->loseStreak = loseStreak;
    _field = FieldBuilder().create(builderDO, injector).get();
    _timeline = injector.get<GameTimeline>().get();
    _hintsManager = injector.get<HintsManager>().get();
    _ed = injector.get<events::EventDispatcher>().get();

    using enum HintsManager::TypeSelect;
    _hintsManager->setWeight(weight, ckQueue ? QUEUE : WEIGHTED_RANDOM, prioritySelect);
    // Without such a requirement the counter keeps the mode it already has.
    if (const LevelRequirement* moves = builderDO->getRequirementByType("moves")) {
        _field->getCounter()->setCounterValue("has_moves", moves->getCount());
        _field->getCounter()->mode = "modeMoves";
    }

    // The listeners are in place before unlock() and startGame(), so no event that these set off
    // is missed.
    _ed->addEventListener(M3GameEvent::LEVEL_COMPLETE, {this, &BaseCloneGame::onLevelEnd});
    _ed->addEventListener(M3GameEvent::LEVEL_FAIL, {this, &BaseCloneGame::onLevelEnd});
    _hintsManager->dispatcher->addEventListener(HintsManager::ANALYSIS_COMPLETE,
                                                {this, &BaseCloneGame::onCombinationFound});
    injector.get<InteractionController>()->unlock();
    _timeline->startGame();
}

void BaseCloneGame::onCombinationFound(events::Event&) {
    const Combination* best = _hintsManager->getBestCombination();
    // Without a move, or outside the player's turn, nothing is queued and the statistics stay as
    // they are.
    if (!best || !_field->player || _field->isLevelEnd() != LevelStatus::PLAYING) {
        return;
    }
    // Adds up over the turns: 4 possible moves and then 6 make 10. The move count is read before
    // the new move is queued, so it leaves that one out.
    _combinationsCount += _hintsManager->getCombinations()->size();
    _countMoves = _field->getCounter()->getValue("move_count");
    _hintsManager->addAnalyze(static_cast<BehaviorType>(best->checkerType));
    if (best->swipe) {
        // The path is built anew by the swipe controller from the hint's stones; the hint itself
        // is only read.
        Combination* swipe =
            _context->injector().get<SwipeController>()->createSwipeCombination(best->stone(), best->stones());
        _timeline->addAction(make<ExplodeSwipeCombinationAction>(swipe), 0);
    } else {
        _timeline->addAction(make<SwapAction>(best->stone(), best->direction()), 0);
    }
}

void BaseCloneGame::onLevelEnd(events::Event& event) {
    // Set before the dispatch, so that listeners of COMPLETE can read the result. If the level
    // ends while the timeline advances, they must put off stop() until it has returned.
    _levelEnd = event.type() == M3GameEvent::LEVEL_COMPLETE ? 1 : -1;
    _ed->dispatchEvent(events::Event(COMPLETE, false, false, refTo(this)));
}

}  // namespace game::match3
