/*
 * Turns the configured list of conditions into typed items, which keep their order, and offers the
 * comparison that number-based checkers use.
 */
#include "player/tasks/GlobalRequirements.h"

#include <algorithm>

namespace game::player {

bool GlobalRequirementItem::checkValueIsEqual(int number) const {
    // Once a list is present, `value` is ignored: with values {1, 3} and value 2, the number 2
    // fails. An empty list matches no number.
    return values ? std::ranges::count(*values, number) > 0 : number == value;
}

GlobalRequirements::GlobalRequirements(const Value& list) : rawData(list) {
    for (const Value& record : list.items()) {
        GlobalRequirementItem item{record["type"].asString(), record["value"].asInt(),  std::nullopt,
                                   record["level"].asInt(),   record["tag"].asString(), record["name"].asString()};
        // Without a "values" list the optional stays unset, which selects the comparison with
        // `value`.
        if (record["values"].isList()) {
            item.values.emplace();
            for (const Value& value : record["values"].items()) {
                item.values->push_back(value.asInt());
            }
        }
        requirements.push_back(std::move(item));
    }
}

const GlobalRequirementItem* GlobalRequirements::getByType(std::string_view type) const {
    const auto found = std::ranges::find(requirements, type, &GlobalRequirementItem::type);
    return found == requirements.end() ? nullptr : &*found;
}

}  // namespace game::player
