// Chests: what they hold, when they open and what they throw.
#pragma once

#include <optional>
#include <unordered_set>
#include <vector>

#include "match3/generation/Selectors.h"
#include "match3/mechanics/CycleEndMechanicBase.h"
#include "match3/mechanics/chest/ChestExplostionData.h"

namespace game::events {
class EventDispatcher;
}

namespace game::match3 {

class AbstractStonePathfinder;
class CellColor;
class Explosion;
class GameField;
class GameTimeline;
class GeneratorContainer;
class LevelCompleteController;
class LevelCounter;
class RandomGenerator;
struct FieldBuilderDO;

/// A chest is armed with a rolled content, which the generators count as on the board already. The hit that takes its
/// last level opens it: as soon as the board offers enough targets, each item flies to a stone and replaces it. Then
/// the chest is armed again, until its data says that it is used up. The steps in time are in chestActions.h.
class ChestController : public CycleEndMechanicBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Empties the chests of the active area.
    void setLevel();
    /// Rolls a content for every chest that has none.
    void updateChests();
    /// Whether a chest holds that cell colour for its next opening.
    bool haveCellColor(const CellColor* cellColor, SelectType selectType) const;

    /// Called for every stone that is hit.
    void update(Explosion* explosion);

    /// One attempt to open the chest. On success its throws are queued and it is armed again.
    bool tryExplodeChest(GameStone* chest);
    /// Has the chest tried at the end of every cycle from now on, until it opens.
    void retryAtCycleEnd(GameStone* chest) { _retriedChests.push_back(chest); }
    /// A stone that was drawn for a throw never reached the board.
    void giveBack(const GameStone* stone);

    // While a chest waits for its burst, the level is not judged and the board is not shuffled.
    void addWaitedChest(const GameStone* stone) { _waitedChests.insert(stone); }
    void removeWaitedChest(const GameStone* stone) { _waitedChests.erase(stone); }
    virtual bool isWaitedChest() const { return !_waitedChests.empty(); }

    /// Forgets the chests and stones of a trial on the clone.
    void resetTrial();

    void cameraWasChanged() override {}

protected:
    CycleEndMechanicResult internalExecuteCycleEndMechanic() override;

private:
    using Throws = std::vector<ChestExplostionData>;

    void updateChestDrop(GameStone* chest);
    void resetChest(const GameStone* chest);
    /// The template of the item's stones; null for an item that names nothing.
    GameStone* getDropStone(const ChestDataItem& item, int posX, int posY);
    GameStone* drawRune();
    /// Nothing when the chest has to wait for more targets.
    std::optional<Throws> planThrows(GameStone* chest);
    GameStone* getSpawnStone(bool isFirst, GameStone* dropStone, const GameStone* target, const ChestDataItem& item);

    events::EventDispatcher* _ed = nullptr;
    GameTimeline* _timeline = nullptr;
    GameField* _field = nullptr;
    FieldBuilderDO* _builderDO = nullptr;
    RandomGenerator* _random = nullptr;
    GeneratorContainer* _generator = nullptr;
    LevelCounter* _counter = nullptr;
    LevelCompleteController* _lCController = nullptr;
    AbstractStonePathfinder* _fallController = nullptr;

    std::unordered_set<const GameStone*> _waitedChests;
    std::vector<GameStone*> _retriedChests;
    /// Runes drawn for chests, which the generators have counted as on the board.
    std::unordered_set<const GameStone*> _countedRunes;
};

}  // namespace game::match3
