#pragma once

#include "match3/generation/Selectors.h"
#include "match3/mechanics/CycleMechanics.h"
#include "platform/base/ClassInfo.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {

class CategoryLevels;
class ChestController;
class GameField;
class GameTimeline;
class LevelCounter;
class MirrorController;
struct FieldBuilderDO;

/// When a board has no move left at the end of a cycle, its stones change places until it has one. Where that can't
/// help, the level is lost. Dispatches "shuffleAnalitics" with the level's counter.
class ShuffleController : public Object, public ICycleEndController {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    bool doExecuteCycleEnd(CycleEndMode mode, LevelStatus levelState) override {
        return levelState != LevelStatus::WON && mode == CycleEndMode::CASCADE_END;
    }
    CycleEndMechanicResult executeCycleEndMechanic() override;

    /// Deals the stones anew although there are moves. Does nothing and returns false while the player can't move.
    bool shuffleNow();

private:
    void initialise();
    bool needToRefresh() const;
    CycleEndMechanicResult refreshStones();
    void showShuffle();

    events::EventDispatcher* _ed = nullptr;
    GameField* _field = nullptr;
    GameTimeline* _gameTimeline = nullptr;
    CategoryLevels* _statistics = nullptr;
    FieldBuilderDO* _builderDO = nullptr;
    LevelCounter* _counter = nullptr;
    ChestController* _chestController = nullptr;
    MirrorController* _mirrorController = nullptr;
    StoneSelector _shuffleSelector;
};

}  // namespace game::match3
