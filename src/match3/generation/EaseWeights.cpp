/*
 * Scales the weights of the two sorts of stones that an ease names and gives the other items their
 * usual weight. apply() first releases a flower colour that is no longer asked for, then resets
 * the weights and groups the unclaimed items by kind. It next serves the sorts that name a kind,
 * and only then fills what is left at random. The choices stay in _items between calls, so a later
 * call weighs the same stones again.
 */
#include "match3/generation/EaseWeights.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/board/RandomGenerator.h"
#include "match3/levels/EaseData.h"
#include "platform/base/Numbers.h"
#include "platform/base/SortBy.h"
#include "platform/base/quickSort.h"
#include "platform/util/Cc.h"

namespace game::match3 {

namespace {

bool isAskedFor(const StoneGeneratorItems& items, const std::vector<ActiveFlowerCount>& flowerTypes) {
    return std::ranges::any_of(items, [&](const StoneGeneratorItem* item) {
        return std::ranges::count(flowerTypes, item->config().stoneType, &ActiveFlowerCount::stoneType) > 0;
    });
}

void weigh(const StoneGeneratorItems& items, int percent) {
    for (StoneGeneratorItem* item : items) {
        // The percentage applies to constantPercent and not to the current weight, so repeated
        // calls don't build up: 150 percent of a usual 20 is 30 each time.
        const int usual = item->config().constantPercent;
        item->setPercent(toInt(percent / 100.0 * usual));
        Cc::log(fmt::format("Update Ease StoneType: {}, defaultPercent: {}, newPercent: {}",
                            item->config().stoneType->name, usual, item->config().percent));
    }
}

}  // namespace

bool EaseWeights::isTaken(const StoneGeneratorItem* item) const {
    return std::ranges::any_of(_items, [&](const auto& items) { return std::ranges::count(items, item) > 0; });
}

void EaseWeights::take(ItemsByKind& free, const StoneType* kind, StoneGeneratorItems& items) {
    if (const auto found = free.find(kind); found != free.end()) {
        // A kind leaves the map once it is taken, so the second sort can't get it too. If the kind
        // isn't there, `items` stays as it was.
        items = std::move(found->second);
        free.erase(found);
    }
}

void EaseWeights::apply(const EaseData& ease, const StoneGeneratorItems& items,
                        std::vector<ActiveFlowerCount> flowerTypes, RandomGenerator& random) {
    struct Sort {
        const std::string& type;
        int percent;
        StoneGeneratorItems& items;

        bool isNone() const { return type.empty() || type == "none"; }
    };
    // `items` refers into _items, so what the loops below assign outlasts this call.
    const Sort sorts[] = {{ease.t1, ease.c1, _items[0]}, {ease.t2, ease.c2, _items[1]}};

    for (const Sort& sort : sorts) {
        // This has to come before the grouping, because isTaken() would otherwise keep the old
        // colour's items out of `free`. With no flowers left, the earlier choice stays.
        if (sort.type == OF_FLOWERS && !flowerTypes.empty() && !isAskedFor(sort.items, flowerTypes)) {
            sort.items.clear();
        }
    }

    // Ordering by name and not by address gives `free` the same order in each run, so the same
    // random number picks the same colour.
    const auto byName = [](const StoneType* a, const StoneType* b) { return a->name < b->name; };
    ItemsByKind free(byName);
    StoneGeneratorItems crafts;
    for (StoneGeneratorItem* item : items) {
        item->setPercent(item->config().constantPercent);
        if (isTaken(item)) {
            continue;
        }
        if (item->config().stoneType->regular) {
            free[item->config().stoneType].push_back(item);
        } else if (item->config().stoneType == StoneType::CRAFT) {
            crafts.push_back(item);
        }
    }

    for (const Sort& sort : sorts) {
        if (!sort.items.empty()) {
            continue;
        }
        if (sort.type == OF_FLOWERS && !flowerTypes.empty()) {
            // The first flower sort gets the colour with the highest count and the second the next
            // one: counts of 4 and 7 serve 7, then 4. The entry is used up even if the level has
            // no items of that colour.
            quickSort(flowerTypes, by(descending(&ActiveFlowerCount::count)));
            take(free, flowerTypes.front().stoneType, sort.items);
            flowerTypes.erase(flowerTypes.begin());
        } else {
            take(free, StoneType::getStoneType(sort.type), sort.items);
        }
    }

    // Random choices wait for this second pass, so that they can't take a colour that the other
    // sort names.
    for (const Sort& sort : sorts) {
        if (sort.isNone()) {
            continue;
        }
        if (sort.items.empty() && sort.type == StoneType::CRAFT->name) {
            // Craft items are not in `free`, so a random choice can't pick them. The exchange
            // leaves `crafts` empty, and a second sort of this name then gets nothing.
            sort.items = std::exchange(crafts, {});
        } else if (sort.items.empty() && !free.empty()) {
            take(free, std::next(free.begin(), random.nextInt(static_cast<int>(free.size())))->first, sort.items);
        }
        weigh(sort.items, sort.percent);
    }
}

}  // namespace game::match3
