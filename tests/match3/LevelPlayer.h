// A simulated player who plays a whole level, as fast as possible.
#pragma once

#include <random>
#include <string>

#include "match3/board/InteractionController.h"
#include "match3/board/M3GameEvent.h"
#include "match3/generation/mechanicSelectors.h"
#include "match3/matching/Combination.h"
#include "match3/mechanics/swipe/SwipeController.h"
#include "match3/timeline/SwapAction.h"
#include "platform/tween/Tweens.h"
#include "tests/match3/BoardHistory.h"
#include "tests/match3/TestLevel.h"
#include "tests/match3/findSwipe.h"

namespace game::match3 {

/// The player's choices come from a random generator of its own, not from the level's.
class LevelPlayer : public Object {
public:
    enum class Style {
        /// Makes any move, and now and then an impossible one.
        RANDOM,
        /// Makes the move with which the most stones explode.
        GREEDY,
        /// Like RANDOM, and often while stones still fall.
        HASTY,
        /// Waits for the hint, and makes that move. Swipes where a goal asks for it.
        HINTED,
    };

    LevelPlayer(TestLevel& level, Style style, unsigned seed) : _level(level), _style(style), _random(seed) {}

    /// Plays the level to its end. Returns "levelComplete" or "levelFail", or "" if the level stood still for too long
    /// or accepted no move.
    const std::string& play() {
        start();
        return playOn();
    }

    /// The same for a level that has been started. It may have been lost already.
    const std::string& playOn() {
        constexpr int MOST = 2000;
        _outcome.clear();
        while (movesMade < MOST && waitForTurn()) {
            move();
        }
        return _outcome;
    }

    void start() {
        if (BoardHistory::isWanted()) {
            _history = make<BoardHistory>(_level);
        }
        for (const char* end : {M3GameEvent::LEVEL_COMPLETE, M3GameEvent::LEVEL_FAIL}) {
            _level.get<events::EventDispatcher>().addEventListener(end, {this, &LevelPlayer::onEnd});
        }
        LevelCounter& counter = *_level.field().getCounter();
        const LevelRequirement* moves = _level.get<FieldBuilderDO>().getRequirementByType("moves");
        counter.mode = moves ? "modeMoves" : "";
        counter.setCounterValue("has_moves", moves ? moves->getCount() : 30);
        _level.get<InteractionController>().unlock();
        timeline().startGame();
    }

    /// Lets time pass until the player may move. False when the level has ended, or nothing happens any more.
    bool waitForTurn() {
        constexpr float LONGEST = 600;
        for (float waited = 0; _outcome.empty() && waited < LONGEST; waited += frame) {
            if (_level.field().active && !waitsForHint() &&
                (!timeline().cycleStarted() || (waited > 0 && losesPatience()))) {
                return true;
            }
            timeline().advanceTime(frame);
            tween::Tweens::advance(frame);
        }
        return false;
    }

    void move() {
        if (!(_style == Style::HINTED ? swipeForGoal() : swipe())) {
            timeline().addAction(chooseSwap(), 0);
        }
        ++movesMade;
    }

    Ref<SwapAction> chooseSwap() {
        Arena& arena = _level.field().arena();
        const Arena::Mark before = arena.mark();
        const auto [stone, direction] = chooseMove();
        arena.rewind(before);
        return make<SwapAction>(stone, direction);
    }

    const std::string& outcome() const { return _outcome; }

    int movesMade = 0;
    /// Seconds between two frames of the simulated screen.
    float frame = 0.25f;

private:
    struct Move {
        GameStone* stone;
        const Direction* direction;
    };

    GameTimeline& timeline() { return _level.get<GameTimeline>(); }
    size_t choose(size_t count) { return _random() % count; }

    bool waitsForHint() { return _style == Style::HINTED && _level.get<HintsManager>().isAnalyzing(); }
    bool losesPatience() { return _style == Style::HASTY && choose(6) == 0 && !stonesInSight().empty(); }
    std::vector<GameStone*> stonesInSight() {
        return _level.table().selectStones(selectors::ALL, SelectType::ACTIVE_FIELD);
    }

    /// In every other case where that is possible, draws a random path from a swipe stone.
    bool swipe() {
        const auto starts = _level.table().selectStones(selectors::SWIPE_STONE, SelectType::ACTIVE_FIELD);
        if (starts.empty() || timeline().cycleStarted() || choose(2) == 0) {
            return false;
        }
        SwipeController& swipes = _level.get<SwipeController>();
        swipes.startSwipe(starts[choose(starts.size())]);
        const std::vector<GameStone*> stones = stonesInSight();
        for (int attempt = 0; attempt < 200; ++attempt) {
            swipes.nextSwipe(stones[choose(stones.size())]);
        }
        swipes.endSwipe();
        return true;
    }

    /// Where a goal asks for it and it is possible.
    bool swipeForGoal() {
        const std::vector<GameStone*> path = findSwipeForGoal(_level.injector());
        if (path.empty()) {
            return false;
        }
        SwipeController& swipes = _level.get<SwipeController>();
        swipes.startSwipe(path.front());
        std::for_each(path.begin() + 1, path.end(), [&](GameStone* stone) { swipes.nextSwipe(stone); });
        swipes.endSwipe();
        return true;
    }

    Move chooseMove() {
        if (const Combination* hint = _level.get<HintsManager>().getBestCombination();
            hint && _style == Style::HINTED) {
            return {hint->stone(), hint->direction()};
        }
        const std::vector<Combination*> moves = _level.field().findPossibleCombination(RULE_EQUAL_TYPE);
        if (moves.empty() || (_style != Style::GREEDY && choose(8) == 0)) {
            const auto stones = stonesInSight();
            return {stones[choose(stones.size())], Direction::normal()[choose(4)]};
        }
        const Combination* chosen =
            _style != Style::GREEDY
                ? moves[choose(moves.size())]
                : *std::ranges::max_element(moves, {}, [](const Combination* move) { return move->stones().size(); });
        return {chosen->stone(), chosen->direction()};
    }

    void onEnd(events::Event& event) { _outcome = event.type(); }

    TestLevel& _level;
    Style _style;
    std::minstd_rand _random;
    std::string _outcome;
    Ref<BoardHistory> _history;
};

}  // namespace game::match3
