// Players double-click out of habit. What the first click brings up must not take the second one.

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <gtest/gtest.h>

#include <set>

#include "board_view/input/SelectedLayer.h"
#include "farm/field/objects/FactoryBase.h"
#include "farm/field/overlays/DiderBuildingUI.h"
#include "farm/field/panels/MetagameMenu.h"
#include "farm/field/tools/dragTools.h"
#include "farm/model/market/MarketManager.h"
#include "flow/StateManager.h"
#include "match3/board/InputEvents.h"
#include "match3/board/M3GameEvent.h"
#include "player/M3Repository.h"
#include "player/dialogs/mapDialogs.h"
#include "player/user/M3User.h"
#include "screens/level/hud/GameFieldUI.h"
#include "shell/config/ApplicationConfig.h"
#include "tests/game/CommandDiary.h"
#include "tests/game/LevelPlayer.h"
#include "tests/game/dialogs/DialogRow.h"
#include "tests/game/dialogs/SampleLevelState.h"
#include "tests/game/dialogs/preparePlayer.h"
#include "tests/game/farm/WealthyGame.h"
#include "tests/game/map/MapGame.h"
#include "widgets/boosters/BoosterButton.h"

namespace game::test {
namespace {

struct Click {
    const char* name;
    std::function<void()> prepare;  ///< called before each try
    std::function<void()> tap;
};

/// What the player has called for since the last look, and what has come of it.
std::string look(EmptyGame& game, CommandDiary& diary) {
    game.player().seconds(1.5);
    const ui::DialogWindowScenery* const dialog = game.dialogs().currentWindow();
    const auto* const booster = dynamic_cast<widgets::BoosterButton*>(game.find("BoosterSwordButton"));
    return fmt::format(
        "called {}; {} in {}, {}; took {}", diary.take(), dialog ? dialog->name() : "no dialog",
        flow::StateManager::getInstance().currentState()->stateName(),
        shell::ApplicationConfig::getInstance().serverLang(),
        player::M3Repository::getInstance().selectedStartBoosters.size() + (booster && booster->selected() ? 1 : 0));
}

void expectNoMoreThanOneClick(EmptyGame& game, std::initializer_list<Click> clicks) {
    CommandDiary diary;
    for (const Click& click : clicks) {
        std::string afterOne;
        for (const double pause : {0.0, 0.15, 0.35, 0.6}) {
            click.prepare();
            diary.take();
            click.tap();
            if (pause > 0) {
                game.tapAgain(pause);
            }
            const std::string seen = look(game, diary);
            afterOne = pause == 0 ? seen : afterOne;
            EXPECT_EQ(seen, afterOne) << click.name << ", clicked again after " << pause << " s";
            game.dialogs().closeAll();
            game.waitUntilGone("dialogModalBackAlpha");
        }
    }
}

struct HastyFarmer : WealthyGame {
    /// The button over a building.
    display::DisplayObject& bubble(std::string_view tag) {
        const auto* const overlay = dynamic_cast<farm::DiderBuildingUI*>(object(tag)->getUI());
        waitUntil("there is a bubble", [&] { return overlay->getCurrentUI() != nullptr; });
        return *overlay->getCurrentUI();
    }
    using WealthyGame::middleOf;
    static Point middleOf(display::DisplayObject& object) { return object.getBounds(object.stage()).center(); }
    template <class Tool>
    static bool holds() {
        return dynamic_cast<Tool*>(field().getCurrentTool().get()) != nullptr;
    }
    Point placeOfBubble(std::string_view tag) { return middleOf(bubble(tag)); }
    /// Moves the camera until the bubble is where its dialog will have this button.
    void bringBubble(std::string_view tag, std::string_view button) {
        lookAt(tag);
        bubble(tag).dispatchEventWith(display::Event::TRIGGERED);
        player().seconds(0.6);
        const Point place = middleOf(button);
        dialogs().closeAll();
        waitUntilGone("dialogModalBackAlpha");
        pan(placeOfBubble(tag), place);
    }
    /// All orders are there and can be sent.
    void openBoard(const char* order) {
        farm::MarketManager& manager = *farm::MarketManager::instance();
        for (int slot = 0; slot < 4; ++slot) {
            if (manager.marketDo()->isSellPackCancelled(slot)) {
                manager.speedUpCancelledSellPackRefresh(*manager.marketDo()->getSellLots(slot));
            }
            for (const farm::MarketResourceConfigDO& wanted : manager.marketDo()->getSellLots(slot)->resources) {
                give(wanted.name, wanted.count);
            }
        }
        openBy("board", farm::MARKET_SELL_DIALOG.id);
        tap(order);
    }
    void openBy(std::string_view tag, std::string_view dialog) {
        tapObject(tag);
        waitUntilOpen(dialog);
    }
};

TEST(DoubleClick, doesNoMoreOnTheFarmThanOneClick) {
    HastyFarmer game;
    const auto by = [&](const char* tag, std::string_view dialog) { return [=, &game] { game.openBy(tag, dialog); }; };
    const auto tap = [&](const char* path) { return [=, &game] { game.tap(path); }; };
    const auto tapBubble = [&](const char* tag) { return [=, &game] { game.tapAt(game.placeOfBubble(tag)); }; };
    expectNoMoreThanOneClick(
        game, {{"the market", [&] { game.lookAt("market"); }, [&] { game.tapObject("market"); }},
               {"another place in a factory", by("windmill", farm::FACTORY_DIALOG.id), tap("newSlot")},
               {"new goods in the market", by("market", farm::MARKET_DIALOG.id), tap("BlockUpdate.ButtonSpeedUp")},
               {"another offer", by("market", farm::MARKET_DIALOG.id), tap("newSlot.ButtonBuy")},
               {"delete the first order", [&] { game.openBoard("order0"); }, tap("ButtonDelete")},
               {"delete another order", [&] { game.openBoard("order2"); }, tap("ButtonDelete")},
               {"a new order",
                [&] {
                    game.openBoard("order1");
                    game.tap("ButtonDelete");
                    game.tap("order1");
                },
                tap("BlockOrderCancel.ButtonBuy")},
               {"send an order", [&] { game.openBoard("order1"); }, tap("ButtonSend")},
               {"upgrade", [&] { game.bringBubble("barn", "ButtonBuild"); }, tapBubble("barn")},
               {"speed up a crop",
                [&] {
                    game.object<farm::FactoryBase>("crop1")->tryStartContract(
                        *game.config().listContractsData.getByName("carrot"), true);
                    game.tapObject("crop1");
                    game.bringBubble("crop1", "PopupCanvas.ButtonBuy");
                },
                tapBubble("crop1")},
               {"speed up the well",
                [&] {
                    if (const auto well = game.object<farm::FactoryBase>("well"); well->isContractFinished(0)) {
                        well->finishContract(0);
                        game.player().seconds(3);
                    }
                    game.openBy("well", farm::WELL_DIALOG.id);
                },
                tap("Boost.ButtonBuyBooster")},
               {"chests",
                [&] {
                    game.resize(540, 960);
                    game.openMainDialog("collections");
                },
                tap("BlockLootboxNew.ButtonGet")}});
}

TEST(DoubleClick, opensTheMarketAndBuysNothingThereWhenItIsFourfold) {
    HastyFarmer game;
    game.openBy("market", farm::MARKET_DIALOG.id);
    const Point place = game.middleOf("newSlot.ButtonBuy");
    game.dialogs().closeAll();
    game.waitUntilGone("dialogModalBackAlpha");
    game.pan(HastyFarmer::onStage("market"), place);
    const auto before = WealthyGame::possessions();
    game.tapAt(place);
    for (const double seconds : {0.3, 0.6, 0.9}) {
        game.tapAgain(seconds);
    }
    game.player().seconds(1);
    EXPECT_TRUE(game.dialogs().isWindowOpened(farm::MARKET_DIALOG.id));
    EXPECT_EQ(WealthyGame::possessions(), before);
}

TEST(DoubleClick, leavesTheSickleInTheHandButNoSeeds) {
    HastyFarmer game;
    game.tapObject("crop1");
    game.player().seconds(1);
    const Point seeds = game.middleOf(*farm::MetagameMenu::instance()->getFieldPanel().getContractTile("wheat"));
    for (const double pause : {0.15, 0.35, 0.6}) {
        HastyFarmer::field().setSelected(nullptr);
        game.pan(HastyFarmer::onStage("crop1"), seeds);
        game.tapAt(seeds);
        game.tapAgain(pause);
        EXPECT_FALSE(HastyFarmer::holds<farm::DragTool>()) << pause;
    }
    const auto bed = HastyFarmer::object<farm::FactoryBase>("crop1");
    for (const double pause : {0.15, 0.35, 0.6}) {
        bed->tryStartContract(*game.config().listContractsData.getByName("wheat"), true);
        game.waitUntil("the wheat is ripe", [&] { return bed->isContractFinished(0); }, 40);
        HastyFarmer::field().setSelected(nullptr);
        game.tapObject("crop1");
        game.tap("SickleIcon");
        game.tapAgain(pause);
        EXPECT_TRUE(HastyFarmer::holds<farm::HarvestTool>()) << pause;
        game.drag(HastyFarmer::onStage("crop1"), HastyFarmer::onStage("crop1") + Point{0, 5});
        game.waitUntil("the wheat is harvested", [&] { return !bed->isContract(); });
    }
}

TEST(DoubleClick, opensATooltipWhoseButtonsTakeQuickTaps) {
    HastyFarmer game;
    game.openBy("barn", farm::STORAGE_DIALOG.id);
    game.tap("ContainerItems.wheat");
    game.tapAgain();
    const int count = std::stoi(game.textAt("StorageTooltip.tfCount"));
    game.tap("ButtonPlus");
    for (const double seconds : {0.15, 0.3, 0.45}) {
        game.tapAgain(seconds);
    }
    EXPECT_EQ(game.textAt("StorageTooltip.tfCount"), std::to_string(count + 4));
}

TEST(DoubleClick, doesNoMoreOnTheMapThanOneClick) {
    MapGame game;
    game.enter(1, {.showStarsHint = true});
    game.allowDialogs();
    const auto tap = [&](const char* path) { return [=, &game] { game.tap(path); }; };
    const auto nothing = [] {};
    const auto openSettings = [&] {
        game.tap("MainMenu.ButtonSettings");
        game.player().seconds(0.6);
    };
    expectNoMoreThanOneClick(game, {{"Settings", nothing, tap("MainMenu.ButtonSettings")},
                                    {"Mail", nothing, tap("MainMenu.ButtonMailMap")},
                                    {"Ranking", nothing, tap("MainMenu.ButtonLeadMap")},
                                    {"Map", nothing, tap("MainMenu.ButtonMap")},
                                    {"another tab", openSettings, tap("MAP_MENU_DIALOG.ButtonMap")},
                                    {"Language", openSettings, tap("ButtonLanguage")}});
    for (const char* const button : {"MainMenu.ButtonSettings", "ButtonLanguage"}) {
        game.tap(button);
        for (const double seconds : {0.25, 0.5, 0.75}) {
            game.tapAgain(seconds);
        }
        game.player().seconds(1);
        EXPECT_TRUE(game.dialogs().isWindowOpened(player::MAP_MENU_DIALOG.id)) << button;
        EXPECT_EQ(shell::ApplicationConfig::getInstance().serverLang(), "en") << button;
    }
}

TEST(DoubleClick, takesABoosterAndKeepsIt) {
    EmptyGame game;
    player::M3User::instance().boosters().parse(Value::map({{"paw", 3}, {"makeSuper", 3}}));
    LevelPlayer(game).open(1);
    LevelPlayer::state()->getUI()->boostersPanel().setLockedBoosters({});
    player::M3Repository::getInstance().setBoostersAvailability({});
    const auto openStartDialog = [&] {
        player::M3Repository::getInstance().selectedStartBoosters.clear();
        game.dialogs().createWindow(player::GAME_START_DIALOGS.normal, SampleLevelState::get()->startParams());
        game.waitFor("LevelBoosterButton_1");
        game.player().seconds(0.6);
    };
    const auto letGo = [&] {
        if (dynamic_cast<widgets::BoosterButton&>(game.waitFor("BoosterSwordButton")).selected()) {
            game.tap("BoosterSwordButton");
        }
    };
    expectNoMoreThanOneClick(game,
                             {{"beside the board", letGo, [&] { game.tap("BoosterSwordButton"); }},
                              {"in the start dialog", openStartDialog, [&] { game.tap("LevelBoosterButton_1"); }}});
}

TEST(DoubleClick, touchesNoStoneUnderAClosedDialog) {
    EmptyGame game;
    player::M3User::instance().boosters().parse(Value::map({{"paw", 3}, {"move", 3}}));
    LevelPlayer level(game);
    const auto isStoneSelected = [] { return LevelPlayer::get<board_view::SelectedLayer>().getChildAt(0)->visible(); };
    for (const double pause : {0.35, 0.6}) {
        level.request(12);
        game.waitUntil("the goals are shown", [&] { return game.dialogs().isWindowOpened(player::GOAL_DIALOG.id); });
        game.player().seconds(1);
        game.tapAt({475, 300});
        game.tapAgain(pause);
        EXPECT_FALSE(isStoneSelected()) << pause << " s";
    }
    ASSERT_TRUE(level.waitForBoard());
    LevelPlayer::state()->getUI()->boostersPanel().setLockedBoosters({});
    player::M3Repository::getInstance().setBoostersAvailability({});
    Point place;
    const auto closeDialogByDoubleClick = [&](double pause) {
        player::M3Repository::getInstance().dispatchEvent(events::Event(match3::M3GameEvent::CLOSE_LEVEL_CLICK));
        display::DisplayObject& button = game.waitFor("PopupCanvas.ButtonContinue");
        game.player().seconds(0.5);
        place = button.getBounds(button.stage()).center();
        game.tap("PopupCanvas.ButtonContinue");
        game.tapAgain(pause);
        game.player().seconds(0.2);
    };
    for (const double pause : {0.35, 0.5}) {
        closeDialogByDoubleClick(pause);
        EXPECT_FALSE(isStoneSelected()) << pause << " s";
    }
    int drags = 0;
    const Hold counting = LevelPlayer::get<events::EventDispatcher>().listen(
        match3::DragEvent::DRAG, events::Listener::closure(&game.dialogs(), [&](events::Event&) { ++drags; }));
    closeDialogByDoubleClick(0.35);
    game.drag(place, place + Point{60, 0});
    EXPECT_EQ(drags, 1) << "a drag is meant for its stone";
    ASSERT_TRUE(level.waitForBoard());
    for (const std::string booster : {"BoosterSwordButton", "BoosterGhostButton"}) {
        game.tap(booster);
        if (booster == "BoosterGhostButton") {
            level.tapCell({0, 0});  // the first of two stones
        }
        for (const double pause : {0.35, 0.5}) {
            closeDialogByDoubleClick(pause);
            EXPECT_TRUE(dynamic_cast<widgets::BoosterButton&>(game.waitFor(booster)).selected()) << pause << " s";
        }
        game.tap(booster);
    }
}

/// A share of all dialogs. They have one game, because its start takes longer than a dialog.
class DoubleClickInDialogs : public testing::TestWithParam<size_t> {
protected:
    static constexpr size_t SHARES = 8;

