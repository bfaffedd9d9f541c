/*
 * Copies a stone's look and blocker layers into plain values, and writes them back to a stone on
 * request.
 */
#include "match3/board/StoneSnapshot.h"

namespace game::match3 {

StoneSnapshot::StoneSnapshot(const GameStone& stone, std::string reasonName)
    : _reasonName(std::move(reasonName)),
      _stone{stone.countsAs(), stone.effect(), stone.mark, stone.level()},
      _blockers(stone) {}

void StoneSnapshot::applyToStone(GameStone* stone) const {
    if (!stone) {
        return;
    }
    stone->take(_stone);
    // The cast assigns the StoneBlockers part alone, so this line leaves the stone's other fields
    // as they are.
    static_cast<StoneBlockers&>(*stone) = _blockers;
}

}  // namespace game::match3
