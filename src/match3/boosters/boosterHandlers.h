// What each booster aims at, and what it does to the board. BoosterController takes it through a use.
#pragma once

#include <string_view>
#include <vector>

namespace game::match3 {

class ActionsFactory;
class BonusTargets;
class GameCell;
class GameStone;

/// A use that was confirmed. The board is locked under BOOSTER_LOCK, and no cycle runs unless the booster gives moves.
struct BoosterUse {
    static constexpr const char* BOOSTER_LOCK = "BOOSTER";

    ActionsFactory& level;
    BonusTargets& bonusTargets;
    /// The tapped stones, in their order.
    std::vector<GameStone*> stones;
    int moves;
};

struct BoosterHandler {
    /// Applies the booster. Returns whether it has seen to the board's unlocking, for example by starting a cycle.
    bool (*handle)(const BoosterUse& use);
    /// The number of different stones that the player has to tap.
    size_t targetCount = 0;
    /// Whether a tapped stone may be a target in its cell.
    bool (*accepts)(const GameStone& stone, const GameCell& cell) = nullptr;
    /// The replay also gets the taps on stones that aren't accepted.
    bool recordsEveryTap = false;
    /// Played when the booster is picked; null for none.
    const char* activateSound = "2_Boost_activation";
};

/// Null for a name that can't be used during a level.
const BoosterHandler* findBoosterHandler(std::string_view name);

}  // namespace game::match3