    void open(const DialogRow& row) {
        engine::Engine::current().device().browser = [this](const std::string& url) {
            return openedPages.push_back(url), true;
        };
        for (const std::string name : {"communityUrl", "gameUrl", "metaSyncFaqUrl", "privacyUrl", "termsUrl"}) {
            shell::ApplicationConfig::getInstance().updateParameterValue(name, "https://farm.example/" + name);
        }
        if (row.prepare) {
            row.prepare(game);
        }
        game.dialogs().createWindowById(row.sample.id, row.sample.params(), {});
        game.waitUntil(row.name(), [&] {
            const ui::DialogWindowScenery* const dialog = game.dialogs().getWindow(row.sample.id);
            return dialog && dialog->opened();
        });
        game.player().seconds(row.secondsToSettle);
    }

    /// The middles of all buttons below the object that a touch reaches now.
    static std::vector<Point> findButtons(display::DisplayObject& object) {
        std::vector<Point> buttons;
        auto* const container = dynamic_cast<display::DisplayObjectContainer*>(&object);
        if (!container || !container->visible()) {
            return buttons;
        }
        const Point middle = container->getBounds(container->stage()).center();
        if (container->touchGroup && container->stage()->hitTest(middle, true) == container) {
            buttons.push_back(middle);
        }
        for (int i = 0; i < container->numChildren(); ++i) {
            std::ranges::copy(findButtons(*container->getChildAt(i)), std::back_inserter(buttons));
        }
        return buttons;
    }

