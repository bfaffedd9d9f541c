#include <gtest/gtest.h>

#include "match3/board/Poster.h"
#include "match3/mechanics/poster/PosterController.h"
#include "tests/match3/RunningBoard.h"
#include "tests/match3/TestLevel.h"
#include "tests/match3/sampleLevels.h"
#include "tests/support/LogLines.h"

namespace game::match3 {

namespace {

class PosterControllerTest : public testing::Test {
protected:
    Poster* offer(int x, int y, int width, int height, int ice = 1) {
        for (int index = 0; index < width * height; ++index) {
            board.cell(x + index % width, y + index / width)->iceLevel = ice;
        }
        return board.cell(x, y)->poster =
                   board.field().arena().create<Poster>(board.cell(x, y), board.cell(x + width - 1, y + height - 1));
    }
    void start(int count) {
        level.requirements.push_back(parseRequirements({Value::map({{"type", "poster"}, {"count", count}})}).front());
        posters.setupSource();
    }

    test::LogLines log;
    RunningBoard board{{"RGBYRG", "BYRGBY", "GRYBGR"}};
    PosterController& posters = board.get<PosterController>();
    FieldBuilderDO& level = board.get<FieldBuilderDO>();
};

}  // namespace

TEST_F(PosterControllerTest, lowersTheGoalToWhatFits) {
    offer(1, 0, 1, 2);
    Poster* largest = offer(0, 0, 2, 3);
    offer(4, 0, 1, 2, 0);  // without ice the poster could never be uncovered
    start(2);
    EXPECT_EQ(posters.allPosters(), std::vector{largest});
    EXPECT_EQ(level.getRequirementByType("poster")->getCount(), 1);
    EXPECT_FALSE(board.cell(1, 0)->poster);
}

TEST(PosterController, aLoweredGoalStillHurtsTheBoss) {
    const test::LogLines log;
    DataSources data = readLevel(samplesNamed({"20-posters"}).front());
    data.requirements = readLevel(samplesNamed({"60-boss-fight"}).front()).requirements;
    std::erase_if(data.requirements, [](const auto& goal) { return goal->getType() == "stone"; });
    data.requirements.push_back(
        parseRequirements({Value::map({{"type", "poster"}, {"count", 99}, {"damage", 10}})}).front());
    TestLevel level(data);
    ASSERT_LT(level.get<FieldBuilderDO>().getRequirementByType("poster")->getCount(), 99);
    level.field().getCounter()->addCounterValue("poster", 1);
    level.get<BossFightController>().updateDamage();
    EXPECT_EQ(level.field().getCounter()->getValue("boss_fight"), 10);
    EXPECT_EQ(data.requirements.back()->getCount(), 99) << "the next attempt begins with the level's own goal";
}

TEST_F(PosterControllerTest, limitsDecideInPlaceOfTheGoal) {
    offer(0, 0, 1, 2);
    offer(1, 0, 1, 2);
    offer(2, 0, 1, 2);
    offer(3, 0, 2, 1);
    level.postersLimit.set("poster1x2", 2);
    start(1);
    EXPECT_EQ(posters.allPosters().size(), 2u);
    EXPECT_FALSE(board.cell(3, 0)->activePoster) << "a poster on its side has a limit of its own";
}

TEST_F(PosterControllerTest, explodesWhenItsLastIceHasBroken) {
    const Poster* poster = offer(0, 0, 2, 1);
    board.cell(1, 0)->iceLevel = 2;
    start(1);
    board.hit(0, 0);
    board.hit(1, 0);
    EXPECT_EQ(poster->health(), 1);
    posters.spawnBlockerToCell(board.cell(0, 0));
    EXPECT_EQ(poster->health(), 2);
    posters.hitPostersAtCell(board.cell(0, 0));

    board.stone(0, 0)->setStoneType(StoneType::ORANGE);
    board.stone(1, 0)->setStoneType(StoneType::PURPLE);
    board.hit(1, 0);
    EXPECT_EQ(board.counter().getValue("poster"), 1);
    EXPECT_EQ(board.rows().front(), "--BYRG") << "the stones on it explode too";
    posters.spawnBlockerToCell(board.cell(0, 0));
    EXPECT_EQ(posters.getCountDirtyPosters(), 0);
}

TEST_F(PosterControllerTest, postersThatMovedKeepTheirCellsAndAFreedOneExplodes) {
    Poster* first = offer(0, 0, 1, 2);
    Poster* second = offer(1, 0, 1, 2);
    start(2);
    if (posters.allPosters().front() != first) {
        std::swap(first, second);
    }
    GameCell* taken = second->cellTopLeft();
    first->setPosition(taken, second->cellBottomRight());
    second->setPosition(board.cell(4, 0), board.cell(4, 1));
    posters.setPostersToField();
    EXPECT_TRUE(taken->activePoster);
    board.play(50);
    posters.setPostersToField();
    board.play(50);
    EXPECT_EQ(board.counter().getValue("poster"), 1);
}

}  // namespace game::match3
