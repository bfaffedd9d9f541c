#pragma once

#include <string>
#include <vector>

#include "match3/generation/Selectors.h"
#include "match3/generation/StoneGeneratorItemConfig.h"

namespace game::match3 {

class GameField;
class GameStone;

/// One entry of a level's balance while the level is played: makes its stones, and knows from the board and the level's
/// counters whether it may.
class StoneGeneratorItem {
public:
    /// The number is its own among the level's items.
    StoneGeneratorItem(const ParsedStoneDataSource& balanceItem, int runeOnField, int number, GameField& field);
    StoneGeneratorItem(const StoneGeneratorItem&) = delete;
    StoneGeneratorItem& operator=(const StoneGeneratorItem&) = delete;

    const StoneGeneratorItemConfig& config() const { return _config; }
    void setPercent(int percent) { _config.percent = percent; }

    /// Of those that one attempt may have, what is not yet on the board.
    void resetLevelSessionAvailable();

    // May it make one now? What depends on the camera asks for the place.

    /// At the start it leaves out other effects than that of the cell, unless this has none.
    bool isAvailableForStart(bool onlyRegulars, const StoneEffect* currentEffect, int posX, int posY) const;
    bool isAvailableForFall(bool allowRunes, int posX, int posY) const;
    /// Each flag asks for one of the limits.
    bool isItemMatchesFilter(bool filterFieldMax, bool filterLevelCount, bool filterStartFall, bool checkCamera,
                             int posX, int posY) const;
    /// Comes by a period of moves; onlyDropReady: and it is time.
    bool isPeriodical(bool onlyDropReady) const;
    /// The board has fewer of them than it should.
    bool isMinimumUnresolved(int posX, int posY, bool checkCamera) const;
    bool isStartFallReached() const {
        return _config.entry.startFall < 2 || getUserMovesCount() >= _config.entry.startFall;
    }

    /// Takes what comes next, and counts nothing.
    GameStone* drawStone(MathRandomStone& chance);
    /// For the board, but not on it yet.
    GameStone* createStone(bool updatePeriod);
    /// One of each colour that may be shown beforehand; empty for an entry of one kind.
    std::vector<GameStone*> createRandomColoredGameStonesForThumbs() const;

    /// The period begins anew.
    void updatePeriodCounter();

    // The first item that a stone could be of takes it; these say whether this one has.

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
    /// The boss's too.
    int getUserMovesCount() const;

    GameField& _field;
    StoneGeneratorItemConfig _config;
    std::string _availableKey;
    std::string _periodCountdownKey;
    std::vector<StoneSelector> _conditions;
};

}  // namespace game::match3
