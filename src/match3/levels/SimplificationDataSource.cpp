/*
 * Reads the list of help steps for a player who keeps losing, with one item per entry, in the
 * order of the settings.
 */
#include "match3/levels/SimplificationDataSource.h"

#include <algorithm>

#include "match3/board/SettingsReader.h"

namespace game::match3 {

SimplificationDataItem::SimplificationDataItem(const Value& settings) {
    const SettingsReader reader(settings);
    easeAttempts = reader.integer("easeAttempts");
    // The back inserter appends, so the boosters keep their order and a name listed twice stays
    // twice.
    std::ranges::transform(reader.list("boosters"), std::back_inserter(boosters), &Value::toText);
    requirements = parseRequirements(reader.list("requirements"));
}

SimplificationDataSource::SimplificationDataSource(const Value& settings) {
    for (const Value& item : SettingsReader(settings).neededList("items")) {
        items.emplace_back(item);
    }
}

}  // namespace game::match3
