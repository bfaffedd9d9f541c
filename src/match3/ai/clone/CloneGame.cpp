/*
 * Tries out moves on a hidden copy of the live board. Each trial rewinds the arena, copies the
 * board by position, makes the move on the clone's own stones, and steps the timeline until the
 * cycle ends. Then the counters and exploded stones are collected and the board is copied once
 * more, so the clone matches the live one again. This rests on _cellStones, which has one stone
 * for each cell in the order of the board walk.
 */
#include "match3/ai/clone/CloneGame.h"

#include "match3/ai/clone/GameTimelineClone.h"
#include "match3/board/DropData.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/MotionData.h"
#include "match3/board/RandomGenerator.h"
#include "match3/board/StoneCounter.h"
#include "match3/explosions/ScoreController.h"
#include "match3/matching/Combination.h"
#include "match3/matching/CombinationFinder.h"
#include "match3/mechanics/chest/ChestController.h"
#include "match3/mechanics/motion/MotionController.h"
#include "match3/mechanics/swipe/SwipeBonusController.h"
#include "match3/mechanics/swipe/SwipeController.h"
#include "match3/timeline/AbstractStonePathfinder.h"
#include "match3/timeline/CycleLimit.h"
#include "match3/timeline/ExplodeCombinationsAction.h"
#include "match3/timeline/SwapAction.h"
#include "platform/base/Log.h"

