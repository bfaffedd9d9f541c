// The map's menu without a server: its tabs, the settings and the episodes.

#include <gmock/gmock.h>

#include "dialogs/map_menu/MapMenuDialog.h"
#include "dialogs/map_menu/OverviewMapItem.h"
#include "flow/tutorial/TutorialView.h"
#include "match3/levels/LocationManager.h"
#include "platform/base/Json.h"
#include "player/billing/BillingApi.h"
#include "services/sound/SoundManager.h"
#include "tests/game/dialogs/sampleEvents.h"
#include "tests/game/map/MapGame.h"
#include "ui/scroll/UIScrollController.h"

namespace game::dialogs {
namespace {

struct MapMenuDialogTest : testing::Test {
    static constexpr const char* MENU = "MAP_MENU_DIALOG";

    void enterMap(int location) {
        game.enter(location);
        game.settle();
        game.player().seconds(3);  // the map offers the next level by itself
        game.allowDialogs();
    }
    void openBy(const std::string& mapButton) {
        game.tap(mapButton);
        game.waitFor(MENU);
        game.player().seconds(0.6);
    }
    /// The tab buttons that look selected.
    std::string activeButtons() const {
        std::string active;
        for (const std::string name : {"ButtonSettings", "ButtonMailMap", "ButtonLeadMap", "ButtonMap"}) {
            active += game.find("MAP_MENU_DIALOG." + name + ".active") ? name : "";
        }
        return active;
    }

