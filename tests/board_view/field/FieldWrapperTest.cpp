/*
 * Shows whole boards through the field wrapper and checks its place on the stage, its pans between
 * cameras, the preview of a level, its lists of layers and its shaking. Camera moves are started
 * by actions or by the preview, run as the player advances the time, and announce their start and
 * end as events, which a listener collects in order. Offsets are in pixels of 64 to a cell and are
 * negative when the window lies further right or down.
 */
#include "board_view/cells/CellsLayer.h"
#include "board_view/cells/bottomLayers.h"
#include "board_view/field/FieldBorder.h"
#include "board_view/field/FieldWrapper.h"
#include "board_view/field/MaskLayer.h"
#include "board_view/field/ShakeAnimator.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/board/InteractionController.h"
#include "match3/board/M3GameEvent.h"
#include "tests/board_view/field/FieldTest.h"

namespace game::board_view {
namespace {

using match3::TestBoard;
using match3::TestLevel;
using testing::ElementsAre;

// A piece of JSON for largeLevel(), which pastes it into its "cameras" object. The windows of
// these cameras begin at cells (0, 0), (8, 0) and (8, 4).
constexpr std::string_view THREE_CAMERAS =
    R"("cameras": [{"posX": 2, "posY": 2}, {"posX": 10, "posY": 2}, {"posX": 10, "posY": 6}])";

/// Notes the events about the camera.
struct Listener : Object {
    void listenTo(TestLevel& level) {
        // One handler serves the three types, so their order in the list is the order in which the
        // events came.
        for (const char* type :
             {match3::M3GameEvent::CAMERA_MOVE_ANIMATION_START, match3::M3GameEvent::CAMERA_MOVE_ANIMATION_COMPLETE,
              match3::M3GameEvent::LEVEL_PREVIEW_FINISH}) {
            level.get<events::EventDispatcher>().addEventListener(type, {this, &Listener::hear});
        }
    }
    void hear(events::Event& event) { told.emplace_back(event.type()); }

    std::vector<std::string> told;
};

Point offsetOf(const FieldWrapper& wrapper) {
    return {wrapper.fieldAnimationX(), wrapper.fieldAnimationY()};
}

using FieldWrapperTest = BoardViewTest;

TEST_F(FieldWrapperTest, centresWhatIsPlayedAndCoversTheStageFromItsRightBottomCorner) {
    // The level's file lists three holes and only one of the other cells.
    match3::DataSources data;
    data.parseData(R"({"schema": {"width": 4, "height": 3, "activeWidth": 4, "activeHeight": 3, "cells": [
        {"x": 0, "y": 0, "cfg": {"unused": 1}}, {"x": 0, "y": 1, "cfg": {"unused": 1}},
        {"x": 0, "y": 2, "cfg": {"unused": 1}}, {"x": 1, "y": 0, "cfg": {"dropArrow": "regular"}}]},
        "balance": {"stones": []}, "requirements": []})");
    TestLevel level(data);
    FieldWrapper& wrapper = show(level);
    const float border = 2 * level.get<FieldBorder>().thickness();
    // Without the column of holes 3 x 3 cells are played, which is 384 pixels at scale 2. The
    // first stage is just high enough for them and the border, the second just wide enough, so
    // each side limits the scale once.
    for (const Point stage : {Point{1200, 384 + border}, Point{384, 1200}}) {
        wrapper.resize({0, 0, stage.x, stage.y}, stage);
        EXPECT_EQ(wrapper.scale(), 2);
        // The middle one of the played cells lies in the middle of the stage, moved up by half of
        // the border that hangs below.
        EXPECT_EQ(wrapper.cellToGlobal(2, 1), (Point{stage.x / 2, (stage.y - border) / 2}));
        const Rectangle back = wrapper.backBounds();
        EXPECT_NEAR(back.right(), stage.x, 0.01);
        EXPECT_NEAR(back.bottom(), stage.y, 0.01);
        // The background may stick out at the left or at the top, but not on both sides, and it
        // must not leave a gap.
        EXPECT_NEAR(std::max(back.x, back.y), 0, 0.01);
    }
}