    void closeAll() {
        game.dialogs().closeAll();
        game.player().seconds(0.4);
        const std::string_view state = flow::StateManager::getInstance().currentState()->stateName();
        if (!game.dialogs().checkDialogsEmpty() || game.dialogs().isWaitViewVisible() || state != EmptyApp::STATE) {
            game.restart();
        }
    }

    EmptyGame game;
    CommandDiary diary;
    std::vector<std::string> openedPages;
};

TEST_P(DoubleClickInDialogs, callsForNothingTwice) {
    const auto mayBeRepeated = [](const std::string& command) {
        return command == "user.setPushNotifSettings" ||  // a check box
               command.starts_with("market.");            // refused, because the sample market isn't saved
    };
    giveItems(game, {"coins", "farmMoney", "farmStars", "rune"}, 90'000);
    for (size_t i = GetParam(); i < DialogRows::all().size(); i += SHARES) {
        const DialogRow& row = DialogRows::all()[i];
        if (row.closesByItself) {
            continue;
        }
        open(row);
        for (std::vector<Point> buttons = findButtons(*game.dialogs().getWindow(row.sample.id)); !buttons.empty();
             buttons.pop_back()) {
            if (!game.dialogs().isWindowOpened(row.sample.id)) {
                open(row);
            }
            diary.take();
            game.tapAt(buttons.back());
            game.tapAgain(0.35);
            game.player().seconds(0.2);
            std::vector<std::string> commands = diary.take();
            std::erase_if(commands, mayBeRepeated);
            std::ranges::copy(std::exchange(openedPages, {}), std::back_inserter(commands));
            EXPECT_EQ(std::set(commands.begin(), commands.end()).size(), commands.size())
                << fmt::format("{} at {}, {}: {}", row.name(), buttons.back().x, buttons.back().y, commands);
            closeAll();
        }
    }
    game.log.takeErrors();  // "Play" has asked for a level that the sample dialogs don't have
}

INSTANTIATE_TEST_SUITE_P(, DoubleClickInDialogs, testing::Range<size_t>(0, 8));

}  // namespace
}  // namespace game::test
