/*
 * Lists the classes that make up the logic of a level, as one ordered sequence of component
 * descriptions. The list covers the board, its counters, the controllers of the single mechanics,
 * explosions, generation, boosters and the timeline. A small template turns the class names into
 * descriptions, so the list itself is nothing but names. The order is part of the result, because
 * it decides the order of destruction.
 */
#include "match3/ai/BossAIController.h"
#include "match3/ai/BossAIHintManager.h"
#include "match3/ai/BossFightController.h"
#include "match3/ai/BossFightSpawnBlockers.h"
#include "match3/ai/HintsManager.h"
#include "match3/ai/clone/CloneGameBuilder.h"
#include "match3/board/FieldTable.h"
#include "match3/board/GameField.h"
#include "match3/board/InteractionController.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/LevelCounterController.h"
#include "match3/board/PerkUseHelper.h"
#include "match3/board/RandomGenerator.h"
#include "match3/board/StoneCounter.h"
#include "match3/boosters/BoosterController.h"
#include "match3/explosions/BarrierExploder.h"
#include "match3/explosions/BonusPairs.h"
#include "match3/explosions/BonusProcessor.h"
#include "match3/explosions/BonusTargets.h"
#include "match3/explosions/EffectsConfiguration.h"
#include "match3/explosions/Exploder.h"
#include "match3/explosions/ScoreController.h"
#include "match3/explosions/SuccessfulActionController.h"
#include "match3/generation/BonusGenerator.h"
#include "match3/generation/GeneratorContainer.h"
#include "match3/generation/SquareSelectors.h"
#include "match3/generation/StoneGenerator.h"
#include "match3/generation/StoneListGenerator.h"
#include "match3/goals/RequirementCheckers.h"
#include "match3/goals/near_miss/FuuuChecker.h"
#include "match3/levels/FieldBuilder.h"
#include "match3/mechanics/BoostersController.h"
#include "match3/mechanics/CharacterController.h"
#include "match3/mechanics/CraftController.h"
#include "match3/mechanics/CycleEndController.h"
#include "match3/mechanics/DelayedExploderController.h"
#include "match3/mechanics/EaseController.h"
#include "match3/mechanics/FallStonesOnStartController.h"
#include "match3/mechanics/HornController.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/mechanics/MechanicModeController.h"
#include "match3/mechanics/MoveEndController.h"
#include "match3/mechanics/ResetCheckersController.h"
#include "match3/mechanics/RuneController.h"
#include "match3/mechanics/SandController.h"
#include "match3/mechanics/ShuffleController.h"
#include "match3/mechanics/SimplificationController.h"
#include "match3/mechanics/UserMoveController.h"
#include "match3/mechanics/WaterController.h"
#include "match3/mechanics/camera/CameraController.h"
#include "match3/mechanics/cell_color/CellColorController.h"
#include "match3/mechanics/chest/ChestController.h"
#include "match3/mechanics/climb/ClimbController.h"
#include "match3/mechanics/column/ColumnController.h"
#include "match3/mechanics/conveyors/ConveyorController.h"
#include "match3/mechanics/flower/FlowerController.h"
#include "match3/mechanics/ghost/GhostController.h"
#include "match3/mechanics/glass/GlassController.h"
#include "match3/mechanics/ink/InkController.h"
#include "match3/mechanics/ink/InkwellController.h"
#include "match3/mechanics/mirror/MirrorController.h"
#include "match3/mechanics/motion/MotionController.h"
#include "match3/mechanics/platforms/PlatformController.h"
#include "match3/mechanics/platforms/PlatformTrigerStonesController.h"
#include "match3/mechanics/poster/PosterController.h"
#include "match3/mechanics/start_boosters/StartBoostersController.h"
#include "match3/mechanics/swapblocks/SwapblockController.h"
#include "match3/mechanics/swipe/SwipeBonusController.h"
#include "match3/mechanics/swipe/SwipeController.h"
#include "match3/mechanics/wolf/WolfController.h"
#include "match3/replay/ReplayRecorder.h"
#include "match3/states/FieldStates.h"
#include "match3/statistics/CategoryLevels.h"
#include "match3/timeline/ActionsFactory.h"
#include "match3/timeline/BoardViews.h"
#include "match3/timeline/CombinationsCleanController.h"
#include "match3/timeline/CycleLimit.h"
#include "match3/timeline/FallStonesAction.h"
#include "match3/timeline/GameTimeline.h"

namespace game::match3 {

namespace {

// Turns a list of types into a list of descriptions in the same order. For the types A, B and C it
// returns the descriptions of A, B and C at the indexes 0, 1 and 2, and for no types an empty
// vector. Nothing is sorted and duplicates are not removed, so a class named twice would be in the
// result twice.
template <class... Classes>
std::vector<context::Component> components() {
    // Inside braces the calls of the expansion run from left to right, so the order holds for the
    // calls as well as for the elements. The vector copies its elements from the braced list, so a
    // Component has to be copyable.
    return {context::Component::of<Classes>()...};
}

}  // namespace

// An entry's place says what still exists while it is destroyed: the classes to its left do, those
// to its right are already gone. After GameTimeline go ActionsFactory, FieldStates and BoardViews,
// and LevelCompleteController is the last. A class whose destructor uses another one therefore has
// to stand to the right of it, and a new class belongs somewhere before GameTimeline.
// BoosterController and BoostersController are two different classes, and both are needed.
// CombinationFinder and BonusCollector are not listed here, as M3GameConfigurationBase maps them;
// StoneGenerator is in both places.
std::vector<context::Component> logicComponents() {
    // Components are destroyed in the reverse order. GameTimeline comes last, so that nothing happens on a board that
    // is being destroyed.
    return components<
        LevelCompleteController, RequirementCheckers, FuuuChecker, GameField, FieldTable, SimplificationController,
        LevelCounter, LevelCounterController, CategoryLevels, StoneCounter, ScoreController, SuccessfulActionController,
        RandomGenerator, InteractionController, SandController, WaterController, ChestController, BarrierExploder,
        CameraController, PosterController, BossFightController, BossFightSpawnBlockers, BossAIController,
        BossAIHintManager, HintsManager, CloneGameBuilder, PlatformTrigerStonesController, PlatformController,
        ConveyorController, ColumnController, SwapblockController, ClimbController, GhostController, HornController,
        InkController, MotionController, WolfController, InkwellController, MirrorController, FlowerController,
        GlassController, BonusProcessor, BonusTargets, BonusPairs, SquareSelectors, EaseController, CraftController,
        CellColorController, StoneGenerator, BonusGenerator, StoneListGenerator, GeneratorContainer, Exploder,
        EffectsConfiguration, StartBoostersController, BoosterController, BoostersController, SwipeController,
        SwipeBonusController, RuneController, PerkUseHelper, ReplayRecorder, CharacterController, UserMoveController,
        MoveEndController, MechanicModeController, ShuffleController, FallStonesOnStartController,
        DelayedExploderController, ResetCheckersController, CombinationsCleanController, FallStonesAction, CycleLimit,
        CycleEndController, BoardViews, FieldStates, ActionsFactory, GameTimeline>();
}

}  // namespace game::match3
