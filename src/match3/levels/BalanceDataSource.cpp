/*
 * Parses a level's balance settings into typed lists, with the stone, rune and drop lists sorted
 * by fixed keys. The BalanceDataSource constructor drives the rest: it hands each sub-map to the
 * type that reads it, and calls itself for the special arrows. The lists are ordered through the
 * local sort(), which limits their length first.
 */
#include "match3/levels/BalanceDataSource.h"

#include <stdexcept>

#include "match3/board/SettingsReader.h"
#include "platform/base/SortBy.h"
#include "platform/base/quickSort.h"

namespace game::match3 {

namespace {

/// The most stones that a level's list may have. No level needs more, and it keeps the sorting of a malicious list
/// short.
constexpr size_t LONGEST_LIST = 2000;

std::string_view kindOf(const ParsedStoneDataSource& stone) {
    return stone.type->name;
}

// Compared before effectOf(), this key puts stones with an effect ahead of those without, as false
// sorts below true. By the empty effect name alone, the latter would come first.
bool hasNoEffect(const ParsedStoneDataSource& stone) {
    return !stone.effect;
}

std::string_view effectOf(const ParsedStoneDataSource& stone) {
    return stone.effect ? stone.effect->name : "";
}

template <class Item, class Compare>
void sort(std::vector<Item>& list, Compare compare) {
    // The length is checked before any sorting: 2000 entries pass, 2001 throw. For drop stones,
    // the limit applies to all kinds of one cell together.
    if (list.size() > LONGEST_LIST) {
        throw std::invalid_argument("too many stones in a list");
    }
    quickSort(list, compare);
}

std::vector<ParsedStoneDataSource> parseStones(const ValueList& list) {
    return {list.begin(), list.end()};
}

}  // namespace

BalanceStonesDataSource::BalanceStonesDataSource(const Value& settings) {
    if (settings.isList()) {
        // A bare list is a short form that gives just the stones; the numbers and flags read in
        // the other branch keep their defaults.
        children = parseStones(settings.items());
    } else {
        const SettingsReader reader(settings);
        children = parseStones(reader.list("stones"));
        random = reader.integer("random");
        weighted = reader.flag("weighted");
        uniqueStonePercent = reader.integer("uniqueStonePercent");
        fallingUniqueStones = reader.flag("fallingUniqueStones");
        fallingStart = reader.flag("fallingStart");
    }
    sort(children, by(descending(&ParsedStoneDataSource::percent), &kindOf, &hasNoEffect, &effectOf));
}

// One map is read twice: here for the stones and their options, and below for the camera's
// position.
BalanceStonesOnCameraDataSource::BalanceStonesOnCameraDataSource(const Value& settings) : stones(settings) {
    const SettingsReader reader(settings);
    cameraPosX = reader.integer("x");
    cameraPosY = reader.integer("y");
}

BalanceRunesDataSource::BalanceRunesDataSource(const Value& settings) {
    const SettingsReader reader(settings);
    runeOnField = reader.integer("runeOnField");
    children = parseStones(reader.list("runes"));
    sort(children, by(descending(&ParsedStoneDataSource::percent), &kindOf));
}

DropStonesDataSource::DropStonesDataSource(const Value& settings) {
    const SettingsReader reader(settings);
    posX = reader.integer("posX");
    posY = reader.integer("posY");
    for (const auto& [kind, value] : settings.entries()) {
        // Apart from the position, each key of the map names a kind of stone, and its value is the
        // list of items of that kind.
        if (kind == "posX" || kind == "posY") {
            continue;
        }
        const ValueList& items = reader.list(kind);
        for (auto item = items.rbegin(); item != items.rend(); ++item) {
            const SettingsReader ofItem(*item);
            list.push_back({kind, ofItem.integer("order"), ofItem.text("effect")});
        }
    }
    // Sorting mixes the kinds: an item of order 1 comes before one of order 2, whichever kind was
    // read first. Type and effect decide between equal orders.
    sort(list, by(&DropStoneItem::order, &DropStoneItem::type, &DropStoneItem::effect));
}

BalanceDataSource::BalanceDataSource(const Value& settings) {
    const SettingsReader reader(settings);
    allowSimplification = reader.flag("allowSimplification");
    easeUnique = reader.flag("easeUnique");
    for (const auto& [key, balance] : reader.map("specialArrows").entries()) {
        // Each entry is a complete balance read by this same constructor, so it may hold special
        // arrows of its own.
        specialArrows.set(key, BalanceDataSource(balance));
    }
    // Without the key, the member keeps its default instead of being built from a null value;
    // "runes" is handled alike.
    if (reader.has("stones")) {
        stones = BalanceStonesDataSource(settings["stones"]);
    }
    for (const Value& onCamera : reader.list("stonesOnCameras")) {
        stonesOnCameras.emplace_back(onCamera);
    }
    if (reader.has("runes")) {
        runes = BalanceRunesDataSource(settings["runes"]);
    }
    for (const Value& cell : reader.list("dropStones")) {
        dropStones.emplace_back(cell);
    }
    for (const auto& [key, ease] : reader.map("eases").entries()) {
        // A key that isKey() rejects is skipped without an error.
        if (EaseData::isKey(key)) {
            eases.emplace_back(key, ease);
        }
    }
}

}  // namespace game::match3
