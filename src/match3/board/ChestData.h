// What a chest holds and how often it opens.
#pragma once

#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "match3/board/StoneEffect.h"
#include "match3/board/StoneType.h"
#include "platform/base/OrderedMap.h"
#include "platform/base/Value.h"

namespace game::match3 {

class GameStone;

struct ChestDataItem {
    /// What a key refers to: a stone type, or else an effect, or else the text itself ("mark", or a cell colour's
    /// name).
    using Data = std::variant<std::string, const StoneEffect*, const StoneType*>;

    ChestDataItem() = default;
    ChestDataItem(std::string key, int chance, int count, int level);

    static Data keyToData(const std::string& key);

    /// What the key names; null when it names something else.
    const StoneType* kind() const;
    const StoneEffect* effect() const;
    /// The number of stones for the next opening.
    int getCount() const;

    std::string key;
    Data data;
    /// The chance in percent; at 100 the item appears in every opening.
    int chance = 0;
    int count = 0;
    /// The level given to the stone, if above 0.
    int level = 0;
    /// The total over all openings; 0 if no total applies.
    int needCount = 0;
    int spawnedCount = 0;
};

struct ChestData {
    ChestData() = default;
    explicit ChestData(const Value& settings);

    /// For a copy on a cloned board, which rolls its own content and never waits for more targets.
    void startTrial();

    /// Whether the chest has given everything.
    bool remove() const;

    /// Plain keys first, then effects, then kinds, each by name.
    std::vector<ChestDataItem> items;
    /// The layers that the chest gets back after each opening.
    int levelCount = 0;
    /// The number of openings; 0 for a chest that is never exhausted.
    int cycleCount = 0;
    /// The least number of stones that an opening must place.
    int minSpawn = 0;
    bool flowerRandom = false;
    bool destroyed = false;
    /// Openings so far.
    int cycle = 0;
    /// The rolled content: a template stone for each item of the next opening. Nothing until it is rolled.
    std::optional<OrderedMap<const ChestDataItem*, GameStone*>> drop;
};

}  // namespace game::match3