    test::MapGame game;
};

TEST_F(MapMenuDialogTest, eachShelfButtonOpensItsTabAndThereAreFourWaysToCloseIt) {
    enterMap(1);
    const struct {
        std::string button;
        const char* title;
        std::function<void()> close;
    } cases[] = {
        {"ButtonSettings", "Settings", [this] { game.tap("MAP_MENU_DIALOG.ButtonSettings"); }},
        {"ButtonMailMap", "Mail", [this] { game.player().click({30, 320}); }},
        {"ButtonLeadMap", "Leaderboard", [this] { game.player().press(engine::Key::Escape); }},
        {"ButtonMap", "Episodes", [this] { game.tap("MAP_MENU_DIALOG.ButtonClose"); }},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.button);
        openBy("MainMenu." + each.button);
        game.player().click({525, 60});  // a tap on the window's title is none beside the window
        EXPECT_TRUE(game.dialogs().isWindowOpened(MENU));
        EXPECT_EQ(game.textAt("MAP_MENU_DIALOG.tfTitle"), each.title);
        EXPECT_EQ(activeButtons(), each.button);
        EXPECT_EQ(game.find(MENU)->y(), 0);
        each.close();
        game.waitUntilGone(MENU, 1);
    }
}

TEST_F(MapMenuDialogTest, staysOpenDuringALesson) {
    game.allowDialogs();
    game.dialogs().createWindow(player::MAP_MENU_DIALOG);
    game.player().seconds(0.6);
    flow::TutorialView::getInstance().setIsTutorial(true);

    game.player().click({30, 320});
    game.tap("ButtonClose");
    EXPECT_TRUE(game.dialogs().isWindowOpened(MENU));
    EXPECT_EQ(activeButtons(), "ButtonSettings");
}

TEST_F(MapMenuDialogTest, theSettingsSwitchTheSoundAndTheLanguage) {
    enterMap(1);
    openBy("MainMenu.ButtonSettings");
    game.tap("Checkbox_music");
    EXPECT_FALSE(context::AppContext::get<services::SoundManager>().musicEnable());

    game.tap("ButtonLanguage");
    EXPECT_EQ(activeButtons(), "");
    EXPECT_TRUE(game.find("Checkbox_music.CheckIcon") && !game.find("Checkbox_sounds.CheckIcon"));
    EXPECT_TRUE(game.find("language_en.CheckIcon") && !game.find("language_ru.CheckIcon"));
    game.tap("language_ru.languageItemButton");
    EXPECT_EQ(activeButtons(), "ButtonSettings");
    game.waitUntil("the texts are Russian", [&] { return game.textAt("MAP_MENU_DIALOG.tfTitle") == "Настройки"; });
    EXPECT_EQ(game.textAt("ButtonLanguage.tfLabel"), "Русский");

    game.tap("ButtonSupport");
    game.waitFor("ConnectDialog");
}

TEST_F(MapMenuDialogTest, theEpisodesShowProgressAndLeadToTheirLocation) {
    game.winLevels(1, 15, 3);
    game.winLevels(16, 47, 1);
    enterMap(4);
    openBy("MainMenu.ButtonMap");
    game.picture("episodes");
    auto& list = dynamic_cast<ui::UIScrollController&>(game.waitFor("ContainerItems"));
    const float centred = 3 * 169 + 84.5F - list.viewPort().height / 2;
    EXPECT_FLOAT_EQ(list.currentPosition().y, centred);
    EXPECT_TRUE(game.find("4.OverviewSelectedBg") && game.find("4.PointMarkerBg") && game.find("4.SmallAvatarPlayer"));
    EXPECT_FALSE(game.find("3.OverviewSelectedBg") || game.find("3.SmallAvatarPlayer") || game.find("5.ButtonPlay"));
    EXPECT_EQ(game.textAt("4.tfStarsCount"), "2/45");
    EXPECT_FALSE(game.find("ButtonTop"));

    // These rows get the views of those that have left.
    list.setPosition({});
    game.player().frames(3);
    game.picture("episodes-top");
    EXPECT_EQ(game.textAt("1.tfStarsCount"), "45/45");
    EXPECT_EQ(game.textAt("2.tfLevel"), "Levels 16 - 30");
    EXPECT_TRUE(game.find("1.MedalGoldBg") && game.find("1.LevelDone"));
    EXPECT_FALSE(game.find("2.MedalGoldBg") || game.find("1.OverviewSelectedBg") || game.find("2.OverviewSelectedBg"));
    game.tap("ButtonTop");
    game.player().seconds(0.4);
    EXPECT_FLOAT_EQ(list.currentPosition().y, centred);

    game.tap("3.ButtonPlay");
    game.waitForMap(3);
    game.waitUntilGone(MENU, 1);
}

TEST_F(MapMenuDialogTest, theEpisodesOpenWhereThePlayerIs) {
    constexpr int REPEATED = 12;
    struct Case {
        const char* what;
        int map;
        const char* row;
    };
    game.winLevels(1, 47);
    test::runEvent("e_forest_trail");
    const std::string repeated = std::to_string(REPEATED + match3::LocationData::BONUS_OFFSET);
    game.updateUser(R"({"locations": [{"location": )" + repeated + R"(, "opened": true}]})");
    for (const Case& row : {Case{"an event's map", 2001, "4.ButtonPlay"},
                            Case{"a repeated bonus episode", std::stoi(repeated), "OverviewSelectedBg"}}) {
        enterMap(row.map);
        game.dialogs().closeAll();
        openBy("MainMenu.ButtonMap");
        game.picture("episodes-from-" + std::to_string(row.map));
        EXPECT_TRUE(game.find(std::string("ContainerItems.") + row.row)) << row.what;
        EXPECT_FALSE(game.find("ButtonTop")) << row.what;
        game.dialogs().closeAll();
    }
}

TEST_F(MapMenuDialogTest, aBonusLocationWhosePaymentArrivesCanBeEnteredFromItsRow) {
    game.winLevels(1, 19, 2);
    enterMap(2);
    openBy("bonusLocButton");
    game.updateUser(R"({"locations": [{"location": 1002, "opened": true}]})");
    player::BillingApi::getInstance().dispatchEvent(events::Event(player::BillingApi::ORDER_CREDITED));
    game.tap("ContainerItems.ButtonPlay");
    game.waitUntilGone(MENU);
    EXPECT_FALSE(game.dialogs().hasWindow(player::NO_STARS_DIALOG.id));
}

TEST_F(MapMenuDialogTest, aLockedBonusLocationCanBeBoughtFromItsRow) {
    game.winLevels(1, 19, 2);
    enterMap(2);
    openBy("bonusLocButton");
    game.picture("episodes-bonus");
    EXPECT_TRUE(game.find("ButtonBonus_selected"));
    EXPECT_THAT(game.textAt("ContainerItems.tfTtitle"), testing::HasSubstr("16 - 30"));

    game.tap("ContainerItems.ButtonPlay");
    game.waitFor("NoStarsTemplate");
    const auto offer = game.paramsOf(player::NO_STARS_DIALOG);
    EXPECT_EQ(offer->starsProgress(), "8/30");
    EXPECT_EQ(offer->bonusLocation, 1002);

    offer->onSuccessCallback(1002);  // without the location, nothing happens
    EXPECT_TRUE(game.dialogs().isWindowOpened(MENU));
    game.updateUser(R"({"locations": [{"location": 1002, "opened": true}]})");
    offer->onSuccessCallback(1002);
    game.waitForMap(1002);
    game.settle();

    game.dialogs().closeAll();
    openBy("MainMenu.ButtonMap");
    game.picture("episodes-bonus-open");
    EXPECT_EQ(game.textAt("ContainerItems.tfTtitle"), "Bonus episode 1");
    EXPECT_THAT(game.textAt("ContainerItems.tfLevelCount"), testing::StartsWith("0/"));
    EXPECT_FALSE(game.find("ContainerItems.tfStarsCount"));
    game.tap("ButtonMain");
    EXPECT_TRUE(game.find("2.OverviewSelectedBg"));
}

TEST_F(MapMenuDialogTest, theRowAfterTheLastEpisodeSaysThatMoreAreComing) {
    game.winLevels(1, 15);
    auto& locations = match3::LocationManager::getInstance();
    locations.parseLocations(
        readJson(R"([{"location": 1, "levelBegin": 1, "levelEnd": 15, "exist": true, "transition": "none"}])")
            ->items());
    game.allowDialogs();
    game.dialogs().createWindow(player::MAP_MENU_DIALOG,
                                make<player::MapMenuDialogParams>(player::MapMenuDialogParams::MAP));
    game.player().seconds(0.6);
    game.picture("episodes-end");
    EXPECT_FALSE(game.find("OverviewSelectedBg") || game.find("ButtonTop")) << "there is no map";

    game.tap("TouchButton");
    game.waitFor("LastLocationTemplate");
    game.waitUntilGone(MENU, 1);
}

TEST_F(MapMenuDialogTest, aPlainRowTellsWhatABonusLocationStillNeeds) {
    const auto location = match3::LocationManager::getInstance().getLocationById(1002);
    const auto pool = make<ui::ScrollElementsPool>();
    const auto lockPool = make<ui::ScrollElementsPool>();
    float y = 0;
    const auto showRow = [&](const std::string& name) {
        const auto row = make<OverviewMapItemContainer>(location, pool, lockPool);
        row->setName(name);
        game.show(row, {200, y += 170});
        row->show();
    };
    showRow("far");
    EXPECT_EQ(game.textAt("far.tfTtitle"), "Reach its episode first");
    EXPECT_FALSE(game.find("far.ButtonPlay"));

    game.winLevels(1, 19, 2);
    showRow("closed");
    EXPECT_EQ(game.textAt("closed.tfStarsCount"), "8/30");
    game.updateUser(R"({"locations": [{"location": 1002, "opened": true}]})");
    showRow("open");
    game.player().frames(3);
    game.picture("episodes-plain");
    EXPECT_THAT(game.textAt("open.tfLevelCount"), testing::StartsWith("0/"));

    game.allowDialogs();
    game.tap("closed.ButtonPlay");
    game.waitFor("NoStarsTemplate");
}

}  // namespace
}  // namespace game::dialogs
