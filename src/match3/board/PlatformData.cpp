/*
 * Reads a moving platform from its settings and tells whether its cells need copies while they
 * move. Null settings leave the defaults of the fields in place.
 */
#include "match3/board/PlatformData.h"

#include "match3/board/SettingsReader.h"

namespace game::match3 {

PlatformData::PlatformData(const Value& settings) {
    if (settings.isNull()) {
        return;
    }
    const SettingsReader reader(settings);
    id = reader.integer("id");
    typeActivation = reader.integer("typeActivation");
    typeMove = reader.integer("typeMove");
    speed = reader.integer("speed");
    glowed = reader.flag("glowed");
    collision = reader.flag("collision");
    ignoreArea = reader.flag("ignoreArea");
    color = reader.integer("color");
    moveDrop = reader.flag("moveDrop");
    moveClimbSpawn = reader.flag("moveClimbSpawn");
    moveGhostSpawn = reader.flag("moveGhostSpawn");
    moveRuneOut = reader.flag("moveRuneOut");
    moveClimbEnd = reader.flag("moveClimbEnd");
    moveTeleport = reader.flag("moveTeleport");
    moveClinch = reader.flag("moveClinch");
    // The field is passed in rather than assigned, so that its default of 65 stays when the
    // settings give no time.
    reader.integerIfPresent("speedTime", speedTime);
    period = reader.period("period");
    backwardPeriod = reader.backwardPeriod("backwardPeriod");
    path = reader.positions("path");
    unionCells = reader.positions("union");
}

// One false flag among these six is enough to require copies, since that property then has to stay
// behind.
bool PlatformData::needSaveClones() const {
    return !(moveDrop && moveClimbSpawn && moveGhostSpawn && moveRuneOut && moveClimbEnd && moveTeleport);
}

}  // namespace game::match3