TEST_F(FieldWrapperTest, pansToTheNextCameraUnderAWindowThatStays) {
    TestLevel level(largeLevel(THREE_CAMERAS, R"({"x": 9, "y": 1, "cfg": {"unused": 1}})"));
    FieldWrapper& wrapper = show(level);
    wrapper.resize(Point{400, 300}, 1, {800, 600});
    const auto listener = make<Listener>();
    listener->listenTo(level);
    // Four cells centred on (400, 300) begin at (272, 172). Two cells and a half further on, at
    // 160 pixels, is the middle of cell (2, 2).
    EXPECT_EQ(wrapper.cellToGlobal(2, 2), (Point{432, 332}));
    EXPECT_TRUE(wrapper.hasHorisontalScroll());
    EXPECT_EQ(wrapper.yClipTop(), 14);

    // The rules get their new camera first; the action then only makes the view follow, within 1.5
    // seconds.
    level.field().setCamera(level.get<match3::CameraController>().getCamera(1));
    level.get<match3::BoardViews>().show(match3::CameraMoveStartAction{1.5});
    player.seconds(0.75);
    // Camera 1 is eight columns further right, which is 512 pixels, so half of the time brings the
    // board 256 to the left.
    EXPECT_NEAR(wrapper.cellToGlobal(2, 2).x, 432 - 256, 6);
    EXPECT_FALSE(level.get<MaskLayer>().getMaskVisible());

    // The rules may finish the camera's move before the view does.
    level.get<match3::BoardViews>().show(match3::CameraMoveEndAction{});
    player.frames(3);
    EXPECT_EQ(wrapper.cellToGlobal(10, 2), (Point{432, 332}));
    EXPECT_TRUE(level.get<MaskLayer>().getMaskVisible());
    // The hole at (9, 1) is the second cell of the second row in a window that begins at (8, 0).
    EXPECT_THAT(quadsOf(level.get<MaskLayer>()), ElementsAre(Rectangle{64, 64, 64, 64}));
    EXPECT_THAT(listener->told, ElementsAre(match3::M3GameEvent::CAMERA_MOVE_ANIMATION_START,
                                            match3::M3GameEvent::CAMERA_MOVE_ANIMATION_COMPLETE));
}

TEST_F(FieldWrapperTest, thePreviewFliesFromTheLastCameraToTheFirstAndThenFreesTheBoard) {
    TestLevel level(largeLevel(THREE_CAMERAS));
    FieldWrapper& wrapper = show(level);
    const auto listener = make<Listener>();
    listener->listenTo(level);
    auto& locks = level.get<match3::InteractionController>();
    locks.unlock();
    const match3::Rows dealt = level.rows();

    ASSERT_TRUE(wrapper.needLevelPreview());
    wrapper.centerFieldOnLastCamera();
    EXPECT_TRUE(locks.isLocked());
    // Nothing in this test lifts this lock, so the check for an unlocked board at the end shows
    // that the finished preview clears it too.
    locks.lock("BOOSTER");
    wrapper.startLevelPreview();
    // The board rests for a second before it flies, so it still stands at the last camera here.
    player.seconds(0.95);
    EXPECT_EQ(offsetOf(wrapper), (Point{-512, -256}));

    // 256 and 512 pixels take 1.92 seconds. An eighth of the way is done after a quarter of them, half after half.
    player.seconds(0.05 + 0.48);
    EXPECT_LT(Point::distance(offsetOf(wrapper), {-512, -160}), 10);
    // Half of the 768 pixels is 384: the 256 up to the second camera and 128 of the way to the
    // first, from -512 to -384.
    player.seconds(0.48);
    EXPECT_LT(Point::distance(offsetOf(wrapper), {-384, 0}), 20);
    // This is 2.86 seconds after the start, just short of the 2.92 that the rest and the flight
    // take; the next 0.1 passes the end.
    player.seconds(0.9);
    EXPECT_THAT(listener->told, ElementsAre(match3::M3GameEvent::CAMERA_MOVE_ANIMATION_START));
    player.seconds(0.1);
    EXPECT_THAT(listener->told, ElementsAre(match3::M3GameEvent::CAMERA_MOVE_ANIMATION_START,
                                            match3::M3GameEvent::CAMERA_MOVE_ANIMATION_COMPLETE,
                                            match3::M3GameEvent::LEVEL_PREVIEW_FINISH));
    EXPECT_EQ(offsetOf(wrapper), (Point{0, 0}));
    EXPECT_FALSE(locks.isLocked());
    EXPECT_EQ(level.rows(), dealt);
    // The preview runs on the view's time alone: the game's timeline has not advanced a frame, and
    // the stones are as dealt.
    EXPECT_EQ(level.get<match3::GameTimeline>().currentFrame(), 0);
    EXPECT_TRUE(level.get<match3::GameTimeline>().isTimelineEmpty());
}

