// Turns matches into trees of explosions, and applies single explosions to stones.
#pragma once

#include <span>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "match3/explosions/Explosion.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class ActionsFactory;
class BaseAction;
class BonusCollector;
class CellColorController;
class Combination;
class CraftController;
class GameField;
class GameTimeline;
class LevelCompleteController;
class LevelCounter;
class LevelCounterController;
class SandController;
class ScoreController;

class Exploder : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// One root for each match, with a child for each other stone, and with the bonus that the match earned.
    std::vector<Explosion*> explodeCombinations(std::span<Combination* const> combinations);
    Explosion* explodeCombination(const Combination& combination);

    /// Queues these explosions and all that they cause. A child's delay counts from its parent's explosion. Returns
    /// when the last one happens, in seconds from now.
    float createExplodeActionsRecurcive(const std::vector<Explosion*>& explosions, float parentDelay);

    // For mechanics that explode single stones.

    Explosion* createExplosion(GameStone* stone, const ExplosionEffect* effect = nullptr);
    Ref<BaseAction> createExplodeAction(Explosion* explosion);
    void addActionToTimeline(const Ref<BaseAction>& action, float delay);

    /// Applies one hit: takes a layer off the explosion's stone, earns points, and counts for the goals. calcRegular is
    /// set for the centre of a match.
    void explodeStone(Explosion* explosion, bool calcRegular);

    /// Adds a flight to a goal's panel, if the level has such a goal and it is still open. A colour given to a flower
    /// always flies.
    void addFlyEffect(Explosion* explosion, const StoneType* flowerType, std::string_view requirementType);

    /// Half a second between two hits of the same stone, in a tree where it is hit more than once.
    using Delays = std::unordered_map<const GameStone*, float>;
    static void addDelays(Explosion* explosion, Delays& delays);

private:
    Explosion* createPart(const Combination& combination, GameStone* stone, const ExplosionEffect* effect);
    void count(Explosion* explosion, std::string_view key) { count(explosion, key, key); }
    /// Counts for a goal whose name differs from that of its counter.
    void count(Explosion* explosion, std::string_view key, std::string_view requirementType);
    void addStoneCouts(Explosion* explosion);
    void barrierUpdateCounter(Explosion* explosion);

    GameField* _field = nullptr;
    LevelCounter* _levelCounter = nullptr;
    LevelCounterController* _levelCountControll = nullptr;
    ScoreController* _scoreController = nullptr;
    BonusCollector* _bonusCollector = nullptr;
    LevelCompleteController* _lCController = nullptr;
    CraftController* _craftController = nullptr;
    CellColorController* _colorController = nullptr;
    SandController* _sandController = nullptr;
    ActionsFactory* _actionsFactory = nullptr;
    GameTimeline* _timeline = nullptr;
};

}  // namespace game::match3
