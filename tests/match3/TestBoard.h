// A board with everything that belongs to it, for tests.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "match3/board/GameField.h"
#include "match3/board/RandomGenerator.h"
#include "platform/context/Injector.h"

namespace game::match3 {

/// Each row has one letter for each cell: R red, G green, B blue, Y yellow, O orange, P purple, K pink, ? random, - an
/// empty stone, _ no stone, # a hole. All of it is active, and both random streams start from 1.
///
///     TestBoard board({"RGR",
///                      "GRB"});
///     board.field().swap(board.stone(0, 0), board.stone(0, 1));
///     EXPECT_EQ(board.rows(), Rows({"GGR", "RRB"}));
class TestBoard {
public:
    /// Before the board is built, other classes can be put in the place of its own:
    ///
    ///     [](context::Injector& injector) { injector.map<RuneController>().toSingleton<MyRuneController>(); }
    using Mappings = std::function<void(context::Injector&)>;

    explicit TestBoard(const std::vector<std::string_view>& rows, const Mappings& mappings = {});

    GameField& field() { return get<GameField>(); }
    FieldTable& table() { return get<FieldTable>(); }
    GameCell* cell(int x, int y) { return table().getCell(x, y); }
    GameStone* stone(int x, int y) { return cell(x, y)->getStone(); }

    /// Whatever belongs to the board, or to its injector.
    template <class T>
    T& get() {
        return *_injector.get<T>();
    }

    /// The board as it is now, in the same letters; * for all other kinds.
    std::vector<std::string> rows();

private:
    context::Injector _injector;
};

using Rows = std::vector<std::string>;

}  // namespace game::match3
