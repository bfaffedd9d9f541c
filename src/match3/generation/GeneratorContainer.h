// Where a level's new stones come from.
#pragma once

#include <vector>

#include "match3/board/StoneEffect.h"
#include "match3/board/StoneType.h"
#include "platform/base/ClassInfo.h"
#include "platform/base/OrderedMap.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {

class BonusGenerator;
class CategoryLevels;
class Combination;
class GameCell;
class GameField;
class GameStone;
class StoneGenerator;
class StoneListGenerator;
struct EaseData;
struct FieldBuilderDO;

/// The board's single source of new stones: those that a level fixes for a cell come first, then the one colour after
/// the last move, then what the level's balance gives. New stones belong to the level's board, but are not on it yet.
///
/// Operations that forward to StoneGenerator are documented there under the same names.
class GeneratorContainer : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void initialise();
    void dispose() override;

    /// Never null: an empty stone when nothing may fall there now.
    virtual GameStone* nextFallStone(int x, int y);
    /// Chooses by the balance alone.
    virtual GameStone* getStone(int x, int y, bool updatePeriod);
    /// `currentEffect` is the effect that the cell's stone must keep; null for none.
    virtual GameStone* nextStartStone(int x, int y, const StoneEffect* currentEffect);
    virtual GameStone* nextUniqueStone(int x, int y, GameStone* stoneDestination);
    virtual GameStone* getShuffleStone(int x, int y);
    /// Creates the empty stone that a removed stone leaves behind.
    virtual GameStone* createEmpty(int x, int y);

    /// One kind for all stones of a combination; null when there is none and it isn't forced.
    virtual const StoneType* getStoneTypeForCombination(const Combination* combination, bool force);

    // For single mechanics; null or empty when there is nothing.

    virtual GameStone* getRune(bool firstRune, bool chest);
    virtual bool availableDropRune(bool chest);
    virtual bool checkRuneIsPending(int x, int y);
    virtual GameStone* getClimb(int x, int y);
    virtual void climbUpdatePeriodCounter(int x, int y);
    virtual const StoneType* getPatternStoneType(int pattern);
    virtual std::vector<const StoneType*> getCommonStoneTypes(int x, int y);
    virtual std::vector<GameStone*> getSpecialArrowThumbnailStones(int x, int y);

    /// Whether a stone that would match at once is to be replaced.
    virtual bool needCreateUnique(bool falling) const;
    int uniqueStonePercent() const { return _uniqueStonePercent; }
    bool fallingUniqueStones() const { return _fallingUniqueStones; }

    /// The active ease; null for none.
    virtual const EaseData* ease() const;
    virtual int getIndexByBooster() const;

    virtual void startBonusState();
    virtual void reset();
    /// Called when a stone is added to or removed from the board, to update the limits on how many may be there at
    /// once.
    virtual void increaseAvailableCounters(const GameStone* stone);
    virtual void decreaseAvailableCounters(const GameStone* stone);
    /// Called when a stone was collected.
    virtual void updateCollectPeriod(const GameStone* stone);

    /// For the level's statistics: a generator has made this stone.
    void countCreated(const GameStone& stone);
    /// How many of each kind fell in by the balance.
    const OrderedMap<const StoneType*, int>& getStatistic() const { return _statistic; }
    void resetStatistic() { _statistic.clear(); }

private:
    void applyBoosterHandler(events::Event& event);

    GameField* _field = nullptr;
    FieldBuilderDO* _builderDO = nullptr;
    StoneGenerator* _stoneGenerator = nullptr;
    BonusGenerator* _bonusGenerator = nullptr;
    StoneListGenerator* _stoneListGenerator = nullptr;
    CategoryLevels* _categoryLevels = nullptr;
    /// Dispatches an event when boosters have made the level easier.
    events::EventDispatcher* _repository = nullptr;

    int _uniqueStonePercent = 0;
    bool _fallingUniqueStones = false;
    OrderedMap<const StoneType*, int> _statistic;
};

}  // namespace game::match3
