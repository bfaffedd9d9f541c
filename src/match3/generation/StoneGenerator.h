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
class FlowerController;
class GameCell;
class GeneratorContainer;
class LevelCounter;
class RandomGenerator;
class StoneCounter;
struct FieldBuilderDO;

/// Chooses new stones by the balance of the level's file. They are not on the board yet.
///
/// What it draws, from which of the level's two streams and in which order, is part of what a seed decides.
class StoneGenerator : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Call once the board has its size. The seed is used unless the balance has its own.
    void initialize(int32_t seed);

    // In these, an entry of which the board has too few stones takes priority.

    /// An empty stone when nothing may fall there now. With `ignoreAllRestrictions`, it then picks any stone that may
    /// ever fall.
    GameStone* nextFallStone(int x, int y, bool ignoreAllRestrictions, bool updatePeriod);
    /// A stone for the initial board that suits `currentEffect`, which the cell's stone keeps; that may be null.
    GameStone* nextStoneStart(int x, int y, const StoneEffect* currentEffect);

    /// A coloured stone for a shuffle.
    GameStone* nextShuffleStone(int x, int y);
    /// A replacement for a stone that would make a match; null if there is none. On levels that are to run by
    /// themselves it makes pairs instead.
    GameStone* nextUniqueStone(int x, int y, const GameStone* stoneDestination);
    /// A colour for the stones of a move, which makes no match before the move; if there is none, any colour with
    /// `force`, otherwise null.
    const StoneType* getStoneTypeForCombination(const Combination& combination, bool force);
    /// The colours that may fall in at a cell now, each as often as the balance names it.
    std::vector<const StoneType*> getCurrentRegularsDropList(const GameCell& cell) const;

    // What single mechanics ask for. Null or empty where there is nothing.

    /// firstRune: while the board is dealt. Either flag bypasses the limits on the board and on the first moves.
    GameStone* forceGetRune(bool firstRune, bool chest);
    bool availableDropRune(bool chest) const { return !runesToDrop(false, chest).empty(); }
    /// Whether a rune is due at a cell, or within sight of a camera that shows the cell.
    bool checkRuneIsPending(int x, int y) const;
    /// A climbing stone that starts at this cell.
    GameStone* getClimb(int x, int y);
    void climbUpdatePeriodCounter(int x, int y);
    /// A colour for each number, for levels that only say which cells are alike.
    const StoneType* getPatternStoneType(int pattern);
    /// The stone types without an effect, in no particular order.
    std::vector<const StoneType*> getCommonStoneTypes(int x, int y);
    /// The stones that a special arrow shows as a preview of what it drops.
    std::vector<GameStone*> getSpecialArrowThumbnailStones(int x, int y);

    // Limits.

    /// Resets the limits for a new attempt.
    void reset();
    /// From now on, entries reserved for the end-of-level bonus fall too.
    void startBonusState();
    void increaseAvailableCounters(const GameStone* stone);
    void decreaseAvailableCounters(const GameStone* stone);
    void updateCollectPeriod(const GameStone* stone);

    // How the level gets easier for a player who keeps losing it.

    /// The active ease; null for none.
    const EaseData* ease() const { return _ease ? &*_ease : nullptr; }
    /// The active ease's index among the level's eases, from 1; 0 for none.
    int getIndexByBooster() const { return _ease ? _easePlace : 0; }
    /// Switches to the ease that boosters have led to, if it is stronger. Call updateEase() to apply the weights.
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
    /// Picks an item at random, by weight where weights apply; null for an empty list.
    StoneGeneratorItem* choose(const StoneGeneratorItems& items);
    StoneGeneratorItem* randomStoneType(StoneGeneratorItems items);
    StoneGeneratorItem* weightedRandomStoneType(const StoneGeneratorItems& items);
    StoneGeneratorItem* getItemWithUnresolvedMinimum(const StoneGeneratorItems& items, int x, int y);

    /// Returns an empty stone for a null item.
    GameStone* createStone(StoneGeneratorItem* stoneItem, int x, int y, bool updatePeriod);

    FieldBuilderDO* _builderDO = nullptr;
    GameField* _field = nullptr;
    RandomGenerator* _random = nullptr;
    FlowerController* _flowerController = nullptr;
    LevelCounter* _counter = nullptr;
    StoneCounter* _stoneCounter = nullptr;
    GeneratorContainer* _generator = nullptr;

    std::optional<StoneGeneratorGroups> _groups;
    std::optional<StoneGeneratorAreaFilter> _areaFilter;
    bool _weighted = false;
    /// A negative value asks for pairs instead.
    int _uniqueStonePercent = 0;
    bool _bonusState = false;
    std::map<int, const StoneType*> _patterns;

    std::vector<EaseData> _eases;
    std::optional<EaseData> _ease;
    int _easePlace = 0;
    EaseWeights _easeWeights;
};

}  // namespace game::match3