namespace game::match3 {

namespace {

/// The longest time that a trial may take: a minute of the level's time. As no new stones fall in, a move usually takes
/// a few seconds.
constexpr int LONGEST_TRIAL_FRAMES = 6000;

}  // namespace

// initField() is registered as the post-construct step because it uses the injected field and
// timeline.
const ClassInfo& CloneGame::info() {
    static const ClassInfo info = ClassInfo::of<CloneGame, Object>("match3.ai.clone.CloneGame")
                                      .inject(&CloneGame::_field)
                                      .inject(&CloneGame::_timeline)
                                      .inject(&CloneGame::_cycleLimit)
                                      .inject(&CloneGame::_motionController)
                                      .inject(&CloneGame::_swipeController)
                                      .inject(&CloneGame::_swipeBonusController)
                                      .inject(&CloneGame::_random)
                                      .inject(&CloneGame::_stoneCounter)
                                      .inject(&CloneGame::_scoreController)
                                      .inject(&CloneGame::_fallController)
                                      .inject(&CloneGame::_chestController)
                                      .inject(&CloneGame::_combinationFinder)
                                      .postConstruct(&CloneGame::initField);
    return info;
}

void CloneGame::initField() {
    _field->fieldTable()->walk(SelectType::ALL_FIELD, nullptr, [this](GameCell* cell) {
        GameStone* dealt = cell->getStone();
        // A cell dealt without a stone gets an empty one, so that there is an object to fill when
        // a live stone stands there later.
        _cellStones.push_back(dealt ? dealt
                                    : _field->fieldTable()->createStone(StoneType::EMPTY, cell->posX(), cell->posY()));
        cell->isClone = _cellStones.back()->isClone = true;
        return true;
    });
    _timeline->startGame();
    // Taken last, so that the stones created above and whatever startGame() puts into the arena
    // survive each rewind.
    _dealt = _field->arena().mark();
}

// Copying the live board.

void CloneGame::configure(const GameField& live) {
    // Frees what the last trial created, including the drop data that cells may still point to, so
    // copyBoard() has to follow at once. The controllers after it are reset or updated only when
    // the new state is in place.
    _field->arena().rewind(_dealt);
    copyBoard(live);
    _stoneCounter->update();
    _scoreController->resetScores();
    _scoreController->resetCombo();
    _field->resetCheckers();
    _fallController->buildTeleportsDirections();
    _chestController->resetTrial();
    _chestController->updateChests();
    _motionController->updateMotionStones();
}

/// Copies the whole board, not only the visible part: the last trial may have left its stones anywhere.
void CloneGame::copyBoard(const GameField& live) {
    _field->player = live.player;
    _field->setCamera(live.currentCamera());
    _field->getCounter()->applyCopy(*live.getCounter(), false);
    _field->getCounter()->mode = live.getCounter()->mode;
    // With both seeds copied, a trial starts from the same random state as the live board.
    _random->seedRandom = live.fieldTable()->random()->seedRandom;
    _random->seedStonesRandom = live.fieldTable()->random()->seedStonesRandom;

    auto own = _cellStones.begin();
    _field->fieldTable()->walk(SelectType::ALL_FIELD, nullptr, [&](GameCell* cell) {
        // The iterator advances for each cell, even one whose live cell is empty; skipping a step
        // would give the later cells the wrong stones. It also needs this walk to visit the cells
        // in the same order as the one in initField().
        GameStone* stone = *own++;
        const GameCell& liveCell = *live.getCell(cell->posX(), cell->posY());
        copyCell(liveCell, *cell);
        cell->putStone(liveCell.getStone() ? stone : nullptr);
        if (liveCell.getStone()) {
            copyStone(*liveCell.getStone(), *stone);
        }
        return true;
    });
}

void CloneGame::copyCell(const GameCell& from, GameCell& to) {
    // Only the CellState part is assigned as a whole. What the cell points to is handled
    // separately below, so that the clone doesn't share objects with the live board.
    static_cast<CellState&>(to) = from;
    // Lives in the arena and is therefore made anew with each copy.
    to.dropData = from.dropData ? _field->arena().create<DropData>(*from.dropData) : nullptr;
    if (from.motionData && to.motionData) {
        to.motionData->apply(*from.motionData);
    }
    updateColonum(from, to);
}

void CloneGame::updateColonum(const GameCell& from, GameCell& to) {
    if (!from.columnData) {
        to.columnData = nullptr;
        return;
    }
    if (!to.columnData) {
        // Cells keep a pointer to this entry, which is sound because a std::map doesn't move its
        // elements when others are added. The entry is reused if a column comes back to the cell.
        to.columnData = &_lateColumns[&to];
    }
    to.columnData->apply(*from.columnData, *_field->fieldTable());
}

void CloneGame::copyStone(const GameStone& from, GameStone& to) {
    from.getInfo().cloneTo(to.getInfo(), *_field);
    to.setPosition(from.posX(), from.posY());
    // The move state is reset and not copied, so neither a movement on the live board nor one left
    // over from a trial carries over.
    static_cast<StoneMoveState&>(to) = {};
}

// Trials.

CombinationData CloneGame::startCreateCombinationData(Combination& move, const GameField& live) {
    configure(live);
    // The move is made here, before the cycle starts; the cycle itself only explodes the matches
    // that it gave.
    CombinationData data{&move, getCombinations(move), {}, nullptr};
    _timeline->startCycle(CycleMode::USER_MOVE);
    _cycleLimit->executeCycleStartMechanic();  // otherwise all trials of the level would count as one endless move
    _timeline->addAction(make<ExplodeCombinationsAction>(data.combinations), 0);
    // A minute in 6000 frames makes 10 ms a frame, so a move of 3 s takes about 300 steps. The
    // limit stops a trial whose cycle doesn't end by itself.
    for (int frame = 0; frame < LONGEST_TRIAL_FRAMES && _timeline->cycleStarted(); ++frame) {
        _timeline->playNextFrame();
    }
    // The counters are copied before copyBoard() overwrites them with the live values.
    data.levelCounter = _field->getCounter()->copy();
    // The cast is unchecked, so the clone's context must provide a GameTimelineClone as its
    // timeline.
    data.explodedStones = static_cast<GameTimelineClone*>(_timeline)->resetTest();
    // Calls copyBoard() and not configure(), because rewinding the arena now would free what the
    // result may still refer to.
    copyBoard(live);
    return data;
}

GameStone* CloneGame::getCloneStone(const GameStone* live) const {
    return _field->getStone(live->posX(), live->posY());
}

/// Makes the move. One that the board no longer allows gives no matches.
std::vector<Combination*> CloneGame::getCombinations(const Combination& move) {
    GameStone* stone = getCloneStone(move.stone());
    if (stone && stone->countsAs() == StoneType::SWIPE) {
        return getSwipeCombination(move, stone);
    }
    // A move without a direction, or whose stone is gone, has no partner and so ends with an empty
    // list.
    GameStone* other = stone && move.direction()
                           ? SwapAction::findPartner(*_field, *_combinationFinder, stone, move.direction())
                           : nullptr;
    if (!other) {
        return {};
    }
    // An ice cream that rolls without a swap is told apart before the board is touched, as in the
    // boss's own move.
    if (stone->countsAs() == StoneType::ICE_CREAM && SwapAction::iceCreamNoSwap(stone, other)) {
        return SwapAction::findRollCombinations(*_field, stone, other);
    }
    _field->swap(stone, other);
    return _field->findCombinations(std::vector{stone, other});
}

std::vector<Combination*> CloneGame::getSwipeCombination(const Combination& move, GameStone* stone) {
    std::vector<GameStone*> path;
    for (const GameStone* live : move.stones()) {
        // Path stones without a counterpart on the clone are left out: if one of five is missing,
        // the controller gets four and decides whether they still make a swipe.
        if (GameStone* own = getCloneStone(live)) {
            path.push_back(own);
        }
    }
    Combination* swipe = _swipeController->createSwipeCombination(stone, path);
    if (!swipe) {
        return {};
    }
    // Set before updateCombination(), in the same order as for the boss's swipe, so that trial and
    // real move are prepared alike.
    stone->destructibleSwipe = true;
    _swipeBonusController->updateCombination(swipe);
    return {swipe};
}

}  // namespace game::match3
