/*
 * Checks the map view of a location: its markers, chests, gates, rewards, scrolling and scaling. A
 * test first sets the player's levels, events or last result, then calls show(), which builds a
 * view from that state; a later change of state needs another show() unless the test plays the
 * change as an animation. Animations are judged by the name of the current one and by waits on
 * either side of an expected moment. Some tests use the shipped art, others a few JSON layers
 * whose positions make the expected numbers easy to derive.
 */
#include <set>

#include "platform/base/Json.h"
#include "platform/engine/Clock.h"
#include "player/M3Repository.h"
#include "player/UIEvent.h"
#include "player/events/GameEventsManager.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "screens/map/location/Location.h"
#include "screens/map/location/RewardHighlighter.h"
#include "tests/game/location/LocationFixture.h"

namespace game::screens {
namespace {

using match3::LocationManager;
using testing::ElementsAre;
using testing::FloatNear;

constexpr int HOUR_MS = 3'600'000;

// Adds readers for the view's markers and clips, and starters for events. The starters belong
// before show(), as the tests do it, so that the view finds the event when it is built.
struct LocationView : LocationFixture {
    /// The animation and the number of each level's marker.
    std::vector<std::string> markers(int first, int last) const {
        std::vector<std::string> found;
        for (int level = first; level <= last; ++level) {
            const LocationRoadPoint* const point = location->findLabel(level);
            // A level without a marker gives "none". A marker without a number leaves the space at
            // the end, so a plain locked level reads "locked ".
            found.push_back(point ? point->animationName() + " " + textIn(point) : "none");
        }
        return found;
    }
    static void startLocationEvent(int levelsDone) {
        Value event = *readJson(R"({"id": 1, "name": "e_forest_trail"})");
        event.set("counters", Value::list({levelsDone}));
        player::User::instance().events().updateData(Value::list({event}));
    }
    static void startChestEvent(int level) {
        Value event = *readJson(R"({"actionId": 1, "actionType": "EasterChest"})");
        event.set("items", Value::list({Value::map({{"itemId", "c_coins_1"}, {"level", level}, {"stage", 2}})}));
        // 2.5 hours from now the text starts with "2h", and an hour later with "1h"; the half hour
        // keeps both far from a change of the hour.
        event.set("expires", player::TimeUtil::instance().serverTimeMs() + 2.5 * HOUR_MS);
        player::M3User::instance().chests().parse(event);
    }
    static Location::Group group(int id) { return {LocationManager::getInstance().getLocationById(id)}; }
    // The path joins the names of nested objects with dots, as in "bonusChest.bonusChest". The
    // clip must exist, since the result is dereferenced.
    animation::SkeletalAnimationClip& clipAt(std::string_view path) const {
        return *location->locationMc()->getElement<animation::SkeletalAnimationClip>(path);
    }
    display::DisplayObject& child(std::string_view name) const { return *location->locationMc()->getChildByName(name); }
};

TEST_F(LocationView, everyShippedLocationHasAMarkerAndACheckpointForEachLevel) {
    startLocationEvent(0);
    // Locations 7 and 1007 are copies in the endless cycle.
    for (const int id : {1, 2, 3, 4, 5, 6, 7, 1002, 1007, 2001}) {
        const match3::LocationData& data = *group(id)[0];
        // The first four levels get 3, 2, 1 and 0 stars, so the picture, scrolled to the fourth,
        // can show each result next to a level that is open.
        setLevels(data.levelBegin(), {3, 2, 1, 0});
        show(id);
        for (int level = data.levelBegin(); level <= data.levelEnd(); ++level) {
            ASSERT_TRUE(location->findLabel(level)) << level;
            EXPECT_TRUE(location->findMainCharacterCheckpointHolder(level)) << level;
        }
        // This holds in both directions: a mailbox in the art without one in the data fails too.
        // The next check goes one way, as art may have the container without a bonus location.
        EXPECT_EQ(location->locationMc()->getFirstMailBox() != nullptr, !data.mailBox.empty()) << id;
        EXPECT_TRUE(location->locationMc()->getContainerForBonusUI() || data.numBonusLocation == 0) << id;
        scrollTo(data.levelBegin() + 3);
        game.picture("location-" + std::to_string(id));
    }
}

TEST_F(LocationView, markersShowEachStateOfALevel) {
    setLevels(1, {1, 2, 3, 0});
    show(1);
    // Level 4 has a record with 0 stars and is open; level 5 has none and is locked, without a
    // number.
    EXPECT_THAT(markers(1, 5),
                ElementsAre("bronzeStarEnd 1", "silverStarEnd 2", "goldStarEnd 3", "noneStar 4", "locked "));

    // Right after a first win the map is as before, and the map state plays the change.
    win(4, 2);
    show(1);
    scrollTo(4);
    EXPECT_THAT(markers(4, 6), ElementsAre("noneStar 4", "locked 5", "locked "));
    game.picture("markers-before");
    location->findLabel(4)->setStateStar(2, true, done->callback());
    location->findLabel(5)->setStateUnlockedAnimation();
    wait(1.2);
    // A played change stops at "silverStar", while a marker that is built in that state has
    // "silverStarEnd" as above.
    EXPECT_THAT(markers(4, 5), ElementsAre("silverStar 4", "noneStar 5"));
    EXPECT_EQ(done->calls, 1);

    const auto hints = make<display::Sprite>();
    container->scrollContainer().addChild(hints);
    location->showStarsHint(*location->location(), *hints);
    EXPECT_EQ(hints->numChildren(), 14);
    // The first hint stands 60 above the holder of level 1.
    EXPECT_NEAR(hints->getChildAt(0)->y(), location->findHolder(1)->y() - 60, 0.1);
    wait(0.1);
    game.picture("markers-after");
}

TEST_F(LocationView, markersHaveTheKindOfTheirLevel) {
    // Gathers the kinds met in all these locations; the size at the end proves that the five kinds
    // really occurred and that the checks in the loop were not idle.
    std::set<LevelType> seen;
    for (const int id : {2, 3, 4, 5, 1002}) {
        const match3::LocationData& data = *group(id)[0];
        setLevels(data.levelBegin(), std::vector(data.levelsCount(), 3));
        show(id);
        auto& levels = context::AppContext::get<match3::LevelsManager>();
        for (int level = data.levelBegin(); level <= data.levelEnd(); ++level) {
            const LevelType type = location->findLabel(level)->pointType;
            EXPECT_EQ(type == LevelType::Boss, levels.isBossLevel(level)) << level;
            // Only one direction is checked: a normal marker means difficulty 0, but a level of
            // difficulty 0 may have another kind.
            EXPECT_TRUE(type != LevelType::Normal || levels.getLevelDifficulty(level) == 0) << level;
            // insert() reports true only for a kind not seen before, so each kind is pictured
            // once.
            if (seen.insert(type).second) {
                scrollTo(level);
                game.picture("marker-kind-" + std::to_string(static_cast<int>(type)));
            }
        }
    }
    EXPECT_EQ(seen.size(), 5U);
}

TEST_F(LocationView, anEventLocationShowsNoStarsAndEndsAtTheFirstLevelThatIsNotWon) {
    startLocationEvent(1);
    show(2001);
    // The numbers start again at 1 here: level 200101 is shown as 1.
    EXPECT_THAT(markers(200101, 200102), ElementsAre("noneStar 1", "locked "));

    // All three levels have a record, but the second is not won, so the third stays locked. The
    // first has 3 stars and still shows "noneStar"; what sets the current level apart is its
    // playing animation.
    setLevels(200101, {3, 0, 0});
    show(2001);
    EXPECT_THAT(markers(200101, 200103), ElementsAre("noneStar 1", "noneStar 2", "locked "));
    EXPECT_FALSE(location->findLabel(200101)->armature()->animation().isPlaying());
    EXPECT_TRUE(location->findLabel(200102)->armature()->animation().isPlaying());
}

TEST_F(LocationView, anEventChestCountsDownUntilAMarkerReplacesIt) {
    startChestEvent(3);
    setLevels(1, {1, 0});
    show(1);
    scrollTo(3);
    const EventRoadPoint* const chest = location->findLabelEvent(3);
    // The chest stands in place of the level's marker, so the marker must be missing until the
    // chest is removed.
    ASSERT_TRUE(chest && !location->findLabel(3));
    EXPECT_TRUE(chest->isLocked());
    EXPECT_EQ(chest->animationName(), "EventChestStage_2");
    game.picture("event-chest");
    EXPECT_THAT(textIn(chest), testing::StartsWith("2h"));
    engine::Clock& clock = game.player().game().clock();
    // Moving the clock does not redraw the text by itself; the wait of just over a second lets the
    // countdown take its next step.
    clock.setUtcMilliseconds(clock.utcMilliseconds() + HOUR_MS);
    wait(1.1);
    EXPECT_THAT(textIn(chest), testing::StartsWith("1h"));

    location->removeRewardEventLabel(3);
    EXPECT_FALSE(location->findLabelEvent(3));
    EXPECT_THAT(markers(3, 3), ElementsAre("locked "));
}

TEST_F(LocationView, theCentredLocationIsFoundAlsoByAnEventChest) {
    // Level 16 is the first of location 2 and the only holder of that location in this art, so the
    // location can be found only through its chest.
    startChestEvent(16);
    show({group(1)[0], group(2)[0]}, R"([{"type": "sprite", "instanceName": "lvl15", "y": 900},
                                         {"type": "sprite", "instanceName": "lvl16", "y": 100}])");
    // 800 is nearer to level 15 at 900, and 200 is nearer to level 16 at 100.
    EXPECT_EQ(location->getCenteredLocation(0, 800)->location, 1);
    EXPECT_EQ(location->getCenteredLocation(0, 200)->location, 2);
}

TEST_F(LocationView, theArtCoversATallAndAWideScreen) {
    game.resize(720, 1280);
    show(1);
    // Fixed sizes replace those of the shipped art, so the numbers below do not depend on it;
    // resize() has to follow for them to take effect.
    child("back").setWidth(1001);
    child("back").setHeight(1880);
    container->resize();
    const ui::UIScrollController& scroll = container->scrollController();
    EXPECT_NEAR(container->globalScaleX(), 0.864, 0.001);
    // The view is the window divided by the scale: 720 / 0.864 = 833.3 wide and 1280 / 0.864 =
    // 1481.5 high.
    EXPECT_NEAR(scroll.viewPort().width, 833.3, 0.1);
    EXPECT_NEAR(scroll.viewPort().height, 1481.5, 1);
    EXPECT_THAT(scroll.getContentBounds(),
                testing::FieldsAre(0, FloatNear(100, 0.1F), FloatNear(1000, 0.1F), FloatNear(1800, 0.1F)));
    // Far more than there is to scroll, so the position stops at the edge of the content, whose y
    // is 100: -100 / 1481.5 = -0.0675.
    container->scrollController().deltaScroll({0, -5000});
    EXPECT_NEAR(scroll.currentPosition().y / scroll.viewPort().height, -0.0675, 0.0001);

    container->setScrollTo(1000, false);
    // The middle of the 720 by 1280 window must show the requested y of 1000, and x 500, half of
    // the content's width of 1000.
    const Point middle = location->locationMc()->globalToLocal({360, 640});
    EXPECT_NEAR(middle.x, 500, 1);
    EXPECT_NEAR(middle.y, 1000, 1);

    game.resize(1280, 720);
    container->resize();
    // In a wide window the width decides: 1280 / 1000 = 1.28.
    EXPECT_NEAR(container->globalScaleX(), 1.28, 0.001);
}

TEST_F(LocationView, scrollingLooksOnlyAtTheMarkersNearTheEdges) {
    show(1);
    // Compares each marker with a direct intersection test, so a marker that the shortcut forgot
    // to show or hide is found.
    const auto expectVisibleIn = [&](const Rectangle& view) {
        for (int level = 1; level <= 15; ++level) {
            const LocationRoadPoint& point = *location->findLabel(level);
            ASSERT_EQ(point.visible(), view.intersects(point.locationBounds)) << level << " at " << view.y;
        }
    };
    Rectangle view{0, 0, 1000, 600};
    location->showRoadPointsIn(view);
    for (view.y = 7; view.y < 1500; view.y += 7) {
        // The returned count is that of the markers looked at. For a step of 7 it must stay at 7
        // or less of the 15, or the saving is lost.
        EXPECT_LE(location->showRoadPointsIn(view), 7);
        expectVisibleIn(view);
    }
    // The loop above ends at 1505, so these are leaps up to 20, down to 900 and up to 700. The
    // result must be right after a leap too, but the count is not limited here.
    for (const float jump : {20.0F, 900.0F, 700.0F}) {
        view.y = jump;
        location->showRoadPointsIn(view);
        expectVisibleIn(view);
    }

    scrollTo(1);
    EXPECT_TRUE(location->findLabel(1)->visible() && !location->findLabel(15)->visible());
    // Tells whether a real drag changes the scroll position. The last call returns true, which
    // shows that there is room to move from here and that the freeze caused the earlier false.
    const auto dragMoves = [&] {
        const float before = container->scrollController().currentPosition().y;
        game.drag({300, 100}, {300, 400});
        return container->scrollController().currentPosition().y != before;
    };
    events::EventDispatcher& ed = player::M3Repository::getInstance().eventDispatcher();
    ed.dispatchEvent(player::UIEvent(player::UIEvent::FREEZE_SCROLL_CONTROLLERS));
    EXPECT_FALSE(dragMoves());
    ed.dispatchEvent(player::UIEvent(player::UIEvent::UNFREEZE_SCROLL_CONTROLLERS));
    EXPECT_TRUE(dragMoves());
}

TEST_F(LocationView, aFinishedBonusLocationOpensItsChestAndCallsBackOnceAfterFireworks) {
    setLevels(100201, {3, 3, 3, 3});
    win(100205, 1);
    show(1002);
    scrollTo(100205);
    animation::SkeletalAnimationClip& chest = clipAt("bonusChest.bonusChest");
    EXPECT_EQ(chest.animationName(), "bonusChestIdle");
    location->playFinishLocationAnimation(done->callback(), true);
    // 2.9 s in, the chest is already empty but the callback is still due; it must have come once
    // by 6.9 s.
    wait(2.9);
    game.picture("fireworks");
    EXPECT_EQ(chest.animationName(), "bonusChestEmpty");
    EXPECT_EQ(done->calls, 0);
    wait(4);
    EXPECT_EQ(done->calls, 1);

    // Without the fresh result the finished location is built with its chest emptied and closed to
    // touches.
    player::M3Repository::getInstance().levelResult.clean();
    show(1002);
    EXPECT_EQ(clipAt("bonusChest.bonusChest").animationName(), "bonusChestEmpty");
    EXPECT_FALSE(child("bonusChest").touchable);

    location->playFinishLocationAnimation(done->callback(), false);
    wait(0.5);
    // Disposing half a second into the animation has to cancel the callback. The 5 s after it,
    // with the 0.5 s before, go well past the moment when the chest was found empty above, and the
    // count must stay at 1.
    location->dispose();
    wait(5);
    EXPECT_EQ(done->calls, 1);
}

TEST_F(LocationView, theChestOfLevel1000CanBeOpenedOnlyRightAfterItsFirstWin) {
    const std::string art = R"([{"type": "sprite", "instanceName": "chestConteiner"}])";
    win(1000, 1);
    // Location 1 only lends its data; the chest depends on the art's "chestConteiner" and on the
    // result of level 1000.
    show(group(1), art);
    EXPECT_TRUE(child("chestConteiner").touchable);
    location->playChestOpenAnimation(done->callback());
    EXPECT_EQ(done->calls, 0);
    wait(2.2);
    EXPECT_EQ(done->calls, 1);

    player::M3Repository::getInstance().levelResult.clean();
    show(group(1), art);
    EXPECT_EQ(clipAt("chestConteiner.chestConteiner").animationName(), "bonusChestEmpty");
    EXPECT_FALSE(child("chestConteiner").touchable);

    show(group(1), "[]");
    location->playChestOpenAnimation(done->callback());
    // Without a chest in the art the callback comes at once, within the call, so nobody waits for
    // an animation that cannot play.
    EXPECT_EQ(done->calls, 2);
}

TEST_F(LocationView, theGatesSwingOpenOnceWhenTheStarsSuffice) {
    // Looks the clip up at each call, since show() replaces the location and a kept reference
    // would belong to the old one.
    const auto gates = [&] { return clipAt("Container_Bonus.animation_locationAnimBonus").animationName(); };
    show(2);
    EXPECT_EQ(gates(), "locationAnimBonusClosed");
    // Ten levels with 3 stars make 30 stars. The gates stay closed at 1.9 s and are opening at 2.1
    // s.
    setLevels(16, std::vector(10, 3));
    show(2);
    wait(1.9);
    EXPECT_EQ(gates(), "locationAnimBonusClosed");
    wait(0.2);
    EXPECT_EQ(gates(), "locationAnimBonusOpening");
    game.waitUntil("the gates are open", [&] { return gates() == "locationAnimBonusOpen"; });
    // The opening has been played, so a new view starts with the gates open instead of repeating
    // it.
    show(2);
    EXPECT_EQ(gates(), "locationAnimBonusOpen");
}

TEST_F(LocationView, rewardPicturesAndParallaxLayersFollowThePlayerAndTheScroll) {
    // Level 1 is won and level 2 is only open, so reward 1 shows its new picture and reward 2 its
    // old one.
    setLevels(1, {1, 0});
    show(group(1), R"([
        {"type": "text", "instanceName": "back", "width": 1001, "height": 2000},
        {"type": "text", "instanceName": "parallaxSky", "width": 1001, "height": 2400},
        {"type": "sprite", "instanceName": "lvl2", "x": 500, "y": 1000},
        {"type": "sprite", "instanceName": "reward_1"}, {"type": "sprite", "instanceName": "reward_1_old"},
        {"type": "sprite", "instanceName": "reward_2"}, {"type": "sprite", "instanceName": "reward_2_old"}])");
    scrollTo(2);
    // The sky is 400 higher than the back, 2400 against 2000. Level 2 at y 1000 is halfway down,
    // so half of the difference is used: -200.
    EXPECT_NEAR(child("parallaxSky").y(), -200, 1);

    const auto highlighter = make<RewardHighlighter>();
    highlighter->setRewards(location);
    EXPECT_TRUE(child("reward_1").visible() && !child("reward_1_old").visible());
    EXPECT_TRUE(!child("reward_2").visible() && child("reward_2_old").visible());

    highlighter->showRewardsOnHover(true);
    const Point marker = child("lvl2").localToGlobal({});
    game.player().press({marker.x, marker.y});
    game.player().moveMouse({marker.x + 1, marker.y});
    // Holding the pointer on the marker of a level not yet won previews its reward at an alpha of
    // 0.75; a click 200 to the side ends the preview.
    EXPECT_TRUE(child("reward_2").visible() && child("reward_2").alpha() == 0.75F);
    game.player().release();
    game.player().click({marker.x + 200, marker.y});
    EXPECT_FALSE(child("reward_2").visible());

    location->showReward("2_old", false, true);
    wait(0.5);
    EXPECT_TRUE(child("reward_2_old").visible());
    wait(0.5);
    // After fading out the picture is hidden and its alpha is back at 1, so that a later show is
    // not transparent.
    EXPECT_TRUE(!child("reward_2_old").visible() && child("reward_2_old").alpha() == 1);
}

}  // namespace
}  // namespace game::screens
