#pragma once

#include <unordered_set>
#include <vector>

#include "platform/util/ArrayUtils.h"

namespace game::match3 {
class GameStone;
}  // namespace game::match3

namespace game::board_view {

/// Lets the stones of one kind take turns: each plays once in a pass, in a random order. It draws no number of the
/// level's.
class IdlePass {
public:
    /// One of the candidates that hasn't had its turn. Null when all have; the next pass begins after that.
    const match3::GameStone* next(std::vector<match3::GameStone*> candidates) {
        std::erase_if(candidates, [this](const match3::GameStone* stone) { return _stonesUses.contains(stone); });
        std::vector<match3::GameStone*> selected;
        ArrayUtils::fillRandomVec(candidates, selected, 1);
        if (selected.empty()) {
            _stonesUses.clear();
            return nullptr;
        }
        return *_stonesUses.insert(selected.front()).first;
    }

private:
    std::unordered_set<const match3::GameStone*> _stonesUses;
};

}  // namespace game::board_view
