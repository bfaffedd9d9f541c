#include "match3/timeline/ActionsFactory.h"

#include "match3/ai/HintsManager.h"
#include "match3/board/GameField.h"
#include "match3/board/InteractionController.h"
#include "match3/board/LevelCounterController.h"
#include "match3/boosters/BoosterController.h"
#include "match3/explosions/EffectsConfiguration.h"
#include "match3/explosions/Exploder.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/mechanics/MechanicModeController.h"
#include "match3/mechanics/climb/ClimbController.h"
#include "match3/mechanics/conveyors/ConveyorController.h"
#include "match3/mechanics/glass/GlassController.h"
#include "match3/mechanics/motion/MotionController.h"
#include "match3/mechanics/platforms/PlatformController.h"
#include "match3/mechanics/platforms/PlatformTrigerStonesController.h"
#include "match3/mechanics/poster/PosterController.h"
#include "match3/mechanics/swipe/SwipeBonusController.h"
#include "match3/mechanics/wolf/WolfController.h"
#include "match3/replay/ReplayRecorder.h"
#include "match3/states/FieldStates.h"
#include "match3/statistics/CategoryLevels.h"
#include "match3/timeline/ExplodeAction.h"
#include "match3/timeline/GameTimeline.h"

namespace game::match3 {

const ClassInfo& ActionsFactory::info() {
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
                                      .inject(&ActionsFactory::exploder)
                                      .inject(&ActionsFactory::effectsConfiguration)
                                      .inject(&ActionsFactory::levelCounterController)
                                      .inject(&ActionsFactory::climbController)
                                      .inject(&ActionsFactory::conveyorController)
                                      .inject(&ActionsFactory::glassController)
                                      .inject(&ActionsFactory::modeController)
                                      .inject(&ActionsFactory::motionController)
                                      .inject(&ActionsFactory::platformController)
                                      .inject(&ActionsFactory::platformTriggerController)
                                      .inject(&ActionsFactory::posterController)
                                      .inject(&ActionsFactory::swipeBonusController)
                                      .inject(&ActionsFactory::wolfController);
    return info;
}

Ref<BaseAction> ActionsFactory::init(Ref<BaseAction> action) {
    action->init(this);
    return action;
}

Ref<BaseAction> ActionsFactory::createExplodeAction(Explosion* explosion) {
    return init(make<ExplodeAction>(explosion));
}

}  // namespace game::match3
