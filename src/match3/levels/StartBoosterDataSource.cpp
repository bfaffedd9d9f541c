/*
 * Builds the set of boosters that a level offers, either from its settings or from a built-in
 * default. Both ways go through the parsing constructor, which stores the boosters by name and
 * notes whether at least one is available.
 */
#include "match3/levels/StartBoosterDataSource.h"

#include "match3/board/SettingsReader.h"

namespace game::match3 {

StartBoosterDataSource StartBoosterDataSource::usual() {
    const auto booster = [](const char* type, int count) {
        return Value::map({{"type", type}, {"available", true}, {"count", count}});
    };
    // The default is written as settings and then parsed, so it follows the same rules as a
    // level's own list.
    return StartBoosterDataSource(Value::map({{"startBoosters", Value::list({
                                                                    booster("makeSuper", 1),
                                                                    booster("makeIceCream", 1),
                                                                    booster("explodeSquare", 4),
                                                                })}}));
}

StartBoosterDataSource::StartBoosterDataSource(const Value& settings) {
    const SettingsReader reader(settings);
    firstMove = reader.integer("firstMove");
    // The field's initial true stays if the settings don't have the key.
    reader.flagIfPresent("dropByCharacter", dropByCharacter);
    for (const Value& item : reader.neededList("startBoosters")) {
        const StartBoosterData data(item);
        addData(data);
        // One available booster is enough: false, true, false gives true.
        _availableOnLevel |= data.available;
    }
}

bool StartBoosterDataSource::isAvailable(std::string_view name) const {
    // An unknown name gives null and counts as not available.
    const StartBoosterData* data = getData(name);
    return data && data->available;
}

}  // namespace game::match3
