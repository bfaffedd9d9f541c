#pragma once

#include "board_view/cells/CellsLayer.h"
#include "board_view/stones/StoneLayer.h"
#include "tests/board_view/BoardViewTest.h"
#include "tests/match3/RunningBoard.h"

namespace game::board_view {

inline auto isAt(float x, float y, float within = 0.01F) {
    return testing::FieldsAre(testing::FloatNear(x, within), testing::FloatNear(y, within));
}

/// A small board on the screen, and the wrappers of its stones.
class StonesTest : public BoardViewTest {
protected:
    /// The board can be changed before it is shown.
    void deal(const std::vector<std::string_view>& rows, const std::function<void()>& change = [] {}) {
        board.reset();
        board.emplace(rows);
        change();
        show(*board);
        stones = &board->get<StoneLayer>();
    }

    match3::GameStone& stone(int x, int y) const { return *board->stone(x, y); }
    Ref<StoneWrapper> wrapperAt(int x, int y) const { return refTo(stones->getWrapperFast(x, y)); }

    std::optional<match3::RunningBoard> board;
    StoneLayer* stones = nullptr;
};

}  // namespace game::board_view
