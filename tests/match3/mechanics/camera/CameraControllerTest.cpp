/*
 * Checks which part of a long row the cameras show, when the view moves on and what the preview
 * lists. The fixture builds a row of nine stones with cameras in given columns and a view three
 * cells wide. Tests place ice as the goal, run cycles and look at the camera index, the active
 * area and the stones. Several boards may live at once, each with its own cameras.
 */
#include <gmock/gmock.h>

#include "match3/mechanics/camera/CameraController.h"
#include "match3/statistics/CategoryLevels.h"
#include "tests/match3/RunningBoard.h"

namespace game::match3 {

namespace {

using Places = std::vector<int>;

/// A board of one row, of which three cells are seen at once, with cameras in these columns.
class CameraControllerTest : public testing::Test {
protected:
    void build(const Places& columns) {
        board = std::make_unique<RunningBoard>(
            std::vector<std::string_view>{"RGBYRGBYR"}, [&](context::Injector& injector) {
                for (const int x : columns) {
                    injector.get<FieldBuilderDO>()->cameras.list.push_back({.posX = x});
                }
                injector.get<FieldBuilderDO>()->requirements =
                    parseRequirements({Value::map({{"type", "ice"}, {"count", 9}})});
            });
        // The size is set before a camera is chosen, because the area a camera shows is computed
        // from it.
        board->field().setActiveSize(3, 1);
        cameras().selectStartCamera();
    }

    CameraController& cameras() { return board->get<CameraController>(); }
    // Reduces the preview to columns, in the order in which the controller lists its cameras.
    Places preview() {
        Places columns;
        for (const CameraItem* camera : cameras().getPreviewCamerasList()) {
            columns.push_back(camera->posX);
        }
        return columns;
    }

    std::unique_ptr<RunningBoard> board;
};

}  // namespace

TEST_F(CameraControllerTest, goesOnWhenNoGoalCanBeSeen) {
    build({1, 4, 7});
    board->cell(0, 0)->iceLevel = 1;
    // The views cover columns 0 to 2, 3 to 5 and 6 to 8, so the first and the last have a goal and
    // the middle one has none.
    board->cell(8, 0)->iceLevel = 1;
    EXPECT_EQ(board->field().activeArea(), (Area{0, 0, 3, 1}));
    const auto cameraAfterCycle = [&] {
        board->timeline().startCycle(CycleMode::BOOSTER);
        board->settle();
        return cameras().getCurrentCameraIndex();
    };
    EXPECT_EQ(cameraAfterCycle(), 0);
    for (const int x : {6, 7, 8}) {
        board->stone(x, 0)->setStoneType(StoneType::YELLOW);
    }
    EXPECT_EQ(cameraAfterCycle(), 0) << "what isn't seen doesn't explode";
    board->cell(0, 0)->iceLevel = 0;
    // The ice was removed by hand rather than by an explosion, so the checkers are reset before
    // the goal is judged again.
    board->get<LevelCompleteController>().resetCheckers();
    EXPECT_EQ(cameraAfterCycle(), 2) << "past one without a goal";
    EXPECT_EQ(board->field().activeArea(), (Area{6, 0, 9, 1}));
    EXPECT_EQ(board->rows(), Rows{"RGBYRG---"}) << "what was ready to match has exploded";
    // This is the neighbour in the list, not the camera shown before: the view came straight from
    // column 1.
    EXPECT_EQ(cameras().getPreviousCamera()->posX, 4);
    EXPECT_TRUE(cameras().getNextCameras().empty());
}

TEST_F(CameraControllerTest, destroysBlockersBeforeItLeaves) {
    build({1, 7});
    cameras().getCurrentCamera()->destroyBlockers = true;
    board->stone(0, 0)->netLevel = 3;
    board->stone(2, 0)->setStoneType(StoneType::PLATE);
    board->stone(2, 0)->setLevel(3);
    // Gives the last camera a goal to go to, while the first view has none and can be left.
    board->cell(8, 0)->iceLevel = 1;
    board->timeline().startCycle(CycleMode::BOOSTER);
    board->settle();
    // The net and the plate had three levels each, and all of them go in a single cycle before the
    // view leaves.
    EXPECT_EQ(board->stone(0, 0)->netLevel, 0);
    EXPECT_EQ(board->rows(), Rows{"RG-YRGBYR"});
    EXPECT_EQ(cameras().getCurrentCameraIndex(), 1);
}

TEST_F(CameraControllerTest, anEvenViewHasOneCellMoreBeforeTheCamera) {
    build({4});
    board->field().setActiveSize(2, 1);
    // The left edge is the column minus half the width, rounded down, and the right edge is
    // excluded: 4 - 2 / 2 = 3, up to 5.
    EXPECT_EQ(cameras().createCameraArea(4, 0), (Area{3, 0, 5, 1}));
    EXPECT_EQ(cameras().findNearestCamera(3, 0), cameras().getCamera(0));
    // Column 5 is that excluded edge, so no camera covers it.
    EXPECT_EQ(cameras().findNearestCamera(5, 0), nullptr);

    board->field().setActiveSize(8, 1);
    EXPECT_EQ(cameras().createCameraArea(10, 0), (Area{6, 0, 14, 1}));
    board->field().setActiveSize(9, 1);
    // Width 9 also halves to 4, so the area again starts at 10 - 4 = 6 but ends at 15 instead of
    // 14.
    EXPECT_EQ(cameras().createCameraArea(10, 0), (Area{6, 0, 15, 1}));
}

TEST_F(CameraControllerTest, withoutCamerasTheViewStandsAtTheTopLeft) {
    build({});
    EXPECT_EQ(board->field().activeArea(), (Area{0, 0, 3, 1}));
    EXPECT_EQ(board->get<CategoryLevels>().currentCamera, -1) << "reports count the screens of a level from 1";
}

TEST_F(CameraControllerTest, looksAtItsOwnBoardWhileAnotherIsPlayed) {
    build({1, 7});
    // Keeps the first board alive while build makes another, so that state shared between the two
    // would show.
    const auto first = std::move(board);
    first->cell(0, 0)->iceLevel = 1;
    build({1, 7});
    // The second board has no ice in view and wants to move on, while the first has ice in column
    // 0 and stays.
    EXPECT_TRUE(cameras().isNeedSwitchToNextCamera());
    EXPECT_FALSE(first->get<CameraController>().isNeedSwitchToNextCamera());
}

TEST_F(CameraControllerTest, showsWhatALevelRepeatsOnce) {
    build({1, 4, 1, 4});
    EXPECT_EQ(preview(), (Places{1, 4}));
    build({1, 4, 7, 4, 7});
    EXPECT_EQ(preview(), (Places{1, 4, 7}));
    build({1, 4, 7});
    // A manual list sets its own order, 7 before 1, and an entry that matches no camera is
    // skipped.
    board->get<FieldBuilderDO>().cameras.manualPreview = {{7, 0}, {5, 0}, {1, 0}};
    EXPECT_EQ(preview(), (Places{7, 1})) << "there is none in column 5";
}

}  // namespace game::match3
