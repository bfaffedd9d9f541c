#pragma once

#include <vector>

#include "match3/generation/Selectors.h"

namespace game::events {
class EventDispatcher;
}

namespace game::match3 {

class Combination;
class GameField;

/// Makes sure that a board is playable: it has a move and no ready match.
struct BoardShuffle {
    BoardShuffle() = delete;

    /// Whether there is a move.
    static bool havePossibleCombinations(GameField& board);
    /// Whether there would be a move if the stones had other colours.
    static bool canHaveCombinations(GameField& board);
    /// Whether there is a ready match.
    static bool haveCombinations(GameField& board, bool findSuper);
    /// All ready matches in what the camera shows.
    static std::vector<Combination*> getAllCombinations(GameField& board, bool findSuper,
                                                        std::vector<Combination*> result = {});

    /// Deals the stones that the selector picks out again among them until the board can be played. After so many
    /// attempts without a move, some stones get the colours for one; a board that can't have one stays without.
    /// A board that can't be made playable is told to the dispatcher as M3GameEvent::GEN_ATTEMPTS_END.
    static void fillFieldAndRemoveCombinations(GameField& board, const StoneSelector& condition,
                                               events::EventDispatcher& ed);
    static constexpr int MOST_ATTEMPTS = 50;
};

}  // namespace game::match3
