/*
 * Deals a board's stones again until the board has a move and no ready match, and answers the
 * questions about moves and matches that this needs. fillFieldAndRemoveCombinations looks at the
 * board, shuffles and looks again; if a board without ready matches still lacks a move, it
 * recolours a few stones to make one. The searches create their records in the board's arena, so
 * those that need only a count or a flag run inside lookOnly. getAllCombinations and
 * getRandomCombination hand out pointers to such records, which must not be used once the arena is
 * rewound past them.
 */
#include "match3/levels/BoardShuffle.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/board/GameField.h"
#include "match3/board/M3GameEvent.h"
#include "match3/board/RandomGenerator.h"
#include "match3/matching/Combination.h"
#include "platform/events/EventDispatcher.h"
#include "platform/util/Cc.h"

namespace game::match3 {

namespace {

/// Runs a search of which only a number or a flag is needed, and frees all records that it created in the board's
/// arena.
template <class Search>
auto lookOnly(GameField& board, Search search) {
    // The search has to return a plain value such as a bool or a size, because a pointer to one of
    // its records would dangle after the rewind.
    const Arena::Mark before = board.arena().mark();
    const auto result = search();
    board.arena().rewind(before);
    return result;
}

bool hasMove(GameField& board, DirectionRule rule) {
    return lookOnly(board, [&] { return board.hasPossibleCombination(rule); });
}

// setFakeCombination overwrites the types of the move's stones, so a move qualifies only if each
// of them counts as a regular kind. Otherwise a special stone would be lost to a colour.
bool needsOnlyColors(const Combination* combination) {
    return std::ranges::all_of(combination->stones(),
                               [](const GameStone* stone) { return stone->countsAs()->regular; });
}

/// A move for which some stones only lack the right colours; null if there is none.
const Combination* getRandomCombination(GameField& board) {
    std::vector<Combination*> candidates = board.findPossibleCombination(RULE_ANY_TYPE);
    std::erase_if(candidates, [](const Combination* move) { return !needsOnlyColors(move); });
    std::vector<Combination*> simple;
    std::ranges::copy_if(candidates, std::back_inserter(simple),
                         [](const Combination* move) { return move->stones().size() == 2; });
    // Moves with two stones are preferred, since they change the least on the board. Larger ones
    // stay in the list only if there is no such move.
    if (!simple.empty()) {
        candidates = std::move(simple);
    }
    if (candidates.empty()) {
        return nullptr;
    }
    // The cast cuts off the fraction: with 5 candidates a draw of 0.6 gives 0.6 * 4 = 2.4 and so
    // index 2. A single candidate gives index 0 for any draw.
    return candidates[static_cast<size_t>(board.fieldTable()->random()->nextDouble() *
                                          static_cast<double>(candidates.size() - 1))];
}

/// Makes the move possible: gives its colour to the stones beside the cell into which it leads, and another colour to
/// the stone in that cell.
void setFakeCombination(GameField& board, const Combination& move) {
    const GameStone* moved = move.stone();
    GameStone* neighbour = board.getStoneNear(moved->posX(), moved->posY(), move.direction(), SelectType::ACTIVE_FIELD);
    const auto drawKind = [&] { return board.generateShuffleStone(neighbour->posX(), neighbour->posY())->ownKind(); };
    const StoneType* color = moved->ownKind()->regular ? moved->ownKind() : drawKind();
    // The neighbour changes places with the moved stone, so with the same colour the move would
    // swap two equal stones. It is drawn again until it differs, and the limit ends the loop if
    // the draws keep giving that colour.
    for (int attempt = 0; attempt < 100 && neighbour->countsAs() == color; ++attempt) {
        board.replaceStoneType(neighbour, drawKind());
    }
    for (GameStone* stone : move.stones()) {
        board.replaceStoneType(stone, color);
    }
}

// Both failures send the same event, so listeners tell them apart by its text: "NoMoves" or
// "ReadyCombinations".
void tellAttemptsEnd(events::EventDispatcher& ed, const char* fault) {
    ed.dispatchEvent(events::Event(M3GameEvent::GEN_ATTEMPTS_END, false, false, fault));
}

void createRandomCombination(GameField& board, events::EventDispatcher& ed) {
    if (const Combination* move = getRandomCombination(board)) {
        setFakeCombination(board, *move);
    } else {
        // No stone is changed here, so the board stays as the last shuffle left it.
        Cc::errorch("FieldBuilder", "CAN'T CREATE FIELD");
        tellAttemptsEnd(ed, "NoMoves");
    }
}

}  // namespace

bool BoardShuffle::havePossibleCombinations(GameField& board) {
    return hasMove(board, RULE_EQUAL_TYPE);
}

bool BoardShuffle::canHaveCombinations(GameField& board) {
    return hasMove(board, RULE_ANY_TYPE);
}

bool BoardShuffle::haveCombinations(GameField& board, bool findSuper) {
    return lookOnly(board, [&] { return !getAllCombinations(board, findSuper).empty(); });
}

std::vector<Combination*> BoardShuffle::getAllCombinations(GameField& board, bool findSuper,
                                                           std::vector<Combination*> result) {
    const std::vector<GameStone*> movable =
        board.fieldTable()->selectStones(selectors::MOVABLE, SelectType::ACTIVE_FIELD);
    // Without movable stones there is nothing to search, and the caller's list comes back as it
    // was.
    return movable.empty() ? result : board.findCombinations(movable, findSuper, true, std::move(result));
}

void BoardShuffle::fillFieldAndRemoveCombinations(GameField& board, const StoneSelector& condition,
                                                  events::EventDispatcher& ed) {
    // Picked once before the loop, so each shuffle deals the same list of stones.
    const std::vector<GameStone*> stones = board.fieldTable()->selectStones(condition, SelectType::ACTIVE_FIELD);
    int shuffles = 0;
    size_t moves = 0;
    bool isMatched = false;
    const auto look = [&] {
        moves = lookOnly(board, [&] { return board.findPossibleCombination(RULE_EQUAL_TYPE).size(); });
        isMatched = haveCombinations(board, false);
    };
    // The first look comes before any shuffle, so a board that is already playable keeps its deal.
    // Another look follows each shuffle, the last included, so moves and isMatched describe the
    // board as it stands after the loop: at most 50 shuffles and 51 looks.
    for (look(); (isMatched || moves == 0) && shuffles < MOST_ATTEMPTS; look()) {
        board.fieldTable()->shuffle(stones);
        ++shuffles;
    }
    Cc::logch("FieldBuilder", fmt::format("shuffles:{}", shuffles), fmt::format("combinations:{}", moves),
              fmt::format("haveCombinations:{}", isMatched));
    // A ready match is told first, even if there is no move either. Stones are recoloured only on
    // a board without ready matches.
    if (isMatched) {
        tellAttemptsEnd(ed, "ReadyCombinations");
    } else if (moves == 0) {
        createRandomCombination(board, ed);
    }
}

}  // namespace game::match3
