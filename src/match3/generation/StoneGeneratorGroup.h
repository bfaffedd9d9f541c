#pragma once

#include <memory>
#include <string>
#include <vector>

#include "match3/generation/StoneGeneratorItem.h"
#include "platform/base/OrderedMap.h"

namespace game::match3 {

using StoneGeneratorItems = std::vector<StoneGeneratorItem*>;

// Filters for subgroups.

bool GeneratorFilterRunes(const StoneGeneratorItem& item);
/// Accepts coloured stones.
bool GeneratorFilterRegulars(const StoneGeneratorItem& item);

/// Items that serve the same cells. An item may be in several groups.
///
/// A group with a choice doesn't let one item fall more than five times in a row.
class StoneGeneratorGroup {
public:
    explicit StoneGeneratorGroup(std::string groupID) : _groupID(std::move(groupID)) {}

    const std::string& groupID() const { return _groupID; }
    /// The group's own items, without those of its subgroups.
    const StoneGeneratorItems& stoneGeneratorItems() const { return _stoneGeneratorItems; }

    void addItem(StoneGeneratorItem* item) { _stoneGeneratorItems.push_back(item); }
    void addItemsFromGroup(const StoneGeneratorGroup& srcGroup);
    /// The subgroup is created on first use.
    StoneGeneratorGroup& getSubGroup(std::string_view name);
    /// Creates a subgroup of the group's own items that pass the filter.
    void createSubGroup(std::string_view type, bool (*filter)(const StoneGeneratorItem&));

    void resetLevelSessionAvailable();

    // The group's own items that may be used at a position now.

    StoneGeneratorItems getAvailableStoneTypesForStart(bool onlyRegulars, const StoneEffect* currentEffect, int x,
                                                       int y) const;
    StoneGeneratorItems getAvailableStoneTypesForFall(bool allowRunes, int x, int y) const;
    /// Candidates to replace a stone that would make a match.
    StoneGeneratorItems getAvailableStoneTypesForUnique(int x, int y) const;
    /// Includes the items of subgroups, which come first. See StoneGeneratorItem::isItemMatchesFilter().
    StoneGeneratorItems getItemsFiltered(bool filterFieldMax, bool filterLevelCount, bool filterStartFall,
                                         bool checkCamera, int x, int y) const;

    /// Called after each choice of a falling stone; the item may be null.
    void onStoneItemChosen(const StoneGeneratorItem* item);
    bool isNotTooOftenGenerated(const StoneGeneratorItem* item) const;

    // These return whether an item of the group, or of a subgroup, claimed the stone.

    bool increaseAvailableCounters(const GameStone* stone);
    bool decreaseAvailableCounters(const GameStone* stone);
    bool updateCollectPeriod(const GameStone* stone);

private:
    template <class Condition>
    StoneGeneratorItems select(Condition condition) const;
    bool offer(const GameStone* stone, bool (StoneGeneratorItem::*take)(const GameStone*));

    std::string _groupID;
    StoneGeneratorItems _stoneGeneratorItems;
    OrderedMap<std::string, std::unique_ptr<StoneGeneratorGroup>> _subGroups;
    const StoneGeneratorItem* _lastChosenStoneItem = nullptr;
    int _lastChosenStoneItemCounter = 0;
};

}  // namespace game::match3
