/*
 * Works out which stones a swipe can still take by trying every continuation of its path. The
 * search walks from stone to stone over the active field, asks availableStone at each step, and
 * carries the path's colour along. It shares one trail and one result list across all levels of
 * the recursion, so each level must undo its own step on the trail, while results stay.
 */
#include "match3/mechanics/swipe/swipeRules.h"

#include <algorithm>
#include <cstdlib>

#include "match3/board/GameField.h"

namespace game::match3::swipe {

namespace {

bool freeType(const GameStone* stone) {
    return stone->countsAs()->isSuperStone;
}

/// A depth-first search that tries to draw the path on in every way.
class ReachSearch {
public:
    ReachSearch(const GameField& field, std::span<GameStone* const> path)
        : reachable(path.begin(), path.end()), _field(field), _trail(reachable) {}

    void findPath(const GameStone* previous, const StoneType* color) {
        // Stones without a colour are entered again and again, so the search needs a limit.
        constexpr int MOST_CALLS = 2499;
        // The count covers the whole search, not its depth. Past the limit the stones found so far
        // still stand, so the result may be incomplete.
        if (++_calls > MOST_CALLS) {
            return;
        }
        for (const Direction* direction : Direction::directions()) {
            GameStone* next =
                _field.getStoneNear(previous->posX(), previous->posY(), direction, SelectType::ACTIVE_FIELD);
            // A coloured stone already found is not entered again, which prunes the search.
            // Colourless ones are, since another way through them may lead on to different stones.
            if (!next || !availableStone(next, color) || std::ranges::count(_trail, next) > 0 ||
                (!freeType(next) && std::ranges::count(reachable, next) > 0)) {
                continue;
            }
            _trail.push_back(next);
            // With an empty path the first neighbour makes a trail of one and isn't reported yet.
            // Once a second stone follows, both are added.
            if (_trail.size() > 1) {
                add(next);
                add(_trail.front());
            }
            // The first coloured stone fixes the colour for the rest of the trail; until then
            // colourless stones pass null on.
            findPath(next, color || freeType(next) ? color : next->countsAs());
            _trail.pop_back();
        }
    }

    void add(GameStone* stone) {
        if (std::ranges::count(reachable, stone) == 0) {
            reachable.push_back(stone);
        }
    }

    std::vector<GameStone*> reachable;

private:
    const GameField& _field;
    /// The path, followed by the stones that the search has added to it.
    std::vector<GameStone*> _trail;
    int _calls = 0;
};

}  // namespace

bool availableStone(const GameStone* stone, const StoneType* color) {
    const bool fits = freeType(stone) || (color ? stone->countsAs() == color : stone->countsAs()->regular);
    return fits && stone->notBlocked() && stone->allowedMove;
}

bool checkDistance(const GameStone* a, const GameStone* b) {
    // Offsets of (1, 1) pass and (2, 0) fails. A stone also passes with itself.
    return std::abs(a->posX() - b->posX()) < 2 && std::abs(a->posY() - b->posY()) < 2;
}

std::vector<GameStone*> neighbourAvailableStones(const GameField& field, GameStone* swipeStone,
                                                 std::span<GameStone* const> path, const StoneType* color) {
    ReachSearch search(field, path);
    search.findPath(path.empty() ? swipeStone : path.back(), color);
    search.add(swipeStone);
    return search.reachable;
}

}  // namespace game::match3::swipe
