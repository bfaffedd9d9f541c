/*
 * Looks up effects by their kind with getStoneEffect() and getStoneStartEffect(), runs them with
 * the board's EffectKit and checks what stays behind when the board is destroyed halfway. The
 * panels belong to the fixture and hang on the scenery's root, so they outlive each board and show
 * whether an effect left a clip on them.
 */
#include "board_view/effects/effectRegistry.h"
#include "match3/board/StartEffect.h"
#include "tests/board_view/effects/EffectsTest.h"

namespace game::board_view {
namespace {

using match3::Explosion;
using match3::StoneType;
using Kind = match3::ExplosionEffect;
using Start = match3::StartEffect;

struct Panels : IGameFieldUI {
    display::DisplayObjectContainer* accrualEffectsLayer() override { return layer.get(); }
    const Ref<display::Sprite> layer = make<display::Sprite>();
};

struct LongEffects : BoardViewTest {
    LongEffects() { scenery->root()->addChild(panels.layer); }

    /// Starts all effects at once, from a stone without a colour to a lock and a motion stone.
    void startAll(match3::RunningBoard& board) {
        board.stone(0, 0)->setStoneType(StoneType::SUPER);
        board.stone(2, 0)->setStoneType(StoneType::LOCK);
        show(board.get<context::Injector>(), panels);
        board.stone(2, 1)->setStoneType(StoneType::MOTION);

        // One root with three children in column 2 serves all effects: the lock at (2, 0), the
        // motion stone at (2, 1) and a plain stone at (2, 2). Parent and children are linked in
        // both directions.
        Explosion& root = *board.field().arena().create<Explosion>(board.stone(0, 0));
        root.mergeStone = board.stone(1, 0);
        for (int y = 0; y < 3; ++y) {
            Explosion& child = *board.field().arena().create<Explosion>(board.stone(2, y));
            child.parentExplosion = &root;
            child.parentStone = root.stone();
            root.explosions.push_back(&child);
        }
        EffectKit& kit = board.get<EffectKit>();
        for (const Kind* kind : {Kind::ICE_CREAM_ROLL, Kind::ICE_CREAM_ROLL_BONUS, Kind::ICE_CREAM_SUPER,
                                 Kind::PERK_SQUARE_BONUS, Kind::BOSS_AI_BONUS}) {
            root.effect = kind;
            getStoneEffect(kind)(kit, root);
        }
        // Twelve start effects for three children make 36 starts. The root keeps the last kind of
        // the loop above, BOSS_AI_BONUS, meanwhile.
        for (const Start* start :
             {Start::SUPER_CHILD, Start::KEY_CHILD, Start::HORN_CHILD, Start::ENERGY_CHILD, Start::EXCALIBUR,
              Start::SQUARE_CHILD, Start::SQUARE_BONUS_CHILD_PERK, Start::SQUARE_SQUARE_CHILD,
              Start::SQUARE_START_BOOSTER, Start::LOLLIPOP, Start::LOLLIPOP_SUPER, Start::LOLLIPOP_ICE_CREAM}) {
            for (Explosion* child : root.explosions) {
                child->startEffect = start;
                getStoneStartEffect(start)(kit, *child);
            }
        }
    }

    Panels panels;
};

TEST_F(LongEffects, leaveNothingBehindWheneverTheirLevelIsLeft) {
    // Counted before there is a board, so this is the number to which each round has to return.
    const int figures = assets->armatures()->outCount();
    // Each round builds a new board and leaves it at another moment, so that different steps of
    // the effects are cut off.
    for (const double seconds : {0.1, 0.8, 1.65, 2.3}) {
        {
            match3::RunningBoard board({"RGB", "BYR", "RGB"});
            startAll(board);
            player.seconds(seconds);
        }
        // Drops the sounds made while the level ran. What is heard in the 4 seconds below can only
        // come from a step that outlived it.
        heard();
        player.frames(2);
        EXPECT_EQ(assets->armatures()->outCount(), figures) << seconds;
        EXPECT_EQ(panels.layer->numChildren(), 0) << seconds;
        player.seconds(4);
        EXPECT_THAT(heard(), testing::IsEmpty()) << seconds;
    }
}

TEST_F(LongEffects, theSwordFliesOverThePanelsToItsCell) {
    match3::RunningBoard board({"RG"});
    // Moving the view by 100 makes the coordinates of board and stage differ. The centre of cell
    // (1, 0) is at x 96 on the board and therefore at 196 on the stage.
    show(board.get<context::Injector>(), panels).setX(100);
    getStoneStartEffect(Start::EXCALIBUR)(board.get<EffectKit>(), Explosion(board.stone(1, 0)));
    const auto& sword = dynamic_cast<EffectAnimation&>(*board.get<EffectKit>().overPanels().getChildAt(0));
    EXPECT_TRUE(panels.layer->contains(&sword));
    // Stops just before the clip's end, while the sword is still there to be measured.
    player.seconds(sword.totalTime() - 0.05);
    EXPECT_LT(Point::distance(sword.localToGlobal({}), {196, 32}), 3);
}

}  // namespace
}  // namespace game::board_view
