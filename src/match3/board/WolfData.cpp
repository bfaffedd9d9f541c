#include "match3/board/WolfData.h"

#include "match3/board/SettingsReader.h"
#include "match3/goals/LevelRequirement.h"

namespace game::match3 {

WolfData::WolfData(const Value& settings) {
    if (settings.isNull()) {
        return;
    }
    const SettingsReader reader(settings);
    direction = reader.direction("direction");
    for (const Value& goal : reader.list("requirements")) {
        requirements.push_back(std::make_shared<LevelRequirement>(goal));
    }
    const Value& bounds = reader.map("area");
    if (!bounds.isNull()) {
        // "w" and "h" are where the area ends, not how large it is.
        area = Area{bounds["x"].toInt(), bounds["y"].toInt(), bounds["w"].toInt(), bounds["h"].toInt()};
    }
}

}  // namespace game::match3
