/*
 * Tests how a flower loses its petals, on a board whose only free top cell, (1, 0), holds the
 * flower. plant() writes the flower's configuration there and then runs setupSource(), so the
 * petal colours are settled before anything hits it. match() lays a line of one colour in the row
 * below and plays a move, which reaches the flower as a neighbour, while board.hit() strikes it
 * directly. The level read afterwards is the number of petals left.
 */
#include <gtest/gtest.h>

#include <set>

#include "match3/board/FlowerColorsData.h"
#include "match3/mechanics/flower/FlowerController.h"
#include "tests/match3/ConfiguredBoard.h"

namespace game::match3 {

namespace {

class FlowerControllerTest : public testing::Test {
protected:
    GameStone* plant(std::string_view cfg) {
        GameStone* flower = board.configure(1, 0, cfg);
        flowers.setupSource();
        return flower;
    }
    /// Makes a match of that colour in the row below the flower.
    void match(const StoneType* color) {
        for (const int x : {0, 1, 2}) {
            board.table().putStone(x, 1, board.table().createStone(color, x, 1));
        }
        board.stone(1, 1)->lastStepMove = true;
        board.passMove();
    }

    ConfiguredBoard board{{"#?#", "---"}};
    FlowerController& flowers = board.get<FlowerController>();
};

}  // namespace

TEST_F(FlowerControllerTest, aMatchBesideItTakesOnePetalOfItsColour) {
    const GameStone* flower =
        plant(R"({"effect_flower_3": 1, "flowerColorsData": {"stoneTypes": ["red", "random_type", "green"]}})");
    const std::pair<const StoneType*, int> steps[] = {
        {StoneType::RED, 2}, {StoneType::BLUE, 1}, {StoneType::RED, 1}, {StoneType::GREEN, 0}};
    // Red takes its own slot (2 left) and blue takes the random_type slot (1 left). The second red
    // finds neither and changes nothing; green takes the last petal.
    for (const auto& [color, left] : steps) {
        match(color);
        EXPECT_EQ(flower->level(), left) << color->name;
        EXPECT_EQ(board.counter().getValue("flower_decrement"), 3 - left);
    }
    // At level 0 the flower leaves its cell, so another stone or none stands there.
    EXPECT_NE(board.stone(1, 0), flower);
}

TEST_F(FlowerControllerTest, aBoosterTakesOnePetalOfAnyColourAndTheCameraAll) {
    GameStone* flower = plant(R"({"effect_flower_3": 1, "flowerColorsData": {"stoneTypes": ["red", "blue", "blue"]}})");
    board.hit(1, 0);
    EXPECT_EQ(flower->level(), 3) << "no stone caused that explosion";
    board.hit(1, 0, true);
    // The hit with the flag took the red petal; the two blue ones left are reported as one entry
    // with count 2.
    const std::vector<ActiveFlowerCount> open = flowers.activeFlowerTypes();
    ASSERT_EQ(open.size(), 1u);
    EXPECT_EQ(open[0].stoneType, StoneType::BLUE);
    EXPECT_EQ(open[0].count, 2);

    // With destroyBlockers set, a single hit takes both remaining petals.
    flower->destroyBlockers = true;
    board.hit(1, 0);
    EXPECT_TRUE(flowers.activeFlowerTypes().empty());
}

TEST_F(FlowerControllerTest, aCoveredFlowerLosesItsCoverToAnyHitAndUnfoldsThen) {
    const GameStone* flower =
        plant(R"({"effect_flower_1": 1, "netLevel": 1, "flowerColorsData": {"stoneTypes": ["red"]}})");
    // Under a net the flower stays folded even when asked to update. The hit takes only the net,
    // so the total level goes from 2 to 1.
    flowers.updateCrateFlowers();
    EXPECT_FALSE(flower->flowerColors->created);
    board.hit(1, 0);
    EXPECT_EQ(flower->getTotalLevel(), 1);
    EXPECT_TRUE(flower->flowerColors->created);
}

TEST_F(FlowerControllerTest, anyColourSlotsGetDifferentColoursWhileThereAreSome) {
    GameStone* flower = board.configure(1, 0, R"({"effect_flower_1": 1, "flowerColorsData": {}})");
    std::vector<const StoneType*>& slots = flower->flowerColors->stoneTypes;
    slots.assign(6, StoneType::REGULAR_ANY);
    // Red is fixed in advance, so the draw must not repeat it. Five different colours fill the
    // first five slots, and the sixth slot, with no colour left for it, becomes RANDOM.
    slots[1] = StoneType::RED;
    flowers.setupSource();
    EXPECT_EQ(std::set(slots.begin(), slots.end() - 1),
              std::set(StoneType::regularsTypes().begin(), StoneType::regularsTypes().begin() + 5));
    EXPECT_EQ(slots.back(), StoneType::RANDOM);
}

TEST_F(FlowerControllerTest, aFlowerWithoutColoursTakesAny) {
    const GameStone* flower = plant(R"({"effect_flower_2": 1})");
    match(StoneType::YELLOW);
    EXPECT_EQ(flower->level(), 1);
}

}  // namespace game::match3
