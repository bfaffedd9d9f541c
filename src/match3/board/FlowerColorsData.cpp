/*
 * Reads a flower's id and colours from its settings; null settings leave the defaults, which are
 * id 0 and no colours.
 */
#include "match3/board/FlowerColorsData.h"

#include "match3/board/SettingsReader.h"

namespace game::match3 {

FlowerColorsData::FlowerColorsData(const Value& settings) {
    if (settings.isNull()) {
        return;
    }
    const SettingsReader reader(settings);
    id = reader.integer("id");
    for (const Value& name : reader.list("stoneTypes")) {
        stoneTypes.push_back(StoneType::getStoneType(name.toText()));
    }
}

}  // namespace game::match3
