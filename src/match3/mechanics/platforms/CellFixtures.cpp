/*
 * Notes the fixtures of one position and later writes them onto whatever cell stands there,
 * skipping those that a platform takes along. The constructor has to run before the cell changes,
 * since restore works from the noted values alone.
 */
#include "match3/mechanics/platforms/CellFixtures.h"

#include "match3/board/ClimbData.h"

namespace game::match3 {

CellFixtures::CellFixtures(const GameCell& cell, const PlatformData* platform)
    : _platform(platform),
      _fallDirection(cell.getDirection()),
      _climb(cell.climb),
      _dropData(cell.dropData),
      _columnData(cell.columnData),
      _ghostSpawn(cell.ghostSpawn),
      _clinchId(cell.clinchId),
      _teleportInId(cell.teleportInId),
      _teleportOutId(cell.teleportOutId),
      _isRuneEscape(cell.isRuneEscape) {}

void CellFixtures::restore(GameCell& to, const PlatformData& mover, const PlatformData* other) const {
    // Two platforms can be involved at one position, and a fixture is put back only if neither of
    // them carries it.
    const auto stays = [&](bool PlatformData::* carries) { return !(mover.*carries) && !(other && other->*carries); };
    // The cell now there counts too: if a platform brought in a climb that it doesn't carry, the
    // noted null has to replace it.
    const auto hasClimb = [&](int type) {
        return (_climb && _climb->type == type) || (to.climb && to.climb->type == type);
    };
    if (stays(&PlatformData::moveGhostSpawn)) {
        to.ghostSpawn = _ghostSpawn;
    }
    if ((stays(&PlatformData::moveClimbSpawn) && hasClimb(1)) || (stays(&PlatformData::moveClimbEnd) && hasClimb(2))) {
        to.climb = _climb;
    }
    if (stays(&PlatformData::moveDrop)) {
        to.dropData = _dropData;
    }
    if (stays(&PlatformData::moveRuneOut)) {
        to.isRuneEscape = _isRuneEscape;
    }
    if (stays(&PlatformData::moveClinch)) {
        to.clinchId = _clinchId;
    }
    if (stays(&PlatformData::moveColumn)) {
        to.columnData = _columnData;
    }
    if (stays(&PlatformData::moveTeleport)) {
        to.teleportInId = _teleportInId;
        to.teleportOutId = _teleportOutId;
    }
    // No platform setting is asked here, so the direction is put back every time.
    to.setDirection(_fallDirection);
}

}  // namespace game::match3
