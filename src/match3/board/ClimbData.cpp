/*
 * Reads a climb cell from its settings; null settings leave type 0, which is neither SPAWN nor
 * EXIT.
 */
#include "match3/board/ClimbData.h"

#include "match3/board/SettingsReader.h"

namespace game::match3 {

ClimbData::ClimbData(const Value& settings) {
    if (settings.isNull()) {
        return;
    }
    const SettingsReader reader(settings);
    type = reader.integer("type");
    visible = reader.flag("visible");
    area = reader.positions("area");
}

}  // namespace game::match3
