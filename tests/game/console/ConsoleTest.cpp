#include <fmt/format.h>
#include <gmock/gmock.h>

#include <set>
#include <sstream>

#include "board_view/graphics/ArmaturePool.h"
#include "board_view/graphics/StoneAssets.h"
#include "devtools/ConsoleManager.h"
#include "devtools/ConsoleWindow.h"
#include "display/tree/Scenery.h"
#include "display/tree/Stage.h"
#include "match3/board/GameField.h"
#include "match3/generation/stoneSelectors.h"
#include "platform/engine/Input.h"
#include "platform/util/Console.h"
#include "player/M3Repository.h"
#include "player/dialogs/settingsDialogs.h"
#include "player/user/M3User.h"
#include "screens/level/LevelState.h"
#include "shell/config/ApplicationConfig.h"
#include "tests/game/EmptyGame.h"
#include "tests/game/LevelPlayer.h"

namespace game::devtools {
namespace {

using shell::StateIds;
using testing::HasSubstr;

Ref<Object> makeAdminApp() {
    shell::ApplicationConfig& config = shell::ApplicationConfig::getInstance();
    Value parameters = config.config().clone();
    parameters.set("admin", 1);
    config.init(parameters);
    return make<test::EmptyApp>();
}

/// The console's lines since the last call of AdminGame::run().
std::string printed() {
    std::string text;
    for (const Console::Line& line : Console::instance().lines()) {
        text = line.channel == "test" ? "" : text + line.text + "\n";
    }
    return text;
}

struct AdminGame : test::RunningGame {
    AdminGame() : RunningGame(&makeAdminApp) {
        waitForState(test::EmptyApp::STATE);
        player().seconds(1);
    }

    ~AdminGame() { EXPECT_EQ(takeErrors(), ""); }

    /// The logged errors, without those about missing sounds, which only an administrator's game reports.
    std::string takeErrors() {
        std::string errors;
        std::istringstream lines(log.takeErrors());
        for (std::string line; std::getline(lines, line);) {
            errors += line.starts_with("[SoundManager]Sound not found") ? "" : line + "\n";
        }
        return errors;
    }

    void waitForState(std::string_view id) {
        waitUntil(id, [id] {
            const auto* const states = context::AppContext::find<flow::StateManager>();
            return states && states->isStateStarted() && states->currentState()->stateName() == id;
        });
    }

    /// Waits for a state, or for a dialog, closing those that come before it.
    void waitForScreen(std::string_view id) {
        if (flow::StateManager::getInstance().hasState(id)) {
            waitForState(id);
            player().seconds(id == StateIds::MAP ? 6 : 0);  // the map holds dialogs back while it shows a win
            return;
        }
        waitUntil(id, [id] {
            if (topDialog() != id) {
                closeTopDialog();
            }
            return topDialog() == id;
        });
        player().seconds(0.2);
    }

    static std::string topDialog() {
        const auto* const top = ui::DialogManager::getInstance().currentWindow();
        return top ? top->name() : "";
    }

    static void closeTopDialog() {
        if (const std::string top = topDialog(); !top.empty()) {
            ui::DialogManager::getInstance().closeWindow(top);
        }
    }

    /// Also closes a system dialog, which the command leaves open.
    void closeDialogs() {
        closeTopDialog();
        run("closeAllDialogs");
    }