TEST_F(FieldWrapperTest, aPreviewEndsAtTheCurrentCameraWhateverItsStopsAre) {
    // The stops are the last camera, the current one, and a place outside the 12 x 12 cells. In
    // each case the three events must come and the offset must return to zero.
    for (const char* stops : {"10:6", "2:2", "99:99"}) {
        TestLevel level(largeLevel(fmt::format(R"({}, "manualPreview": "{}")", THREE_CAMERAS, stops)));
        FieldWrapper& wrapper = show(level);
        const auto listener = make<Listener>();
        listener->listenTo(level);
        wrapper.centerFieldOnLastCamera();
        wrapper.startLevelPreview();
        EXPECT_TRUE(player.waitFor([&] { return listener->told.size() == 3; }, 2.5)) << stops;
        EXPECT_EQ(offsetOf(wrapper), (Point{0, 0})) << stops;
    }
}

TEST_F(FieldWrapperTest, aLevelCanBeLeftWhileItsBoardMoves) {
    const auto listener = make<Listener>();
    // Taken before the level exists, to show at the end that nothing of the board is still being
    // animated.
    const int animated = scenery->juggler.activeCount();
    Ref<FieldWrapper> held;
    {
        TestLevel level(largeLevel(THREE_CAMERAS));
        held = refTo(&show(level));
        listener->listenTo(level);
        held->centerFieldOnLastCamera();
        held->startLevelPreview();
        // Past the first second, so the level goes away in the middle of the flight, with a redraw
        // and a shake also under way.
        player.seconds(1.2);
        held->updateCellsViews();
        level.get<match3::BoardViews>().show(match3::RedrawCellsBackLayer{});
        held->shake(5);
    }
    // The held reference keeps the wrapper alive after its level, so resizing must still work, now
    // without any cell layers.
    held->resize({0, 0, 400, 400}, {400, 400});
    EXPECT_THAT(held->cellLayers(), testing::IsEmpty());
    // Long enough for the flight to have ended, yet no completion may be announced for a level
    // that is gone.
    player.seconds(3);
    EXPECT_THAT(listener->told, ElementsAre(match3::M3GameEvent::CAMERA_MOVE_ANIMATION_START));
    EXPECT_EQ(scenery->juggler.activeCount(), animated);
}

TEST_F(FieldWrapperTest, conveyorsCarryWhatPlatformsDoButNotThePlatforms) {
    TestBoard board({"RG"});
    board.cell(0, 0)->platformUnion = true;
    board.cell(0, 0)->iceLevel = 1;
    board.stone(0, 0)->netLevel = 1;
    const FieldWrapper& wrapper = show(board);
    const auto withItems = [](std::span<BaseCellLayer* const> layers) {
        std::vector<const BaseCellLayer*> found;
        // A layer counts if it has a view for cell (0, 0). The copy keeps the order of the layers,
        // which the checks below compare as well.
        std::ranges::copy_if(layers, std::back_inserter(found), [](auto* layer) { return layer->getView(0, 0); });
        return found;
    };
    const BaseCellLayer* const cells = &board.get<CellsLayer>();
    const BaseCellLayer* const ice = &board.get<IceLayer>();
    const BaseCellLayer* const nets = board.get<StoneLayer>().netLayer.get();
    EXPECT_THAT(withItems(wrapper.cellLayers()), ElementsAre(cells, &board.get<PlatformsLayer>(), ice, nets));
    EXPECT_THAT(withItems(wrapper.conveyorLayers()), ElementsAre(cells, ice, nets));
}

TEST_F(FieldWrapperTest, averagesCombinationsOverTheMovesThatWereMade) {
    TestBoard board({"RG"});
    FieldWrapper& wrapper = show(board);
    wrapper.combinationsCount = 8;
    // Without a counted move the result is 0 rather than a division by zero. With three moves, 8 /
    // 3 is rounded up to 3.
    EXPECT_EQ(wrapper.avgCombinations(), 0);
    board.field().getCounter()->setCounterValue("moves_made", 3);
    EXPECT_EQ(wrapper.avgCombinations(), 3);
}

TEST_F(FieldWrapperTest, aShakeDiesDownAndEndsWhereTheFirstOneBegan) {
    const auto target = make<display::Sprite>();
    target->setX(100);
    const auto away = [&] { return Point::distance({target->x(), target->y()}, {100, 0}); };
    const auto animator = make<ShakeAnimator>(*target, 0.5F);
    animator->shake(16, 1);
    player.frames(2);
    EXPECT_NEAR(away(), 4, 0.001);
    // Starts while the sprite is still 4 pixels off. The resting place must remain the one from
    // before the first shake, or the sprite would end beside x = 100.
    animator->shake(40, 0.04F);
    player.frames(2);
    // As in the first shake, the sprite is a quarter of the power away after two frames: 4 for 16,
    // and 10 for 40.
    EXPECT_NEAR(away(), 10, 0.001);
    player.frames(1);
    EXPECT_EQ(away(), 0);
    EXPECT_FALSE(scenery->juggler.contains(animator.get()));
}

}  // namespace
}  // namespace game::board_view
