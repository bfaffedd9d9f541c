// Flowers: which colours they ask for, and which explosions reach them.
#pragma once

#include <vector>

#include "platform/base/ClassInfo.h"
#include "platform/base/Object.h"

namespace game::events {
class Event;
class EventDispatcher;
}  // namespace game::events

namespace game::match3 {

class Exploder;
class Explosion;
class GameField;
class GameStone;
class GameTimeline;
class GeneratorContainer;
class LevelCounter;
class StoneType;

/// How many of the flowers' open slots ask for a colour.
struct ActiveFlowerCount {
    const StoneType* stoneType;
    int count;
};

/// A flower has one colour slot, a petal, for each of its levels. An explosion takes a level off it only when one of
/// the stones that caused the explosion fills an open slot; boosters and the largest bonuses fill any slot. The state
/// of the slots lives on the stones, in `flowerColors` and `removedColorIndexes`.
class FlowerController : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Gives the "any colour" slots of the level's flowers their colours.
    void setupSource();
    /// Gives a flower that came during the level its slots: open to any colour with `random`, else drawn colours.
    void updateSpawnFlower(GameStone* stone, bool random);
    /// Unfolds the uncovered flowers of the active area that are still closed.
    void updateCrateFlowers();

    /// Whether an explosion may hit its stone. For an uncovered flower, true means that a slot has just been filled.
    bool availableExplode(Explosion* explosion);
    /// Called for every stone that is hit: collects the slot that availableExplode() filled.
    void update(Explosion* explosion);

    /// The colours that the flowers of the active area still ask for.
    virtual std::vector<ActiveFlowerCount> activeFlowerTypes();
    /// The first open slot that the stone can fill, or -1. No stone stands for one of the random kind.
    static int indexOfFlowerColor(const GameStone* gameStone, const GameStone* flowerStone);

private:
    void initialise();
    void preDestroy();
    void onGameStart(events::Event& event);
    void chooseColors(const GameStone& flower) const;
    void unfold(const GameStone* flower, float delay) const;

    events::EventDispatcher* _ed = nullptr;
    GameField* _field = nullptr;
    Exploder* _exploder = nullptr;
    GameTimeline* _timeline = nullptr;
    GeneratorContainer* _generator = nullptr;
    LevelCounter* _counter = nullptr;
};

}  // namespace game::match3
