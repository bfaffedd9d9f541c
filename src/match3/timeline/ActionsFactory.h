// What actions need of their level.
#pragma once

#include "match3/timeline/BaseAction.h"
#include "platform/base/ClassInfo.h"

namespace game::events {
class EventDispatcher;
}

namespace game::match3 {

// Declarations are enough here, because the class holds only pointers to these types. Code that
// calls a member through the factory has to include that member's own header.
class AbstractStonePathfinder;
class BarrierExploder;
class BoardViews;
class BonusCollector;
class BonusProcessor;
class BoosterController;
class BossAIController;
class BossFightController;
class CategoryLevels;
class CellColorController;
class ChestController;
class ClimbController;
class ColumnController;
class CombinationFinder;
class ConveyorController;
class EffectsConfiguration;
class Exploder;
class Explosion;
class FieldStates;
class FlowerController;
class GameField;
class GameTimeline;
class GeneratorContainer;
class GlassController;
class HintsManager;
class InkController;
class InkwellController;
class InteractionController;
class LevelCompleteController;
class LevelCounter;
class LevelCounterController;
class MechanicModeController;
class MirrorController;
class MotionController;
class PlatformController;
class PlatformTrigerStonesController;
class PosterController;
class RandomGenerator;
class ReplayRecorder;
class SandController;
class ScoreController;
class StoneCounter;
class SwipeBonusController;
class WaterController;
class WolfController;
struct FieldBuilderDO;

/// Every action finds the level's members here.
class ActionsFactory : public Object {
public:
    // Static, so that the description can be had without an object.
    static const ClassInfo& info();
    // Gives the description to code that knows the object only as an Object. A subclass that
    // doesn't override this is described as an ActionsFactory, without injected fields of its own.
    const ClassInfo& classInfo() const override { return info(); }

    // Returns an action that already has its factory. An override that builds another action
    // should pass it through init() too.
    virtual Ref<BaseAction> createExplodeAction(Explosion* explosion);

    // The fields are public because actions read them directly. They are plain pointers, null
    // until the injector has filled them, and the factory deletes none of them.
    events::EventDispatcher* ed = nullptr;
    GameTimeline* timeline = nullptr;
    GameField* field = nullptr;
    FieldBuilderDO* fieldBuilderDO = nullptr;
    BoardViews* views = nullptr;
    // Its currentState() is null until a first state is set, and isPlayState() is false until
    // then.
    FieldStates* states = nullptr;
    InteractionController* interactionController = nullptr;
    HintsManager* hintsManager = nullptr;
    // The record of this factory's own board, so an action can count without asking which board it
    // runs on.
    CategoryLevels* statistics = nullptr;
    BoosterController* boosterController = nullptr;
    ReplayRecorder* replayRecorder = nullptr;

    RandomGenerator* random = nullptr;
    GeneratorContainer* generator = nullptr;
    // Known by its base type, with which nothing falls. Each hold() needs exactly one letGo(): one
    // too few keeps the stones up, and one too many clears the lock.
    AbstractStonePathfinder* fallController = nullptr;
    CombinationFinder* combinationFinder = nullptr;
    BonusCollector* bonusCollector = nullptr;
    BonusProcessor* bonusProcessor = nullptr;
    BarrierExploder* barrierExploder = nullptr;
    Exploder* exploder = nullptr;
    EffectsConfiguration* effectsConfiguration = nullptr;

    LevelCounter* counter = nullptr;
    LevelCounterController* levelCounterController = nullptr;
    StoneCounter* stoneCounter = nullptr;
    ScoreController* scoreController = nullptr;
    LevelCompleteController* lCController = nullptr;
    BossAIController* bossAIController = nullptr;
    BossFightController* bossFightController = nullptr;

    // A further controller needs a declaration above, a field here and an inject() line in info().
    ChestController* chestController = nullptr;
    ClimbController* climbController = nullptr;
    CellColorController* colorController = nullptr;
    ColumnController* columnController = nullptr;
    ConveyorController* conveyorController = nullptr;
    FlowerController* flowerController = nullptr;
    GlassController* glassController = nullptr;
    InkController* inkController = nullptr;
    InkwellController* inkwellController = nullptr;
    MirrorController* mirrorController = nullptr;
    MechanicModeController* modeController = nullptr;
    MotionController* motionController = nullptr;
    PlatformController* platformController = nullptr;
    PlatformTrigerStonesController* platformTriggerController = nullptr;
    PosterController* posterController = nullptr;
    SandController* sandController = nullptr;
    SwipeBonusController* swipeBonusController = nullptr;
    WaterController* waterController = nullptr;
    WolfController* wolfController = nullptr;

protected:
    // Protected, for the create methods of this class and its subclasses.
    Ref<BaseAction> init(Ref<BaseAction> action);
};

}  // namespace game::match3
