/*
 * Reads a conveyor's settings from a level file into plain fields; the direction of a portal stays
 * text until it is looked up by name.
 */
#include "match3/board/ConveyorData.h"

#include "match3/board/Direction.h"
#include "match3/board/SettingsReader.h"

namespace game::match3 {

const Direction* PortalPosition::getDirrection() const {
    return Direction::getDirectionByName(direction);
}

ConveyorData::ConveyorData(const Value& settings) {
    // Null settings leave the header's defaults in place.
    if (settings.isNull()) {
        return;
    }
    const SettingsReader reader(settings);
    id = reader.integer("id");
    typeActivation = reader.integer("typeActivation");
    speed = reader.integer("speed");
    reader.integerIfPresent("period", period);
    color = reader.integer("color");
    glowed = reader.flag("glowed");
    moveDrop = reader.flag("moveDrop");
    moveClimbSpawn = reader.flag("moveClimbSpawn");
    moveGhostSpawn = reader.flag("moveGhostSpawn");
    moveClinch = reader.flag("moveClinch");
    path = reader.positions("path");
    // Each entry is read twice: once as a position, once as settings that hold the direction's
    // name.
    for (const Value& portal : reader.list("portals")) {
        portals.push_back({parsePosition(portal), SettingsReader(portal).text("direction")});
    }
}

}  // namespace game::match3