    /// Returns what the command has printed within a few frames.
    std::string run(std::string_view line) {
        Console::instance().write({Console::Level::Log, "test", std::string(line)});
        Console::instance().run(line);
        player().frames(4);
        return printed();
    }
};

TEST(Console, belongsToAdministratorsAndInTestEnvironmentsShowsOthersTheLog) {
    for (const bool isTestEnvironment : {false, true}) {
        test::RunningGame game([isTestEnvironment] {
            Console::instance().opensByGesture |= isTestEnvironment;
            return make<test::EmptyApp>();
        });
        game.waitUntil("the game has started", [] {
            const auto* const repository = shell::Repository::getInstance();
            return repository && repository->gameStarted;
        });
        game.player().press({300, 300});
        game.player().seconds(ConsoleWindow::LONG_PRESS_SECONDS + 1);
        EXPECT_EQ(game.find("Console") != nullptr, isTestEnvironment);
        Console::instance().run("metacheat");
        EXPECT_THAT(Console::instance().lines().back().text, HasSubstr("Command doesn't exists: metacheat"));
        EXPECT_FALSE(flow::StateManager::getInstance().hasState(StateIds::PERFORMANCE_TEST));
    }
}

TEST(Console, opensRunsTypedLinesAndCloses) {
    AdminGame game;
    const auto enter = [&game](std::string_view line) {
        game.player().type(line);
        game.player().press(engine::Key::Return);
        game.player().frames(2);
    };
    game.player().press({300, 300});
    game.player().seconds(ConsoleWindow::LONG_PRESS_SECONDS + 0.1);
    game.player().release();
    game.waitFor("Console");
    for (const char* line : {"MYAB", "date", "setSpeed fast"}) {
        enter(line);
    }
    EXPECT_THAT(printed(), HasSubstr("0 group"));
    EXPECT_THAT(printed(), HasSubstr("Usage: setSpeed <#speed>"));
    EXPECT_EQ(display::Scenery::current->globalTimeScale, 1);
    EXPECT_TRUE(display::Stage::globalStage->touchesCovered);
    game.player().type("levelTo 8");
    game.player().frames(2);
    game.picture("console");

    game.player().press(engine::Key::Escape);
    game.waitUntilGone("Console");
    game.player().press(engine::Key::Tab);
    game.waitFor("Console");
    enter("q");
    game.waitUntilGone("Console");
    EXPECT_FALSE(display::Stage::globalStage->touchesCovered);
}

struct CommandCase {
    std::string line;
    std::string prints = {};
    const char* leadsTo = nullptr;  ///< a state or a dialog
    bool logsErrors = false;
};

// clang-format off
const CommandCase COMMAND_CASES[] = {
    {"myAB", "0 group"}, {"setAB 0", "user.setTestAB"}, {"v", "server version: 1"}, {"sl"}, {"ass", "ASSETS"},
    {"showStats"}, {"hideStats"}, {"date", "weekNumberMod4    = "}, {"trigger a b"},
    {"softUpdFlash", "__versionMakeOld is now = true"}, {"softUpdFlash", "= false"}, {"softUpdStatic", "= true"},
    {"softUpdStatic", "= false"}, {"setSpeed 0", "setSpeed: 0.001"}, {"setSpeed", "Usage"}, {"setSpeed nan", "Usage"},
    {"setSpeed 1"}, {"lang en"}, {"notif lives 5"}, {"restartDelay -5", "delay -5"},
    {"restartDelay 14400", "delay to: 14400"}, {"grayscale"}, {"grayscale"}, {"resetContext"}, {"ps firework"},
    {"remote easy_levels 0"}, {"q"}, {"forceSd"}, {"savepoint a", "user.savePoint"}, {"testAd"}, {"forcePlacement"},
    {"resizeDevices", "Devices ---"}, {"lm NEW", "mode to: new"}, {"lm", "mode to: default"}, {"showSpawnPlace 0"},
    {"currentSimplification", "You are not in level state"}, {"gotoTreeState", "no state for", nullptr, true},
    {"grannyState", "no state for", nullptr, true},

    {"stLoc 1", "", StateIds::MAP}, {"lc 2", "level.end", StateIds::MAP}, {"lt 40", "level.end", StateIds::MAP},
    {"ol -12", "level.open", nullptr, true}, {"sim", "", "InstallMobDialog"}, {"rate", "", "PopupGameRate"},
    {"sync 1", "", "AccountSyncDialog"}, {"swb", "not avaliable on mobile"}, {"slc", "", "LocationCompleteTemplate"},
    {"slr", "", "BonusLocCompleteTemplate"}, {"showBonusOpen", "", "PopupBonusLocOpen"}, {"smr"}, {"sleadr"}, {"shlb"},
    {"showInvite", "", "FriendsInviteTemplate"}, {"newPlayerPromo", "", "SaleFreeTemplate"},
    {"gamechange", "", "GameChangeTemplate"}, {"showComingSoon", "", "LastLocationTemplate"},
    {"showNoStars", "", "NoStarsTemplate"}, {"showBoosterUnlock", "", "BoostersUnlockTemplate"},
    {"showStartBoosterUnlock", "", "BoostersUnlockTemplate"}, {"showStory 1"}, {"comix x", "Comix key: 'x' not found!"},
    {"comix farm_1", "", "COMIX_DIALOG"},
    {"universalAction"}, {"closeAllDialogs"}, {"rul"}, {"socialQuestReset", "has failed"},
    {"copyUser 5", "has failed"}, {"setoff", "SETOFFER HELP"}, {"setoff 1 2", "first_payment"},
    {"finishQuestId 0"}, {"finishquesttasks"}, {"finishInviteTasks", "finishInviteTasks : ", nullptr, true}, {"topOff"},
    {"topOn"}, {"tL"}, {"closeTutorial"}, {"tr"}, {"pw", "WALL POST"}, {"pw WIN", "last completed one - #40"},
    {"pw win 999", "no userLevel #999"}, {"pw loc 1"}, {"pw loc 1002"}, {"pw locb"}, {"pw rec 999", "any recipe @ page '999'"},
    {"pw booster", "makeSuper - "}, {"pw booster MAKESUPER"}, {"pw quest"}, {"pw top 2 1"}, {"fbwall 5"},
    {"es", "LIST OF AVAILABLE EVENTS"}, {"es 999", "event '999' was not found!"}, {"es 0", "event.start"},
    {"ep 0 1", "' + 1"}, {"showEventPreLose 0", "nah, way too slow"}, {"ee 0", "UserEvent '"},
    {"eventLeader", "TOURNAMENT EVENTS"}, {"eventLeaderAddUser 0 7"},

    {"playLevel 3", "", StateIds::LEVEL}, {"shuffle"}, {"rm"}, {"dropStatistic", "Statistic falled stones:"},
    {"dropStatisticReset"}, {"currentSimplification", "unique flag is"}, {"getReplay", "Replay: "},
    {"sbr", "", "BestResultTemplate"}, {"lw"}, {"playReplay x", "", nullptr, true},
    {"playReplayFast x", "", nullptr, true}, {"testPlayLevels 5-3", "invalid params", nullptr, true},
    {"testPlayLocations x", "invalid params", nullptr, true},

    {"meta", "", StateIds::FARM}, {"grid"}, {"path"}, {"bounds"}, {"isobounds"}, {"clickZones"},
    {"b_meta", "  farmMoney"}, {"b_meta xp", "Syntax error", nullptr, true}, {"metacheat", "user.addResources"},
    {"fLvlReward", "You must write the level!"}, {"fLvlReward 2"}, {"fLvlUp 2"}, {"metass", "ASSETS ON FLY"},
    {"mtstat"}, {"zoomcfg 0.25", "current SCROLL_TO_DURATION = 0.25"}, {"zoom 1.2 1 3"}, {"scrollto", "scrollBounds"},
    {"scrollto 900 900", "setScrollTo(900, 900, true, 0.8)"}, {"style x", "can't find x"}, {"style bench 1"},
    {"scrollto barn 1 0.1 1", "scrollToBuildng"}, {"marketgensell"},
    {"marketexplain", "Market Explain"}, {"marketmultiplier xp 12", "expFactor(12) = "},
    {"sif 0", "", "PopupItemsFound"}, {"scc"}, {"perksReset", "refreshMyPerks"},
    {"cheat name a:b c", "Invalid cheat params > c"}, {"taskexplain", "SYNTAX"}, {"pt", "", StateIds::PERFORMANCE_TEST},
    {"resizeStartTest x 2", "Resize test Scale:"}, {"resizeStopTest"}, {"resize 1024x768", "Resize to "},
};
// clang-format on

/// These end the run of the game, or keep raising errors.
const std::set<std::string> FINAL_COMMANDS{"wipeMe",          "wipeMe_WR", "relogin", "restart", "error",
                                           "showNativeError", "errorj",    "errore",  "errord"};

TEST(Console, runsEveryCommandWithGoodAndBadArguments) {
    AdminGame game;
    std::set<std::string> tried = FINAL_COMMANDS;
    for (const CommandCase& row : COMMAND_CASES) {
        SCOPED_TRACE(row.line);
        EXPECT_THAT(game.run(row.line), testing::AllOf(HasSubstr(row.prints), Not(HasSubstr("doesn't exists"))));
        if (row.leadsTo) {
            game.waitForScreen(row.leadsTo);
        }
        game.closeDialogs();
        const std::string errors = game.takeErrors();
        EXPECT_TRUE(row.logsErrors || errors.empty()) << errors;
        tried.insert(Arguments(row.line).word(1));
    }

    game.run("meta");
    game.waitForState(StateIds::FARM);
    for (const Command& command : context::AppContext::get<ConsoleManager>().commands()) {
        const Arguments names(command.names);
        const std::string name = names.word(1);
        EXPECT_TRUE(tried.contains(name) || tried.contains(names.word(2)) || name.starts_with("b_")) << name;
        if (FINAL_COMMANDS.contains(name) || command.usage.empty()) {
            continue;
        }
        const bool wantsNumber = command.usage.find('#') != std::string_view::npos;
        EXPECT_EQ(game.run(name + " x x x x x x").starts_with("Usage: " + name), wantsNumber) << name;
        for (const char* arguments : {" -7 -7 -7 -7", " \xFF  nan"}) {
            EXPECT_NO_THROW(game.run(name + arguments)) << name;
        }
        Console::instance().run("setSpeed 1");
        Console::instance().run("resizeStopTest");
        EXPECT_FALSE(player::M3Repository::getInstance().hasFailed()) << name << game.log.takeErrors();
    }
    EXPECT_THROW(game.run("error"), std::runtime_error);
    game.log.takeErrors();
}

TEST(Console, winsLevelsAndPlaysThemAutomatically) {
    AdminGame game;
    const auto winUpTo = [&game](int level) {
        game.run(fmt::format("lt {}", level));
        game.waitUntil("the level is open", [level] { return player::M3User::instance().findLastLevel() == level; });
        game.waitForState(StateIds::MAP);
    };
    const auto sent = [](const std::string& method) {
        const std::string text = printed();
        int count = 0;
        for (size_t at = 0; (at = text.find("process: POST '" + method, at)) != std::string::npos; ++at) {
            ++count;
        }
        return count;
    };
    winUpTo(5);
    winUpTo(8);
    EXPECT_EQ(sent("level.end"), 3) << printed();
    for (const int level : {5, 6, 7}) {
        EXPECT_EQ(player::M3User::instance().findLevel(level)->scores, 1000);
        EXPECT_EQ(player::M3User::instance().getLevelStar(level), 3);
    }

    game.run("testPlayLevels 3-5");
    game.waitUntil("the run is over", [] { return !player::M3Repository::getInstance().testMode; }, 120);
    EXPECT_EQ(sent("level.close"), 3) << printed();
    EXPECT_THAT(printed(), HasSubstr("finished."));
}

TEST(Console, winsLevelsThatThePlayerHasNotReached) {
    AdminGame game;
    game.run("playLevel 30");  // the last one of its location
    game.waitForState(StateIds::LEVEL);
    game.run("lw");
    game.waitUntil("the map is back", [] {
        AdminGame::closeTopDialog();
        return flow::StateManager::getInstance().currentState()->stateName() == StateIds::MAP;
    });
    EXPECT_TRUE(player::M3User::instance().isCompleteConcreteLevel(30));

    game.run("stLoc 4");
    game.waitForState(StateIds::MAP);
    game.run("lc");
    game.player().seconds(1);
    EXPECT_TRUE(player::M3User::instance().isCompleteConcreteLevel(46));
    EXPECT_FALSE(player::M3Repository::getInstance().hasFailed());
}

TEST(Console, aWipeRestartsTheGameWithANewPlayer) {
    AdminGame game;
    game.run("lc");
    game.run("relogin");
    game.player().seconds(1);
    game.waitForState(test::EmptyApp::STATE);
    ASSERT_EQ(player::M3User::instance().findLastLevel(), 2);
    game.run("copyUser 5");  // which needs a server
    game.run("relogin");
    game.player().seconds(1);
    game.waitForState(test::EmptyApp::STATE);
    ASSERT_EQ(player::M3User::instance().findLastLevel(), 2);

    game.run("wipe");
    game.player().seconds(1);
    game.waitForState(test::EmptyApp::STATE);
    EXPECT_EQ(player::M3User::instance().findLastLevel(), 1);
    EXPECT_THAT(game.run("myAB"), HasSubstr("0 group"));
}

TEST(Console, shiftChangesTheColourOfATappedStone) {
    AdminGame game;
    test::LevelPlayer level(game);
    level.open(1);
    const match3::GameField& field = *level.state()->field();
    const match3::GameStone* const stone = field.getStone(field.width() / 2, field.height() / 2);
    const match3::StoneType* const before = stone->countsAs();

    ui::DialogManager::getInstance().createWindow(player::SETTINGS_DIALOG);
    game.player().seconds(1);
    const display::Stage& stage = *display::Stage::globalStage;
    game.tapAt({0.85F * static_cast<float>(stage.stageWidth), 0.85F * static_cast<float>(stage.stageHeight)});
    game.picture("cheat-keys");
    game.run("closeAllDialogs");
    game.player().seconds(1);
    level.tapCell({stone->posX(), stone->posY()});
    game.player().frames(2);
    EXPECT_NE(stone->countsAs(), before);

    game.run("rm");
    EXPECT_EQ(level.movesLeft(), 1);
}

TEST(Console, shufflesTheBoardOnceThePlayerMayMove) {
    AdminGame game;
    test::LevelPlayer level(game);
    level.open(4);
    const auto colours = [&level] {
        std::vector<const match3::StoneType*> kinds;
        for (const match3::GameStone* stone : level.state()->field()->fieldTable()->selectStones(
                 match3::selectors::MOVABLE, match3::SelectType::ACTIVE_FIELD)) {
            kinds.push_back(stone->countsAs());
        }
        return kinds;
    };
    const auto before = colours();
    game.run("shuffle");
    EXPECT_NE(colours(), before);
    EXPECT_THAT(game.run("shuffle"), HasSubstr("can't be shuffled before"));
    EXPECT_TRUE(level.waitForBoard());
}

TEST(Console, thePerformanceTestLeavesNothingBehind) {
    AdminGame game;
    game.run("pt");
    game.waitForState(StateIds::PERFORMANCE_TEST);
    const board_view::ArmaturePool& pool = *board_view::StoneAssets::getInstance()->armatures();
    EXPECT_EQ(pool.outCount(), 1);
    game.tap("PerfomanceTest.+\n100");
    EXPECT_EQ(pool.outCount(), 101);
    game.picture("performance");

    game.run("stLoc 1");
    game.waitForState(StateIds::MAP);
    EXPECT_FALSE(game.find("PerfomanceTest"));
    EXPECT_EQ(pool.outCount(), 0);
}

}  // namespace
}  // namespace game::devtools
