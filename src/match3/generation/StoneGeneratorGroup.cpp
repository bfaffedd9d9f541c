/*
 * Holds a list of generator items and tells which of them may be used at a position now, by
 * putting each item's own tests to it. Subgroups are full groups of their own, held by name; only
 * the combined filter and the counter updates go down into them, while the other queries look at
 * the group's own list. For falling stones the group also remembers its last chosen item and the
 * length of its run, so onStoneItemChosen() has to follow each choice for the repeat limit to
 * work.
 */
#include "match3/generation/StoneGeneratorGroup.h"

#include <algorithm>

namespace game::match3 {

bool GeneratorFilterRunes(const StoneGeneratorItem& item) {
    return item.config().stoneType->rune;
}

bool GeneratorFilterRegulars(const StoneGeneratorItem& item) {
    return item.config().stoneType->regular;
}

void StoneGeneratorGroup::addItemsFromGroup(const StoneGeneratorGroup& srcGroup) {
    std::ranges::copy(srcGroup._stoneGeneratorItems, std::back_inserter(_stoneGeneratorItems));
}

StoneGeneratorGroup& StoneGeneratorGroup::getSubGroup(std::string_view name) {
    // The lookup inserts an empty pointer for a new name, which is filled at once. The group
    // itself lives on the heap, so the returned reference doesn't depend on where the map keeps
    // its entries.
    std::unique_ptr<StoneGeneratorGroup>& group = _subGroups[name];
    if (!group) {
        group = std::make_unique<StoneGeneratorGroup>(std::string(name));
    }
    return *group;
}

// The subgroup is a snapshot: items added to this group later don't reach it, and a second call
// with the same name appends the passing items again.
void StoneGeneratorGroup::createSubGroup(std::string_view type, bool (*filter)(const StoneGeneratorItem&)) {
    StoneGeneratorGroup& group = getSubGroup(type);
    std::ranges::copy_if(_stoneGeneratorItems, std::back_inserter(group._stoneGeneratorItems),
                         [&](const StoneGeneratorItem* item) { return filter(*item); });
}

void StoneGeneratorGroup::resetLevelSessionAvailable() {
    std::ranges::for_each(_stoneGeneratorItems, &StoneGeneratorItem::resetLevelSessionAvailable);
}

template <class Condition>
StoneGeneratorItems StoneGeneratorGroup::select(Condition condition) const {
    StoneGeneratorItems selected;
    selected.reserve(_stoneGeneratorItems.size());
    std::ranges::copy_if(_stoneGeneratorItems, std::back_inserter(selected), condition);
    return selected;
}

StoneGeneratorItems StoneGeneratorGroup::getAvailableStoneTypesForStart(bool onlyRegulars,
                                                                        const StoneEffect* currentEffect, int x,
                                                                        int y) const {
    return select(
        [&](const StoneGeneratorItem* item) { return item->isAvailableForStart(onlyRegulars, currentEffect, x, y); });
}

StoneGeneratorItems StoneGeneratorGroup::getAvailableStoneTypesForFall(bool allowRunes, int x, int y) const {
    return select([&](const StoneGeneratorItem* item) {
        return isNotTooOftenGenerated(item) && item->isAvailableForFall(allowRunes, x, y);
    });
}

StoneGeneratorItems StoneGeneratorGroup::getAvailableStoneTypesForUnique(int x, int y) const {
    return select([&](const StoneGeneratorItem* item) {
        return item->isAvailableForStart(false, nullptr, x, y) && item->isStartFallReached();
    });
}

StoneGeneratorItems StoneGeneratorGroup::getItemsFiltered(bool filterFieldMax, bool filterLevelCount,
                                                          bool filterStartFall, bool checkCamera, int x, int y) const {
    StoneGeneratorItems found;
    // Nothing removes duplicates here: an item that is in this group and also in a subgroup is
    // returned once for each.
    for (const auto& [name, group] : _subGroups) {
        std::ranges::copy(group->getItemsFiltered(filterFieldMax, filterLevelCount, filterStartFall, checkCamera, x, y),
                          std::back_inserter(found));
    }
    std::ranges::copy_if(_stoneGeneratorItems, std::back_inserter(found), [&](const StoneGeneratorItem* item) {
        return item->isItemMatchesFilter(filterFieldMax, filterLevelCount, filterStartFall, checkCamera, x, y);
    });
    return found;
}

void StoneGeneratorGroup::onStoneItemChosen(const StoneGeneratorItem* item) {
    // A null item or one with notCheckRecursion starts again at 1, so such an item never reaches
    // the limit.
    const bool isCounted = item && item == _lastChosenStoneItem && !item->config().entry.notCheckRecursion;
    _lastChosenStoneItemCounter = isCounted ? _lastChosenStoneItemCounter + 1 : 1;
    _lastChosenStoneItem = item;
}

// After A was chosen five times running the counter is 5 and A is refused; one choice of B sets it
// back to 1 and A may fall again. A group with fewer than two items of its own is exempt, as
// refusing its only item would leave nothing.
bool StoneGeneratorGroup::isNotTooOftenGenerated(const StoneGeneratorItem* item) const {
    return _stoneGeneratorItems.size() < 2 || item != _lastChosenStoneItem || _lastChosenStoneItemCounter < 5;
}

// The take method changes counters, so the search must stop at the first item that claims the
// stone. An item shared with a subgroup is thus counted once, and subgroups are asked before the
// group's own items.
bool StoneGeneratorGroup::offer(const GameStone* stone, bool (StoneGeneratorItem::*take)(const GameStone*)) {
    return std::ranges::any_of(_subGroups, [&](const auto& entry) { return entry.second->offer(stone, take); }) ||
           std::ranges::any_of(_stoneGeneratorItems, [&](StoneGeneratorItem* item) { return (item->*take)(stone); });
}

bool StoneGeneratorGroup::increaseAvailableCounters(const GameStone* stone) {
    return offer(stone, &StoneGeneratorItem::increaseAvailableIfFit);
}

bool StoneGeneratorGroup::decreaseAvailableCounters(const GameStone* stone) {
    return offer(stone, &StoneGeneratorItem::decreaseAvailableIfFit);
}

bool StoneGeneratorGroup::updateCollectPeriod(const GameStone* stone) {
    return offer(stone, &StoneGeneratorItem::updateCollectPeriodIfFit);
}

}  // namespace game::match3
