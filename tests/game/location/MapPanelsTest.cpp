#include "player/user/User.h"
#include "screens/map/location/BubbleCatPanel.h"
#include "shell/layout/ApplicationLayers.h"
#include "tests/game/location/LocationFixture.h"
#include "widgets/panels/SaleFlagContainerPanel.h"

namespace game::screens {
namespace {

using MapPanels = LocationFixture;

TEST_F(MapPanels, theSaleFlagWavesUntilThePlayerHasPaid) {
    const auto flag = make<widgets::SaleFlagContainerPanel>();
    game.show(flag, {400, 200});
    EXPECT_EQ(textIn(flag.get()), "Sale!");
    auto& clip = dynamic_cast<animation::SkeletalAnimationClip&>(game.waitFor("SaleFlag"));
    game.picture("sale-flag");
    for (const bool isWaving : {true, false, true}) {
        game.waitUntil(
            "the flag changes", [&] { return clip.armature()->animation().isPlaying() == isWaving; }, 3.1);
    }

    player::User::instance().updateShopProfileType(211);
    EXPECT_FALSE(flag->visible());
}

TEST_F(MapPanels, theCatsBubbleStandsAboveOrBelowAndClosesAtATouch) {
    const auto bubble = make<BubbleCatPanel>();
    shell::ApplicationLayers::getInstance()->uiLayer->addChild(bubble);
    bubble->update("Miaow", {400, 500, 100, 100}, {400, 500}, 640);
    EXPECT_EQ(bubble->bounds(), (Rectangle{250, 335, 400, 165}));
    bubble->update("Miaow", {400, 100, 100, 100}, {400, 100}, 640);
    EXPECT_EQ(bubble->bounds().y, 200);

    bubble->show();
    wait(0.1);
    game.player().click({20, 20});
    EXPECT_FALSE(bubble->parent());
}

}  // namespace
}  // namespace game::screens
