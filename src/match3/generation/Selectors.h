// How stones and cells are picked: predicates over one cell and its stone.
#pragma once

#include <concepts>
#include <functional>
#include <string>
#include <type_traits>
#include <variant>

namespace game::match3 {

class GameCell;
class GameStone;

/// ACTIVE_FIELD cuts a selection down to the part of the board that the camera shows.
enum class SelectType { ALL_FIELD, ACTIVE_FIELD };

std::string toString(SelectType type);

// A selector is a function with a name, or what such a function returns when it has settings of its own:
//
//     bool MOVABLE(GameCell* cell, GameStone* stone);
//     StoneSelector BY_STONE_TYPE(const StoneType* stoneType);
//
//     table.selectStones(MOVABLE);
//
// None has side effects unless it says so, and each answers false to what it can't test (no stone, no data on the
// cell).

/// Picks stones. An empty one picks every stone.
struct StoneSelector {
    StoneSelector(std::nullptr_t = nullptr) {}
    template <std::predicate<GameCell*, GameStone*> Rule>
        requires(!std::same_as<std::remove_cvref_t<Rule>, StoneSelector>)
    StoneSelector(Rule rule, int maximum = 0) : check(std::move(rule)), maximumCountToSelect(maximum) {}

    std::function<bool(GameCell* cell, GameStone* stone)> check;
    /// A selection ends when its list holds this many; 0 for no limit.
    int maximumCountToSelect = 0;
};

/// Picks cells by what the square itself carries, holes included. An empty one picks every cell that isn't a hole.
struct CellSelector {
    CellSelector(std::nullptr_t = nullptr) {}
    template <std::predicate<GameCell*> Rule>
        requires(!std::same_as<std::remove_cvref_t<Rule>, CellSelector>)
    CellSelector(Rule rule) : check(std::move(rule)) {}

    std::function<bool(GameCell* cell)> check;
};

/// Picks cells of columns, up to a maximum for each column; 0 for no limit.
struct ColumnSelector {
    ColumnSelector(std::function<bool(GameCell* cell)> rule, int most) : check(std::move(rule)), maximum(most) {}

    std::function<bool(GameCell* cell)> check;
    int maximum;
};

/// For lists in which an earlier selector goes before a later one.
using AnySelector = std::variant<StoneSelector, CellSelector, ColumnSelector>;

}  // namespace game::match3
