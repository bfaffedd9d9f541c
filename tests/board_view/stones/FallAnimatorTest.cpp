#include "board_view/cells/CellsLayer.h"
#include "board_view/stones/BounceAnimator.h"
#include "board_view/stones/FallAnimator.h"
#include "board_view/stones/StoneLayer.h"
#include "tests/board_view/BoardViewTest.h"
#include "tests/match3/TestBoard.h"

namespace game::board_view {
namespace {

using match3::Direction;
using match3::PathItem;

struct FallAnimatorTest : BoardViewTest {
    FallAnimatorTest() { stone.spawnIteration = 1; }

    static std::vector<PathItem> down(int fromY, int toY) {
        std::vector<PathItem> path;
        for (int y = fromY; y <= toY; ++y) {
            path.push_back({.posX = 0, .posY = y, .gravity = Direction::BOTTOM});
        }
        return path;
    }

    match3::TestBoard board{{"R", "G", "B", "R", "G"}};
    match3::GameStone& stone = *board.stone(0, 0);
    FieldWrapper& field = show(board);
    StoneLayer* stones = &board.get<StoneLayer>();
    StoneWrapper& wrapper = *stones->findOrCreate(stone);
};

TEST_F(FallAnimatorTest, fallsFasterAndFaster) {
    const struct {
        int cells;
        int iteration;
        float seconds;
    } cases[] = {{1, 1, 0.182857F}, {3, 1, 0.439885F}, {1, 3, 0.117811F}};
    for (const auto& [cells, iteration, seconds] : cases) {
        stone.spawnIteration = iteration;
        EXPECT_NEAR(make<FallAnimator>(wrapper, down(0, cells), 0.0F)->totalTime(), seconds, 1e-5) << cells;
    }
}

TEST_F(FallAnimatorTest, landsWhereItsPathEndsAndBounces) {
    stones->fallStone(stone, down(0, 1), 0);
    player.seconds(0.1);
    EXPECT_GT(wrapper.y(), 32);
    stone.spawnIteration = 2;
    stones->fallStone(stone, down(2, 3), 0);
    float lowest = 0;
    while (dynamic_cast<FallAnimator*>(wrapper.currentAnimator())) {
        EXPECT_GE(wrapper.y(), lowest);
        lowest = wrapper.y();
        player.frames();
    }
    EXPECT_EQ(lowest, CellsLayer::getPoint(0, 3).y);
    player.seconds(BounceAnimator::TIME / 2);
    EXPECT_LT(wrapper.y(), lowest - BounceAnimator::HEIGHT / 2);
    player.seconds(BounceAnimator::TIME);
    EXPECT_EQ(wrapper.y(), lowest);
    EXPECT_EQ(wrapper.currentAnimator(), nullptr);
}

}  // namespace
}  // namespace game::board_view
