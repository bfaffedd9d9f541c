// Finds matches around given stones.
#pragma once

#include <limits>
#include <span>
#include <vector>

#include "match3/board/GameField.h"
#include "match3/matching/Combination.h"

namespace game::match3 {

class BonusCollector;

/// Knows nothing of colours: a direction rule says which stones belong together. Allocates nothing until there is a
/// match.
///
/// One search must end before the next begins: a rule may not start one.
class CombinationFinder : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    using Combinations = std::vector<Combination*>;

    CombinationFinder();

    void setField(GameField* field) { _field = field; }

    /// All matches that have one of the stones in their centre, added to the earlier result; then sorted and filtered.
    Combinations findAll(std::span<GameStone* const> stones, bool filterSame, Combinations result = {});

    /// Adds the match around one stone, if there is one. Doesn't look in the direction `invert`; null looks everywhere.
    /// A simple match has two stones in one line besides the centre, or makes a square.
    template <class CheckRule>
    void find(GameStone* stone, const Direction* invert, CheckRule&& checkRule, Combinations& output,
              bool onlySimpleCombinations = false) {
        findAt({stone->posX(), stone->posY()}, stone, invert, checkRule, output, onlySimpleCombinations);
    }
    /// The same, as if the stone stood at `place`.
    template <class CheckRule>
    void findAt(Position place, GameStone* stone, const Direction* invert, CheckRule&& checkRule, Combinations& output,
                bool onlySimpleCombinations = false);

    /// Sorts by best bonus, then by most stones. Of combinations that share a stone only the first stays when
    /// filterSame is set. Combinations entirely under nets are always removed.
    void filterCombinationsWithSameStones(Combinations& combinations, bool filterSame) const;
    /// Whether it shares a stone with another one.
    static bool isUsedInCombination(const Combination* combination, const Combinations& combinations);
    /// Whether the stone is the combination's centre or one of its other stones.
    static bool contain(const Combination* combination, const GameStone* findStone);

    /// What an ice cream rolls into: its neighbour, or a stand-in for one in the neighbour's place where that can't be
    /// destroyed now but something lies further on. Null when there is nothing up to the edge.
    GameStone* getIceCreamMergeStoneByDirection(const GameStone* iceCreamStone, const Direction* direction) const;
    /// The same in a direction chosen at random, at right angles to the parent's where there is one.
    GameStone* findRandomIceCreamMergeStone(const GameStone* iceCreamStone, const Direction* parentDirection);

protected:
    /// How many stones besides the centre a line needs, given `otherLine` stones in the line across it.
    virtual size_t getMinLength(bool onlySimpleCombinations, size_t otherLine) const;

private:
    using Stones = Combination::Stones;
    using Line = Combination::Line;

    void addSquare(GameStone* stone, const Stones& horizontal, const Stones& vertical, bool isSimple,
                   Combinations& output);
    void addLines(GameStone* stone, bool isSimple, Combinations& output);

    BonusCollector* _bonusCollector = nullptr;
    RandomGenerator* _random = nullptr;
    GameField* _field = nullptr;

    // Scratch lists of the stones that match the one being examined, nearest first.
    Stones _left;
    Stones _right;
    Stones _top;
    Stones _bottom;
    Stones _diagonal;
};

template <class CheckRule>
void CombinationFinder::findAt(Position place, GameStone* stone, const Direction* invert, CheckRule&& checkRule,
                               Combinations& output, bool onlySimpleCombinations) {
    if (!stone->canMatch()) {
        return;
    }
    const StoneType* kind = stone->countsAs();
    const auto look = [&](const Direction* direction, int maximum, Stones& found) {
        found.clear();
        if (direction != invert) {
            _field->selectStonesByDirection(stone, direction, kind, place.x, place.y, maximum, checkRule, found);
        }
        return !found.empty();
    };

    const int maximum = onlySimpleCombinations ? 2 : std::numeric_limits<int>::max();
    look(Direction::LEFT, maximum, _left);
    look(Direction::RIGHT, maximum, _right);
    look(Direction::TOP, maximum, _top);
    look(Direction::BOTTOM, maximum, _bottom);
    if (_left.size() + _right.size() + _top.size() + _bottom.size() < 2) {
        return;
    }

    for (const Direction* corner : Direction::diagonal()) {
        const Stones& horizontal = corner->x < 0 ? _left : _right;
        const Stones& vertical = corner->y < 0 ? _top : _bottom;
        if (!horizontal.empty() && !vertical.empty() && look(corner, 1, _diagonal)) {
            addSquare(stone, horizontal, vertical, onlySimpleCombinations, output);
            return;
        }
    }
    addLines(stone, onlySimpleCombinations, output);
}

}  // namespace game::match3
