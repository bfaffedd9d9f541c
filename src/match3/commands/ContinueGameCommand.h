#pragma once

#include "platform/base/ClassInfo.h"

namespace game::match3 {

class BossAIController;
class GameField;
class GameTimeline;
class LevelCounter;
class ScoreController;

/// Continues a lost level after the player has accepted an offer.
class ContinueGameCommand : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void execute();

    /// Unlocks the board, unless a cycle runs, whose end will do that. A board without a move is shuffled first.
    static void returnBoardToPlayer(GameField& field, GameTimeline& timeline);

private:
    GameTimeline* _timeLine = nullptr;
    GameField* _field = nullptr;
    ScoreController* _scoreController = nullptr;
    LevelCounter* _counter = nullptr;
    BossAIController* _bossAIController = nullptr;
};

}  // namespace game::match3
