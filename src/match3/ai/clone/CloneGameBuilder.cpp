/*
 * Sets up a second board in an injection context of its own, refreshes it from the live board and
 * plays moves on it. The first call of configure() or startCreateCombinationData() builds the
 * context and the game, and later calls reuse them. configure() carries over the goals, the square
 * bomb setting and the field, while the boss fight is carried over before each trial. The injected
 * members belong to the live level; only _context and _game are the builder's own.
 */
#include "match3/ai/clone/CloneGameBuilder.h"

#include "match3/ai/BossAIController.h"
#include "match3/ai/BossFightController.h"
#include "match3/ai/HintsManager.h"
#include "match3/ai/clone/CloneGame.h"
#include "match3/ai/clone/GameTimelineClone.h"
#include "match3/board/GameField.h"
#include "match3/board/RandomGenerator.h"
#include "match3/explosions/BonusTargets.h"
#include "match3/levels/FieldBuilder.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/levels/M3GameConfigurationBase.h"
#include "match3/mechanics/CycleEndController.h"
#include "match3/mechanics/EaseController.h"
#include "match3/mechanics/SimplificationController.h"
#include "match3/timeline/StepStonePathFinder.h"
#include "platform/context/Context.h"

namespace game::match3 {

namespace {

/// Each of these switches a part of the level off. Without the turns that CycleEndController gives, the hints managers,
/// the start of the game and all that spreads or moves never act.
void mapCloneVariants(context::Injector& injector) {
    injector.map<GameTimeline>().toSingleton<GameTimelineClone>();
    injector.map<AbstractStonePathfinder>().toSingleton<CloneStonePathFinder>();
    injector.map<CycleEndController>().toSingleton<CycleEndControllerClone>();
    injector.map<BossAIController>().toSingleton<BossAIControllerClone>();
    injector.map<EaseController>().toSingleton<EaseControllerClone>();
    injector.map<SimplificationController>().toSingleton<SimplificationControllerClone>();
}

}  // namespace

const ClassInfo& CloneGameBuilder::info() {
    static const ClassInfo info = ClassInfo::of<CloneGameBuilder, Object>("match3.ai.clone.CloneGameBuilder")
                                      .inject(&CloneGameBuilder::_injector)
                                      .inject(&CloneGameBuilder::_field)
                                      .inject(&CloneGameBuilder::_builderDO)
                                      .inject(&CloneGameBuilder::_random)
                                      .inject(&CloneGameBuilder::_bossFightController)
                                      .preDestroy(&CloneGameBuilder::destroy);
    return info;
}

CloneGameBuilder::CloneGameBuilder() = default;
CloneGameBuilder::~CloneGameBuilder() = default;

/// With the live seed the clone is dealt as the live board was, so what is placed by chance lies at the same places.
Ref<FieldBuilderDO> CloneGameBuilder::prepareBuilderDO() const {
    // A copy, so that the changes below leave the live level's data as it is.
    const auto clone = std::make_shared<FieldBuilderDO>(*_builderDO);
    clone->isClone = true;
    clone->replaySeed = _random->seedRandom.getRandom();
    clone->hand = false;
    clone->churnBonusMoves.reset();
    clone->selectedStartBoosters.clear();
    clone->cameras.list.clear();  // the clone uses the camera of the live board
    // The size is taken from the live field as it is now and replaces the one in the copied level
    // source.
    clone->levelSource.width = _field->width();
    clone->levelSource.height = _field->height();
    clone->levelSource.activeWidth = _field->activeArea().width();
    clone->levelSource.activeHeight = _field->activeArea().height();
    // The list holds pointers. Without goals of its own, the clone would count its trials on the
    // live ones.
    clone->requirements = copyRequirements(clone->requirements);
    return clone;
}

void CloneGameBuilder::start() {
    _context = std::make_unique<context::Context>();
    context::Injector& clone = _context->injector();
    _injector->get<M3GameConfigurationBase>()->configureMatch3LogicClasses(clone);
    // Must follow the regular classes, so that for these six types the clone's variant is the
    // mapping that stands, and must precede create(), which is given this injector.
    mapCloneVariants(clone);
    FieldBuilder().create(prepareBuilderDO(), clone);
    _game = clone.build<CloneGame>();
}

void CloneGameBuilder::destroy() {
    // The game goes first, because it was built by the injector of the context that is dropped
    // next.
    _game = nullptr;
    _context = nullptr;
}

GameField& CloneGameBuilder::configure() {
    if (!_game) {
        start();
    }
    context::Injector& clone = _context->injector();
    const LevelRequirements& goals = clone.get<FieldBuilderDO>()->requirements;
    // Assigns through the pointers, so the clone's goal objects stay the same and only their
    // content changes. Goals are paired by index up to the end of the shorter list: with 3 and 2
    // goals, the first 2 are updated.
    for (size_t index = 0; index < std::min(goals.size(), _builderDO->requirements.size()); ++index) {
        *goals[index] = *_builderDO->requirements[index];  // their counts grow during play
    }
    if (_injector->get<BonusTargets>()->squareBomb()) {
        clone.get<BonusTargets>()->setSquareBomb();
    }
    _game->configure(*_field);
    return _game->getField();
}

CombinationData CloneGameBuilder::startCreateCombinationData(Combination& combination) {
    // A clone that exists isn't configured again here, so its goals are those of the last
    // configure(). Call that first when the live goals have changed.
    if (!_game) {
        configure();
    }
    _context->injector().get<BossFightController>()->applyFrom(*_bossFightController);
    return _game->startCreateCombinationData(combination, *_field);
}

}  // namespace game::match3
