/*
 * Takes moves out of one kind's list, either the best or one drawn by chance. Both ways end in
 * take(), which removes the move, so repeated calls work through the list.
 */
#include "match3/ai/TypeCombinationChecker.h"

#include <algorithm>

#include "match3/matching/Combination.h"

namespace game::match3 {

Combination* TypeCombinationChecker::take(size_t index) {
    Combination* move = _combinations[index];
    _combinations.erase(_combinations.begin() + static_cast<std::ptrdiff_t>(index));
    move->checkerType = static_cast<int>(type());
    return move;
}

Combination* TypeCombinationChecker::takeBest() {
    const int highest = std::max(std::ranges::max(_combinations, {}, &Combination::priority)->priority, 0);
    size_t best = 0;
    // The last of equals wins: 5, 9, 9 gives index 2. If all priorities are negative, none equals
    // the floor of 0 and the first move is taken.
    for (size_t index = 0; index < _combinations.size(); ++index) {
        if (_combinations[index]->priority == highest && !_combinations[index]->stones().empty()) {
            best = index;
        }
    }
    return take(best);
}

Combination* TypeCombinationChecker::takeRandom(const std::function<int(int max)>& randomInt) {
    int total = 0;
    for (Combination* move : _combinations) {
        // The added 1 gives a move of priority 0 a chance: 0 and 2 become 1 and 3, and of the
        // draws 0 to 3 each move gets two.
        total += ++move->priority;
    }
    const int drawn = randomInt(std::max(total, 0));
    int sum = 0;
    for (size_t index = 0; index < _combinations.size(); ++index) {
        sum += _combinations[index]->priority;
        if (sum >= drawn) {
            return take(index);
        }
    }
    // Reached when negative priorities keep the sum below the draw; then each move counts alike.
    return take(static_cast<size_t>(randomInt(static_cast<int>(_combinations.size()))));
}

}  // namespace game::match3
