/*
 * Runs the animations that carry the stars of a finished level to their goals: onto the level's
 * marker, to a chosen corner, to the sign of a bonus location and, on the real map, to two buttons
 * of the menu. The fixture tests build a flight by hand from a level result and a location, start
 * it with a callback and let time pass, so that the number of calls tells whether the flight has
 * ended or was cut off. The last test plays a level and enters the map instead, and watches the
 * flights that the map starts itself.
 */
#include "screens/map/flights/StarsFromLevelToBonusLayer.h"
#include "screens/map/flights/StarsToLevelLayer.h"
#include "screens/map/menu/BonusLocButton.h"
#include "screens/map/menu/MapMenu.h"
#include "shell/layout/ApplicationLayers.h"
#include "tests/game/location/LocationFixture.h"
#include "tests/game/map/MapGame.h"
#include "widgets/menu/UIMetagameButton.h"

namespace game::screens {
namespace {

/// Flies to a corner of the screen.
struct CornerFlight : StarFlight {
    static constexpr Point CORNER{60, 50};

    CornerFlight(const player::LevelResultDO& result, Ref<Location> location)
        : StarFlight(result, std::move(location)) {}
    std::optional<Point> getStarsEndPoint() const override { return CORNER; }
    void onStarLanded() override { ++landings; }

    // Counted apart from the end of the flight, because the star lands before the done callback
    // comes.
    int landings = 0;
};

struct StarFlights : LocationFixture {
    shell::ApplicationLayers& layers = *shell::ApplicationLayers::getInstance();
};

TEST_F(StarFlights, twoNewStarsPopOntoTheMarkerHalfASecondApart) {
    setLevels(1, {1, 1, 1, 0});
    // 3 stars now and 1 before make two new ones.
    player::LevelResultDO& result = win(3, 3, 1);
    show(1);
    scrollTo(3);
    const auto stars = make<StarsToLevelLayer>(result, layers.uiLayer, location);
    ASSERT_TRUE(stars->isNeedShowStars());
    stars->playStarsAnimation(done->callback());
    wait(0.45);
    // One star at 0.45 s and two at 0.6 s, so the second appears about half a second after the
    // first.
    EXPECT_EQ(stars->numChildren(), 1);
    wait(0.15);
    EXPECT_EQ(stars->numChildren(), 2);
    game.picture("stars-to-level");
    // Brings the total to 1.9 s, and the next wait to 2.1 s. The end of the animation must lie
    // between the two.
    wait(1.3);
    EXPECT_EQ(done->calls, 0);
    wait(0.2);
    EXPECT_EQ(done->calls, 1);
    EXPECT_EQ(stars->numChildren(), 0);

    stars->playStarsAnimation(done->callback());
    // Leaves the stage in mid-animation. The wait is longer than a whole run of about 2 s, so a
    // late callback would show.
    stars->removeFromParent(true);
    wait(3);
    EXPECT_EQ(done->calls, 1);
    result.previousStar = 3;
    EXPECT_FALSE(stars->isNeedShowStars());
}

TEST_F(StarFlights, aStarLandsOnItsCounterUnlessTheFlightIsDisposed) {
    const player::LevelResultDO& result = win(1, 2);
    show(1);
    scrollTo(1);
    const auto flight = make<CornerFlight>(result, location);
    flight->playStarsAnimation(done->callback());
    wait(0.25);
    game.picture("star-flies");
    game.waitUntil("the star has landed", [&] { return flight->landings == 1; });
    EXPECT_LT(Point::distance(game.waitFor("starFromLevel").localToGlobal({}), CornerFlight::CORNER), 2);
    EXPECT_EQ(done->calls, 0);
    wait(1);
    EXPECT_EQ(done->calls, 1);
    EXPECT_FALSE(game.find("starFromLevel"));

    // The second flight is disposed before its star lands, so both counts must stay at 1.
    flight->playStarsAnimation(done->callback());
    wait(0.2);
    flight->dispose();
    EXPECT_FALSE(game.find("starFromLevel"));
    wait(2);
    EXPECT_EQ(flight->landings, 1);
    EXPECT_EQ(done->calls, 1);
}

TEST_F(StarFlights, theBonusSignCountsStarsAsTheyLandAndThenLevels) {
    // Nine levels with 3 stars give 27, and the win of level 25 completes the 30 that the sign
    // counts to.
    setLevels(16, std::vector(9, 3));
    player::LevelResultDO& result = win(25, 3);
    openLocation(1002);
    show(2);
    const auto flight = make<StarsFromLevelToBonusLayer>(result, location, nullptr);
    EXPECT_FALSE(flight->isNeedShowStars()) << "it was open before";
    // The flight reads the result anew at each question, so the flag that is set below changes its
    // answer.
    result.bonusLocationOpened = true;
    ASSERT_TRUE(flight->isNeedShowStars());

    const auto panel = make<UIBonusLocationMapPanel>(location->location());
    location->locationMc()->getContainerForBonusUI()->addChild(panel);
    container->setScrollTo(panel->parent()->y(), false);
    EXPECT_EQ(textIn(panel.get()), "0/5");
    // Puts the sign back to the count before the win, so that the 3 new stars can be added as they
    // land.
    flight->prepareBonusLocationUI({{2, panel}});
    EXPECT_EQ(textIn(panel.get()), "27/30");
    wait(0.1);
    game.picture("bonus-sign-stars");

    // Without a button nothing flies, and the sign catches up at once.
    flight->playStarsAnimation(done->callback());
    EXPECT_EQ(done->calls, 1);
    EXPECT_EQ(textIn(panel.get()), "30/30");
    wait(1.1);
    EXPECT_EQ(textIn(panel.get()), "0/5");
    EXPECT_EQ(panel->numChildren(), 1);
    game.picture("bonus-sign-levels");

    win(1, 3);
    EXPECT_FALSE(flight->isNeedShowStars()) << "location 1 has no bonus location";
}

TEST(StarFlightsOnTheMap, oneStarFliesToTheBonusButtonAndThenOneToTheFarm) {
    test::MapGame game;
    game.winLevels(1, 18);
    game.play(19, 2);
    game.enter(2);
    // Both flights use the same name for their star. Waiting for the disposal of the first keeps
    // the next search from finding it again, and the strong reference keeps the object there to be
    // asked. Its place is read while it is still on the stage.
    const auto nextLanding = [&] {
        auto& star = dynamic_cast<animation::SkeletalAnimationClip&>(game.waitFor("starFromLevel"));
        game.waitUntil("the star has landed", [&] { return star.animationName() == "starFromLevelFinish"; });
        game.picture("star-lands");
        const Point place = star.localToGlobal({});
        const Ref<display::DisplayObject> kept = refTo(&star);
        game.waitUntil("the star is gone", [&] { return kept->disposed(); });
        return place;
    };
    const Point first = nextLanding();
    EXPECT_LT(Point::distance(first, game.map().menu().getBonusLockButton()->getStarPoint()), 2);
    const Point second = nextLanding();
    EXPECT_LT(Point::distance(second, game.map().menu().getMetaButton()->getContainer("Star")->localToGlobal({})), 2);
}

}  // namespace
}  // namespace game::screens
