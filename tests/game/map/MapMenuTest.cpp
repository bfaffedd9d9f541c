/*
 * Checks the menu that lies over the map: the panels for lives and coins, the buttons, sales and
 * videos, and also the pull to a neighbouring location and the arrows that point at buttons. A
 * test sets up the player by winning levels or by JSON that is applied like a reply, enters a
 * location and compares what is found on the screen by name. Dialogs stay refused here, so a tap
 * is judged by the request it causes. Tests of sales run with a server and an opened store, most
 * others without.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "flow/ArrowController.h"
#include "platform/base/Numbers.h"
#include "player/M3Repository.h"
#include "player/UIEvent.h"
#include "player/ads/StandInAdsSdk.h"
#include "player/ads/VideoAdManager.h"
#include "player/billing/BillingAction.h"
#include "player/dialogs/mapDialogs.h"
#include "player/tasks/TasksManager.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "screens/map/menu/MapMenu.h"
#include "services/device/InternetExtension.h"
#include "tests/game/map/MapGame.h"
#include "tests/game/online/StandInProcess.h"
#include "tests/ui/inspectScreen.h"

namespace game::test {

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class MapMenuTest : public testing::Test {
protected:
    explicit MapMenuTest(const std::string& server = {}) : game(server) {}

    /// The star hint keeps the map from opening dialogs by itself.
    void enterQuietly(int location) { game.enter(location, {.showStarsHint = true}); }

    // Gives a moment relative to the server's clock, in milliseconds as the user data holds it. A
    // negative number lies in the past.
    static int64_t inSeconds(double seconds) {
        return static_cast<int64_t>(player::TimeUtil::instance().serverTimeMs() + seconds * 1000);
    }

    // Sets the lives as the server would send them. The second number tells how long ago a life
    // was last restored, from which the menu works out how many have come back since. An unlimited
    // time of 0 means that there is none.
    void setLives(int lives, double restoredSecondsAgo, double unlimitedSeconds = 0) {
        game.updateUser(fmt::format(
            R"({{"lives": {{"lives": {}, "maxLives": 5, "livesRestored": {}, "unlimitedLifeExpirationTime": {}}}}})",
            lives, inSeconds(-restoredSecondsAgo), unlimitedSeconds > 0 ? inSeconds(unlimitedSeconds) : 0));
    }

    // The end is an absolute moment, as inSeconds() gives it, or 0 for a sale without end.
    void startSale(std::string_view type, int64_t expires) {
        game.updateUser(fmt::format(
            R"({{"billingAction": {{"actionId": 1, "itemId": "c_coins_1", "actionType": "{}", "expires": {}}}}})", type,
            expires));
    }

    /// Scrolls to an end of the location, and holds the map pulled past it.
    void pull(bool pastTheTop, double seconds) {
        // The scroll target lies at or beyond the end of the location, so that the drag that
        // follows pulls the map past it.
        game.map().camera().scrollMap({0, pastTheTop ? 0.0F : 5000.0F}, false);
        game.player().press({640, 360});
        for (int step = 1; step <= 10; ++step) {
            // Ten steps of 25 move the finger by 250, from 360 to 610 at the top or to 110 at the
            // bottom. It then stays there, and the time that it is held decides whether the map is
            // left.
            game.player().moveMouse({640, 360.0F + static_cast<float>(step) * (pastTheTop ? 25.0F : -25.0F)});
        }
        game.player().seconds(seconds);
        game.picture(fmt::format("map-pull-{}", seconds));
        game.player().release();
        game.player().seconds(0.5);
    }

    MapGame game;
};

/// Sales are shown only to players who can buy something.
class MapMenuWithSales : StandInProcess, public MapMenuTest {
protected:
    // The server is the first base class, so it is already running when its address is passed on.
    MapMenuWithSales() : MapMenuTest(url()) {}
};

TEST_F(MapMenuWithSales, withAllItsButtonsItFitsEveryShapeOfWindowInBothLanguages) {
    game.openStore();
    game.winLevels(1, 20, 2);
    startSale("Universal", inSeconds(90'000));
    game.updateUser(fmt::format(R"({{"chests": {{"actionId": 1, "actionType": "RegularChest", "expires": {},
                                    "items": [{{"level": 24, "stage": 1, "itemId": "b_paw_1"}}]}}}})",
                                inSeconds(5000)));
    setLives(3, 100);
    game.enter(2);
    for (const char* const language : {"en", "ru"}) {
        ui::switchLanguage(game.player(), language);
        // Two languages and four sizes give eight layouts, wide and tall ones among them.
        for (const auto& [width, height] : {std::pair(1280, 720), {1024, 768}, {768, 1024}, {360, 640}}) {
            game.resize(width, height);
            game.player().seconds(0.5);
            game.picture(fmt::format("map-{}x{}-{}", width, height, language));
            EXPECT_THAT(ui::inspectScreen(game.map().menu()), IsEmpty()) << width << language;
            // Shows that the layout was checked with these buttons in place. An empty report would
            // mean little if they were missing.
            for (const char* const button : {"SaleButton", "EventButton", "ButtonMetagame", "bonusLocButton"}) {
                EXPECT_NE(game.find(button), nullptr) << button;
            }
            EXPECT_EQ(game.find("LocationLoad_next"), nullptr);
            EXPECT_EQ(game.find("ButtonBack"), nullptr);
        }
    }
}

TEST_F(MapMenuWithSales, theEndOfUnlimitedLivesIsAnnouncedOnce) {
    constexpr const char* ANNOUNCEMENT = "UnlimitedLifeExpiredDialog";
    // Each question takes the recorded requests away, so the last one in this test sees only what
    // came after the second entry.
    const auto isAnnounced = [&] { return std::ranges::count(game.takeRequests(), ANNOUNCEMENT) > 0; };
    game.openStore();
    game.winLevels(1, 2);
    player::M3User::instance().showStoryline = false;
    game.enter(1);
    game.settle();
    // The unlimited time ends 1.5 s later, while the map is open.
    setLives(5, 0, 1.5);
    game.waitUntil("the player is told", isAnnounced);
    // Playing a level and coming back is the moment at which the announcement could be repeated.
    game.play(3, 1);
    game.enter(1);
    game.settle();
    EXPECT_FALSE(isAnnounced());
}

TEST_F(MapMenuWithSales, eachButtonOpensItsDialog) {
    game.openStore();
    game.winLevels(1, 16);
    startSale("FirstPayment", 0);
    enterQuietly(2);
    const std::pair<const char*, const char*> tabs[] = {{"ButtonSettings", "SETTINGS"},
                                                        {"ButtonMailMap", "MAIL"},
                                                        {"ButtonLeadMap", "RATING"},
                                                        {"ButtonMap", "MAP"},
                                                        {"bonusLocButton", "MAP"}};
    for (const auto& [button, tab] : tabs) {
        game.tap(button);
        EXPECT_THAT(game.takeRequests(), ElementsAre("MAP_MENU_DIALOG")) << button;
        EXPECT_EQ(game.paramsOf(player::MAP_MENU_DIALOG)->tab, tab);
    }
    // The bonus button comes last in the table, so these are its parameters. It opens the same tab
    // as ButtonMap, but says more about what to show there.
    EXPECT_NE(game.paramsOf(player::MAP_MENU_DIALOG)->tabParams, nullptr);

    const std::pair<const char*, std::string_view> dialogs[] = {
        {"PanelAddLifes", "ShopLifeTemplate"},
        {"PanelAddCoins", "ShopCoinTemplate"},
        {"ButtonEvents", "EventsMain"},
        {"ButtonBarrel", "PiggyBankBuy"},
        {"SaleButton", player::User::instance().billingAction()->windowName()}};
    for (const auto& [button, dialog] : dialogs) {
        game.tap(button);
        // Expects exactly one request, so a button that opened a second dialog as well would fail.
        EXPECT_THAT(game.takeRequests(), ElementsAre(dialog)) << button;
    }
    // Without a connection the button for the piggy bank goes away by itself within 2 s.
    services::InternetExtension::getInstance()->manualAvaliable = false;
    game.waitUntilGone("ButtonBarrel", 2);
}

TEST_F(MapMenuTest, livesCountDownAndFollowTheUserUnlessFrozen) {
    // One life comes back every 1800 s, on which the numbers below rest.
    game.config().restoreDelaySec = 1800;
    enterQuietly(1);
    EXPECT_EQ(game.textAt("tfFull"), "Full");

    {
        // While this hold lasts the panels keep the old values, 5 lives and 500 coins, and a tap
        // on them requests nothing. When it ends they catch up with the user.
        const Hold frozen = player::M3Repository::getInstance().freezePanels();
        setLives(3, 2000);
        game.updateUser(R"({"currency": {"coins": 1234}})");
        game.tap("PanelAddLifes");
        EXPECT_THAT(game.takeRequests(), IsEmpty());
        EXPECT_EQ(game.textAt("tfLifesCount"), "5");
        EXPECT_EQ(game.textAt("tfCoinsCount"), "500");
        // Sets the time anew, since some has passed during the tap and the countdown is compared
        // to the second.
        setLives(3, 2000);
    }
    // Of the 2000 s, 1800 have brought back one life, so 3 become 4. The other 200 count towards
    // the next: 1800 - 200 = 1600 s, which is 26:40.
    EXPECT_EQ(game.textAt("tfLifesCount"), "4");
    EXPECT_EQ(game.textAt("tfFull"), "26:40");
    EXPECT_EQ(game.textAt("tfCoinsCount"), "1234");
    game.player().seconds(3);
    // 3 s later 1597 s are left, or 26:37. The second before is accepted too, as the text changes
    // only once a second.
    EXPECT_THAT(game.textAt("tfFull"), testing::AnyOf("26:38", "26:37"));

    // 2 s are missing until the next life, so after 3.5 s the fifth is there and the countdown
    // gives way to "Full".
    setLives(4, 1798);
    game.player().seconds(3.5);
    EXPECT_EQ(game.textAt("tfLifesCount"), "5");
    EXPECT_EQ(game.textAt("tfFull"), "Full");

    // 7200 s are two hours. While lives are unlimited, the time takes the place of their number.
    setLives(5, 0, 7200);
    EXPECT_EQ(game.textAt("tfFull"), "02:00:00");
    EXPECT_EQ(game.find("tfLifesCount"), nullptr);
    game.picture("map-unlimited-lives");
    setLives(5, 0, 2);
    game.waitUntilGone("InfinityIcon", 3.5);
    EXPECT_EQ(game.textAt("tfLifesCount"), "5");
    EXPECT_EQ(game.textAt("tfFull"), "Full");
}

TEST_F(MapMenuWithSales, aSaleIsShownUntilItEndsAndWithoutEndOnlyForAFirstPayment) {
    game.openStore();
    enterQuietly(1);
    EXPECT_EQ(game.find("SaleButton"), nullptr);
    // The timer drops the fraction, so 3.5 s are shown as 3, and 100.5 s further below as 1:40.
    startSale("Universal", inSeconds(3.5));
    EXPECT_EQ(game.textAt("SaleButton.tfTimer"), "00:00:03");
    game.waitUntilGone("SaleButton", 4);

    // With an end of 0 this type isn't shown at all, while a first payment appears without a
    // timer.
    startSale("Universal", 0);
    EXPECT_EQ(game.find("SaleButton"), nullptr);
    startSale("FirstPayment", 0);
    EXPECT_NE(game.find("SaleButton.InfiniteSaleBg"), nullptr);
    EXPECT_EQ(game.find("SaleButton.tfTimer"), nullptr);
    startSale("Universal", inSeconds(100.5));
    EXPECT_EQ(game.textAt("SaleButton.tfTimer"), "00:01:40");

    // The type is a folder's name, and must not lead to the pictures of another folder.
    const auto iconWidth = [&] {
        // Leaves time for the picture to follow the new sale. A width above 50 tells that it has
        // been loaded.
        game.player().seconds(0.5);
        return game.waitFor("ContainerSaleIconUp").width();
    };
    game.waitUntil("the picture is loaded", [&] { return iconWidth() > 50; });
    startSale("../Actions/Universal", inSeconds(100));
    // No picture takes the place of the former one, and the log tells that the path was refused.
    EXPECT_LT(iconWidth(), 50);
    EXPECT_THAT(game.log.lines, testing::Contains(testing::HasSubstr("refused the path")));
}

TEST_F(MapMenuTest, aLongPullLeadsToAnOpenNeighbour) {
    // The first 15 levels open location 2, but not location 3.
    game.winLevels(1, 15);
    enterQuietly(1);
    // The address of the state tells whether the map was replaced. Showing the same location again
    // in a new state would count as a change too.
    const screens::MapState* const first = &game.map();
    pull(false, 2);  // there is no location 0
    // One second is too short for the change and 1.5 s are enough, so the limit lies between them.
    pull(true, 1);
    EXPECT_EQ(&game.map(), first);
    EXPECT_EQ(game.find("LocationLoad_next"), nullptr);

    pull(true, 1.5);
    const screens::MapState* const second = &game.waitForMap(2);
    game.takeRequests();
    // Held for longer than the pull that led here, so that its length can't be the reason for
    // staying.
    pull(true, 2);  // location 3 isn't open
    game.player().seconds(4);
    EXPECT_EQ(&game.map(), second);
    EXPECT_THAT(game.takeRequests(), IsEmpty());  // the pull has cancelled the start dialog

    pull(false, 1.5);
    game.waitForMap(1);
}

TEST_F(MapMenuTest, theFarmButtonCountsStarsAndItsArrowIsRegistered) {
    game.winLevels(1, 16, 3);
    player::User::instance().tasks().checkStart();  // starts the farm's first task
    enterQuietly(2);
    widgets::UIMetagameButton& button = *game.map().menu().getMetaButton();
    const std::string before = game.textAt("tfStars");
    // Takes the 3 flying stars off the count, so that they can be added when they arrive. The end
    // of the animation brings back the full number.
    button.onStartStarAnimation(3);
    EXPECT_EQ(std::stoi(game.textAt("tfStars")), std::stoi(before) - 3);
    button.onEndStarAnimation();
    EXPECT_EQ(game.textAt("tfStars"), before);

    EXPECT_NE(game.find("animation_BigRedArrow"), nullptr) << before;
    EXPECT_TRUE(flow::ArrowController::instance().arrowShowed());
    // Leaving the map has to withdraw the arrow as well, or the controller would go on reporting
    // one that is no longer on the screen.
    game.leave();
    EXPECT_FALSE(flow::ArrowController::instance().arrowShowed());
}

TEST(ArrowController, announcesOnlyTheFirstArrowAndTheLast) {
    EmptyGame game;
    const auto one = make<Object>();
    const auto other = make<Object>();
    std::vector<std::string> heard;
    for (const char* const type : {player::UIEvent::ARROW_SHOWED, player::UIEvent::ARROW_HIDED}) {
        player::M3Repository::getInstance().eventDispatcher().addEventListener(
            type, events::Listener::closure(one.get(), [&](events::Event& event) { heard.push_back(event.type()); }));
    }
    flow::ArrowController& arrows = flow::ArrowController::instance();
    Hold first = arrows.addShow(one.get());
    // The second arrow causes no event, nor does the release of the first, because one arrow is
    // there the whole time.
    Hold second = arrows.addShow(other.get());
    first.release();
    EXPECT_THAT(heard, ElementsAre("arrowShowed"));
    // Removes the arrow that is left, which is announced once. The hold that is released
    // afterwards has nothing more to hide and must not cause a second event.
    arrows.removeAllArrows();
    second.release();
    EXPECT_THAT(heard, ElementsAre("arrowShowed", "arrowHided"));
}

TEST(OnlineMapMenu, theCoinsOfAVideoFlyFromItsButtonWhichLeavesAfterTheLastVideo) {
    const StandInProcess server;
    MapGame game(server.url());
    game.waitUntil("a video is ready", [] { return player::VideoAdManager::getInstance().isAvaliable(); });
    game.config().videoCoinsOfferConfig.level = 0;
    // The offer ends after two watched videos. With the count at 0 the button is there, and the
    // update to 2 at the end removes it.
    game.config().videoCoinsOfferConfig.blockAdsNumber = 2;
    game.updateUser(R"({"adOffer": {"AdsVideoBlockOffer": {"viewedCount": 0}}})");
    game.enter(1, {.showStarsHint = true});
    game.picture("map-video");
    // Both numbers are read before the tap, as the video changes the balance.
    const int before = player::User::instance().currency().coins;
    const int reward = parseInt(game.textAt("ButtonVideoAdv.tfCount"));
    dynamic_cast<player::StandInAdsSdk&>(context::AppContext::get<player::IAdsSdk>()).script.next("show", {});
    game.tap("ButtonVideoAdv");
    game.waitFor("RewardEffectsLayer");
    // The layer is there while the coins fly. Once it is gone, the panel has to show the same sum
    // as the user has.
    game.waitUntilGone("RewardEffectsLayer");
    EXPECT_GT(reward, 0);
    EXPECT_EQ(player::User::instance().currency().coins, before + reward);
    EXPECT_EQ(game.textAt("tfCoinsCount"), std::to_string(before + reward));
    EXPECT_TRUE(game.find("ButtonVideoAdv"));
    game.updateUser(R"({"adOffer": {"AdsVideoBlockOffer": {"viewedCount": 2}}})");
    EXPECT_FALSE(game.find("ButtonVideoAdv"));
}

}  // namespace

}  // namespace game::test
