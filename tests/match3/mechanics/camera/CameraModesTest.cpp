/*
 * Checks which of three cameras a level shows in the modes motion, climb, rune and trigger. A test
 * builds a row of nine cells, places stones and cell settings through JSON, and then either asks
 * for the start camera, which is chosen afresh from the board, or raises a counter and passes a
 * move to see whether the camera goes on. A call of build replaces the board, so everything
 * configured or counted before it is gone. The tests call startCamera before
 * cameraAfterCollecting, because the later choice goes on from the camera that is current.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "match3/mechanics/camera/CameraController.h"
#include "match3/mechanics/climb/ClimbController.h"
#include "match3/statistics/CategoryLevels.h"
#include "tests/match3/ConfiguredBoard.h"

namespace game::match3 {

namespace {

/// A row of nine cells, of which each of three cameras shows three.
class CameraModesTest : public testing::Test {
protected:
    /// The texts are further members of the second and the third camera, each with a comma before it.
    void build(std::string_view mode, std::string_view second = "", std::string_view third = "") {
        const std::string text = fmt::format(
            R"({{"mode": "{}", "cameras": [{{"posX": 1}}, {{"posX": 4{}}}, {{"posX": 7{}}}]}})", mode, second, third);
        board = std::make_unique<ConfiguredBoard>(
            std::vector<std::string_view>{"RGBYRGBYO"}, [&](context::Injector& injector) {
                injector.get<FieldBuilderDO>()->cameras = CamerasDataSource(*readJson(text));
                injector.get<FieldBuilderDO>()->balanceData.runes = BalanceRunesDataSource(
                    *readJson(R"({"runes": [{"type": "rune_eye", "percent": 10, "level": 1}]})"));
            });
        // With three cells in sight, the posX values 1, 4 and 7 are the middles of columns 0 to 2,
        // 3 to 5 and 6 to 8, so a column divided by three gives its camera.
        board->field().setActiveSize(3, 1);
    }
    int startCamera() {
        // The climb cells were configured after the board was built, so the climb controller has
        // to read them before a camera is chosen by them.
        board->get<ClimbController>().setupSource();
        board->get<CameraController>().selectStartCamera();
        return board->get<CategoryLevels>().currentCamera;
    }
    int cameraAfterCollecting(const char* color, int count) {
        // Raises the counter directly instead of exploding stones. The move must start no cycle,
        // so the row stays as it was configured and only the counter can change the choice.
        board->counter().addCounterValue(color, count);
        board->passMove(CycleMode::BOOSTER);
        EXPECT_FALSE(board->timeline().cycleStarted());
        return board->get<CameraController>().getCurrentCameraIndex();
    }
    static std::string wants(std::string_view mode, std::initializer_list<const char*> colors, bool feasible = false) {
        std::vector<std::string> goals;
        for (const char* color : colors) {
            goals.push_back(fmt::format(
                R"({{"requirement": {{"type": "stone", "stone": "{}", "count": 3}}, "checkFeasibility": {}}})", color,
                feasible));
        }
        return fmt::format(R"(, "triggerMode": "{}", "requirements": [{}])", mode, fmt::join(goals, ","));
    }

    std::unique_ptr<ConfiguredBoard> board;
};

}  // namespace

TEST_F(CameraModesTest, motionFollowsTheStoneWithTheFewestStepsLeft) {
    build("motion");
    EXPECT_EQ(startCamera(), 0);
    // Column 4 belongs to camera 1 and column 8 to camera 2. With 2 steps left against 5, the
    // stone in column 8 wins.
    board->configure(4, 0, R"({"motion": 5})");
    board->configure(8, 0, R"({"motion": 2})");
    EXPECT_EQ(startCamera(), 2);
}

TEST_F(CameraModesTest, climbShowsTheSpawnAndThenTheClimberNearestToAnExit) {
    build("climb");
    EXPECT_EQ(startCamera(), 0);
    board->configure(0, 0, R"({"climbData": {"type": 2}})");
    board->configure(8, 0, R"({"climbData": {"type": 1}})");
    EXPECT_EQ(startCamera(), 2);
    // With climbers on the board, the spawn in column 8 no longer counts. The exit is in column 0,
    // so the climber in column 5 is nearer than the one in column 7, and camera 1 shows it.
    board->configure(7, 0, R"({"effect_climb": 1})");
    board->configure(5, 0, R"({"effect_climb": 1})");
    EXPECT_EQ(cameraAfterCollecting("red", 0), 1);
}

TEST_F(CameraModesTest, runeShowsWhereOneIsDueAndThenTheRuneNearestToAnExit) {
    build("rune");
    board->configure(4, 0, R"({"dropArrow": "regular"})");
    // The spawn points have to be found again after the drop arrow was set, or the camera could
    // not know that a rune is due in column 4.
    board->get<AbstractStonePathfinder>().findSpawnPoint();
    EXPECT_EQ(startCamera(), 1);
    board->configure(3, 0, R"({"rune_eye": 1})");
    board->configure(6, 0, R"({"rune_eye": 1})");
    EXPECT_EQ(startCamera(), 0) << "there is no exit";
    // From the exit in column 8 the rune in column 6 is 2 cells away and the one in column 3 is 5,
    // so camera 2 is chosen.
    board->configure(8, 0, R"({"runeEscape": 1})");
    EXPECT_EQ(startCamera(), 2);
}

TEST_F(CameraModesTest, triggerCountsFromTheCameraBeforeAndNeedsAllOrAny) {
    build("trigger", wants("AND", {"red", "blue"}), wants("OR", {"green", "red"}));
    // These nine blue stones are there before the first camera starts, so they don't count for the
    // second one: nine red stones alone leave the camera at 0, and it takes three more blue ones
    // to move it.
    board->counter().setCounterValue("blue", 9);
    startCamera();
    EXPECT_EQ(cameraAfterCollecting("red", 9), 0);
    EXPECT_EQ(cameraAfterCollecting("blue", 3), 1);
    // The nine red stones collected before don't count for the third camera either. Two new ones
    // are too few, and the third reaches the count of 3, which is enough under OR without a green
    // stone.
    EXPECT_EQ(cameraAfterCollecting("red", 2), 1);
    EXPECT_EQ(cameraAfterCollecting("red", 1), 2);
}

TEST_F(CameraModesTest, triggerSkipsCamerasWhoseGoalsAreNotInSightAndComesToRest) {
    build("trigger", wants("AND", {"orange"}, true), wants("AND", {"orange"}, true));
    startCamera();
    EXPECT_EQ(cameraAfterCollecting("red", 0), 2) << "the only orange stone is there";

    // No stone is purple, so neither the second nor the third camera is feasible, and the search
    // has to end at the first one, which has no requirements.
    build("trigger", wants("AND", {"purple"}, true), wants("OR", {"purple"}, true));
    startCamera();
    EXPECT_EQ(cameraAfterCollecting("red", 0), 0) << "all round, and not for ever";
}

}  // namespace game::match3
