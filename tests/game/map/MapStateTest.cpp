/*
 * Drives the map screen inside a running game and checks what a player would notice: where the
 * avatar stands, which markers are locked, which dialogs are asked for and what remains after
 * leaving. A typical test builds up progress with winLevels, visits the location once, plays the
 * level in question, enters again and lets the map settle. Dialogs are judged by their recorded
 * requests; takeRequests hands over those gathered since its last call, so tests also call it just
 * to drop older ones before the step they check. Tests that tap inside a dialog call allowDialogs
 * first. The repository, the user and the layers are singletons shared with the game, and tests
 * read or change them directly.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include <cmath>
#include <set>

#include "assets/libraries/AssetManager.h"
#include "flow/StateManager.h"
#include "match3/levels/LevelsManager.h"
#include "platform/tween/Tweens.h"
#include "player/M3Repository.h"
#include "player/config/GameConfig.h"
#include "player/dialogs/BuyLifesWindowParams.h"
#include "player/dialogs/levelDialogs.h"
#include "player/dialogs/mapDialogs.h"
#include "player/dialogs/mapEntryDialogs.h"
#include "player/dialogs/rewardDialogs.h"
#include "player/events/GameEventsManager.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/social/tops/GameTopHelper.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "screens/map/location/AvatarsLayer.h"
#include "screens/map/menu/MapMenu.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/dialogs/AlertDialogParams.h"
#include "shell/layout/ApplicationLayers.h"
#include "tests/game/LevelPlayer.h"
#include "tests/game/map/MapGame.h"

namespace game::test {

namespace {

using player::GAME_START_DIALOGS;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

// Googletest builds a new fixture object for each test, so each one gets its own MapGame.
class MapStateTest : public testing::Test {
protected:
    /// Visits the location once, so that the dialogs of a first visit don't come up in the test.
    void visitOnce(int location) {
        // Requests raised during this visit stay recorded. A test that expects an exact list
        // afterwards has to drop them with takeRequests.
        game.enter(location);
        game.settle();
    }

    /// The level at whose marker this user's photo stands; 0 for none.
    int levelOfAvatar(const std::string& id = repository().socialUser.userId) {
        // The avatars' layer is found by its place, the second child of the scrolled content. If
        // that order changes, the reference cast throws instead of reading the wrong layer.
        display::DisplayObjectContainer& content =
            dynamic_cast<screens::LocationContainer&>(game.map().locationContainer()).scrollContainer();
        const auto& avatars = dynamic_cast<screens::AvatarsLayer&>(*content.getChildAt(1));
        const widgets::AvatarHolder* const avatar = avatars.getAvatar(id);
        // Compares the avatar's position with the marker of each level on the current location. A
        // missing avatar ends the loop at once and gives 0, and so does one that is between two
        // markers while it walks.
        for (int level = game.map().location()->levelBegin(); avatar && level <= game.map().location()->levelEnd();
             ++level) {
            const Point place = *game.map().camera().getHolderPoint(level, true);
            // A distance under 10 units counts as standing at the marker, so the avatar needn't
            // match its point exactly.
            if (std::hypot(place.x - avatar->x(), place.y - avatar->y()) < 10) {
                return level;
            }
        }
        return 0;
    }

    /// Scrolls to a click area of the art and taps it.
    void tapSpot(const std::string& name) {
        // The name must belong to a direct child of the location's art, as the result is
        // dereferenced at once. Scrolling comes before the tap so that the spot is in view when it
        // is touched.
        const display::DisplayObject& spot = *game.map().locationView().locationMc()->getChildByName(name);
        game.map().camera().scrollMap({spot.x(), spot.y()}, false);
        game.tap(name);
    }

    // Looks at the vertical position of the marker's origin only; one lying exactly on the upper
    // or lower edge counts as outside.
    static bool isOnScreen(int level) {
        const Point place = MapGame::map().locationView().findHolder(level)->localToGlobal({});
        return place.y > 0 && place.y < static_cast<float>(repository().stageHeight());
    }

    static player::M3Repository& repository() { return player::M3Repository::getInstance(); }

    MapGame game;
};

TEST_F(MapStateTest, aNewPlayerStandsAtLevelOneWhoseDialogOpensAfterThreeQuietSeconds) {
    screens::MapState& map = game.enter(1);
    // The result of settle tells how long the map kept playing, in seconds; 0 means that there was
    // nothing to play.
    EXPECT_EQ(game.settle(), 0);
    game.picture("map-new");
    EXPECT_EQ(levelOfAvatar(), 1);
    EXPECT_TRUE(isOnScreen(1));
    EXPECT_TRUE(map.locationView().findLabel(2)->isLocked());
    game.takeRequests();

    // Five seconds pass here, but the drag splits them into two stretches of 2.5, and neither
    // reaches three. The extra second makes 3.5 since the drag, so the dialog is due.
    game.player().seconds(2.5);
    game.drag({600, 300}, {600, 330});
    game.player().seconds(2.5);
    EXPECT_THAT(game.takeRequests(), IsEmpty());
    game.player().seconds(1);
    EXPECT_THAT(game.takeRequests(), ElementsAre("GameStartTemplate"));
    EXPECT_EQ(game.paramsOf(GAME_START_DIALOGS.normal)->level, 1);
    EXPECT_THAT(game.paramsOf(GAME_START_DIALOGS.normal)->requirements, Not(IsEmpty()));
    EXPECT_EQ(repository().selectedLevel, "lvl1");

    // A location that doesn't exist gives the player's last one.
    flow::StateManager::getInstance().manualStateRequest(shell::StateIds::MAP,
                                                         {.location = std::make_shared<match3::LocationData>()});
    game.waitForMap(1);
}

TEST_F(MapStateTest, afterAWinTheAvatarWalksOnAndAfterALossNothingPlays) {
    game.winLevels(1, 8);
    visitOnce(1);

    game.play(9, 3);
    screens::MapState& map = game.enter(1);
    EXPECT_TRUE(isOnScreen(9));
    // The avatar isn't there yet when enter returns. Until it is placed, levelOfAvatar gives 0,
    // and the next check would fail too early.
    game.waitUntil("the avatar is placed", [&] { return levelOfAvatar() != 0; });
    EXPECT_EQ(levelOfAvatar(), 9);
    game.picture("map-after-win");
    // A click while the win is still being played must not open a level.
    game.player().click({640, 360});
    EXPECT_THAT(game.takeRequests(), IsEmpty());
    EXPECT_NEAR(game.settle(), 2.5, 0.2);
    EXPECT_EQ(levelOfAvatar(), 10);
    EXPECT_FALSE(map.locationView().findLabel(10)->isLocked());
    EXPECT_EQ(map.locationView().findLabel(9)->animationName(), "goldStarEnd");
    // The result has been used up by the animation. Were it kept, the next visit would play the
    // same win again.
    EXPECT_TRUE(repository().levelResult.result.empty());

    // Zero stars stand for a loss, so level 10 remains the current one and the map has nothing to
    // animate.
    game.play(10, 0);
    game.enter(1);
    EXPECT_EQ(game.settle(), 0);
    EXPECT_EQ(levelOfAvatar(), 10);

    // A replay of an early level leaves the avatar where it is.
    game.play(3, 2);
    game.enter(1);
    // Level 3 had one star from winLevels, so two are a gain that is still played, although the
    // avatar doesn't move.
    EXPECT_GT(game.settle(), 1);
    EXPECT_EQ(levelOfAvatar(), 10);

    // Offline the reply to a replay names the next level as opened again.
    game.play(9, 3);
    game.enter(1);
    game.settle();
    EXPECT_FALSE(game.map().locationView().findLabel(10)->isLocked());
}

TEST_F(MapStateTest, aReplayOnAFinishedLocationAnnouncesItsBonusLocationOnce) {
    // Without a third argument winLevels gives one star a level. Levels 16 to 30 bring 15, raising
    // 16 to 22 to three stars adds 14, which makes 29, and the second star of level 23 is the
    // thirtieth.
    game.winLevels(1, 30);
    game.winLevels(16, 22, 3);  // 29 of the 30 stars that open it
    visitOnce(2);
    game.play(23, 2);
    visitOnce(2);
    EXPECT_THAT(game.takeRequests(), Contains(player::BONUS_LOCATION_OPEN_DIALOG.id));

    // Covers a neighbour, the location itself and its bonus location. The announcement belongs to
    // the visit right after the win, so none of these may repeat it.
    for (const int location : {1, 2, 1002}) {
        game.enter(location);
        EXPECT_EQ(game.settle(), 0) << location;
        EXPECT_THAT(game.takeRequests(), Not(Contains(player::BONUS_LOCATION_OPEN_DIALOG.id))) << location;
    }
}

TEST_F(MapStateTest, aChestGivesWayToItsLevelsOwnMarker) {
    // Reads the number from the last child of the marker's text slot. It gives an empty string if
    // the slot has no children or the last one isn't a text field.
    const auto numberOf = [&](int level) {
        const auto slot = game.map().locationView().findLabel(level)->getBoneSlot("text");
        const int last = slot->numChildren() - 1;
        const auto* const field = last < 0 ? nullptr : dynamic_cast<display::TextField*>(slot->getChildAt(last));
        return field ? field->text() : "";
    };
    game.winLevels(1, 4);
    visitOnce(1);
    game.play(5, 2);
    // The event ends 15,000 ms after the current server time. The map must therefore be entered
    // and settled within that span, or the chest on level 6 is gone before it is checked.
    game.updateUser(fmt::format(R"({{"chests": {{"actionId": 1, "actionType": "RegularChest", "expires": {}, "items": [
        {{"level": 5, "itemId": "b_paw_1"}}, {{"level": 6, "itemId": "b_paw_1"}}, {{"level": 9, "itemId": "b_paw_1"}}]}}}})",
                                static_cast<int64_t>(player::TimeUtil::instance().serverTimeMs()) + 15'000));
    const screens::Location& view = game.enter(1).locationView();
    game.settle();
    ASSERT_NE(view.findLabel(5), nullptr);  // won
    EXPECT_EQ(numberOf(5), "5");
    ASSERT_NE(view.findLabelEvent(6), nullptr);

    // Ordinary markers for 6 and 9 appear only when the chests are taken away, so finding both
    // shows that the event is over. Level 6 follows the won level 5 and is open, while 9 stays
    // locked.
    game.waitUntil("the event has ended", [&] { return view.findLabel(6) && view.findLabel(9); });
    EXPECT_FALSE(view.findLabel(6)->isLocked());
    EXPECT_EQ(numberOf(6), "6");
    EXPECT_TRUE(view.findLabel(9)->isLocked());
}

TEST_F(MapStateTest, anEventWithoutAnEndKeepsItsChests) {
    visitOnce(1);
    // Read as a plain time, an expiry of 0 would lie far in the past and the chest would vanish at
    // once. The two seconds after settling give such a removal time to happen.
    game.updateUser(R"({"chests": {"actionId": 1, "actionType": "RegularChest", "expires": 0, "items": [
        {"level": 9, "itemId": "b_paw_1"}]}})");
    const screens::Location& view = game.enter(1).locationView();
    game.settle();
    game.player().seconds(2);
    EXPECT_NE(view.findLabelEvent(9), nullptr);
}

TEST_F(MapStateTest, aFinishedLocationIsCelebratedAndLeadsStraightToTheNextLevel) {
    game.winLevels(1, 14);
    visitOnce(1);
    game.play(15, 1);
    game.enter(1);
    EXPECT_GT(game.settle(), 2);
    game.picture("map-fireworks");
    // The next level, 16, lies on the second location, so no marker here carries the avatar any
    // more.
    EXPECT_EQ(levelOfAvatar(), 0);
    EXPECT_THAT(game.takeRequests(), Contains("LocationCompleteTemplate"));
    // Four seconds are longer than the three quiet ones after which a start dialog would open, so
    // this shows that none follows the celebration.
    game.player().seconds(4);
    EXPECT_THAT(game.takeRequests(), IsEmpty());

    // The test runs the callback that the dialog was given, which takes the player on to the next
    // location.
    game.paramsOf(player::LOCATION_COMPLETE_DIALOG)->callback();
    game.waitForMap(2);
    EXPECT_EQ(game.settle(), 0);
    // Two frames are far less than the usual three seconds: after a finished location the start
    // dialog comes without the delay.
    game.player().frames(2);
    EXPECT_THAT(game.takeRequests(),
                testing::AllOf(Contains("GameStartTemplate"), Not(Contains("LocationCompleteTemplate"))));
    EXPECT_EQ(repository().selectedLevel, "lvl16");
    EXPECT_EQ(levelOfAvatar(), 16);
    // Moving on must release the archive of the location that was left.
    EXPECT_FALSE(assets::AssetManager::hasLocks("locations_zip/location_1.zip"));
}

TEST_F(MapStateTest, whatTheLastLevelOfALocationBringsIsShownBeforeTheMapIsLeft) {
    game.winLevels(1, 15);
    // Two stars on each of 14 levels make 28, and the three of level 30 bring 31, past the 30 that
    // are needed.
    game.winLevels(16, 29, 2);
    visitOnce(2);
    // Keeps story dialogs from coming between the two that are tapped below.
    player::M3User::instance().showStoryline = false;
    game.play(30, 3);  // the bonus location opens at 30 stars
    game.enter(2);
    game.allowDialogs();
    // The order of the taps is part of the check: the completion dialog comes first, then the
    // bonus one, and only after both does the map change to location 3.
    game.tap("LocationCompleteTemplate.ButtonOk");
    game.tap("PopupBonusLocOpen.ButtonOk");
    game.waitForMap(3);
}

TEST_F(MapStateTest, aTapOpensTheStartDialogThatFitsTheLevel) {
    game.winLevels(1, 29);
    game.enter(2);
    auto& levels = context::AppContext::get<match3::LevelsManager>();
    std::set<std::string> seen;
    game.takeRequests();
    for (int level = 16; level <= 30; ++level) {
        game.tapLevel(level);
        // A boss level gets the boss dialog whatever its difficulty; among the others, a
        // difficulty above 0 selects the hard one.
        const std::string_view expected = levels.isBossLevel(level) || levels.isBossAILevel(level)
                                              ? GAME_START_DIALOGS.boss.id
                                          : levels.getLevelDifficulty(level) > 0 ? GAME_START_DIALOGS.hard.id
                                                                                 : GAME_START_DIALOGS.normal.id;
        EXPECT_THAT(game.takeRequests(), ElementsAre(expected)) << level;
        EXPECT_EQ(repository().selectedLevel, "lvl" + std::to_string(level));
        seen.emplace(expected);
    }
    // Makes sure that levels 16 to 30 include all three kinds. Otherwise the loop could pass
    // without having tried one of the dialogs.
    EXPECT_EQ(seen.size(), 3U);
}

TEST_F(MapStateTest, lockedLevelsDragsAndEmptyLivesOpenNoLevel) {
    game.winLevels(1, 16);
    game.enter(2, {.showStarsHint = true});
    game.picture("map-stars-hint");
    game.tapLevel(18);
    // Level 17 is open, so a tap on its marker would start it. The drag begins right on that
    // marker and moves 60 units, which must count as scrolling and not as a tap.
    const Point marker = game.map().locationView().findHolder(17)->localToGlobal({});
    game.drag(marker, marker + Point{0, 60});
    game.player().seconds(4);
    EXPECT_THAT(game.takeRequests(), IsEmpty());

    // The restoring time is set to the current server time, so no waiting has passed yet that
    // could give a life back.
    game.updateUser(fmt::format(R"({{"lives": {{"lives": 0, "maxLives": 5, "livesRestored": {}}}}})",
                                player::TimeUtil::instance().serverTimeMs()));
    game.tapLevel(17);
    EXPECT_THAT(game.takeRequests(), ElementsAre("ShopLifeTemplate"));
}

TEST_F(MapStateTest, boughtLivesLeadIntoTheLevel) {
    const auto spendAllLives = [this] {
        game.updateUser(fmt::format(R"({{"lives": {{"lives": 0, "maxLives": 5, "livesRestored": {}}}}})",
                                    player::TimeUtil::instance().serverTimeMs()));
    };
    player::LocalUserProcessor::instance().addCoins(1000);
    game.winLevels(1, 16);
    game.enter(2);
    game.settle();
    game.allowDialogs();
    // With no lives left the tap leads to the shop first; once lives are bought, the start dialog
    // opens by itself and the shop is closed.
    spendAllLives();
    game.tapLevel(17);
    game.tap("ShopLifeTemplate.BlockBuyLives.ButtonBuy");
    game.waitFor("GameStartTemplate.ButtonPlay_center");
    EXPECT_FALSE(game.dialogs().isWindowOpened(player::SHOP_LIFE_DIALOG.id));

    // Now the lives run out while the start dialog is already open. This time the purchase leads
    // right to the board, without a second press on the play button.
    spendAllLives();
    game.tap("GameStartTemplate.ButtonPlay_center");
    game.tap("ShopLifeTemplate.BlockBuyLives.ButtonBuy");
    EXPECT_TRUE(LevelPlayer(game).waitForBoard());
}

TEST_F(MapStateTest, inATallWindowTheGatesSignGivesWayToTheMenusButton) {
    game.resize(600, 1000);
    game.winLevels(1, 21);
    visitOnce(2);
    const display::DisplayObject& sign = game.waitFor("Container_Stars");
    // The sign is still there but fully transparent at the first scroll position. Dragging the map
    // down by 400 units makes it visible.
    EXPECT_EQ(sign.alpha(), 0);
    game.drag({300, 300}, {300, 700});
    game.player().seconds(2);
    EXPECT_EQ(sign.alpha(), 1);
}

TEST_F(MapStateTest, theGateOpensWithEnoughStarsAndTheBackButtonLeadsOutAgain) {
    // The gate's view supplies the name of its click area, so the test needn't repeat it.
    const auto tapGate = [&] { tapSpot(game.map().getBonusStateView(2)->name()); };
    game.winLevels(1, 15);
    // Nine levels with three stars each make 27, three short of the gate. Level 25 brings exactly
    // those three further down.
    game.winLevels(16, 24, 3);
    visitOnce(2);
    EXPECT_EQ(game.textAt("bonusLocButton.tfCount"), "27/30");
    game.takeRequests();
    tapGate();
    EXPECT_THAT(game.takeRequests(), ElementsAre("NoStarsTemplate"));
    EXPECT_EQ(game.paramsOf(player::NO_STARS_DIALOG)->starsProgress(), "27/30");

    game.play(25, 3);
    game.enter(2);
    EXPECT_EQ(game.textAt("bonusLocButton.tfCount"), "27/30");  // the new stars are still to fly
    game.settle();
    // When the flight is over the counter has left the gate's goal behind and starts again at 0 of
    // 5.
    EXPECT_EQ(game.textAt("bonusLocButton.tfCount"), "0/5");
    EXPECT_THAT(game.takeRequests(), Contains("PopupBonusLocOpen"));

    shell::ApplicationConfig::getInstance().updateParameterValue("disableAutoStartPopup", 0);
    tapGate();
    game.waitForMap(1002);
    game.picture("map-bonus");
    EXPECT_EQ(game.textAt("BonusLocationTitle.tfTitle"), "Bonus episode 1");
    EXPECT_EQ(game.find("bonusLocButton"), nullptr);
    // Just over the three quiet seconds, so the start dialog has chosen the first bonus level by
    // now.
    game.player().seconds(3.1);
    EXPECT_EQ(repository().selectedLevel, "lvl100201");

    // What lies in the chest is shown once in a run.
    for (const int times : {1, 0}) {
        // A loss changes no progress, so the two rounds differ only in that the first has already
        // shown the chest. Times(0) asks for the dialog to be absent.
        game.play(100201, 0);
        game.enter(1002);
        EXPECT_THAT(game.takeRequests(), Contains("PresentDialogTemplate").Times(times));
    }
    // Tapping the character shows the contents again, even though the automatic showing is used
    // up.
    tapSpot("bonusCharacterClickGnome");
    EXPECT_THAT(game.takeRequests(), ElementsAre("PresentDialogTemplate"));
    game.tap("ButtonBack");
    game.waitForMap(2);
}

TEST_F(MapStateTest, aTapOnABookShowsTheStoryOfItsLocation) {
    // Each of the two locations has two stories whose levels are won below: 3 and 11 on the first,
    // 32 and 42 on the third. The differing page counts therefore don't come from missing
    // progress.
    MapGame::config().storyTexts = player::ScenarioProcessor(*readJson(R"([
        {"level": 3, "trigger": "level_complete"}, {"level": 11, "trigger": "level_complete"},
        {"level": 32, "trigger": "level_complete"}, {"level": 42, "trigger": "level_complete"}])"));
    game.winLevels(1, 44);
    for (const auto& [location, pages] : {std::pair{1, 1U}, {3, 2U}}) {  // the first shows only its first page
        visitOnce(location);
        game.takeRequests();
        tapSpot(fmt::format("storyClick{}", location));
        EXPECT_THAT(game.takeRequests(), ElementsAre(player::STORYLINE_DIALOG.id));
        EXPECT_EQ(game.paramsOf(player::STORYLINE_DIALOG)->items.size(), pages);
    }
}

TEST_F(MapStateTest, anEventLocationStartsOnlyItsCurrentLevelAndIsLeftWhenTheEventEnds) {
    game.winLevels(1, 31);
    player::GameEventsManager& events = player::User::instance().events();
    events.sendStart(*player::GameConfig::instance().events.getEventByName("e_forest_trail"), false);
    game.waitUntil("the event runs", [&] { return events.getLocationEventByLocationId(2001, true) != nullptr; });
    const Ref<player::UserGameEvent> event = events.getLocationEventByLocationId(2001, true);
    visitOnce(3);

    const int firstLevel = game.enter(2001).location()->levelBegin();
    game.picture("map-event");
    game.takeRequests();
    // The level after the current one is tapped first and must bring nothing, so the single
    // request that is expected comes from the second tap.
    game.tapLevel(firstLevel + 1);
    game.tapLevel(firstLevel);
    EXPECT_THAT(game.takeRequests(), ElementsAre("PopupEventLevels"));
    EXPECT_EQ(game.paramsOf(player::EVENT_LEVELS_DIALOG)->event, event);
    game.tap("ButtonBack");
    game.waitForMap(3);

    // The event is now complete but its reward unclaimed. Each visit after a level must offer it
    // exactly once, until sendComplete finishes the event.
    event->doComplete();
    for (const char* const visit : {"first", "second"}) {
        game.play(32, 0);
        game.enter(3);
        EXPECT_THAT(game.takeRequests(), Contains("EventReward").Times(1)) << visit << " visit without a claim";
    }

    event->sendComplete();
    game.waitUntil("the event is finished", [&] { return event->finished(); });
    // A finished event's location can no longer be entered; the request ends on location 3.
    game.enter(2001);
    game.waitForMap(3);
}

TEST_F(MapStateTest, ofFriendsAtOneLevelOnlyTheFirstIsShown) {
    // The cache is handed out as const, so the cast is what lets the test put friends straight
    // into it.
    auto& top = const_cast<shell::SocialUsers&>(player::GameTopHelper::getInstance().friendsTopCache());
    // The order matters: of the two at level 4, the one listed first is shown. Level 16 lies
    // beyond this location, which ends at 15.
    for (const auto& [id, level] : {std::pair("far", 16), {"first", 4}, {"second", 4}, {"near", 2}}) {
        top.push_back(
            std::make_shared<shell::SocialUser>(shell::SocialUser{.userId = id, .firstName = id, .level = level}));
    }
    game.enter(1);
    game.player().frames(2);
    game.picture("map-friends");
    EXPECT_EQ(levelOfAvatar("first"), 4);
    EXPECT_EQ(levelOfAvatar("near"), 2);
    EXPECT_EQ(levelOfAvatar("second"), 0);
    EXPECT_EQ(levelOfAvatar("far"), 0);
}

TEST_F(MapStateTest, leavingAtAnyMomentLeavesNoLockAndOpensNothingLater) {
    const display::DisplayObjectContainer& blockers = *shell::ApplicationLayers::getInstance()->clickBlocker;
    game.winLevels(1, 15);
    game.winLevels(16, 29, 2);
    visitOnce(2);
    game.play(30, 3);
    // A copy, because a visit empties the stored result. Each round puts it back so that the same
    // win plays again.
    const player::LevelResultDO won = repository().levelResult;
    game.leave();
    // The comma runs the three seconds first and then counts, so the number holds only tweens that
    // go on without a map. Each round must come back down to it.
    const size_t tweensAtRest = (game.player().seconds(3), tween::Tweens::count());

    // From the load, through the star flights, to the wait for the fireworks and the fireworks themselves.
    for (const double seconds : {0.0, 0.05, 1.5, 3.0, 4.5, 5.5, 7.0}) {
        SCOPED_TRACE(seconds);
        repository().levelResult = won;
        // Requests the state without waiting for the map, so that the shortest times fall into its
        // loading.
        flow::StateManager::getInstance().manualStateRequest(
            shell::StateIds::MAP, {.location = match3::LocationManager::getInstance().getLocationById(2)});
        game.player().seconds(seconds);
        // Drops what was rightly asked for while the map was open; only requests made after
        // leaving count. The 3.5 seconds that follow outlast the start dialog's delay, so a
        // forgotten timer would show up.
        game.takeRequests();
        game.leave();
        game.player().seconds(3.5);

        EXPECT_THAT(game.takeRequests(), IsEmpty());
        EXPECT_FALSE(game.dialogs().isWaitViewVisible());
        EXPECT_EQ(blockers.numChildren(), 0);
        EXPECT_EQ(shell::ApplicationLayers::getInstance()->mapLayer->numChildren(), 0);
        EXPECT_EQ(shell::ApplicationLayers::getInstance()->accrualEffectsLayer->numChildren(), 0);
        EXPECT_EQ(game.find("PanelResources"), nullptr);
        EXPECT_FALSE(assets::AssetManager::hasLocks("locations_zip/location_2.zip"));
        EXPECT_TRUE(player::LocationFactory::getInstance().getLocationZipInfo(
            player::LocationFactory::getLocationGroupForLocationId(2)));
        EXPECT_TRUE(game.tweensComeDownTo(tweensAtRest));
    }
}

TEST_F(MapStateTest, theStartDialogLeadsIntoTheLevel) {
    game.winLevels(1, 2);
    game.enter(1, {.showStarsHint = true});
    game.allowDialogs();
    game.tapLevel(3);
    game.tap("PopupCanvas.ButtonPlay_center");
    EXPECT_TRUE(LevelPlayer(game).waitForBoard());
    EXPECT_EQ(repository().currentLevel, 3);
    // Once the board is there, nothing of the map may remain in its layer.
    EXPECT_EQ(shell::ApplicationLayers::getInstance()->mapLayer->numChildren(), 0);
}

TEST_F(MapStateTest, aDialogHidesTheMenuAndBackLeadsToTheMainMenu) {
    game.enter(1, {.showStarsHint = true});
    game.allowDialogs();
    // Any dialog would do here. The resources panel stands for the whole menu: it must go while
    // the dialog is open and come back after closing, before the back button is tried.
    game.dialogs().createWindow(shell::ALERT_DIALOG, make<shell::AlertDialogParams>());
    game.waitUntilGone("PanelResources");
    game.dialogs().closeAll();
    game.waitFor("PanelResources");

    repository().onEscapeButtonClicked();
    EXPECT_EQ(repository().getCurrentStateName(), shell::StateIds::MAIN_MENU);
}

}  // namespace

}  // namespace game::test
