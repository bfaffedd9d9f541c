/*
 * Converts between a kind with its count and settings data; an unknown kind name is read as EMPTY.
 */
#include "match3/board/StoneTypeCount.h"

#include "match3/board/SettingsReader.h"

namespace game::match3 {

StoneTypeCount StoneTypeCount::parse(const Value& data) {
    const SettingsReader reader(data);
    return {StoneType::getStoneType(reader.text("stoneType")), reader.integer("count")};
}

// Needs a stoneType: in a default-made object it is null, and it is dereferenced here.
Value StoneTypeCount::jsonData() const {
    return Value::map({{"stoneType", stoneType->name}, {"count", count}});
}

}  // namespace game::match3
