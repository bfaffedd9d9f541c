#include <gmock/gmock.h>

#include "assets/CoreLoader.h"
#include "assets/libraries/AssetManager.h"
#include "board_view/field/FieldWrapper.h"
#include "board_view/stones/StoneLayer.h"
#include "display/tree/Scenery.h"
#include "farm/model/user/FarmUser.h"
#include "flow/StateManager.h"
#include "flow/views/DovizudivCloudsAnimation.h"
#include "match3/ai/HeroState.h"
#include "match3/board/BoardEvents.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/board/QuestEvent.h"
#include "match3/generation/StoneGenerator.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/levels/LevelsSettings.h"
#include "match3/mechanics/swipe/SwipeController.h"
#include "match3/replay/ReplayRecorder.h"
#include "match3/timeline/GameTimeline.h"
#include "platform/engine/Clock.h"
#include "player/M3Repository.h"
#include "player/config/M3GameConfig.h"
#include "player/dialogs/levelDialogs.h"
#include "player/dialogs/rewardDialogs.h"
#include "player/offline/InterruptedLevel.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/user/M3User.h"
#include "screens/level/TutorialLevelState.h"
#include "screens/level/hud/GameFieldUI.h"
#include "screens/level/hud/HeroContainer.h"
#include "screens/level/playReplay.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/layout/ApplicationLayers.h"
#include "tests/game/EmptyGame.h"
#include "tests/game/LevelPlayer.h"
#include "tests/match3/TestBoard.h"
#include "tests/player/analytics/SdkCalls.h"

namespace game::screens {

namespace {

using match3::M3GameEvent;
using player::M3Repository;
using player::M3User;
using shell::StateIds;
using test::LevelPlayer;
using testing::ElementsAre;
using testing::HasSubstr;

class LevelStateTest : public testing::Test {
protected:
    static flow::StateManager& states() { return flow::StateManager::getInstance(); }
    static M3Repository& repository() { return M3Repository::getInstance(); }
    static LevelState& state() { return *LevelPlayer::state(); }
    static match3::LevelCounter& counter() { return *state().getCounter(); }
    static int stock(const char* booster) { return M3User::instance().boosters().getCount(booster); }

    static void give(const char* booster, int count) {
        player::M3LocalUserModule::instance().addBooster(booster, count);
        M3User::instance().boosters().parse(player::M3LocalUserModule::instance().getBoosters());
        repository().dispatchUserUpdate();
    }

    void listen(events::EventDispatcher& dispatcher, std::initializer_list<const char*> types) {
        for (const char* type : types) {
            dispatcher.addEventListener(type, events::Listener::closure(listener.get(), [this](events::Event& event) {
                                            heard.push_back(event.type());
                                            lastData = event.data();
                                        }));
        }
    }

    /// The first level with all boosters unlocked and a goal that is out of reach.
    void openEndlessLevel() {
        level.open(1);
        counter().setCounterValue("red", -1000);
        state().getUI()->boostersPanel().setLockedBoosters({});
    }
    void winSoon() {
        counter().setCounterValue("red", 1000);
        counter().setCounterValue("has_moves", counter().getValue("move_count") + 1);
        ASSERT_TRUE(level.playToTheEnd());
    }
    void runOutOfMoves() {
        counter().setCounterValue("has_moves", counter().getValue("move_count") + 1);
        ASSERT_FALSE(level.playToTheEnd());
        waitForDialog(player::GAME_LOSE_DIALOG.id);
    }
    void useBooster(const char* button, std::initializer_list<match3::Position> cells) {
        game.tap(button);
        for (const match3::Position cell : cells) {
            level.tapCell(cell);
        }
        game.player().frames(5);
        ASSERT_TRUE(level.waitForBoard());
    }

