/*
 * Checks the motion stone and its road: the order of its clips, the walk through a portal to the
 * finish, the entry that counts keys, and the layers used while the camera pans. One part runs a
 * stone's view alone, without a board, and collects the clips it plays. The rest share a board
 * whose road is broken by a portal pair; hits move the stone or take keys, and the tests wait for
 * clips to appear instead of counting frames.
 */
#include "board_view/mechanics/motion/MotionGfx.h"
#include "board_view/mechanics/motion/MotionLayer.h"
#include "board_view/mechanics/motion/MotionRoadLayer.h"
#include "board_view/mechanics/motion/MotionView.h"
#include "match3/board/M3GameEvent.h"
#include "tests/board_view/mechanics/moving/MovingViewsTest.h"

namespace game::board_view {

namespace {

using testing::Contains;
using testing::ElementsAre;

class MotionViews : public MovingViewsTest {
protected:
    // The road runs from column 0 over 1 to the entry on 2, comes out on 4 and goes over 5 to the
    // finish on 6. With keys above 0 the entry starts closed and shows that number.
    void useRoadWithPortal(int keys) {
        use({"RGB#YOP", "####-##"},
            {{0, 0,
              R"("roadType": 7, "motionData": {"motionType": 1, "subTypes": [3], "road": [{"x": 1, "y": 0}, {"x": 2, "y": 0}]})"},
             {2, 0, fmt::format(R"("motionData": {{"motionType": 3, "keyCount": {}}})", keys)},
             {4, 0,
              R"("motionData": {"motionType": 4, "portalPivot": "BOTTOM", "road": [{"x": 5, "y": 0}, {"x": 6, "y": 0}]})"},
             {6, 0, R"("motionData": {"motionType": 2})"}});
    }

    MotionView& viewAt(int x) { return *board->get<MotionLayer>().getView(*board->cell(x, 0)); }

    // Polls for up to ten seconds, so a clip that shows only briefly is caught while it plays.
    // Calls must follow the order in which the clips come.
    bool comesToShow(int x, std::string_view clip) {
        return player.waitFor([&] { return viewAt(x).clipId() == clip; }, 10);
    }

    /// What a stone's view plays until it idles again, without the beginning and the end of the names.
    std::vector<std::string> played(const MotionLook& look, const std::vector<std::string>& requests) {
        const match3::GameStone stone(match3::StoneType::MOTION, 0, 0, match3::StoneEffect::MOTION_3);
        gfx = make<MotionGfx>(look);
        gfx->setStone(stone);
        gfx->beginCreate();
        // The requests are made before any time passes, so they have to queue up rather than
        // replace one another.
        for (const std::string& request : requests) {
            gfx->playAnimation(request);
        }
        std::vector<std::string> names;
        player.waitFor(
            [&] {
                const std::string& name = gfx->armatureObj().animationName();
                // Cuts 13 characters from the front, the length of "motion_stone_", and the two of
                // "_3" from the end: motion_stone_idle_3 has 19 characters, and 19 - 15 leaves the
                // 4 of "idle".
                const std::string deed = name.substr(13, name.size() - 15);
                // A clip is seen on many frames, so a name is noted only when it differs from the
                // last one.
                if (names.empty() || names.back() != deed) {
                    names.push_back(deed);
                }
                return deed == "idle";
            },
            10);
        // The view is disposed but still referenced by the fixture, so its scale can be read
        // afterwards.
        gfx->dispose();
        return names;
    }

