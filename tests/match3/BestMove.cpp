/*
 * Picks the possible combination with the most stones, the first among equals, and leaves the
 * arena as it was found.
 */
#include "tests/match3/BestMove.h"

#include <algorithm>

#include "match3/board/GameField.h"
#include "match3/matching/Combination.h"

namespace game::match3 {

std::optional<BestMove> findBestMove(GameField& field) {
    const Arena::Mark before = field.arena().mark();
    const std::vector<Combination*> moves = field.findPossibleCombination(RULE_EQUAL_TYPE);
    std::optional<BestMove> result;
    if (!moves.empty()) {
        const Combination& best =
            **std::ranges::max_element(moves, {}, [](const Combination* move) { return move->stones().size(); });
        result = {{best.stone()->posX(), best.stone()->posY()}, best.direction()};
    }
    // The combinations may not be used after this, so the result has been filled from them before.
    field.arena().rewind(before);
    return result;
}

}  // namespace game::match3
