#pragma once

#include "board_view/gfx/ArmatureGfx.h"
#include "board_view/gfx/StoneViewFactory.h"
#include "match3/board/GameStone.h"
#include "tests/board_view/BoardViewTest.h"

namespace game::board_view {

/// Views by themselves, without a board.
struct GfxTest : BoardViewTest {
    ~GfxTest() override {
        shelf->removeFromParent(true);
        EXPECT_EQ(assets->armatures()->outCount(), 0);
    }

    ArmatureGfx& viewOf(const match3::GameStone& stone) {
        const Ref<BaseStoneGfx> made = StoneViewFactory::getView(stone.countsAs());
        made->init(*sounds);
        put(made);
        update(*made, stone);
        return dynamic_cast<ArmatureGfx&>(*made);
    }

    /// Places the views in rows of ten, for saved pictures.
    void put(const Ref<display::DisplayObject>& shown) {
        scenery->root()->addChild(shelf);
        shown->setX(static_cast<float>(40 + shelf->numChildren() % 10 * 72));
        shown->setY(static_cast<float>(40 + shelf->numChildren() / 10 * 72));
        shelf->addChild(shown);
    }

    static void update(BaseStoneGfx& shown, const match3::GameStone& stone) {
        StoneViewFactory::update(shown, stone);
        shown.beginCreate();
    }

    /// The name of the shown animation, with "..." appended while it plays.
    static std::string shows(const auto& shown) {
        const ArmaturePoolObject& figure = shown.armatureObj();
        return figure ? figure.animationName() + (figure.isPlaying() ? "..." : "") : "nothing";
    }

    Ref<display::Sprite> shelf = make<display::Sprite>();
};

}  // namespace game::board_view
