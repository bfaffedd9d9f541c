#include "player/offline/withChanges.h"

#include <algorithm>
#include <limits>

namespace game::player {

namespace {

bool isCount(std::string_view parent, std::string_view key) {
    return parent == "boosters" || (parent == "currency" && key == "coins");
}

int64_t countAfter(const Value& count, const Value& before, const Value& after) {
    const int64_t sum = int64_t{count.asInt()} + after.asInt() - before.asInt();
    return std::clamp<int64_t>(sum, 0, std::numeric_limits<int>::max());
}

auto findSame(ValueList& items, const Value& item) {
    return std::ranges::find_if(items, [&item](const Value& other) {
        return item.has("name") ? other["name"] == item["name"] : other == item;
    });
}

void repeatInList(Value list, const Value& before, const Value& after) {
    ValueList& items = list.editItems();
    ValueList old = before.items();
    ValueList now = after.items();
    for (const Value& item : old) {
        if (const auto known = findSame(items, item); known != items.end() && findSame(now, item) == now.end()) {
            items.erase(known);
        }
    }
    for (const Value& item : now) {
        if (const auto known = findSame(old, item); known == old.end() || *known != item) {
            const auto place = findSame(items, item);
            *(place != items.end() ? place : items.emplace(place)) = item.clone();
        }
    }
}

void repeatInMap(std::string_view name, Value map, const Value& before, const Value& after) {
    for (const auto& [key, value] : before.entries()) {
        if (!after.has(key)) {
            map.remove(key);
        }
    }
    for (const auto& [key, value] : after.entries()) {
        const Value& old = before[key];
        Value known = map.edit(key);
        if (value == old) {
            continue;
        }
        if (known == old || known.isNull()) {  // nobody else has changed it, or the record is a part without it
            map.set(key, value.clone());
        } else if (isCount(name, key)) {
            map.set(key, countAfter(known, old, value));
        } else if (value.isMap() && known.isMap()) {
            repeatInMap(key, known, old, value);
        } else if (value.isList() && known.isList()) {
            repeatInList(known, old, value);
        } else {
            map.set(key, value.clone());
        }
    }
}

}  // namespace

Value withChanges(const Value& record, const Value& before, const Value& after) {
    Value changed = record.clone();
    repeatInMap("", changed, before, after);
    return changed;
}

}  // namespace game::player
