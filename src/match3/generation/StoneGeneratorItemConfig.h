#pragma once

#include <string>
#include <utility>
#include <vector>

#include "match3/levels/ParsedStoneDataSource.h"

namespace game::match3 {

class MathRandomStone;

/// What one entry of a level's balance drops next. An entry may stand for several colours, which come in turn, each
/// once before any comes again; and for either of the two lines, chosen at random for each stone.
class StoneGeneratorItemConfig {
public:
    /// The entry must outlive this object.
    StoneGeneratorItemConfig(const ParsedStoneDataSource& balanceItem, MathRandomStone& chance);

    /// For an entry of runes: the most runes of all kinds that the level makes; 0 for no limit.
    void setGlobalRuneOnFieldParam(int globalRuneOnField);

    /// These take the next value and choose the following one at random.
    const StoneType* getStoneTypeForDrop(MathRandomStone& chance);
    const StoneEffect* getStoneEffectForDrop(MathRandomStone& chance);

    /// For an entry of several colours, those that may be previewed, sorted by name.
    std::vector<const StoneType*> getDisplayableThumbStoneTypes() const;
    /// Everything that it may drop.
    const std::vector<std::pair<const StoneType*, const StoneEffect*>>& getAllPossibleCombinationsOfTypeEffectPair()
        const {
        return _typeAndEffectsPairs;
    }
    /// The name of the counter of how many more may be made.
    std::string getLevelCountAvailableKey() const;

    bool isRandomStoneTypes() const { return !randomStoneTypes.empty(); }
    bool isRandomStoneEffect() const { return !randomStoneEffects.empty(); }

    /// The balance entry, with all settings that this class doesn't change.
    const ParsedStoneDataSource& entry;

    const StoneType* stoneType;
    /// Null for none, which is not the same as the effect NONE.
    const StoneEffect* effect;
    bool isMark = false;
    int level;
    /// The current weight, and the weight given by the balance.
    int percent;
    int constantPercent;
    int onFieldMax;
    int globalOnFieldMax = 0;

    /// The colours, sorted by name; empty for an entry of a single type.
    std::vector<const StoneType*> randomStoneTypes;
    std::vector<const StoneEffect*> randomStoneEffects;

private:
    void parseRandomColors();
    void regenerateCurrentRandomStonesList(MathRandomStone& chance);
    void listPairs();

    std::vector<const StoneType*> _hiddenOnThumbs;
    /// The colours left in the current round; the last one comes next.
    std::vector<const StoneType*> _currentRandomStoneTypes;
    std::vector<std::pair<const StoneType*, const StoneEffect*>> _typeAndEffectsPairs;
};

}  // namespace game::match3
