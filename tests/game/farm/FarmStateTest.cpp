#include <gtest/gtest.h>

#include "tests/game/farm/FarmGame.h"

namespace game::test {

TEST(FarmState, ShowsTheEntitiesAndTheFreeSlotsAndFollowsTheModel) {
    FarmGame game;
    game.picture("farm-new");
    EXPECT_FALSE(game.object("boulder")->isFake());
    const Ref<farm::BuildingBase> slot = game.object("main_house");
    EXPECT_TRUE(slot->isFake());

    game.build("main_house", 2);
    EXPECT_TRUE(slot->disposed());
    EXPECT_EQ(game.field().selectObjects(farm::TagSelector{"main_house"}).size(), 1U);
    EXPECT_EQ(game.object("main_house")->infoView().level, 2);

    game.restart();
    EXPECT_EQ(game.object("main_house")->infoView().level, 2);
    game.tapObject("main_house");
    game.picture("farm-house");
}

}  // namespace game::test