    Ref<MotionGfx> gfx;
};

}  // namespace

TEST_F(MotionViews, aStonePlaysWhatItIsAskedInOrder) {
    const std::string eat = "motion_stone_collect";
    // Two meals in a row share one start and one end, with the line clip between them.
    EXPECT_THAT(played(MotionLook::LINED, {eat, eat, "LEFT_start", "TOP_blocker"}),
                ElementsAre("collect_start", "collect_line", "collect_end", "left_start", "top_blocker", "idle"));
    EXPECT_THAT(played(MotionLook::PLAIN, {eat, "RIGHT"}), ElementsAre("collect", "right", "idle"));
    // This look has no clip of its own for the right: it flips and plays "left" mirrored, which
    // leaves the scale at -1.
    EXPECT_THAT(played(MotionLook::DIDER2, {"BOTTOM", "RIGHT"}), ElementsAre("bottom", "flip", "left", "idle"));
    EXPECT_EQ(gfx->scaleX(), -1);

    test::LogLines log;
    // A request without a clip is logged and skipped, and the next one still plays.
    EXPECT_THAT(played(MotionLook::LINED, {"dance", "TOP"}), ElementsAre("top", "idle"));
    EXPECT_THAT(log.takeErrors(), testing::HasSubstr("dance_3"));
}

TEST_F(MotionViews, aStoneWalksThroughAPortalAndIntoTheFinish) {
    useRoadWithPortal(0);
    match3::GameStone* const stone = board->stone(0, 0);
    // The reference keeps the wrapper alive after the finish has taken the stone, so that it can
    // still be asked whether it is disposed.
    const Ref<StoneWrapper> wrapper = refTo(&wrapperOf(stone));
    // Two hits in one move take the stone two cells along the road: first 0 to 2 and through to 4,
    // later 4 to 6.
    const auto feed = [&] {
        board->beginMove();
        board->hit(stone);
        board->hit(stone);
    };
    feed();
    ASSERT_TRUE(comesToShow(2, "motion_portal_in_effect_3"));
    EXPECT_THAT(&wrapperOf(board->stone(0, 0)), IsOnCell(0, 0)) << "it has changed places with the green stone";
    ASSERT_TRUE(comesToShow(4, "motion_portal_out_effect_3"));
    EXPECT_FALSE(wrapper->visible());
    // The pivot BOTTOM puts the exit half a cell lower, on the edge of its cell.
    EXPECT_THAT(&viewAt(4), IsOnCell(4, 0.5));
    settle();
    EXPECT_TRUE(wrapper->visible());
    EXPECT_THAT(wrapper, IsOnCell(4, 0));

    const match3::GameStone* const swallowed = board->stone(5, 0);
    feed();
    ASSERT_TRUE(comesToShow(6, "motion_finish_right_effect_3"));
    EXPECT_FALSE(board->get<StoneLayer>().getStoneWrapper(swallowed));
    settle();
    EXPECT_TRUE(wrapper->disposed());
    EXPECT_EQ(viewAt(6).clipId(), "motion_finish");
    EXPECT_THAT(heard(), testing::IsSupersetOf({"muse_move", "motion_destroy"}));
}

TEST_F(MotionViews, anEntryCountsItsKeysDownAndOpens) {
    useRoadWithPortal(3);
    EXPECT_EQ(viewAt(2).counterText(), "3");
    board->beginMove();
    // Two hits in one move take two keys, 3 to 1, but the unlock sound is heard just once.
    board->hit(board->stone(2, 0));
    board->hit(board->stone(2, 0));
    ASSERT_TRUE(comesToShow(2, "motion_portal_in_destroy_lvl_1"));
    ASSERT_TRUE(comesToShow(2, "motion_portal_in_lvl_1"));
    EXPECT_EQ(viewAt(2).counterText(), "1");
    EXPECT_THAT(heard(), Contains("stonemask_unlock").Times(1));

    board->hit(board->stone(2, 0));
    ASSERT_TRUE(comesToShow(2, "motion_portal_in_lvl_0"));
    EXPECT_EQ(viewAt(2).counterText(), "");
}

TEST_F(MotionViews, portalsGoUnderTheMaskWhileTheCameraPansAndRoadsFollowTheirType) {
    useRoadWithPortal(0);
    const MotionLayer& layer = board->get<MotionLayer>();
    board->get<events::EventDispatcher>().dispatchEvent(
        events::Event(match3::M3GameEvent::CAMERA_MOVE_ANIMATION_START));
    // The bottom layer is the one under the mask. The portal changes its parent for the pan and
    // must return when the pan is complete.
    EXPECT_EQ(viewAt(2).parent(), layer.bottom.get());
    board->get<events::EventDispatcher>().dispatchEvent(
        events::Event(match3::M3GameEvent::CAMERA_MOVE_ANIMATION_COMPLETE));
    EXPECT_EQ(viewAt(2).parent(), layer.top.get());

    MotionRoadLayer& roads = board->get<MotionRoadLayer>();
    // The order matters: 5 first gives the cell a view, so that 12, which has none, must also
    // remove the one already there.
    for (const int type : {5, 12}) {
        board->cell(0, 0)->roadType = type;
        roads.updateCellGraphics(*board->cell(0, 0));
        EXPECT_EQ(roads.getView(0, 0) ? roads.getView(0, 0)->name() : "", type == 5 ? "road5" : "");
    }
}

}  // namespace game::board_view
