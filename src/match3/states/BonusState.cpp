/*
 * Runs the bonus after a won level as a chain of steps on the timeline. start() leads through
 * doStart() to destroyBonuses(), and the end of that cascade brings onCascadeComplete(), which has
 * giveBonuses() turn the moves left into line bonuses. When the last star has landed,
 * timeLineComplete() sets _bonusesGiven and calls destroyBonuses() again; the next cascade then
 * ends the state. The flag tells the two rounds apart, and _isRunning cancels steps still waiting
 * after stop(). _view is told what to show, but no step waits for it.
 */
#include "match3/states/BonusState.h"

#include <algorithm>

#include "match3/ai/HeroState.h"
#include "match3/board/BoardEvents.h"
#include "match3/board/ColumnData.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/board/RandomGenerator.h"
#include "match3/explosions/ScoreController.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/levels/LevelsSettings.h"
#include "match3/matching/Combination.h"
#include "match3/states/BonusStateView.h"
#include "match3/timeline/BackgroundAction.h"
#include "match3/timeline/ExplodeCombinationsAction.h"
#include "match3/timeline/GameEndAction.h"
#include "match3/timeline/GameTimeline.h"

namespace game::match3 {

namespace {

constexpr float GLOW_FADE = 0.3f;
constexpr float PRAISE = 1.5f;
constexpr float STAR_INTERVAL = 0.2f;
/// The seconds that every star flies: the time for a long way at the stars' speed. On shorter ways they fly more
/// slowly.
constexpr float STAR_FLIGHT = 1.6f / 1.5f;
/// The most moves that can be left. It only limits levels that can grant any number of them.
constexpr int MOST_MOVES = 9999;

/// How many hits the cell's piece of a column still takes.
size_t columnHits(GameCell* cell) {
    // A cell without a column or a stone, or one missing from the column's list, counts as 0.
    const int* hits = cell->workColumn() && cell->getStone() ? cell->columnData->cells.find(cell) : nullptr;
    return hits && *hits > 0 ? static_cast<size_t>(*hits) : 0;
}

}  // namespace

const ClassInfo& BonusState::info() {
    static const ClassInfo info = ClassInfo::of<BonusState, Object>("match3.states.BonusState")
                                      .inject(&BonusState::_ed)
                                      .inject(&BonusState::_field)
                                      .inject(&BonusState::_levelCounter)
                                      .inject(&BonusState::_scoreController)
                                      .inject(&BonusState::_gameTimeline)
                                      .inject(&BonusState::_random)
                                      .inject(&BonusState::_builderDO)
                                      .inject(&BonusState::_view)
                                      .inject(&BonusState::_settings, "", ClassInfo::Need::Optional);
    return info;
}

void BonusState::start() {
    _isRunning = true;
    _bonusesGiven = false;
    _ed->dispatchEvent(HeroEvent(HeroEvent::PLAY, HeroState::LAST_ACTION_TO_WIN_REPEAT));
    _view->showGlow(GLOW_FADE);
    after(GLOW_FADE, [this] { doStart(); });
}

void BonusState::after(float seconds, std::function<void()> step) {
    // The test is made when the step falls due, not when it is queued, so steps left over after
    // stop() do nothing.
    const auto ifRunning = [this, step = std::move(step)] {
        if (_isRunning) {
            step();
        }
    };
    _gameTimeline->addAction(make<BackgroundAction>(Delegate<void()>::closure(this, ifRunning)), seconds);
}

void BonusState::doStart() {
    // Looks again after 0.1 s until the running cycle is over. Listening begins after that, so the
    // end of an earlier cascade isn't taken for the end of the bonus explosion.
    if (_gameTimeline->cycleStarted()) {
        after(0.1f, [this] { doStart(); });
        return;
    }
    _ed->dispatchEvent(events::Event(M3GameEvent::BONUS_STATE_START));
    _ed->addEventListener(M3GameEvent::CASCADE_COMPLETE, {this, &BonusState::onCascadeComplete});
    _view->startAutoGame();
    _view->showWellPlayedComplement();
    after(_settings && _settings->isEditor() ? 0 : PRAISE, [this] { destroyBonuses(); });
}

std::vector<GameStone*> BonusState::bonusesOnBoard() const {
    const FieldTable& table = *_field->fieldTable();
    std::vector<GameStone*> stones = table.selectStones(selectors::BONUS, SelectType::ACTIVE_FIELD);
    for (GameCell* cell : table.selectCells(nullptr, SelectType::ACTIVE_FIELD)) {
        // A stone is put in once for each hit that its column still takes: 3 hits give three
        // entries, 0 gives none.
        stones.insert(stones.end(), columnHits(cell), cell->getStone());
    }
    return stones;
}

void BonusState::destroyBonuses() {
    std::vector<GameStone*> stones = bonusesOnBoard();
    // Without an explosion there is no cascade to wait for, so the next stage is called directly.
    // In the second round no moves are left by then, and giveBonuses() goes on to endState().
    if (stones.empty()) {
        giveBonuses();
        return;
    }
    _gameTimeline->startCycle(CycleMode::END_BONUS);
    GameStone* centre =
        _field->fieldTable()->createStone(StoneType::EMPTY, stones.front()->posX(), stones.front()->posY());
    centre->duplicate = true;
    auto* all = _field->arena().create<Combination>(centre, nullptr, stones, Combination::Stones{},
                                                    ExplosionEffect::DESTROY_BONUSES);
    _gameTimeline->addAction(make<ExplodeCombinationsAction>(std::vector{all}), 0.3f);
}

void BonusState::onCascadeComplete(events::Event&) {
    if (_bonusesGiven) {
        endState();
    } else {
        giveBonuses();
    }
}

void BonusState::giveBonuses() {
    _ed->dispatchEvent(events::Event(M3GameEvent::BONUS_CLEAN_CYCLE_END, false, false, refTo(_levelCounter)));
    if (!initStepBonuses()) {
        endState();
    }
}

std::vector<int> BonusState::getBonusCount(int moves) {
    std::vector<int> counts;
    for (int spent = 0; spent < moves; spent += counts.back()) {
        // 12 moves give 1,1,1,1,1,3,3,1; zero or fewer give an empty list.
        counts.push_back(std::min(spent < 5 ? 1 : 3, moves - spent));
    }
    return counts;
}

bool BonusState::initStepBonuses() {
    const int remaining =
        std::min(_levelCounter->getValue("has_moves") - _levelCounter->getValue("move_count"), MOST_MOVES);
    std::vector<int> counts = getBonusCount(remaining);
    std::vector<GameStone*> candidates =
        _field->fieldTable()->selectStones(selectors::FOR_BONUS, SelectType::ACTIVE_FIELD);
    if (counts.empty() || candidates.empty()) {
        return false;
    }
    // A stone takes one bonus, so with 3 candidates for 8 bonuses just the first 3 counts are
    // kept. This also keeps the draw below from running out of candidates.
    counts.resize(std::min(counts.size(), candidates.size()));

    std::vector<GameStone*> chosen;
    while (chosen.size() < counts.size()) {
        const auto next = candidates.begin() + _random->nextInt(static_cast<int>(candidates.size()) - 1);
        chosen.push_back(*next);
        // Taken out so that no stone is drawn twice. The draws come from the level's generator, so
        // their number and order affect what it gives later.
        candidates.erase(next);
    }
    float landing = 0;
    for (size_t index = 0; index < counts.size(); ++index) {
        GameStone* stone = chosen[index];
        const float leaving = STAR_INTERVAL * static_cast<float>(index);
        // Flights last equally long, so the stars land in the order they leave, and after the loop
        // this holds the latest time: with 8 stars, 1.4 s + 1.07 s = 2.47 s.
        landing = leaving + STAR_FLIGHT;
        after(leaving, [this, stone] { _view->showStarFromPanel(*stone, STAR_FLIGHT); });
        after(landing, [this, stone, moves = counts[index]] { createRandomBonusComplete(stone, moves); });
    }
    after(landing, [this] { timeLineComplete(); });

    // The score for the moves that don't become stars; the others score when their stars land.
    const Score score = _scoreController->getEndGameStepBonus();
    // With 12 moves left and 8 stars, 4 moves score here and 8 on landing.
    for (int move = static_cast<int>(counts.size()); move < remaining && score.value > 0; ++move) {
        _field->addBonusScore(score);
    }
    return true;
}

void BonusState::createRandomBonusComplete(GameStone* stone, int movesToBurn) {
    stone->setEffect(StoneEffect::getRandomLine(_random->nextDouble()));
    const Score score = _scoreController->getEndGameStepBonus();
    if (score.value > 0) {
        _view->showScore(stone->posX(), stone->posY(), _field->addBonusScore(score).value);
    }
    _view->showBonus(*stone);
    setMoveCount(_levelCounter->getValue("move_count") + movesToBurn);
}

void BonusState::setMoveCount(int count) {
    _levelCounter->setCounterValue("move_count", count);
    _ed->dispatchEvent(events::Event(M3GameEvent::UPDATE_MOVES_COUNT));
}

void BonusState::timeLineComplete() {
    // Spends what the stars didn't: if 12 moves were left but 3 stones could take a bonus, the
    // stars burned 3 and the other 9 go here.
    setMoveCount(_levelCounter->getValue("has_moves"));
    _bonusesGiven = true;
    destroyBonuses();
}

void BonusState::endState() {
    _view->killAllEffects();
    stop();
    _view->hideGlow(GLOW_FADE);
    // Added without after(), because stop() has just cleared _isRunning and the step would be
    // dropped.
    _gameTimeline->addAction(make<GameEndAction>(), 0.3f);
}

void BonusState::stop() {
    _isRunning = false;
    // The injected pointers start as null, so this and dispose() test them before use.
    if (_ed) {
        _ed->removeEventListener(M3GameEvent::CASCADE_COMPLETE, {this, &BonusState::onCascadeComplete});
    }
}

void BonusState::dispose() {
    stop();
    if (_view) {
        _view->hideGlow(0);
        _view->killAllEffects();
    }
}

}  // namespace game::match3
