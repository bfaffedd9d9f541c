/*
 * These tests play real levels by dragging stones and watch how the characters beside the board
 * react, mainly through the name of the animation each one shows. LevelsPlayer supplies the
 * running game, and playUntil makes moves until a character reaches the wanted state. Level
 * counters are set by hand to bring rare moments close. The pictures are taken at fixed delays
 * after such a moment, so the waits before them matter.
 */
#include <gtest/gtest.h>

#include <set>

#include "board_view/boss/BossViews.h"
#include "board_view/effects/EffectsLayer.h"
#include "board_view/panels/AccrualsEffect.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/ai/BossAIController.h"
#include "match3/ai/BossFightController.h"
#include "match3/board/LevelCounter.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/PersonageBunusSwapAction.h"
#include "platform/base/random.h"
#include "sample/GoalItem.h"
#include "tests/sample/LevelsPlayer.h"

namespace game::sample {
namespace {

using board_view::CharacterAnimationView;
using board_view::HeroTable;

struct CharactersTest : testing::Test, LevelsPlayer {
    void SetUp() override {
        // The seed comes before the frames that load the level, so that random choices repeat from
        // run to run. The helpers below follow screen() without a null check and rely on the wait
        // that comes next.
        seedRandom(3);
        waitUntil("the first level", [] { return screen() && hasMove(); });
    }

    static CharactersPanel& characters() { return screen()->characters(); }
    static match3::LevelCounter& counter() { return *screen()->field().getCounter(); }
    static const std::string& animationOf(const HeroContainer* character) { return character->view()->animationName(); }

