#include <fmt/format.h>
#include <gmock/gmock.h>

#include <set>

#include "board_view/boss/BossViews.h"
#include "board_view/cells/RuneEscapeLayer.h"
#include "board_view/effects/EffectsLayer.h"
#include "board_view/mechanics/climb/ClimbOutLayer.h"
#include "board_view/panels/AccrualsEffect.h"
#include "board_view/stones/StoneLayer.h"
#include "farm/model/user/FarmUser.h"
#include "match3/ai/BossAIController.h"
#include "match3/board/ComplementData.h"
#include "match3/boosters/BoosterEvent.h"
#include "match3/timeline/BoardViews.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/PersonageBunusSwapAction.h"
#include "player/M3Repository.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "screens/level/hud/BossProgressBar.h"
#include "screens/level/hud/DuelSide.h"
#include "screens/level/hud/HeroContainer.h"
#include "tests/game/level_hud/BoardUnderHud.h"
#include "tests/match3/sampleLevels.h"
#include "tests/ui/inspectScreen.h"
#include "ui/images/AtlasManager.h"
#include "widgets/rewards/RequirementsIconsHelper.h"

namespace game::screens {
namespace {

using board_view::CharacterAnimationView;
using match3::DataSources;
using Lines = std::vector<std::string>;

struct Hud : testing::Test, test::BoardUnderHud {
    template <class T>
    T& element(std::string_view path) {
        return dynamic_cast<T&>(waitFor(path));
    }
    const std::string& animationAt(std::string_view path) {
        return element<CharacterContainer>(path).getCharacterAnimationView()->animationName();
    }
    static std::function<void(DataSources&)> withGoals(size_t count, int difficulty = 0) {
        return [=](DataSources& level) {
            constexpr const char* COLORS[] = {"red", "blue", "green", "yellow", "purple"};
            level.levelDifficulty = difficulty;
            std::erase_if(level.requirements, [](const auto& goal) { return goal->getType() != "moves"; });
            for (size_t index = 0; index < count; ++index) {
                level.requirements.push_back(std::make_shared<match3::LevelRequirement>(
                    Value::map({{"type", "stone"}, {"stone", COLORS[index]}, {"count", index == 0 ? 3 : 120}})));
            }
        };
    }
    /// The bounds of an element on the stage.
    Rectangle boundsOf(std::string_view path) { return waitFor(path).getBounds(hud->stage()); }
};

TEST_F(Hud, everyModeFitsAroundTheBoardInBothOrientationsAndLanguages) {
    using Mode = GameFieldUI::Mode;
    const struct {
        const char* name;
        const char* sample;
        std::function<void(DataSources&)> change;
        Mode mode;
    } cases[] = {
        {"normal", "07-nets", {}, Mode::Normal},
        {"five-goals", "05-bombs", withGoals(5), Mode::Normal},
        {"hard", "16-barriers", withGoals(4, 2), Mode::Hard},
        {"fight", "60-boss-fight", {}, Mode::BossFight},
        {"duel", "61-boss-turns", {}, Mode::BossFightAI},
    };
    player::M3User::instance().boosters().parse(Value::map({{"wand", 3}, {"paw", 12}}));
    player::M3Repository::getInstance().currentLevel = 48;
    for (const auto& each : cases) {
        SCOPED_TRACE(each.name);
        open(each.sample, each.change);
        hud->boostersPanel().setLockedBoosters({"lollipop"});
        counter().setCounterValue("scores", 12'450);
        hud->scoresPanel().updateCounter();
        player().seconds(1.1);
        EXPECT_EQ(hud->currentMode(), each.mode);
        EXPECT_EQ(ui::checkBindingsInEveryVariant(*hud), Lines{});
        for (const auto& [width, height, language] : {std::tuple{400, 640, "ru"}, std::tuple{950, 594, "en"}}) {
            ui::switchLanguage(player(), language);
            resize(width, height);
            picture(fmt::format("hud-{}-{}", each.name, width < height ? "tall" : "wide"));
            EXPECT_EQ(ui::inspectScreen(*hud), Lines{});
            const Rectangle played = board->playedRect();
            const Point corner = board->localToGlobal({played.x, played.y});
            const Point size = board->localToGlobal({played.right(), played.bottom()}) - corner;
            for (const char* panel : {"LevelProgress", "BoostersBlock", "Settings"}) {
                EXPECT_FALSE(boundsOf(panel).intersects({corner.x, corner.y, size.x, size.y})) << panel;
            }
            for (size_t index = 0; const auto* item = hud->requirements().getRequirementItem(index); ++index) {
                EXPECT_TRUE(boundsOf("GoalsFrameBg").contains(item->localToGlobal({}))) << index;
            }
        }
    }
    const Weak<GameFieldUI> last = hud;
    closeLevel();
    player().frames(2);
    EXPECT_TRUE(last.expired());
}

TEST_F(Hud, looksTheSameAfterTurningAsWhenItOpens) {
    enum Share { Empty, Half, Full };
    const auto fill = [&](Share share) {
        counter().setCounterValue("scores", share * 15'000);
        hud->scoresPanel().updateCounter();
        counter().setCounterValue("boss_fight", share * 75);
        hud->updateCounters();
        for (const char* side : {"ProtagonisContainer", "AntagonistContainer"}) {
            if (auto* const duelSide = dynamic_cast<DuelSide*>(find(side))) {
                duelSide->setProgress(share, Full);
            }
        }
        player().seconds(1.1);
    };
    const auto turn = [&](bool isTall) { isTall ? resize(400, 640) : resize(950, 594); };
    for (const char* sample : {"07-nets", "60-boss-fight", "61-boss-turns"}) {
        std::vector<ui::Sight> opened[2][Full + 1];
        for (const bool isTall : {false, true, false}) {
            turn(isTall);
            open(sample);
            hud->scoresPanel().setMedalScores({1000, 2000, 3000});
            for (const Share share : {Empty, Half, Full}) {
                fill(share);
                opened[isTall][share] = ui::lookAt(*hud, player());
            }
            for (const Share share : {Full, Empty, Half}) {
                fill(share);
                for (const bool next : {!isTall, isTall, !isTall}) {
                    turn(next);
                    if (share == Half) {
                        picture(fmt::format("hud-turned-{}-{}", sample, next ? "tall" : "wide"));
                    }
                    if (!opened[next][share].empty()) {
                        EXPECT_EQ(ui::compareSights(opened[next][share], ui::lookAt(*hud, player())), Lines{})
                            << sample << ", share " << share << (next ? ", now tall" : ", now wide");
                    }
                }
                turn(isTall);
            }
        }
    }
}

TEST_F(Hud, exitsStayInTheBoardsRoom) {
    open("18-runes");
    resize(950, 500);
    const Ref<board_view::RuneEscapeLayer> exits = level().get<board_view::RuneEscapeLayer>();
    ASSERT_GT(exits->numChildren(), 0);
    EXPECT_LT(exits->getBounds(hud->stage()).bottom(),
              hud->getElement("ContainerGamefield")->getBounds(hud->stage()).bottom() + 2);
    closeLevel();
    open("25-climbers");
    EXPECT_GT(level().get<board_view::ClimbOutLayer>()->getBounds(hud->stage()).y,
              hud->getElement("ContainerGamefield")->getBounds(hud->stage()).y - 2);
}

TEST_F(Hud, goalsMovesScoreAndStarsFollowThePlay) {
    open("16-barriers", withGoals(3));
    DovizudivLevelInfoPanel& panel = hud->requirements();
    EXPECT_EQ(textAt("MovesText.tfMoves"), "40");
    EXPECT_FLOAT_EQ(waitFor("MainPanelBg").height(), 480);

    playUntil("three are collected", [&] { return counter().getValue("red") >= 3; });
    EXPECT_FALSE(panel.getRequirementItem(0)->isCompleted()) << "the pieces are still flying";
    waitUntil("she catches the last of them", [&] { return animationAt("CharacterContainer") == "collectingItem"; });
    settle();
    EXPECT_THAT(animationAt("CharacterContainer"), testing::Not(testing::StartsWith("collecting")));
    EXPECT_TRUE(panel.getRequirementItem(0)->getElement("ItemDoneBg")->visible());
    EXPECT_EQ(panel.getRequirementItem(1)->getTextField("tfCount")->text(),
              std::to_string(120 - counter().getValue("blue")));
    EXPECT_EQ(textAt("MovesText.tfMoves"), std::to_string(40 - counter().getValue("move_count")));

    const int counted = panel.getRequirementItem(1)->count();
    panel.decreaseCounter(panel.getRequirementItem(1)->requirement());
    EXPECT_EQ(panel.getRequirementItem(1)->count(), counted) << "never ahead of the rules";

    panel.setMedalScores({1000, 2000, 3000});
    for (const int star : {1, 2, 3}) {
        counter().setCounterValue("scores", 1000 * star);
        panel.updateCounter();
        EXPECT_TRUE(find(fmt::format("StarProgress_{}.StarProgressInner", star)));
        EXPECT_FALSE(find(fmt::format("StarProgress_{}.StarProgressInner", star + 1)));
        EXPECT_NEAR(boundsOf("LevelProgressBar").right(), boundsOf(fmt::format("StarProgress_{}", star)).center().x, 2)
            << "the bar reaches the star that lights up";
    }
    player().seconds(0.7);
    EXPECT_EQ(textAt("tfScore"), "3000");

    counter().setCounterValue("has_moves", counter().getValue("move_count") + 5);
    panel.updateMovesCount();
    hud->onEndMove(counter(), true);
    EXPECT_EQ(textAt("MovesTextRed.tfMoves"), "5");
    EXPECT_FALSE(find("MovesText"));
    waitUntil("she frets", [&] { return animationAt("CharacterContainer") == "last5MovesIdle"; });
}

TEST(HudScoreBar, hasItsStarsAtFixedPlacesWhateverTheThresholds) {
    const struct {
        int score;
        match3::StarsDataSource stars;
        double factor;
    } cases[] = {
        {500, {1000, 2000, 4000}, 36.0 / 330},   {1000, {1000, 2000, 4000}, 72.0 / 330},
        {3000, {1000, 2000, 4000}, 250.0 / 330}, {22000, {1000, 2000, 4000}, 325.0 / 330},
        {50000, {1000, 2000, 4000}, 1},          {0, {0, 0, 0}, 1},
        {1000, {1000, 1000, 2000}, 180.0 / 330},
    };
    for (const auto& each : cases) {
        EXPECT_NEAR(DovizudivLevelInfoPanel::getScoresFactor(each.score, each.stars), each.factor, 1e-9) << each.score;
    }
}

TEST_F(Hud, everyGoalOfTheSampleLevelsHasAnIconOfItsOwn) {
    const Ref<assets::AtlasArray> atlas = ui::AtlasManager::getAtlases(assets::CoreLoaderBase::UI_ATLAS);
    for (const auto& file : match3::sampleLevels()) {
        for (const auto& goal : match3::readLevel(file).requirements) {
            if (goal->getType() != "moves" && goal->getType() != "scores") {
                const std::string icon = widgets::RequirementsIconsHelper::getIcon(*goal);
                const std::string key = widgets::RequirementsIconsHelper::getNameFromRequirement(*goal);
                EXPECT_NE(icon, widgets::RequirementsIconsHelper::DEFAULT_ICON) << key;
                EXPECT_TRUE(atlas->getTexture(icon, true)) << icon;
            }
        }
    }
}

TEST_F(Hud, boosterButtonsShowTheStockAndAskOnlyWhenAllowed) {
    player::M3Repository& repository = player::M3Repository::getInstance();
    const auto setWands = [&](int count) {
        player::M3User::instance().boosters().setCount("wand", count);
        repository.dispatchUserUpdate();
    };
    setWands(2);
    open("01-first-matches");
    BoostersPanel& panel = hud->boostersPanel();
    EXPECT_EQ(textAt("BoosterFireButton.tfCount"), "2");
    EXPECT_FALSE(find("BoosterFireButton.BoosterBtnAdd"));
    EXPECT_FALSE(find("BoosterSpecial")) << "a new player has no perks";
    {
        const Hold frozen = repository.freezePanels();
        setWands(0);
        EXPECT_EQ(textAt("BoosterFireButton.tfCount"), "2");
    }
    EXPECT_TRUE(find("BoosterFireButton.BoosterBtnAdd"));
    EXPECT_FALSE(find("BoosterFireButton.BoosterCount"));

    const auto ownPerk = [&](int endTime) {
        farm::FarmUser::instance().effectsManager().parse(
            Value::list({Value::map({{"name", "perk_paw_1"}, {"q", 1}, {"endTime", endTime}})}));
    };
    ownPerk(static_cast<int>(player::TimeUtil::instance().serverTimeSeconds()) + 60);
    EXPECT_TRUE(find("BoosterSpecial.IconRechargeBg"));
    EXPECT_FALSE(find("BoosterSpecial.tfCount"));
    ownPerk(0);
    EXPECT_EQ(textAt("BoosterSpecial.tfCount"), "1");

    panel.setBoosterSelected("paw", true);
    resize(400, 640);
    player().seconds(0.2);
    picture("hud-selected");
    EXPECT_TRUE(panel.getBoosterButton("paw")->selected());
    EXPECT_FLOAT_EQ(panel.getBoosterButton("wand")->scaleX(), 0.8F);
    panel.setBoosterSelected("paw", false);
    player().seconds(0.2);
    EXPECT_FLOAT_EQ(panel.getBoosterButton("wand")->scaleX(), 1);

    Lines asked;
    const Hold hearing = repository.eventDispatcher().listen(
        match3::BoosterEvent::BOOSTER,
        events::ListenerOf<match3::BoosterEvent>::closure(
            hud.get(), [&](match3::BoosterEvent& event) { asked.push_back(event.boosterName); }));
    const auto tapAll = [&] {
        for (const char* booster : {"paw", "move"}) {
            const Point middle = panel.getBoosterButton(booster)->localToGlobal({});
            drag(middle, middle);
            dialogs().closeAll();
            player().seconds(1);
        }
        return std::exchange(asked, {});
    };
    panel.setLockedBoosters({"move"});
    EXPECT_FALSE(find("BoosterGhostButton.BoosterContent"));
    EXPECT_EQ(textAt("BoosterGhostButton.tfLevel"), "Level 19");
    ui::switchLanguage(player(), "ru");
    EXPECT_EQ(textAt("BoosterGhostButton.tfLevel"), "Ур. 19");
    ui::switchLanguage(player(), "en");
    panel.enableButtons();
    EXPECT_EQ(tapAll(), Lines{"paw"});
    panel.setLockedBoosters({});
    panel.tutorialLockButtons(true);
    panel.tutorialUnlockButton("move");
    EXPECT_EQ(tapAll(), Lines{"move"});
    panel.disableButtons();
    EXPECT_EQ(tapAll(), Lines{});
}

TEST_F(Hud, eachCharacterHasAnAnimationForEveryStateOfItsTable) {
    using board_view::HeroTable;
    const std::pair<const char*, const HeroTable&> cast[] = {
        {CharacterAnimationView::MAIN_CHARACTER, HeroTable::protagonist()},
        {CharacterAnimationView::ANTAGONIST, HeroTable::antagonist()},
        {CharacterAnimationView::BOSS_AI_PROTAGONIST, HeroTable::bossAI()},
        {CharacterAnimationView::BOSS_AI_ANTAGONIST, HeroTable::bossAI()},
    };
    for (const auto& [skeleton, table] : cast) {
        const Ref<CharacterAnimationView> view = CharacterAnimationView::create(skeleton);
        ASSERT_TRUE(view && view->getStoneContainer()) << skeleton;
        std::set<HeroTable::State> states;
        for (const HeroTable::Transitions& row : table.transitions) {
            states.insert(row.from);
            states.insert(row.to.begin(), row.to.end());
        }
        for (const HeroTable::State& state : states) {
            for (int stage = 1; stage <= 3; ++stage) {
                EXPECT_TRUE(view->hasAnimation(table.animationOf(state, stage))) << table.animationOf(state, stage);
            }
        }
        view->dispose();
    }
}

TEST_F(Hud, theHeroineAnswersToASeriesOfTaps) {
    open("01-first-matches");
    player().seconds(3);
    for (const auto& [reaction, pause] : {std::pair{"characterClick1", 1.6}, std::pair{"characterClick2", 1.6},
                                          std::pair{"characterClick3", 4.0}, std::pair{"characterClick1", 0.0}}) {
        tap("CharacterContainer");
        player().frames(1);
        EXPECT_EQ(animationAt("CharacterContainer"), reaction);
        player().seconds(pause);
    }
}

TEST_F(Hud, everyPraiseHasItsWordOverAGlowThatFitsIt) {
    open("01-first-matches");
    for (int id = 1; id <= 7; ++id) {
        const auto text = std::dynamic_pointer_cast<ui::UIElement>(hud->createComplementText({id, 0, "3", 0}));
        display::TextField& label = *text->getTextField("tfLabel");
        const Rectangle glow = text->getElement("Glow_1")->getBounds(text.get());
        EXPECT_EQ(label.text(), "Wonderful!");
        EXPECT_NEAR(glow.width, label.textBounds().width + 64, 0.1);
        EXPECT_NEAR(glow.center().x, 0, 0.1);
        text->dispose();
    }
    level().get<match3::BoardViews>()->show(match3::ShowComplementAction{7500});
    player().seconds(0.5);
    picture("hud-praise");
    EXPECT_EQ(textAt("RizudoComplementText.tfLabel"), "Wonderful!");
}

TEST_F(Hud, theHeroineSwapsTwoStonesByHand) {
    open("01-first-matches");
    match3::GameStone* const one = field->getStone(1, 2);
    match3::GameStone* const two = field->getStone(5, 4);
    const auto wrapperOf = [&](const match3::GameStone* stone) {
        return level().get<board_view::StoneLayer>()->getStoneWrapper(stone);
    };
    const Point oldPlace = wrapperOf(one)->position();
    level().get<match3::GameTimeline>()->addAction(make<match3::PersonageBunusSwapAction>(one, two), 0);
    waitUntil("she has both", [&] { return !wrapperOf(one)->visible() && !wrapperOf(two)->visible(); });
    waitUntil("she throws them", [&] { return wrapperOf(two)->visible(); });
    waitUntil("it has landed", [&] { return (wrapperOf(two)->position() - oldPlace).length() < 0.5F; }, 1);
    EXPECT_TRUE(level().get<match3::GameTimeline>()->cycleStarted()) << "the rules wait for her";
    waitUntil("she has left",
              [&] { return level().get<board_view::EffectsLayer>()->overStoneEffects->numChildren() == 0; });
}

TEST_F(Hud, theBossIsHitThrowsAndIsBeaten) {
    open("60-boss-fight");
    const auto plays = [&](std::string_view name) { return animationAt("CharacterContainer").starts_with(name); };
    BossProgressBar& bar = element<BossProgressBar>("BossProgressBar");
    EXPECT_EQ(textAt("BossProgressBar.tfCount"), "100%");
    EXPECT_FALSE(find("ContainerElements_1.tfCount")) << "his tasks have no numbers";
    bar.addDamage(50);
    EXPECT_EQ(bar.percents(), 100) << "never ahead of the rules";

    playUntil("a hit", [&] { return plays("damage"); });
    EXPECT_LT(bar.percents(), 100);
    playUntil("a blocker in his hand", [&] { return plays("characterBlockerIdle"); });
    EXPECT_TRUE(dynamic_cast<board_view::AccrualsEffect*>(hud->heroContainer().stonesContainer()->getChildAt(1)));
    playUntil("a throw", [&] { return plays("spawnBlocker"); });

    counter().setCounterValue("boss_fight", 149);
    playUntil("his end", [&] { return plays("lastActionToWin"); });
    waitUntil("his bar is empty", [&] { return !find("ProgressBarBossBg"); });
    EXPECT_EQ(textAt("BossProgressBar.tfCount"), "0%");
    EXPECT_TRUE(hud->slideOutBoss());
    player().seconds(1);
    resize(400, 640);
    EXPECT_FALSE(find("BossProgressBar") || find("CharacterContainer")) << "a turned window brings him back";
}

TEST_F(Hud, aDuelShowsWhoseTurnItIsAndWhatEachSideHas) {
    open("61-boss-turns");
    const match3::BossAIController& duel = *level().get<match3::BossAIController>();
    const auto isActive = [&](std::string_view side) { return element<DuelSide>(side).heroContainer().active(); };
    const display::DisplayObject& goalIcon = element<DuelSide>("AntagonistContainer").goalIcon();
    const float iconScale = goalIcon.scale();
    EXPECT_FALSE(hud->requirements().getRequirementItem(0));
    EXPECT_TRUE(isActive("ProtagonisContainer"));

    playUntil("his turn", [&] { return isActive("AntagonistContainer"); });
    EXPECT_FALSE(isActive("ProtagonisContainer"));
    waitUntil("his paw", [&] { return level().get<board_view::BossViews>()->helpersHand().clip(); });
    playUntil("both have collected", [&] { return duel.bossCount() > 0 && duel.userCount() > 0; });
    settle();
    EXPECT_EQ(textAt("AntagonistContainer.tfCount"), fmt::format("{}/45", duel.bossCount()));
    EXPECT_FLOAT_EQ(goalIcon.scale(), iconScale) << "it has pulsed";
    EXPECT_EQ(textAt("ProtagonisContainer.tfCount"), fmt::format("{}/{}", duel.userCount(), duel.userTotal()));
    playUntil("a bonus hits him",
              [&] { return animationAt("AntagonistContainer.CharacterContainer") == "damageIdle"; });
}

}  // namespace
}  // namespace game::screens
