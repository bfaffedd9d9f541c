#pragma once

#include <algorithm>
#include <vector>

#include "match3/board/FieldTable.h"

namespace game::match3 {

/// The stones of one sort that were in view when the camera began to move. A mechanic that stays armed over a camera
/// move acts only on what the player has seen from both places.
class SeenBeforeCameraMove {
public:
    void note(const FieldTable& table, const StoneSelector& selector) {
        table.selectStones(selector, SelectType::ACTIVE_FIELD, nullptr, _stones);
    }
    void clear() { _stones.clear(); }
    /// True for every stone while none is noted.
    bool allows(const GameStone* stone) const {
        return _stones.empty() || std::ranges::find(_stones, stone) != _stones.end();
    }

private:
    std::vector<GameStone*> _stones;
};

}  // namespace game::match3
