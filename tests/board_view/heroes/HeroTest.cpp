/*
 * Checks which animations a Hero plays for a sequence of requested states, given the table of
 * transitions he is built with. The hero asks a view to play a name and hands it a callback; the
 * test's view only writes the name down and keeps the callback, so the test itself decides when an
 * animation ends.
 */
#include <gtest/gtest.h>

#include "board_view/heroes/Hero.h"

namespace game::board_view {

namespace {

using S = match3::HeroState;

struct WrittenView : IHeroView {
    void playStateAnimation(const std::string& name, bool repeat, Delegate<void()> onComplete) override {
        // A repeating animation has no end to report, so its callback is dropped and a script
        // can't end it.
        played += name + " ";
        complete = repeat ? Delegate<void()>() : onComplete;
    }

    std::string played;
    Delegate<void()> complete;
};

}  // namespace

TEST(Hero, playsWhatPriorityQueueAndTableAllow) {
    /// Stands for the end of the running animation in a list of requests.
    const Hero::State END = nullptr;
    // A script for one hero: his table, the states requested in order, and the names that he must
    // have played, each followed by a space.
    struct Case {
        const char* what;
        const HeroTable& table;
        std::vector<Hero::State> steps;
        const char* played;
    };
    // In the row with the throw, LAST_5_MOVES is requested second but played last, after
    // spawnBlockerSTG1 has ended, and IDLE_ACTION isn't played at all. In the row about freezing,
    // LAST_5_MOVES is dropped and he still reaches the idle animation of stage 2.
    const Case cases[] = {
        {"a follow-up", HeroTable::protagonist(), {S::SUCCESSFUL_MOVE, END}, "successfulMove characterPassiveIdle "},
        {"an equal priority interrupts",
         HeroTable::protagonist(),
         {S::SUCCESSFUL_MOVE, S::LAST_5_MOVES, END},
         "successfulMove last5Moves last5MovesIdle "},
        {"an unknown state, and a transition that the table lacks",
         HeroTable::protagonist(),
         {S::DAMAGE, S::COLLECT_ITEM, END, S::CLICK_1, S::COLLECT_ITEM_FINISH},
         "collectingItem collectingItemIdle collectingItemFinished "},
        {"a lower priority waits until the throw is over",
         HeroTable::antagonist(),
         {S::PREPARE_SPAWN_BLOCKER, S::LAST_5_MOVES, S::IDLE_ACTION, END, S::SPAWN_BLOCKER, END},
         "prepareSpawnBlockerSTG1 characterBlockerIdleSTG1 spawnBlockerSTG1 last5MovesSTG1 "},
        {"stages",
         HeroTable::antagonist(),
         {S::CHANGE_STAGE_12, END, S::CHANGE_STAGE_23, END, S::LAST_ACTION_TO_WIN},
         "changeSTG12 characterPassiveIdleSTG2 changeSTG23 characterPassiveIdleSTG3 lastActionToWin "},
        {"a waiting state that can't follow doesn't freeze him",
         HeroTable::antagonist(),
         {S::PREPARE_SPAWN_BLOCKER, S::SPAWN_BLOCKER, S::CHANGE_STAGE_12, S::LAST_5_MOVES, END, END},
         "prepareSpawnBlockerSTG1 spawnBlockerSTG1 changeSTG12 characterPassiveIdleSTG2 "},
        {"a hit lasts until the turn comes",
         HeroTable::bossAI(),
         {S::BOSS_AI_DAMAGE, END, S::BOSS_AI_IDLE, S::BOSS_AI_DAMAGE_OUT, END},
         "damage damageIdle damageOut characterPassiveIdle "},
    };
    for (const Case& each : cases) {
        WrittenView view;
        const auto hero = make<Hero>(each.table, view);
        // Forgets what the hero played while he was being built, so that the record starts with
        // the first step.
        view.played.clear();
        for (const Hero::State& step : each.steps) {
            if (step) {
                hero->transitionToState(step);
            } else {
                // The callback is taken out before it is called, because the call may start the
                // next animation and store a new callback in the same field.
                std::exchange(view.complete, nullptr)();
            }
        }
        EXPECT_EQ(view.played, each.played) << each.what;
    }
}

}  // namespace game::board_view
