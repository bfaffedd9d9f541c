#include "match3/ai/BossAIController.h"
#include "match3/ai/BossFightController.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounterController.h"
#include "match3/board/PerkUseHelper.h"
#include "match3/board/RandomGenerator.h"
#include "match3/board/StoneCounter.h"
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
#include "match3/generation/StoneGenerator.h"
#include "match3/generation/StoneListGenerator.h"
#include "match3/goals/RequirementCheckers.h"
#include "match3/levels/FieldBuilder.h"
#include "match3/mechanics/CameraController.h"
#include "match3/mechanics/CellColorController.h"
#include "match3/mechanics/ChestController.h"
#include "match3/mechanics/ClimbController.h"
#include "match3/mechanics/ColumnController.h"
#include "match3/mechanics/ConveyorController.h"
#include "match3/mechanics/CraftController.h"
#include "match3/mechanics/EaseController.h"
#include "match3/mechanics/FlowerController.h"
#include "match3/mechanics/GhostController.h"
#include "match3/mechanics/HornController.h"
#include "match3/mechanics/InkController.h"
#include "match3/mechanics/InkwellController.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/mechanics/MirrorController.h"
#include "match3/mechanics/MotionController.h"
#include "match3/mechanics/PlatformController.h"
#include "match3/mechanics/PlatformTrigerStonesController.h"
#include "match3/mechanics/PosterController.h"
#include "match3/mechanics/RuneController.h"
#include "match3/mechanics/SandController.h"
#include "match3/mechanics/SimplificationController.h"
#include "match3/mechanics/StartBoostersController.h"
#include "match3/mechanics/SwapblockController.h"
#include "match3/mechanics/WaterController.h"
#include "match3/mechanics/WolfController.h"
#include "match3/timeline/ActionsFactory.h"

namespace game::match3 {

namespace {

template <class... Classes>
std::vector<context::Component> components() {
    return {context::Component::of<Classes>()...};
}

}  // namespace

std::vector<context::Component> logicComponents() {
    return components<
        LevelCompleteController, RequirementCheckers, GameField, FieldTable, SimplificationController, LevelCounter,
        LevelCounterController, StoneCounter, ScoreController, SuccessfulActionController, RandomGenerator,
        SandController, WaterController, ChestController, BarrierExploder, CameraController, PosterController,
        BossFightController, BossAIController, PlatformTrigerStonesController, PlatformController, ConveyorController,
        ColumnController, SwapblockController, ClimbController, GhostController, HornController, InkController,
        MotionController, WolfController, InkwellController, MirrorController, FlowerController, BonusProcessor,
        BonusTargets, BonusPairs, SquareSelectors, EaseController, CraftController, CellColorController, StoneGenerator,
        BonusGenerator, StoneListGenerator, GeneratorContainer, Exploder, EffectsConfiguration, ActionsFactory,
        StartBoostersController, RuneController, PerkUseHelper>();
}

}  // namespace game::match3
