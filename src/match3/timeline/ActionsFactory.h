// What actions need of their level.
#pragma once

#include "match3/timeline/BaseAction.h"
#include "platform/base/ClassInfo.h"

namespace game::events {
class EventDispatcher;
}

namespace game::match3 {

class BoardViews;
class BoosterController;
class CategoryLevels;
class ClimbController;
class ConveyorController;
class EffectsConfiguration;
class Exploder;
class Explosion;
class FieldStates;
class GameField;
class GameTimeline;
class GlassController;
class HintsManager;
class InteractionController;
class LevelCounterController;
class MechanicModeController;
class MotionController;
class PlatformController;
class PlatformTrigerStonesController;
class PosterController;
class ReplayRecorder;
class SwipeBonusController;
class WolfController;
struct FieldBuilderDO;

/// Every action finds the level's members here, or through the field.
class ActionsFactory : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    virtual Ref<BaseAction> createExplodeAction(Explosion* explosion);

    events::EventDispatcher* ed = nullptr;
    GameTimeline* timeline = nullptr;
    GameField* field = nullptr;
    FieldBuilderDO* fieldBuilderDO = nullptr;
    BoardViews* views = nullptr;
    FieldStates* states = nullptr;
    InteractionController* interactionController = nullptr;
    HintsManager* hintsManager = nullptr;
    CategoryLevels* statistics = nullptr;
    BoosterController* boosterController = nullptr;
    ReplayRecorder* replayRecorder = nullptr;

    Exploder* exploder = nullptr;
    EffectsConfiguration* effectsConfiguration = nullptr;
    LevelCounterController* levelCounterController = nullptr;

    ClimbController* climbController = nullptr;
    ConveyorController* conveyorController = nullptr;
    GlassController* glassController = nullptr;
    MechanicModeController* modeController = nullptr;
    MotionController* motionController = nullptr;
    PlatformController* platformController = nullptr;
    PlatformTrigerStonesController* platformTriggerController = nullptr;
    PosterController* posterController = nullptr;
    SwipeBonusController* swipeBonusController = nullptr;
    WolfController* wolfController = nullptr;

protected:
    Ref<BaseAction> init(Ref<BaseAction> action);
};

}  // namespace game::match3
