/*
 * Checks how the start boosters reach the board, either thrown from a wheelbarrow or flying up by
 * themselves. start() builds a level with the chosen boosters, shows it with a panel layer of its
 * own and lets an automatic player begin. The tests then watch the clips in the layer over the
 * panels and compare them in global coordinates, since barrow, panels and board have different
 * origins.
 */
#include <gmock/gmock.h>

#include <algorithm>

#include "board_view/effects/EffectAnimation.h"
#include "board_view/effects/EffectKit.h"
#include "display/tree/BaseLayer.h"
#include "tests/board_view/BoardViewTest.h"
#include "tests/match3/LevelPlayer.h"
#include "tests/match3/sampleLevels.h"

namespace game::board_view {

namespace {

class StartBoostersViewTest : public BoardViewTest {
protected:
    void start(std::vector<std::string> boosters, bool dropByCharacter) {
        const auto builderDO = match3::TestLevel::builderFor(match3::readLevel(match3::sampleLevels().front()));
        builderDO->selectedStartBoosters = std::move(boosters);
        builderDO->boosters.dropByCharacter = dropByCharacter;
        level.emplace(builderDO);
        // The board is shifted by 100 and the panels by 10, so a position taken in the wrong
        // coordinate space misses its target. The level has to exist first, because the view is
        // built from its injector.
        show(level->get<context::Injector>(), panels).setX(100);
        panels.layer->setX(10);
        scenery->root()->addChild(panels.layer);
        make<match3::LevelPlayer>(*level, match3::LevelPlayer::Style::GREEDY, 1U)->start();
    }
    // Gives the booster clips in the order of the layer, without the barrow and the flight clips.
    // The pointers are borrowed from the layer and hold only while the clips live.
    std::vector<EffectAnimation*> flying() {
        std::vector<EffectAnimation*> clips;
        const display::DisplayObjectContainer& layer = level->get<EffectKit>().overPanels();
        for (int index = 0; index < layer.numChildren(); ++index) {
            auto& clip = dynamic_cast<EffectAnimation&>(*layer.getChildAt(index));
            if (clip.id() != "BoostersStart" && !clip.id().starts_with("flight")) {
                clips.push_back(&clip);
            }
        }
        return clips;
    }

    struct Panels : IGameFieldUI {
        display::DisplayObjectContainer* accrualEffectsLayer() override { return layer.get(); }
        Ref<display::BaseLayer> layer = make<display::BaseLayer>("accruals");
    } panels;
    // Declared after the panels, so it is destroyed before them and can still take its clips out
    // of their layer.
    std::optional<match3::TestLevel> level;
};

}  // namespace

TEST_F(StartBoostersViewTest, eachItemLeavesTheWheelbarrowFromWhereItWasShown) {
    start({"makeSuper", "makeIceCream", "explodeSquare"}, true);
    const auto barrow = [&] {
        display::DisplayObjectContainer& layer = level->get<EffectKit>().overPanels();
        // The barrow is the first child of the layer. An empty layer gives null, which also lets
        // the waits and the final check use this as a condition.
        return layer.numChildren() > 0 ? static_cast<EffectAnimation*>(layer.getChildAt(0)) : nullptr;
    };
    ASSERT_TRUE(player.waitFor([&] { return barrow(); }, 3));
    EXPECT_EQ(barrow()->localToGlobal({}), onStage(0, 1));
    // Slots are numbered from 1 in the order of the boosters, so "3" holds explodeSquare. Its id
    // is noted now, because the slot is emptied when the item is thrown.
    const std::string square = static_cast<EffectAnimation*>(barrow()->slot("3")->getChildAt(0))->id();
    player.seconds(1);
    picture("start-boosters-shown");

    ASSERT_TRUE(player.waitFor([&] { return !flying().empty(); }, 3));
    EXPECT_EQ(flying().front()->id(), "super");
    // The clip is already moving when it is first seen, hence the 20 pixels of room.
    EXPECT_LT(Point::distance(flying().front()->localToGlobal({}), barrow()->slot("1")->localToGlobal({})), 20);
    EXPECT_EQ(barrow()->slot("1")->numChildren(), 0);
    // The super and the ice cream make one clip each and explodeSquare makes four, so the copies
    // start at index 2.
    ASSERT_TRUE(player.waitFor([&] { return flying().size() == 6; }, 3));
    const std::vector<EffectAnimation*> thrown = flying();
    EXPECT_TRUE(std::all_of(thrown.begin() + 2, thrown.end(), [&](const auto* clip) { return clip->id() == square; }));
    player.seconds(0.3);
    picture("start-boosters-thrown");

    ASSERT_TRUE(player.waitFor([&] { return level->field().active; }, 5));
    player.seconds(1);
    EXPECT_FALSE(barrow());
}

TEST_F(StartBoostersViewTest, withoutItTheyComeFromBelowToTheirCellsAndGoWithTheLevel) {
    start({"makeSuper"}, false);
    // Without the barrow the clip is there as soon as the level starts, so there is nothing to
    // wait for.
    ASSERT_EQ(flying().size(), 1U);
    const Ref<EffectAnimation> bonus = refTo(flying().front());
    EXPECT_LT(Point::distance(bonus->localToGlobal({}), onStage(0.5F, 1)), 1);
    player.seconds(1.8);
    const match3::GameStone* const placed = level->table().selectStones(match3::selectors::SUPER_STONE).at(0);
    // The clip's position is local to the panel layer, so that layer's shift of 10 is added before
    // it is compared with the global place of the stone.
    EXPECT_LT(
        Point::distance(bonus->position() + Point{10, 0}, view.lock()->cellToGlobal(placed->posX(), placed->posY())),
        1);
    // The panel layer does not belong to the level, so the clips must be removed from it when the
    // level goes.
    level.reset();
    EXPECT_EQ(panels.layer->numChildren(), 0);
}

}  // namespace game::board_view
