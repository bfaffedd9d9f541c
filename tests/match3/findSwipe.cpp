/*
 * Searches depth first for the longest line of stones that starts at a swipe stone, and gives up
 * at once if no goal asks for swipes. All starts share one best path, which a later start replaces
 * only with a longer one.
 */
#include "tests/match3/findSwipe.h"

#include <algorithm>

#include "match3/board/FieldTable.h"
#include "match3/generation/mechanicSelectors.h"
#include "match3/mechanics/LevelCompleteController.h"

namespace game::match3 {

namespace {

/// Tries all ways on from the end of a path that begins with a swipe stone, and keeps the longest.
void lengthen(const FieldTable& board, std::vector<GameStone*>& path, std::vector<GameStone*>& best) {
    constexpr size_t LONG_ENOUGH = 8;
    if (path.size() > best.size()) {
        best = path;
    }
    // Refers to the stone and not to its slot in the path, so it stays valid when push_back moves
    // the storage.
    const GameStone& end = *path.back();
    // The far bounds are exclusive: for x = 4 this covers columns 3 to 5. The end lies inside it
    // too, and isNew turns it away.
    const Area around{end.posX() - 1, end.posY() - 1, end.posX() + 2, end.posY() + 2};
    for (GameStone* next : board.selectStones(selectors::ALL, SelectType::ACTIVE_FIELD, &around)) {
        const bool isNew = std::ranges::count(path, next) == 0;
        // The second stone may have any regular colour and fixes it for the rest.
        const bool fits = path.size() == 1 || next->countsAs() == end.countsAs();
        // Testing the best length here also stops the callers further up once eight stones are
        // found.
        if (isNew && fits && next->countsAs()->regular && next->notBlocked() && best.size() < LONG_ENOUGH) {
            path.push_back(next);
            lengthen(board, path, best);
            path.pop_back();
        }
    }
}

}  // namespace

std::vector<GameStone*> findSwipeForGoal(context::Injector& level) {
    constexpr size_t SHORTEST = 3;  // with the swipe stone
    const LevelRequirements goals = level.get<LevelCompleteController>()->getCurrentRequirements();
    if (!LevelCompleteController::findRequirementByType(goals, "bonus", "swipe")) {
        return {};
    }
    const FieldTable& board = *level.get<FieldTable>();
    std::vector<GameStone*> best;
    for (GameStone* start : board.selectStones(selectors::SWIPE_STONE, SelectType::ACTIVE_FIELD)) {
        std::vector<GameStone*> path{start};
        lengthen(board, path, best);
    }
    return best.size() >= SHORTEST ? best : std::vector<GameStone*>();
}

}  // namespace game::match3
