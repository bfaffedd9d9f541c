#pragma once

#include <string_view>
#include <vector>

#include "match3/board/Position.h"
#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class Combination;
class CombinationFinder;
class Direction;
class GameField;
class GameStone;

/// The player's move: swaps a stone with its neighbour. An immovable stone stays, and a swap without a match is undone;
/// otherwise a cycle begins.
class SwapAction : public BaseAction {
public:
    SwapAction(GameStone* stone1, const Direction* direction) : _stone1(stone1), _direction(direction) {}

    void execute() override;

    /// The stone with which a move swaps; null for none. An ice cream rolls over holes, and over what it can't explode,
    /// into what comes after them.
    static GameStone* findPartner(const GameField& field, const CombinationFinder& finder, GameStone* stone,
                                  const Direction* direction);
    /// Whether a moved ice cream rolls without swapping, because the other stone can't move.
    static bool iceCreamNoSwap(const GameStone* stone1, const GameStone* stone2);
    /// What explodes when it does. Both stones stay where they are.
    static std::vector<Combination*> findRollCombinations(GameField& field, GameStone* iceCream, GameStone* partner);
    // The first of the matches in which all merge into one stone, or an ice cream rolls; null for none.
    static Combination* getCenteredCombination(const std::vector<Combination*>& combinations);
    static Combination* getRolledCombination(const std::vector<Combination*>& combinations);
    /// Marks the combinations as made directly by a move.
    static void userMarchSet(const std::vector<Combination*>& combinations);

private:
    std::string_view reasonAgainst(const GameStone* stone) const;
    std::string_view reasonAgainstPartner(const GameStone* stone) const;
    bool isBlocked() const;
    void checkHint() const;

    void swapRegular();
    void swapIceCream();
    template <class View>
    void dummySwap(View view);
    void swap(const std::vector<Combination*>& combinations);
    template <class View>
    float show(View view);
    void undoSwap();
    void record(bool success) const;

    GameStone* _stone1;
    GameStone* _stone2 = nullptr;
    const Direction* _direction;
    /// The position of the moved stone before the swap.
    Position _start;
};

}  // namespace game::match3