    void waitForDialog(std::string_view id) {
        game.waitUntil(id, [&] { return game.dialogs().isWindowOpened(id); });
    }
    void waitForState(std::string_view id) {
        game.waitUntil(id, [&] { return states().isStateStarted() && states().currentState()->stateName() == id; });
    }
    void expectNothingLeftOfTheLevel() {
        game.player().seconds(2);
        EXPECT_FALSE(flow::DovizudivCloudsAnimation::isShown());
        EXPECT_FALSE(game.dialogs().lockedShow());
        EXPECT_FALSE(game.dialogs().currentWindow());
        EXPECT_EQ(shell::ApplicationLayers::getInstance()->clickBlocker->numChildren(), 0);
        EXPECT_EQ(shell::ApplicationLayers::getInstance()->fieldLayer->numChildren(), 0);
        EXPECT_FALSE(game.find("GameFieldUI"));
        EXPECT_FALSE(assets::AssetManager::hasLocks(assets::CoreLoader::FIELD_SOUNDS));
        EXPECT_EQ(std::ranges::count(heard, M3Repository::FREEZE_PANELS),
                  std::ranges::count(heard, M3Repository::UNFREEZE_PANELS));
    }

    test::EmptyGame game;
    LevelPlayer level{game};
    Ref<Object> listener = make<Object>();
    std::vector<std::string> heard;
    Value lastData;
};

TEST_F(LevelStateTest, aWonLevelIsRecordedAndLeadsToTheMap) {
    listen(repository(), {match3::QuestEvent::LEVEL_WIN_STARS_RECEIVE});
    level.open(1);
    const Weak<Object> board = refTo(state().getGameField());
    EXPECT_EQ(LevelPlayer::movesLeft(), state().builderDO()->getRequirementByType("moves")->getCount());
    winSoon();
    waitForDialog(player::GAME_WIN_DIALOGS.normal.id);
    game.tap("PopupCanvas.ButtonPlay");
    waitForState(StateIds::MAP);

    const Ref<player::UserLevel> record = M3User::instance().findLevel(1);
    EXPECT_TRUE(record->completedFirstTime());
    EXPECT_EQ(heard.size(), 1U);
    EXPECT_EQ(lastData["newStars"].asInt(), record->star);
    EXPECT_TRUE(lastData["firstWin"].asBool());
    EXPECT_TRUE(board.expired());
}

TEST_F(LevelStateTest, aLevelThatIsWonBehindThePauseDialogIsNotGivenUp) {
    level.open(1);
    repository().dispatchEvent(events::Event(M3GameEvent::CLOSE_LEVEL_CLICK));
    waitForDialog(player::GAME_PAUSE_DIALOG.id);
    counter().setCounterValue("red", 1000);  // as the last move's cascade may do
    game.tap("PopupCanvas.ButtonExit");
    game.waitUntilGone(player::GAME_PAUSE_DIALOG.id);
    EXPECT_TRUE(state().isCurrent());
    EXPECT_TRUE(level.playToTheEnd());
}

TEST_F(LevelStateTest, aWinIsSavedWithWhatItsBonusHasBroughtSoFar) {
    const auto savedScore = [] {
        const Value saved = repository().localDataUtil().getSavedResponse(player::InterruptedLevel::STORE_KEY);
        return saved["win"]["scores"].asInt();
    };
    level.open(1);
    listen(repository().eventDispatcher(), {M3GameEvent::BONUS_STATE_START, M3GameEvent::LEVEL_COMPLETE});
    counter().setCounterValue("red", 1000);
    ASSERT_TRUE(level.move());
    game.waitUntil("the bonus begins", [&] { return !heard.empty(); });
    const int scoreBefore = counter().getValue("scores");
    game.waitUntil("a later score is saved", [&] { return savedScore() > scoreBefore; });
    EXPECT_THAT(heard, ElementsAre(M3GameEvent::BONUS_STATE_START)) << "The level is over already.";
}

TEST_F(LevelStateTest, theAnalyticsOfAFirstSessionGetEveryStepOfTheLoading) {
    shell::ApplicationConfig::getInstance().updateParameterValue("firstSession", true);
    test::SdkCalls calls;
    level.open(1);
    std::vector<std::string> steps;
    for (const std::string& event : calls.take("Firebase.logEvent")) {
        if (event.starts_with("PreloaderTask")) {
            steps.push_back(event.substr(0, event.find(' ')));
        }
    }
    EXPECT_THAT(steps, ElementsAre("PreloaderTaskLoadServData", "PreloaderTaskLoadStaticData",
                                   "PreloaderTaskLoadFieldCore", "PreloaderTaskLoadStoneAssets",
                                   "PreloaderTaskWarmUpStonesPool", "PreloaderTaskWarmUpEffectPool"));
}

TEST_F(LevelStateTest, aBeatenBossIsCelebratedBeforeHisOwnWinDialog) {
    constexpr int FIRST_BOSS = 30;
    level.open(FIRST_BOSS);
    repository().eventDispatcher().dispatchEvent(events::Event(M3GameEvent::LEVEL_COMPLETE));
    repository().dispatchEvent(events::Event(M3GameEvent::CLOSE_LEVEL_CLICK));
    game.player().seconds(0.4);
    EXPECT_FALSE(game.dialogs().currentWindow()) << "a won level can't be given up";
    waitForDialog(player::GAME_WIN_BOSS_ANIMATION_DIALOG.id);
    waitForDialog(player::GAME_WIN_DIALOGS.boss.id);
}

TEST_F(LevelStateTest, onlyThePlayersOwnMovesRemindOfTheLastFive) {
    level.open(45);
    int reminders = 0;
    const Hold counting = state().injector()->get<events::EventDispatcher>()->listen(
        match3::HeroEvent::PLAY,
        events::ListenerOf<match3::HeroEvent>::closure(listener.get(), [&](const match3::HeroEvent& event) {
            reminders += event.stateDescription == match3::HeroState::LAST_5_MOVES;
        }));
    int moves = 0;
    while (counter().getValue("ai_move_count") == 0) {
        counter().setCounterValue("has_moves", counter().getValue("move_count") + 6);
        ASSERT_TRUE(level.move() && level.waitForBoard());
        ++moves;
    }
    EXPECT_EQ(reminders, moves);
}

TEST_F(LevelStateTest, aLostLevelIsRetriedAndThenGivenUp) {
    openEndlessLevel();
    runOutOfMoves();
    game.tap("PopupCanvas.ButtonClose");
    waitForDialog(player::RETRY_DIALOGS.normal.id);
    EXPECT_EQ(repository().levelResult.result, player::LevelResultDO::LEVEL_FAILED);
    game.tap("PopupCanvas.ButtonRetry_center");
    game.waitUntil("the level is built anew", [] { return LevelPlayer::state() && state().builderDO()->reload; });
    ASSERT_TRUE(level.waitForBoard());
    EXPECT_EQ(state().builderDO()->loseStreak, 1);

    M3User::instance().findLevel(1)->completedCnt = 1;  // before the first win, the settings have no exit button
    game.player().press(engine::Key::Escape);
    game.tap("PopupCanvas.ButtonExit");
    waitForDialog(player::GAME_PAUSE_DIALOG.id);
    game.player().seconds(1);
    game.tap("PopupCanvas.ButtonExit");
    waitForState(StateIds::MAP);
    EXPECT_EQ(repository().sesionAttempt, 2);
}

TEST_F(LevelStateTest, theOfferOfMoreMovesLeavesTheMissingGoalsInSight) {
    openEndlessLevel();
    runOutOfMoves();
    const auto placeOf = [&](std::string_view path) {
        return game.waitFor(path).getBounds(display::Scenery::current->stage().get());
    };
    for (const auto& [width, height] : {std::pair{1280, 800}, {600, 1000}}) {
        game.resize(width, height);
        game.player().seconds(1);
        const Rectangle goals = placeOf("GameFieldUI.ContainerElements_1");
        for (const char* const above : {"PanelAddLifes", "PanelAddCoins", "GameLoseTemplate.Heroine"}) {
            EXPECT_FALSE(placeOf(above).intersects(goals)) << above << ", " << width << " x " << height;
        }
    }
}

TEST_F(LevelStateTest, aLossCostsALifeIfItsBeginningDidNotFindThemUnlimited) {
    constexpr int MINUTE = 60;
    player::M3LocalUserModule& stored = player::M3LocalUserModule::instance();
    context::AppContext::get<player::M3GameConfig>().firstLevelsWithUnlimitedLife = 0;
    for (const bool wasUnlimited : {true, false}) {
        SCOPED_TRACE(wasUnlimited);
        const int lives = stored.getLives()["lives"].asInt();
        if (wasUnlimited) {
            stored.addUnlimitedLives(MINUTE);
            openEndlessLevel();
            engine::Clock& clock = game.player().game().clock();
            clock.setUtcMilliseconds(clock.utcMilliseconds() + 2000 * MINUTE);
        } else {
            openEndlessLevel();
            stored.addUnlimitedLives(MINUTE);
        }
        M3User::instance().lives().parse(stored.getLives());
        runOutOfMoves();
        game.tap("PopupCanvas.ButtonClose");
        game.waitUntil("the loss is shown", [&] {
            return game.dialogs().isWindowOpened(player::LOOSE_LIFE_DIALOG.id) ||
                   game.dialogs().isWindowOpened(player::RETRY_DIALOGS.normal.id);
        });
        EXPECT_EQ(game.dialogs().isWindowOpened(player::LOOSE_LIFE_DIALOG.id), !wasUnlimited);
        EXPECT_EQ(stored.getLives()["lives"], wasUnlimited ? lives : lives - 1);
        waitForDialog(player::RETRY_DIALOGS.normal.id);
    }
}

TEST_F(LevelStateTest, lossesAndBoostersMakeTheLevelEasierUntilItIsWon) {
    openEndlessLevel();
    const int moves = LevelPlayer::movesLeft();
    EXPECT_FALSE(LevelPlayer::get<match3::StoneGenerator>().ease());
    for (const int losses : {1, 2}) {
        runOutOfMoves();
        game.tap("GameLoseTemplate.ButtonClose");
        waitForDialog(player::RETRY_DIALOGS.normal.id);
        openEndlessLevel();
        EXPECT_EQ(LevelPlayer::movesLeft(), moves + losses - 1);
    }
    EXPECT_EQ(LevelPlayer::get<match3::StoneGenerator>().ease()->key, "low");
    give("wand", 1);
    useBooster("BoosterFireButton", {{3, 4}});
    EXPECT_EQ(LevelPlayer::get<match3::StoneGenerator>().ease()->key, "medium");

    game.restart();
    openEndlessLevel();
    EXPECT_EQ(LevelPlayer::movesLeft(), moves + 1);
    EXPECT_EQ(LevelPlayer::get<match3::StoneGenerator>().ease()->key, "medium");

    winSoon();
    waitForDialog(player::GAME_WIN_DIALOGS.normal.id);
    openEndlessLevel();
    EXPECT_EQ(LevelPlayer::movesLeft(), moves) << "a winner needs no help";
    EXPECT_FALSE(LevelPlayer::get<match3::StoneGenerator>().ease());
}

TEST_F(LevelStateTest, aBoosterIsUsedByTouchesAndThenOffered) {
    openEndlessLevel();
    give("wand", 1 - stock("wand"));
    listen(repository(), {M3Repository::FREEZE_PANELS, M3Repository::UNFREEZE_PANELS});
    listen(repository().eventDispatcher(), {M3GameEvent::PREPARE_APPLY_BOOSTER, M3GameEvent::APPLY_BOOSTER});
    useBooster("BoosterFireButton", {{3, 4}});

    EXPECT_THAT(heard, ElementsAre("freezePanels", "prepareApplyBooster", "applyBooster", "unFreezePanels"));
    EXPECT_THAT(LevelPlayer::get<match3::ReplayRecorder>().record(),
                testing::ContainsRegex(";3,1,[0-9]+,0;4,3,4,[0-9]+,0$"));
    EXPECT_EQ(stock("wand"), 0);
    EXPECT_EQ(counter().getValue("move_count"), 0);

    give("lollipop", 1 - stock("lollipop"));
    useBooster("BoosterCandyButton", {{3, 6}});
    EXPECT_EQ(stock("lollipop"), 0);

    game.tap("BoosterFireButton");
    waitForDialog(player::BOOSTER_SHOP_DIALOG.id);
}

TEST_F(LevelStateTest, theHeroineLeavesHerPlaceToSwapTwoStones) {
    openEndlessLevel();
    give("move", 1);
    const auto heroine = dynamic_cast<HeroContainer&>(state().getUI()->heroContainer()).getCharacterAnimationView();
    const auto wrapperAt = [](int x, int y) {
        return refTo(LevelPlayer::get<board_view::StoneLayer>().getStoneWrapper(state().field()->getStone(x, y)));
    };
    const auto kindAt = [](int x, int y) { return state().field()->getStone(x, y)->ownKind(); };
    int column = 5;
    while (kindAt(column, 4) == kindAt(1, 2)) {  // stones that are alike can't be swapped
        --column;
    }
    const auto one = wrapperAt(1, 2);
    const auto two = wrapperAt(column, 4);
    const Point oldPlace = one->position();

    game.tap("BoosterGhostButton");
    level.tapCell({1, 2});
    game.player().seconds(0.3);
    game.picture("booster-swap-mark");
    EXPECT_TRUE(one->getChildByName("boosterMark"));
    level.tapCell({column, 4});
    game.waitUntil("she has both", [&] { return !one->visible() && !two->visible(); });
    game.picture("booster-swap");
    EXPECT_EQ(heroine->alpha(), 0);
    EXPECT_FALSE(one->getChildByName("boosterMark"));
    game.waitUntil("the second stone has landed",
                   [&] { return two->visible() && (two->position() - oldPlace).length() < 0.5F; });
    EXPECT_TRUE(state().timeline()->cycleStarted()) << "the rules wait for her";
    game.waitUntil("she is back", [&] { return heroine->alpha() == 1; });
}

TEST_F(LevelStateTest, theBoardIgnoresTouchesWhileADialogIsOpen) {
    openEndlessLevel();
    give("wand", 1);
    game.tap("BoosterFireButton");
    game.player().press(engine::Key::Escape);
    game.waitFor("PopupCanvas.Checkbox_music");
    level.tapCell({1, 0});
    EXPECT_THAT(LevelPlayer::get<match3::ReplayRecorder>().record(), testing::Not(HasSubstr(";4,")));
}

TEST_F(LevelStateTest, aSwipeThatADialogInterruptsExplodesNothingLater) {
    openEndlessLevel();
    constexpr int ROW = 3;
    const auto pointAt = [](int x) {
        const Point point = state().getGameField()->cellToGlobal(x, ROW);
        return engine::Vec2{point.x, point.y};
    };
    for (const int x : {1, 2, 3}) {
        state().field()->getStone(x, ROW)->setStoneType(match3::StoneType::RED);
    }
    state().field()->getStone(1, ROW)->setEffect(match3::StoneEffect::SWIPE);
    game.player().press(pointAt(1));
    game.player().moveMouse(pointAt(2));
    game.player().moveMouse(pointAt(3));
    ASSERT_EQ(LevelPlayer::get<match3::SwipeController>().path().size(), 2);

    game.player().press(engine::Key::Escape);
    game.waitFor("PopupCanvas.Checkbox_music");
    game.player().release();
    game.dialogs().currentWindow()->close();
    game.waitUntil("the dialog is gone", [&] { return !game.dialogs().currentWindow(); });
    level.tapCell({1, 0});
    game.player().seconds(1);
    EXPECT_EQ(counter().getValue("move_count"), 0);
}

TEST_F(LevelStateTest, aReplayKeepsBoostersAndBoughtMovesAndCostsNothing) {
    constexpr int HARD_TO_WIN = 13;
    for (const char* booster : {"wand", "paw", "move", "makeSuper"}) {
        give(booster, 1);
    }
    repository().selectedStartBoosters = {{"makeSuper", true}};
    M3User::instance().updateLevel(Value::map({{"level", HARD_TO_WIN}}));
    level.open(HARD_TO_WIN);
    state().getUI()->boostersPanel().setLockedBoosters({});
    level.move();
    level.waitForBoard();
    useBooster("BoosterFireButton", {{4, 4}});
    useBooster("BoosterGhostButton", {{4, 3}, {3, 5}});
    game.tap("BoosterSwordButton");
    useBooster("BoosterSwordButton", {});  // released again
    useBooster("BoosterSwordButton", {{4, 4}});
    LevelPlayer::get<match3::ReplayRecorder>().removeMoves();  // as the console does
    counter().setCounterValue("move_count", counter().getValue("has_moves") - 1);
    runOutOfMoves();
    game.player().seconds(1.5);
    game.tap("MovesBuyBlock");
    game.waitUntil("the moves are there", [] { return LevelPlayer::movesLeft() > 0; });
    level.move();
    level.waitForBoard();

    const auto outcome = [] {
        return std::tuple(LevelPlayer::get<match3::ReplayRecorder>().record(),
                          match3::rowsOf(*state().field()->fieldTable()), counter().getValue("scores"),
                          LevelPlayer::movesLeft());
    };
    const auto original = outcome();
    const int attempts = M3User::instance().findLevel(HARD_TO_WIN)->attempts;
    give("wand", 1);
    const int wands = stock("wand");
    repository().selectedStartBoosters.clear();

    listen(repository(), {match3::QuestEvent::PROGRESS_FIELD});
    playReplay(std::get<0>(original), /*skipDelays=*/true);
    game.waitUntil(
        "the replay is over",
        [] {
            return LevelPlayer::state() && state().isReplay() && !state().field()->replay &&
                   !state().timeline()->cycleStarted();
        },
        120);
    EXPECT_EQ(outcome(), original);
    EXPECT_EQ(stock("wand"), wands);
    EXPECT_THAT(heard, testing::IsEmpty());
    EXPECT_EQ(M3User::instance().findLevel(HARD_TO_WIN)->attempts, attempts);
    EXPECT_TRUE(repository().selectedStartBoosters.empty());
}

TEST_F(LevelStateTest, aLevelThatCannotBeLoadedLeadsToTheMapWithAMessage) {
    const int lives = M3User::instance().lives().lives();
    context::AppContext::get<match3::LevelsSettings>().levelSalt = "makes every hash wrong";
    for (const char* name : {"lvl99999", "nonsense", "lvl1"}) {
        repository().selectedLevel = name;
        states().manualStateRequest(StateIds::LEVEL, {});
        waitForState(StateIds::MAP);
        waitForDialog("AlertDialog");
        game.player().seconds(1);
        game.picture("level-not-loaded");
        EXPECT_THAT(game.textAt("PopupCanvas.tfText.tfText"), HasSubstr("could not be loaded"));
        game.tap("PopupCanvas.ButtonContinue");
        EXPECT_THAT(game.log.takeErrors(), HasSubstr("can't be played"));
    }
    EXPECT_EQ(M3User::instance().lives().lives(), lives);
}

TEST_F(LevelStateTest, leavingAtAnyMomentLeavesNothingBehind) {
    listen(repository(), {M3Repository::FREEZE_PANELS, M3Repository::UNFREEZE_PANELS});
    const auto loadFor = [this](double seconds) {
        repository().selectedLevel = "lvl1";
        states().manualStateRequest(StateIds::LEVEL, {});
        game.player().seconds(seconds);
    };
    const std::pair<const char*, std::function<void()>> moments[] = {
        {"curtain", [&] { loadFor(0.1); }},
        {"assets",
         [&] {
             loadFor(0);
             game.waitUntil("assets are locked",
                            [] { return assets::AssetManager::hasLocks(assets::CoreLoader::FIELD_SOUNDS); });
         }},
        {"goals",
         [&] {
             loadFor(0);
             waitForDialog(player::GOAL_DIALOG.id);
         }},
        {"booster with the server",
         [&] {
             openEndlessLevel();
             give("paw", 1 - stock("paw"));
             game.tap("BoosterSwordButton");
             const Point cell = state().getGameField()->cellToGlobal(3, 3);
             game.player().press({cell.x, cell.y});
         }},
        {"win",
         [&] {
             level.open(1);
             LevelPlayer::get<match3::FieldBuilderDO>().starsData.gold = 0;  // so that the celebration is still to come
             winSoon();
         }},
        {"loss",
         [&] {
             openEndlessLevel();
             counter().setCounterValue("has_moves", 1);
             level.playToTheEnd();
         }},
    };
    for (const auto& [name, reach] : moments) {
        SCOPED_TRACE(name);
        reach();
        states().manualStateRequest(test::EmptyApp::STATE, {});
        game.player().release();
        waitForState(test::EmptyApp::STATE);
        expectNothingLeftOfTheLevel();
    }
    EXPECT_EQ(stock("paw"), 0);
    EXPECT_FALSE(M3User::instance().findLevel(1)->completed());
}

TEST_F(LevelStateTest, aDecidedLevelGoesOnWhenSomebodyClosesItsDialogs) {
    openEndlessLevel();
    runOutOfMoves();
    game.dialogs().closeAll();
    game.player().seconds(0.5);
    waitForDialog(player::GAME_LOSE_DIALOG.id);
    game.tap("GameLoseTemplate.ButtonClose");
    waitForDialog(player::RETRY_DIALOGS.normal.id);
    game.dialogs().closeAll();
    waitForState(StateIds::MAP);

    level.open(1);
    winSoon();
    waitForDialog(player::GAME_WIN_DIALOGS.normal.id);
    game.dialogs().closeAll();
    waitForState(StateIds::MAP);
    EXPECT_TRUE(M3User::instance().findLevel(1)->completed());
}

TEST_F(LevelStateTest, aPerkOfTheFarmAddsItsMoves) {
    openEndlessLevel();
    const int moves = LevelPlayer::movesLeft();
    farm::FarmEffectsManager& effects = farm::FarmUser::instance().effectsManager();
    effects.parse(Value::map({{"perk_moves_1", 1}}));
    ASSERT_TRUE(effects.findEffectByTag("moves"));
    game.tap("BoosterSpecial");
    game.waitFor("perk_moves_1");
    effects.useEffect(effects.findEffectByTag("moves"));
    game.waitUntil("the perk has added a move", [&] { return LevelPlayer::movesLeft() == moves + 1; });
    game.player().seconds(1.4);
    game.picture("perk-moves");
    EXPECT_TRUE(level.move());
}

TEST_F(LevelStateTest, aLessonHearsOfTheStartTheWinAndTheEnd) {
    repository().selectedLevel = "lvl1";
    states().manualStateRequest(StateIds::TUTORIAL_LEVEL, {});
    auto& lesson = dynamic_cast<TutorialLevelState&>(*states().currentState());
    listen(lesson, {lesson.TUTORIAL_LEVEL_POST_START, lesson.TUTORIAL_LEVEL_FINISHED, lesson.TUTORIAL_LEVEL_STOP});
    level.waitForBoard();
    EXPECT_TRUE(lesson.timeline()->tutorial);
    lesson.completeTutorial();
    game.player().seconds(0.5);
    winSoon();
    waitForDialog(player::GAME_WIN_DIALOGS.normal.id);
    game.tap("PopupCanvas.ButtonPlay");
    waitForState(StateIds::MAP);
    EXPECT_THAT(heard, ElementsAre("tutorial_level_post_start", "tutorial_level_finished", "tutorial_level_stop"));
    EXPECT_EQ(lastData.asInt(), 1);
}

}  // namespace

}  // namespace game::screens
