/*
 * Reads a chest's settings and keeps account of what it still has to give. The constructor
 * resolves each item's key, works out totals for the items that are certain to appear and sorts
 * the list. From then on getCount() limits an opening by what is left of a total, and remove()
 * compares the same totals with the stones spawned so far.
 */
#include "match3/board/ChestData.h"

#include <algorithm>

#include "match3/board/SettingsReader.h"
#include "match3/board/usableLevel.h"
#include "platform/base/Numbers.h"

namespace game::match3 {

namespace {

// The position in the Data variant: 0 for text, 1 for an effect, 2 for a stone type. Reordering
// the variant would change the order in which chances are drawn.
size_t kindOf(const ChestDataItem& item) {
    return item.data.index();
}

std::string_view nameOf(const ChestDataItem& item) {
    struct Name {
        std::string_view operator()(const std::string& text) const { return text; }
        std::string_view operator()(const StoneEffect* effect) const { return effect->name; }
        std::string_view operator()(const StoneType* kind) const { return kind->name; }
    };
    return std::visit(Name(), item.data);
}

ChestDataItem parseItem(const Value& data) {
    if (!data.isMap()) {
        return {};
    }
    const SettingsReader reader(data);
    return {reader.text("key"), reader.integer("chance"), reader.integer("count"), reader.integer("level")};
}

}  // namespace

// `data` is made from the member `key`, which works because `key` is declared before it.
ChestDataItem::ChestDataItem(std::string itemKey, int itemChance, int itemCount, int itemLevel)
    : key(std::move(itemKey)), data(keyToData(key)), chance(itemChance), count(itemCount), level(itemLevel) {}

// Stone types are tried first, so a key that names both a type and an effect becomes the type.
ChestDataItem::Data ChestDataItem::keyToData(const std::string& key) {
    if (const StoneType* kind = StoneType::getStoneType(key); kind != StoneType::EMPTY) {
        return kind;
    }
    if (const StoneEffect* effect = StoneEffect::getEffect(key); effect != StoneEffect::NONE) {
        return effect;
    }
    return key;
}

const StoneType* ChestDataItem::kind() const {
    const auto* named = std::get_if<const StoneType*>(&data);
    return named ? *named : nullptr;
}

const StoneEffect* ChestDataItem::effect() const {
    const auto* named = std::get_if<const StoneEffect*>(&data);
    return named ? *named : nullptr;
}

int ChestDataItem::getCount() const {
    // With a count of 3 and a total of 6, an opening after 4 spawned stones gives min(3, 6 - 4) =
    // 2.
    return needCount < 1 ? count : std::min(count, needCount - spawnedCount);
}

ChestData::ChestData(const Value& settings) {
    if (settings.isNull()) {
        return;
    }
    const SettingsReader reader(settings);
    levelCount = std::clamp(reader.integer("levelCount"), 0, LARGEST_LEVEL);
    cycleCount = reader.integer("cycleCount");
    flowerRandom = reader.flag("flowerRandom");
    minSpawn = reader.integer("minSpawn");
    // Settings come in two forms: maps keyed by item, or a list of items. If "counts" is present
    // the list isn't read, and without a "chance" map no item is added.
    if (reader.has("counts")) {
        const Value& chances = reader.map("chance");
        const Value& levels = reader.map("levels");
        for (const auto& [key, count] : reader.map("counts").entries()) {
            if (chances.isMap()) {
                items.emplace_back(key, chances[key].toInt(), count.toInt(), levels[key].toInt());
            }
        }
    } else {
        std::ranges::transform(reader.list("items"), std::back_inserter(items), parseItem);
    }
    for (ChestDataItem& item : items) {
        if (cycleCount > 0 && item.chance == 100) {
            // Only certain items get a total: a count of 3 over 2 openings needs 6. The product is
            // formed as a double, so that it can't overflow an int.
            item.needCount = toInt(static_cast<double>(item.count) * cycleCount);
        }
    }
    // The order in which the items' chances are drawn at the next opening. Items of the same name keep their order in
    // the file.
    std::ranges::stable_sort(items, {},
                             [](const ChestDataItem& item) { return std::pair(kindOf(item), nameOf(item)); });
}

void ChestData::startTrial() {
    // The map's keys are addresses of items, which a copied chest would take over from the
    // original.
    drop.reset();
    minSpawn = 0;
}

bool ChestData::remove() const {
    // Reaching the number of openings isn't enough: a chest that fell short of a total stays until
    // it is made up. Items without a total never hold it back, as 0 < 0 is false.
    return cycleCount > 0 && cycle >= cycleCount &&
           std::ranges::none_of(items, [](const ChestDataItem& item) { return item.spawnedCount < item.needCount; });
}

}  // namespace game::match3
