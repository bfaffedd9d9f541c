// Turns what a level destroys into points.
#pragma once

#include <optional>
#include <set>
#include <string>

#include "match3/explosions/Score.h"
#include "match3/goals/LevelRequirement.h"
#include "platform/base/ClassInfo.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {

class BossAIController;
class ConcreteEffect;
class Explosion;
class GameCell;
class GameField;
class GameStone;
class LevelCounter;
class Poster;
class StoneEffect;
class StoneType;

/// Each plain match of one move earns more than the one before: that is the combo. What serves a goal earns a fixed
/// sum. A boss's moves earn nothing, though the points are attached to their explosions and shown.
///
/// Dispatches a new total as "scores_change" on the level's dispatcher, and listens for "scoreMultipli" there, with the
/// number by which all later points are multiplied.
class ScoreController : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// All goals of the level, also those that aren't shown.
    void setRequirements(const LevelRequirements& requirements);

    /// Call before the hit is applied to the stone, once its child explosions exist. calcRegular is set for the centre
    /// of a match.
    void addScoreForStone(Explosion* explosion, const GameStone* stone, bool calcRegular);
    void addScoreForCell(Explosion* explosion, const GameCell* cell);
    /// For the paint of a cell (effectId tells the colour, 1 for the player's) and for columns.
    void addScoreForConcrateEffect(Explosion* explosion, const ConcreteEffect* subEffect, int effectId);
    /// Returns the points as credited, after multiplication. The explosion may be null.
    Score addScores(Score score, Explosion* explosion);
    /// Multiplies the points without crediting them.
    Score multiplied(Score score) const;

    /// Copies the total to the level's counter "scores".
    void sinhroniseScores();
    void resetScores() { _scores = 0; }
    /// Called after each move.
    void resetCombo();

    int getScores() const { return _scores; }
    /// The points earned since the combo was reset.
    int getScoresCombo() const { return _scoresCombo; }
    int getCombo() const { return _combo; }

    /// The points for an uncovered poster.
    virtual Score getScorePoster(const Poster& poster) const;
    /// The points for each move left at the end.
    virtual Score getEndGameStepBonus() const { return {500}; }

protected:
    // Values that a game may override.

    virtual int getScoresDestroyedLine() const { return 120; }
    virtual int getScoreInk() const { return 20; }
    virtual int getScoresPuddle() const { return 20; }
    virtual int getScoreColor() const { return 1000; }
    virtual int getScoreDestroyedIce() const { return 1000; }
    virtual int getScoresDestroyedInkwell() const { return 500; }

private:
    void initialise();
    void preDestroy();
    void scoreMultipliHandler(events::Event& event);

    bool isGoal(std::string_view key) const { return _requirements.contains(key); }
    std::optional<Score> scoreOfStone(const Explosion& explosion, const GameStone* stone, bool calcRegular);
    std::optional<Score> scoreOfLayer(const GameStone* stone) const;
    std::optional<Score> scoreOfBarrier(const StoneType* kind, int level) const;
    std::optional<Score> scoreOfCounterEffect(const GameStone* stone) const;
    std::optional<Score> scoreOfMatch(const StoneType* kind, const Explosion& explosion);
    std::optional<Score> scoreOfBlast(const Explosion& explosion) const;
    std::optional<Score> scoreOfCell(const ConcreteEffect* effect, const GameCell* cell) const;

    GameField* _field = nullptr;
    BossAIController* _bossAIController = nullptr;
    LevelCounter* _counter = nullptr;
    events::EventDispatcher* _ed = nullptr;

    std::set<std::string, std::less<>> _requirements;
    int _scores = 0;
    int _scoresCombo = 0;
    int _combo = 0;
    /// Grows also with stones that serve a goal.
    int _comboFactor = 1;
    float _multiplicator = 1;
};

}  // namespace game::match3
