// The visible state of a stone, to be put back later.
#pragma once

#include <string>

#include "match3/board/GameStone.h"

namespace game::match3 {

// Holds copies rather than a reference to the stone, so later changes to the stone do not reach
// it.
class StoneSnapshot {
public:
    StoneSnapshot(const GameStone& stone, std::string reasonName);

    // Does nothing for a null stone. The reason name stays here and is not passed on.
    void applyToStone(GameStone* stone) const;

    const std::string& reasonName() const { return _reasonName; }
    int level() const { return _stone.level; }
    int netLevel() const { return _blockers.netLevel; }
    int amberLevel() const { return _blockers.amberLevel; }
    int sandLevel() const { return _blockers.sandLevel; }
    bool mark() const { return _stone.mark; }
    // The kind that the stone counted as when the snapshot was taken.
    const StoneType* stoneType() const { return _stone.stoneType; }
    const StoneEffect* effect() const { return _stone.effect; }
    int inkElementLevel() const { return _blockers.inkElementLevel; }

private:
    std::string _reasonName;
    GameStoneShuffleData _stone;
    StoneBlockers _blockers;
};

}  // namespace game::match3