    /// Makes moves until the condition holds, which is looked at in every frame.
    void playUntil(std::string_view what, const std::function<bool()>& condition) {
        // Plenty of moves, so that the level isn't lost before the condition comes true.
        counter().setCounterValue("has_moves", 99);
        const auto isAtRest = [] {
            return hasMove() && !screen()->level().get<match3::GameTimeline>()->cycleStarted();
        };
        while (!condition()) {
            // The condition is looked at during the wait as well as between moves, since an
            // animation may start and end while the stones are still falling.
            waitUntil(what, [&] { return condition() || isAtRest(); });
            if (!condition()) {
                move();
                // These frames let the drag start a cycle. Asked at once, isAtRest could still be
                // true and a second move would follow too early.
                player().frames(2);
            }
        }
    }
};

TEST_F(CharactersTest, eachHasAnAnimationForEveryStateOfItsTable) {
    const std::pair<const char*, const HeroTable&> cast[] = {
        {CharacterAnimationView::MAIN_CHARACTER, HeroTable::protagonist()},
        {CharacterAnimationView::ANTAGONIST, HeroTable::antagonist()},
        {CharacterAnimationView::BOSS_AI_PROTAGONIST, HeroTable::bossAI()},
        {CharacterAnimationView::BOSS_AI_ANTAGONIST, HeroTable::bossAI()},
    };
    for (const auto& [skeleton, table] : cast) {
        const Ref<CharacterAnimationView> view = CharacterAnimationView::create(skeleton);
        ASSERT_TRUE(view && view->getStoneContainer()) << skeleton;
        // States are gathered from both ends of the transitions, so one that can be entered but
        // has no row of its own is checked too. The set keeps repeated states from being checked
        // twice.
        std::set<HeroTable::State> states;
        for (const HeroTable::Transitions& row : table.transitions) {
            states.insert(row.from);
            states.insert(row.to.begin(), row.to.end());
        }
        for (const HeroTable::State& state : states) {
            // The animation's name depends on the stage as well as the state, so each state is
            // tried with stages 1 to 3.
            for (int stage = 1; stage <= 3; ++stage) {
                EXPECT_TRUE(view->hasAnimation(table.animationOf(state, stage))) << table.animationOf(state, stage);
            }
        }
        view->dispose();
    }
}

TEST_F(CharactersTest, theHeroineAnswersToTapsAndFretsOverTheLastMoves) {
    const HeroContainer* const heroine = characters().heroine();
    // The player stays idle long enough for the hint to show in the picture.
    player().seconds(5.5);
    picture("hint");
    // Successive taps go through the reactions in order. The pause after each lets it play before
    // the next tap.
    for (const char* reaction : {"characterClick1", "characterClick2", "characterClick3"}) {
        tap("HeroContainer");
        player().frames(1);
        EXPECT_EQ(animationOf(heroine), reaction);
        player().seconds(1.6);
    }
    // So few red stones keep the move from winning the level. With 6 moves left, one drag leaves
    // 5, which is where the fretting begins.
    counter().setCounterValue("red", -1000);
    counter().setCounterValue("has_moves", 6);
    ASSERT_TRUE(move());
    waitUntil("she frets", [&] { return animationOf(heroine) == "last5MovesIdle"; });
}

TEST_F(CharactersTest, theBossIsHitThrowsAndIsBeaten) {
    open("60-boss-fight");
    const HeroContainer* const boss = characters().boss();
    // Only the beginning of the name is compared, so any variant of the hit animation will do.
    playUntil("a hit", [&] { return animationOf(boss).starts_with("damage"); });
    EXPECT_LT(characters().bossHealthPercent(), 100);
    playUntil("a blocker in his hand", [&] { return animationOf(boss).starts_with("characterBlockerIdle"); });
    // The blocker must really be in his hand and not just in the animation's name: the effect is
    // looked for as the second child of his stones container.
    EXPECT_NE(dynamic_cast<board_view::AccrualsEffect*>(boss->stonesContainer()->getChildAt(1)), nullptr);
    picture("fight-warning");
    playUntil("a throw", [&] { return animationOf(boss).starts_with("spawnBlocker"); });
    player().seconds(0.9);
    picture("fight-throw");

    // This brings the fight near its end instead of playing it all through. His health must read
    // exactly 0 by the time the final animation runs.
    counter().setCounterValue("boss_fight", 149);
    playUntil("his end", [&] { return animationOf(boss) == "lastActionToWin"; });
    EXPECT_EQ(characters().bossHealthPercent(), 0);
    player().seconds(1);
    picture("fight-won");
}

TEST_F(CharactersTest, aFinishedTaskLeavesThePanel) {
    open("60-boss-fight");
    // Setting the counter saves collecting the red stones one by one. Two goals afterwards show
    // that the finished one was taken out and not merely followed by another.
    counter().setCounterValue("red", 15);
    playUntil("the next task", [] { return screen()->panel().goals().back()->requirement().getKey() == "yellow"; });
    EXPECT_EQ(screen()->panel().goals().size(), 2U);
}

TEST_F(CharactersTest, theRivalMovesWithHisPawAndCountsOnHisCard) {
    open("61-boss-turns");
    const auto bossCount = [] { return screen()->field().bossAIController()->bossCount(); };
    // The field's player flag is false while the rival is on turn.
    playUntil("his turn", [] { return !screen()->field().player; });
    player().seconds(0.6);
    picture("duel-turn");
    // The character whose turn it is stands larger than the other.
    EXPECT_GT(characters().boss()->view()->scaleX(), characters().heroine()->view()->scaleX());
    waitUntil("his paw", [] { return screen()->level().get<board_view::BossViews>()->helpersHand().clip(); });
    player().seconds(0.7);
    picture("duel-paw");

    // Waiting for the player's turn as well means that he has finished and his count has stopped
    // growing. The two seconds then let his card catch up: with 7 collected it must show 38.
    playUntil("he collects", [&] { return bossCount() > 0 && screen()->field().player; });
    player().seconds(2);
    EXPECT_EQ(characters().bossGoals().front()->left(), 45 - bossCount());
    playUntil("a bonus hits him", [] { return animationOf(characters().boss()) == "damageIdle"; });
    resize(400, 640);
    player().seconds(0.5);
    picture("duel-portrait");
}

TEST_F(CharactersTest, theHeroineSwapsTwoStonesByHand) {
    match3::GameField& field = screen()->field();
    match3::GameStone* const one = field.getStone(1, 2);
    match3::GameStone* const two = field.getStone(5, 4);
    const auto wrapperOf = [](const match3::GameStone* stone) {
        return screen()->level().get<board_view::StoneLayer>()->getStoneWrapper(stone);
    };
    // Taken before the swap, because this is the place where the other stone has to land.
    const Point oldPlace = wrapperOf(one)->position();
    screen()->level().get<match3::GameTimeline>()->addAction(make<match3::PersonageBunusSwapAction>(one, two), 0);
    // The wrappers are hidden while she holds the stones, so both being invisible marks the moment
    // when she has picked them up.
    waitUntil("she has both", [&] { return !wrapperOf(one)->visible() && !wrapperOf(two)->visible(); });
    player().seconds(0.2);
    picture("booster-swap");
    waitUntil("she throws them", [&] { return wrapperOf(two)->visible(); });
    waitUntil(
        "it has landed", [&] { return (wrapperOf(two)->position() - oldPlace).length() < 0.5F; }, 1);
    // Landing doesn't end the action. The cycle must stay open until her figure has left the
    // effects layer, which is awaited next.
    EXPECT_TRUE(screen()->level().get<match3::GameTimeline>()->cycleStarted()) << "the rules wait for her";
    waitUntil("she has left",
              [] { return screen()->level().get<board_view::EffectsLayer>()->overStoneEffects->numChildren() == 0; });
}

}  // namespace
}  // namespace game::sample
