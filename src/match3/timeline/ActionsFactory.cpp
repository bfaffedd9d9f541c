/*
 * Gives the actions of a level one place from which they reach its members. The injector fills the
 * public pointers that info() lists, and a create method then builds an action and passes it
 * through init(), which hands it this factory. An action's constructor therefore takes only what
 * is special to it, such as the explosion, and everything shared is found through the factory. The
 * pointers have to be filled before an action uses them, since nothing here checks them for null.
 */
#include "match3/timeline/ActionsFactory.h"

#include "match3/ai/BossAIController.h"
#include "match3/ai/BossFightController.h"
#include "match3/ai/HintsManager.h"
#include "match3/board/GameField.h"
#include "match3/board/InteractionController.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/LevelCounterController.h"
#include "match3/board/RandomGenerator.h"
#include "match3/board/StoneCounter.h"
#include "match3/boosters/BoosterController.h"
#include "match3/explosions/BarrierExploder.h"
#include "match3/explosions/BonusProcessor.h"
#include "match3/explosions/EffectsConfiguration.h"
#include "match3/explosions/Exploder.h"
#include "match3/explosions/ScoreController.h"
#include "match3/generation/GeneratorContainer.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/matching/BonusCollector.h"
#include "match3/matching/CombinationFinder.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/mechanics/MechanicModeController.h"
#include "match3/mechanics/SandController.h"
#include "match3/mechanics/WaterController.h"
#include "match3/mechanics/cell_color/CellColorController.h"
#include "match3/mechanics/chest/ChestController.h"
#include "match3/mechanics/climb/ClimbController.h"
#include "match3/mechanics/column/ColumnController.h"
#include "match3/mechanics/conveyors/ConveyorController.h"
#include "match3/mechanics/flower/FlowerController.h"
#include "match3/mechanics/glass/GlassController.h"
#include "match3/mechanics/ink/InkController.h"
#include "match3/mechanics/ink/InkwellController.h"
#include "match3/mechanics/mirror/MirrorController.h"
#include "match3/mechanics/motion/MotionController.h"
#include "match3/mechanics/platforms/PlatformController.h"
#include "match3/mechanics/platforms/PlatformTrigerStonesController.h"
#include "match3/mechanics/poster/PosterController.h"
#include "match3/mechanics/swipe/SwipeBonusController.h"
#include "match3/mechanics/wolf/WolfController.h"
#include "match3/replay/ReplayRecorder.h"
#include "match3/states/FieldStates.h"
#include "match3/statistics/CategoryLevels.h"
#include "match3/timeline/AbstractStonePathfinder.h"
#include "match3/timeline/ExplodeAction.h"
#include "match3/timeline/GameTimeline.h"

namespace game::match3 {

// Describes the class once for all its objects. The description is a local static, so it is built
// on the first call, after which each call returns the same object, and the reference stays valid
// until the program's statics are destroyed. It holds pointers to members, not the values of a
// particular factory, so factories of different boards can share it while each has its own fields
// filled.
const ClassInfo& ActionsFactory::info() {
    // Every pointer field of the header has its line here. A field that is added there without an
    // inject() line still compiles, but keeps its initial nullptr, and the first action that uses
    // it fails at run time. The same goes for a removed line. The second template argument repeats
    // the base class from the header, so the two have to change together.
    static const ClassInfo info = ClassInfo::of<ActionsFactory, Object>("match3.timeline.ActionsFactory")
                                      .inject(&ActionsFactory::ed)
                                      .inject(&ActionsFactory::timeline)
                                      .inject(&ActionsFactory::field)
                                      .inject(&ActionsFactory::fieldBuilderDO)
                                      .inject(&ActionsFactory::views)
                                      .inject(&ActionsFactory::states)
                                      .inject(&ActionsFactory::interactionController)
                                      .inject(&ActionsFactory::hintsManager)
                                      .inject(&ActionsFactory::statistics)
                                      .inject(&ActionsFactory::boosterController)
                                      .inject(&ActionsFactory::replayRecorder)
                                      .inject(&ActionsFactory::random)
                                      .inject(&ActionsFactory::generator)
                                      .inject(&ActionsFactory::fallController)
                                      .inject(&ActionsFactory::combinationFinder)
                                      .inject(&ActionsFactory::bonusCollector)
                                      .inject(&ActionsFactory::bonusProcessor)
                                      .inject(&ActionsFactory::barrierExploder)
                                      .inject(&ActionsFactory::exploder)
                                      .inject(&ActionsFactory::effectsConfiguration)
                                      .inject(&ActionsFactory::counter)
                                      .inject(&ActionsFactory::levelCounterController)
                                      .inject(&ActionsFactory::stoneCounter)
                                      .inject(&ActionsFactory::scoreController)
                                      .inject(&ActionsFactory::lCController)
                                      .inject(&ActionsFactory::bossAIController)
                                      .inject(&ActionsFactory::bossFightController)
                                      .inject(&ActionsFactory::chestController)
                                      .inject(&ActionsFactory::climbController)
                                      .inject(&ActionsFactory::colorController)
                                      .inject(&ActionsFactory::columnController)
                                      .inject(&ActionsFactory::conveyorController)
                                      .inject(&ActionsFactory::flowerController)
                                      .inject(&ActionsFactory::glassController)
                                      .inject(&ActionsFactory::inkController)
                                      .inject(&ActionsFactory::inkwellController)
                                      .inject(&ActionsFactory::mirrorController)
                                      .inject(&ActionsFactory::modeController)
                                      .inject(&ActionsFactory::motionController)
                                      .inject(&ActionsFactory::platformController)
                                      .inject(&ActionsFactory::platformTriggerController)
                                      .inject(&ActionsFactory::posterController)
                                      .inject(&ActionsFactory::sandController)
                                      .inject(&ActionsFactory::swipeBonusController)
                                      .inject(&ActionsFactory::waterController)
                                      .inject(&ActionsFactory::wolfController);
    return info;
}

// Completes a new action by handing it the factory, then returns the same action, so that a create
// method can build and complete it in one expression. The call inside goes to the action's own
// init(), not back to this method. The action must not be null, because it is dereferenced without
// a check.
Ref<BaseAction> ActionsFactory::init(Ref<BaseAction> action) {
    action->init(this);
    // A parameter taken by value is moved out on return where its type allows it, so the reference
    // passes through to the caller without a std::move.
    return action;
}

// Callers get a BaseAction and needn't know the concrete class, which is why ExplodeAction.h is
// included here and not in the header.
Ref<BaseAction> ActionsFactory::createExplodeAction(Explosion* explosion) {
    // The constructor runs before init(), so it can't reach the level's members through the
    // factory yet. Work that needs them has to wait until init() has been called.
    return init(make<ExplodeAction>(explosion));
}

}  // namespace game::match3
