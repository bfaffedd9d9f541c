/*
 * Fills the fields of a start booster from a level's settings; null settings leave the defaults of
 * the struct in place.
 */
#include "match3/board/StartBoosterData.h"

#include <algorithm>

#include "match3/board/SettingsReader.h"

namespace game::match3 {

StartBoosterData::StartBoosterData(const Value& settings) {
    if (settings.isNull()) {
        return;
    }
    const SettingsReader reader(settings);
    type = reader.text("type");
    available = reader.flag("available");
    test = reader.flag("test");
    count = reader.integer("count");
    for (const Position& position : reader.positions("spawnArea")) {
        // A position listed twice is kept once, at the place of its first mention.
        if (std::ranges::find(spawnArea, position) == spawnArea.end()) {
            spawnArea.push_back(position);
        }
    }
}

}  // namespace game::match3
