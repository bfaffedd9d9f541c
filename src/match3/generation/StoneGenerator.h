#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "match3/generation/EaseWeights.h"
#include "match3/generation/StoneGeneratorAreaFilter.h"
#include "match3/generation/StoneGeneratorGroups.h"
#include "match3/levels/EaseData.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class Combination;
class GameCell;
class RandomGenerator;
struct FieldBuilderDO;

/// Chooses new stones by the balance of the level's file. They are not on the board yet.
///
/// What it draws, from which of the level's two streams and in which order, is part of what a seed decides.
class StoneGenerator : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// For the board in its size. The seed counts unless the balance has one of its own.
    void initialize(int32_t seed);

    // An entry of which the board has too few comes before all others here.

    /// An empty stone when nothing may fall there now. Without restrictions it is then anything that may ever fall.
    GameStone* nextFallStone(int x, int y, bool ignoreAllRestrictions, bool updatePeriod);
    /// To go with the effect that the cell's stone keeps; null for none.
    GameStone* nextStoneStart(int x, int y, const StoneEffect* currentEffect);

    /// Of a colour.
    GameStone* nextShuffleStone(int x, int y);
    /// In the place of one that would make a match; null when there is none. On levels that are to run by themselves it
    /// makes pairs instead.
    GameStone* nextUniqueStone(int x, int y, const GameStone* stoneDestination);
    /// A colour for the stones of a move, which makes no match before the move; forced, any colour where there is no
    /// such one. Null for none.
    const StoneType* getStoneTypeForCombination(const Combination& combination, bool force);
    /// The colours that may fall in at a cell now, each as often as the balance names it.
    std::vector<const StoneType*> getCurrentRegularsDropList(const GameCell& cell) const;

    // What single mechanics ask for. Null or empty where there is nothing.

    /// firstRune: while the board is dealt. Both flags put the limits on the board and on the first moves aside.
    GameStone* forceGetRune(bool firstRune, bool chest);
    bool availableDropRune(bool chest) const { return !runesToDrop(false, chest).empty(); }
    /// Whether one is to come at a cell, or in sight of a camera that shows it.
    bool checkRuneIsPending(int x, int y) const;
    /// One that begins to climb at a cell.
    GameStone* getClimb(int x, int y);
    void climbUpdatePeriodCounter(int x, int y);
    /// A colour for each number, for levels that only say which cells are alike.
    const StoneType* getPatternStoneType(int pattern);
    /// Those without an effect, in any order.
    std::vector<const StoneType*> getCommonStoneTypes(int x, int y);
    /// What a special arrow shows of what it drops.
    std::vector<GameStone*> getSpecialArrowThumbnailStones(int x, int y);

    // Limits.

    /// For a new attempt.
    void reset();
    /// From now on entries fall too that are kept for the end of the level.
    void startBonusState();
    void increaseAvailableCounters(const GameStone* stone);
    void decreaseAvailableCounters(const GameStone* stone);
    void updateCollectPeriod(const GameStone* stone);

    // How the level gets easier for a player who keeps losing it.

    /// Null for none.
    const EaseData* ease() const { return _ease ? &*_ease : nullptr; }
    /// Its place in the order of the level's eases, from 1; 0 for none.
    int getIndexByBooster() const { return _ease ? _easePlace : 0; }
    /// Takes the ease to which boosters have led, if it is a stronger one. The weights follow with updateEase().
    void makeEasier(int indexByBooster);
    void updateEase();
    /// Stones are made unique until an ease begins to act, or all the time where the level says so.
    bool needCreateUnique() const;

    /// The ease with the most lost attempts that the player has reached; null for none.
    static const EaseData* easeByAttemps(const std::vector<EaseData>& eases, int lostAttempts);

protected:
    /// Whether new stones shall make no squares of two by two either.
    virtual bool checkSquareNeighbours() const { return false; }

private:
    GameStone* nextWithoutRestrictions(StoneGeneratorGroup& group, int x, int y, bool updatePeriod);
    StoneGeneratorItem* chooseForFall(const StoneGeneratorItems& candidates, int x, int y);
    StoneGeneratorItems filterForStart(int x, int y, const StoneGeneratorItems& types);
    StoneGeneratorItems runesToDrop(bool firstRune, bool chest) const;

    void offer(const GameStone* stone, bool (StoneGeneratorGroup::*take)(const GameStone*));

    size_t drawIndex(const StoneGeneratorItems& items);
    /// By weight where weights count; null for an empty list.
    StoneGeneratorItem* choose(const StoneGeneratorItems& items);
    StoneGeneratorItem* randomStoneType(StoneGeneratorItems items);
    StoneGeneratorItem* weightedRandomStoneType(const StoneGeneratorItems& items);
    StoneGeneratorItem* getItemWithUnresolvedMinimum(const StoneGeneratorItems& items, int x, int y);

    /// An empty stone for no item.
    GameStone* createStone(StoneGeneratorItem* stoneItem, int x, int y, bool updatePeriod);

    FieldBuilderDO* _builderDO = nullptr;
    GameField* _field = nullptr;
    RandomGenerator* _random = nullptr;
    FlowerController* _flowerController = nullptr;

    std::optional<StoneGeneratorGroups> _groups;
    std::optional<StoneGeneratorAreaFilter> _areaFilter;
    bool _weighted = false;
    /// Below 0 it asks for pairs.
    int _uniqueStonePercent = 0;
    bool _bonusState = false;
    std::map<int, const StoneType*> _patterns;

    std::vector<EaseData> _eases;
    std::optional<EaseData> _ease;
    int _easePlace = 0;
    EaseWeights _easeWeights;
};

}  // namespace game::match3
