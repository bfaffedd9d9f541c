// The end-of-level bonus.
#pragma once

#include <functional>
#include <vector>

#include "match3/explosions/Score.h"
#include "match3/states/IFieldWrapperState.h"
#include "platform/base/ClassInfo.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {

class BonusStateView;
class GameField;
class GameStone;
class GameTimeline;
class LevelCounter;
class LevelsSettings;
class RandomGenerator;
class ScoreController;
struct FieldBuilderDO;

/// The goals are met. All bonuses on the board explode; the moves that are left become line bonuses, for which stars
/// fly to some of the stones; these explode too; then the level ends. Each move that is left also earns points. All of
/// it goes by the level's timeline, so it comes out the same with any screen or headless.
///
/// Dispatches on the level's dispatcher "bonusStateStart", "bonusCleanCycleEnd" with the counter before the moves are
/// spent, and "updateMovesCount" whenever some are.
class BonusState : public IFieldWrapperState {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    std::string_view name() const override { return "bonusState"; }
    void start() override;
    void stop() override;
    void dispose() override;

    /// How many moves each line bonus costs: the first five one, the others three, the last what remains.
    static std::vector<int> getBonusCount(int moves);

private:
    void after(float seconds, std::function<void()> step);
    void doStart();
    void destroyBonuses();
    std::vector<GameStone*> bonusesOnBoard() const;
    void onCascadeComplete(events::Event& event);
    void giveBonuses();
    bool initStepBonuses();
    void createRandomBonusComplete(GameStone* stone, int movesToBurn);
    void timeLineComplete();
    void endState();
    void setMoveCount(int count);

    events::EventDispatcher* _ed = nullptr;
    GameField* _field = nullptr;
    LevelCounter* _levelCounter = nullptr;
    ScoreController* _scoreController = nullptr;
    GameTimeline* _gameTimeline = nullptr;
    RandomGenerator* _random = nullptr;
    FieldBuilderDO* _builderDO = nullptr;
    BonusStateView* _view = nullptr;
    LevelsSettings* _settings = nullptr;

    bool _isRunning = false;
    bool _bonusesGiven = false;
};

}  // namespace game::match3
