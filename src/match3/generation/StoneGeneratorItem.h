#pragma once

#include <string>
#include <vector>

#include "match3/generation/Selectors.h"
#include "match3/generation/StoneGeneratorItemConfig.h"

namespace game::match3 {

class GameField;
class GameStone;
class GeneratorContainer;
class LevelCounter;
class RandomGenerator;
class StoneCounter;

/// One entry of a level's balance while the level is played: makes its stones, and knows from the board and the level's
/// counters whether it may.
class StoneGeneratorItem {
public:
    /// What the items need of their level.
    struct Level {
        GameField& field;
        RandomGenerator& random;
        LevelCounter& counter;
        StoneCounter& stoneCounter;
        GeneratorContainer& generator;
    };

    /// The number must be unique among the level's items.
    StoneGeneratorItem(const ParsedStoneDataSource& balanceItem, int runeOnField, int number, const Level& level);
    StoneGeneratorItem(const StoneGeneratorItem&) = delete;
    StoneGeneratorItem& operator=(const StoneGeneratorItem&) = delete;

    const StoneGeneratorItemConfig& config() const { return _config; }
    void setPercent(int percent) { _config.percent = percent; }

    /// Resets how many more stones may be made: the limit for one attempt, minus those already on the board.
    void resetLevelSessionAvailable();

    // Whether the item may make a stone now. Checks that depend on the camera take the position.

    /// On the initial board, items with an effect other than the cell's are excluded, unless the cell has none.
    bool isAvailableForStart(bool onlyRegulars, const StoneEffect* currentEffect, int posX, int posY) const;
    bool isAvailableForFall(bool allowRunes, int posX, int posY) const;
    /// Each flag enables the check of one limit.
    bool isItemMatchesFilter(bool filterFieldMax, bool filterLevelCount, bool filterStartFall, bool checkCamera,
                             int posX, int posY) const;
    /// Whether the item drops by a period of moves; with onlyDropReady, also whether it is due.
    bool isPeriodical(bool onlyDropReady) const;
    /// Whether the board has fewer of these stones than their minimum.
    bool isMinimumUnresolved(int posX, int posY, bool checkCamera) const;
    bool isStartFallReached() const {
        return _config.entry.startFall < 2 || getUserMovesCount() >= _config.entry.startFall;
    }

    /// Draws the next stone without updating any counter.
    GameStone* drawStone(MathRandomStone& chance);
    /// Creates a stone for the board, without placing it.
    GameStone* createStone(bool updatePeriod);
    /// One stone of each colour that may be previewed; empty for an entry of a single type.
    std::vector<GameStone*> createRandomColoredGameStonesForThumbs() const;

    /// Restarts the period.
    void updatePeriodCounter();

    // A stone is claimed by the first item that could have made it; these return whether this item claimed it.

    bool increaseAvailableIfFit(const GameStone* stone);
    bool decreaseAvailableIfFit(const GameStone* stone);
    bool updateCollectPeriodIfFit(const GameStone* stone);
    bool checkStoneFit(const GameStone* stone) const;

private:
    GameStone* makeStone(const StoneType* kind, const StoneEffect* effect) const;
    const ParsedMinMaxOnCameraDataSource* getCurrentCameraConfig(int posX, int posY) const;
    bool checkCountOnField(bool checkCamera, int posX, int posY) const;
    bool isAvailableInLevel() const;
    int getOnFieldCount() const;
    int getOnCurrentCameraCount() const;
    /// Includes the boss's moves.
    int getUserMovesCount() const;

    Level _level;
    StoneGeneratorItemConfig _config;
    std::string _availableKey;
    std::string _periodCountdownKey;
    std::vector<StoneSelector> _conditions;
};

}  // namespace game::match3
