#include "board_view/input/InteractiveStoneLayer.h"
#include "tests/board_view/BoardViewTest.h"
#include "tests/match3/RunningBoard.h"

namespace game::board_view {
namespace {

using testing::ElementsAre;
using Vec2 = engine::Vec2;

struct Swaps : Object {
    void add(const match3::DummySwapViewAction& swap) {
        const match3::Direction* const direction =
            match3::Direction::getByCoords(swap.two->posX() - swap.one->posX(), swap.two->posY() - swap.one->posY());
        drags.push_back(fmt::format("{},{} {}", swap.one->posX(), swap.one->posY(), direction->name));
    }

    std::vector<std::string> drags;
};

/// A cell has 64 pixels, and the board begins at the left top corner.
struct InteractiveStoneLayerTest : BoardViewTest {
    InteractiveStoneLayerTest() {
        show(board);
        board.get<match3::BoardViews>().add(swaps.get(), &Swaps::add);
        board.field().active = true;
    }

    /// What was dragged since the last call, as "1,2 RIGHT".
    std::vector<std::string> dragged() { return std::exchange(swaps->drags, {}); }

    match3::RunningBoard board{{"RGBY", "OPKR", "GBYO", "PK#G"}};
    Ref<Swaps> swaps = make<Swaps>();
};

TEST_F(InteractiveStoneLayerTest, aDragMovesAStoneOnceWhenItIsLongEnough) {
    const Vec2 middle{96, 96};
    const struct {
        Vec2 way;
        std::vector<std::string> dragged;
    } cases[] = {
        {{20, 0}, {}},
        {{21, 0}, {"1,1 RIGHT"}},
        {{-60, 10}, {"1,1 LEFT"}},
        {{5, 30}, {"1,1 BOTTOM"}},
        {{-3, -64}, {"1,1 TOP"}},
        {{40, 40}, {"1,1 RIGHT"}},
    };
    for (const auto& [way, expected] : cases) {
        player.press(middle);
        player.moveMouse(middle + way);
        EXPECT_EQ(dragged(), expected) << way.x << " " << way.y;
        player.moveMouse(middle + way * 2.0F);
        player.release();
        EXPECT_LE(dragged().size(), expected.empty() ? 1U : 0U);
        player.click({300, 300});
        player.seconds(0.7);
    }
}

TEST_F(InteractiveStoneLayerTest, twoNeighboursThatAreTouchedOneAfterTheOtherChangePlaces) {
    player.click({32, 32});
    player.click({32, 96});
    EXPECT_THAT(dragged(), ElementsAre("0,0 BOTTOM"));
    player.seconds(0.7);
    player.click({32, 32});
    player.click({160, 32});  // no neighbour: this one is chosen instead
    player.click({224, 32});
    EXPECT_THAT(dragged(), ElementsAre("2,0 RIGHT"));
}

TEST_F(InteractiveStoneLayerTest, nothingMovesWhileThePlayerMayNotPlay) {
    board.field().active = false;
    player.drag({32, 32}, {96, 32});
    board.field().active = true;
    player.drag({160, 224}, {224, 224});  // a hole
    player.drag({300, 32}, {200, 32});    // beside the board
    EXPECT_THAT(dragged(), ElementsAre());
}

}  // namespace
}  // namespace game::board_view
