#pragma once

#include "match3/goals/LevelRequirement.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class BossAIController;
class BossFightController;
class Exploder;
class Explosion;
class GameCell;
class GameField;
class GameStone;
class GameTimeline;
class LevelCompleteController;

/// A stone that serves a goal counts twice when it explodes on a mirror cell: a copy of it explodes too. Keeps
/// GameStone::mirrored true for the stones that would be copied now.
class MirrorController : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Call this when the board is dealt, and whenever its cells have moved.
    void setupSource();

    /// Decides anew whether the stone is mirrored.
    void updateStone(GameStone* stone, bool updateView);
    /// The same for the stones on mirrors, after the goals have changed.
    void updateMirrors();
    void updateAllStones();
    /// Called when two bonuses are swapped together: one mirror serves both.
    void superComboStones(GameStone* stone1, GameStone* stone2);

    /// Before a stone is hit: queues the explosion of its copy.
    void update(Explosion* explosion);

    /// Whether the stone is of a kind that must not be dropped on a mirror.
    static bool notAvailadleStayOnMirror(const GameStone* stone);

private:
    GameCell* mirrorUnder(const GameStone* stone) const;
    bool mirrorAvailable(const GameStone& stone, const GameCell& cell) const;
    bool isGoal(const GameStone& stone) const;
    bool stoneGoalReq(const LevelRequirements& goals, const GameStone& stone) const;
    GameStone* createCopy(const GameStone& stone) const;

    GameField* _field = nullptr;
    GameTimeline* _timeline = nullptr;
    Exploder* _exploder = nullptr;
    LevelCompleteController* _lCController = nullptr;
    BossFightController* _bossFightController = nullptr;
    BossAIController* _bossAIController = nullptr;

    bool _hasMirrors = false;
    bool _setupComplete = false;
};

}  // namespace game::match3
