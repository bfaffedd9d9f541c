#pragma once

#include <gmock/gmock.h>

#include <optional>

#include "board_view/cells/CellsLayer.h"
#include "board_view/field/FieldWrapper.h"
#include "board_view/stones/StoneLayer.h"
#include "board_view/stones/StoneWrapper.h"
#include "tests/board_view/BoardViewTest.h"
#include "tests/match3/mechanics/activation/MovingBoard.h"

namespace game::board_view {

/// A MovingBoard on the screen. Nothing may log an error, and all armatures must have gone back when it has ended.
class MovingViewsTest : public BoardViewTest {
protected:
    void use(const std::vector<std::string_view>& rows, const std::vector<match3::MovingBoard::Settings>& cells) {
        board.emplace(rows, cells);
        show(*board);
    }

    void TearDown() override {
        EXPECT_EQ(board ? board->errors.takeErrors() : "", "");
        board.reset();
        player.frames(2);
        EXPECT_EQ(assets->armatures()->outCount(), 0);
    }

    void settle() {
        ASSERT_TRUE(player.waitFor([&] { return !board->timeline().cycleStarted(); }, 30));
        player.seconds(0.3);
    }

    StoneWrapper& wrapperOf(const match3::GameStone* stone) { return *board->get<StoneLayer>().getStoneWrapper(stone); }

    std::optional<match3::MovingBoard> board;
};

/// Compares the position of a view with a cell, or with a point between two cells.
MATCHER_P2(IsOnCell, column, row, "") {
    const Point middle = CellsLayer::getDiscretePoint(static_cast<float>(column), static_cast<float>(row));
    if (!arg) {
        return false;
    }
    *result_listener << "at " << arg->x() << ", " << arg->y();
    return Point::distance(middle, {arg->x(), arg->y()}) < 0.1F;
}

}  // namespace game::board_view
