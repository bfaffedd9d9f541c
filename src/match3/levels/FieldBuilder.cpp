/*
 * Builds a playable board from a level and its player's data. It first checks and adjusts the
 * data, then constructs the level's members, seeds the random generator and wires the members
 * together. Next it lays out the field, sets up the mechanics in a fixed order, plants a move
 * where none exists and deals the stones left to chance. The members share one injector and the
 * random generator, so changing the order of steps can change the board that a seed gives.
 */
#include "match3/levels/FieldBuilder.h"

#include <stdexcept>

#include "match3/board/GameField.h"
#include "match3/board/PerkUseHelper.h"
#include "match3/board/RandomGenerator.h"
#include "match3/board/specialDrops.h"
#include "match3/explosions/ScoreController.h"
#include "match3/generation/StoneGenerator.h"
#include "match3/generation/StoneListGenerator.h"
#include "match3/goals/RequirementCheckers.h"
#include "match3/levels/BoardShuffle.h"
#include "match3/levels/LevelsSettings.h"
#include "match3/matching/BonusCollector.h"
#include "match3/matching/CombinationFinder.h"
#include "match3/mechanics/EaseController.h"
#include "match3/mechanics/RuneController.h"
#include "match3/mechanics/SimplificationController.h"
#include "match3/mechanics/camera/CameraController.h"
#include "match3/mechanics/cell_color/CellColorController.h"
#include "match3/mechanics/climb/ClimbController.h"
#include "match3/mechanics/column/ColumnController.h"
#include "match3/mechanics/conveyors/ConveyorController.h"
#include "match3/mechanics/flower/FlowerController.h"
#include "match3/mechanics/ghost/GhostController.h"
#include "match3/mechanics/mirror/MirrorController.h"
#include "match3/mechanics/motion/MotionController.h"
#include "match3/mechanics/platforms/PlatformController.h"
#include "match3/mechanics/platforms/PlatformTrigerStonesController.h"
#include "match3/mechanics/poster/PosterController.h"
#include "match3/mechanics/start_boosters/StartBoostersController.h"
#include "match3/mechanics/swapblocks/SwapblockController.h"
#include "match3/mechanics/wolf/WolfController.h"
#include "match3/replay/ReplayRecorder.h"
#include "match3/statistics/CategoryLevels.h"
#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/base/random.h"
#include "platform/context/AppContext.h"
#include "platform/events/EventDispatcher.h"
#include "platform/util/ArrayUtils.h"
#include "platform/util/Cc.h"

namespace game::match3 {

namespace {

constexpr const char* CHANNEL = "FieldBuilder";

// The fold over the comma runs from left to right, so the order of the template arguments is the
// order of the setups.
template <class... Mechanics>
void setupSources(context::Injector& injector) {
    (injector.get<Mechanics>()->setupSource(), ...);
}

void checkCameras(const FieldBuilderDO& level) {
    for (const CameraItem& camera : level.cameras.list) {
        // Checked before anything is created, so a bad camera stops the build early.
        if (!Area{0, 0, level.levelSource.width, level.levelSource.height}.contains(camera.posX, camera.posY)) {
            throw std::invalid_argument(fmt::format("the camera at {}:{} is off the board", camera.posX, camera.posY));
        }
    }
}

void countDealtSwipes(const GameField& board, CategoryLevels& statistics) {
    board.fieldTable()->walk(SelectType::ALL_FIELD, nullptr, [&](const GameCell* cell) {
        statistics.createdSwipesCount += cell->getStone() && cell->getStone()->effect() == StoneEffect::SWIPE;
        return true;
    });
}

/// Makes sure that there is a move among the stones that are left to chance.
void createCombinationAtRandomStones(GameField& board) {
    std::vector<Combination*> moves = board.findPossibleCombinationForRandomStones();
    // Shuffled with the board's own generator, so that a seed leads to the same choice again.
    ArrayUtils::shuffleArray(moves, *board.fieldTable()->random());
    // Stops at the first move that can be planted. If none can, the first of the shuffled list is
    // tried again with the extra argument set to true; without candidates, the board stays as it
    // is.
    const bool isPlanted =
        std::ranges::any_of(moves, [&](Combination* move) { return board.tryCreateCombination(move); });
    if (!isPlanted && !moves.empty()) {
        board.tryCreateCombination(moves.front(), true);
    }
}

void checkAndCreateCombination(GameField& board) {
    if (!BoardShuffle::havePossibleCombinations(board)) {
        createCombinationAtRandomStones(board);
    }
}

// A board with cameras needs a move within each camera's view, so each is made current in turn.
// The last one stays set, and the caller has to select the start camera again.
void checkAndCreateCombinations(GameField& board, const std::vector<CameraItem>& cameras) {
    if (cameras.empty()) {
        checkAndCreateCombination(board);
    }
    for (const CameraItem& camera : cameras) {
        board.setCamera(&camera);
        checkAndCreateCombination(board);
    }
}

/// Deals the stones that are left to chance. Their bonuses stay.
void fillRandomStones(GameField& board) {
    // The stones are collected before the first is dealt, then dealt in random order rather than
    // in the order of the board. A second call picks up just those that still count as random.
    const auto isLeftToChance = [](GameCell*, GameStone* stone) { return stone->countsAs() == StoneType::RANDOM; };
    std::vector<GameStone*> stones = board.fieldTable()->selectStones(isLeftToChance);
    ArrayUtils::shuffleArray(stones, *board.fieldTable()->random());
    for (const GameStone* stone : stones) {
        board.generateStartStone(stone->posX(), stone->posY(), stone->effect());
    }
}

// The last resort after dealing. A board with a move is left alone, and one that can't have a move
// at all is logged and kept; otherwise the stones are shuffled, limited to the kinds that the
// level allows.
void checkDeal(GameField& board, events::EventDispatcher& ed) {
    if (BoardShuffle::havePossibleCombinations(board)) {
        return;
    }
    if (!BoardShuffle::canHaveCombinations(board)) {
        Cc::logch(CHANNEL, "No combinations can be created on Field. Skip shuffling.");
        return;
    }
    Cc::logch(CHANNEL, "field doen't have any combination, try to create one");
    BoardShuffle::fillFieldAndRemoveCombinations(board, selectors::SHUFFLE_STONES(board.fieldTable()->shuffleTypes),
                                                 ed);
}

}  // namespace

Ref<GameField> FieldBuilder::create(const Ref<FieldBuilderDO>& builderDO, context::Injector& injector) {
    RequirementCheckers::validate(builderDO->requirements);
    checkCameras(*builderDO);
    // Changes the level data in place, so it has to run before the members get to see the data.
    tryUseWillChurnBonus(*builderDO);
    const auto* const settings = context::AppContext::find<LevelsSettings>();
    if (settings && !settings->FORCE_MECHANICS_MODE.empty()) {
        // A mode forced by the global settings wins over the one in the level's file.
        builderDO->mechanicsMode = settings->FORCE_MECHANICS_MODE;
    }
    // Mapped before the members are constructed and wired, so that they can ask for it.
    injector.map<FieldBuilderDO>().toValue(builderDO);
    // Members are constructed here and wired by injectInto below. The gap between the two is where
    // the board's flags and the seed are set, so that they are in place when wiring starts.
    const std::vector<Ref<Object>> logic = injector.construct(logicComponents());
    const Ref<GameField> board = injector.get<GameField>();
    board->replay = builderDO->replaySeed.has_value();
    board->unitTest = builderDO->isClone;
    // A recorded attempt brings its own seed; otherwise a random fraction is scaled by the largest
    // int32_t.
    const int32_t seed = builderDO->replaySeed.value_or(toInt(randomDouble() * 2147483647.0));
    injector.get<RandomGenerator>()->initSeed(seed);  // first, because a boss shuffles his tasks when he is injected
    Cc::logch(CHANNEL, fmt::format("Random seed = {}", seed));
    injector.injectInto(logic);
    generateField(*builderDO, seed, *board, injector);
    return board;
}

void FieldBuilder::tryUseWillChurnBonus(FieldBuilderDO& builderDO) {
    if (!builderDO.churnBonusMoves) {
        return;
    }
    Cc::logch(CHANNEL, "Use churn bonus!");
    // A level without a goal of type "moves" gets no extra moves, but still gets the full help
    // below. With 20 moves and a bonus of 5, the goal becomes 25.
    if (LevelRequirement* moves = builderDO.getRequirementByType("moves")) {
        moves->count += *builderDO.churnBonusMoves;
    }
    // This value also holds while eases are frozen, see getLoseStreak.
    builderDO.loseStreak = FieldBuilderDO::ALL_HELP;
}

void FieldBuilder::generateField(const FieldBuilderDO& builderDO, int32_t seed, GameField& board,
                                 context::Injector& injector) {
    injector.get<CategoryLevels>()->levelVersion = builderDO.levelVersion;
    injector.get<CombinationFinder>()->setField(&board);
    setupSources<SimplificationController>(injector);
    injector.get<ReplayRecorder>()->initialize(seed);

    const LevelSource& source = builderDO.levelSource;
    board.levelSource = source;
    // Sizes, shuffle kinds and both stone generators are prepared before setLevelSource fills the
    // cells.
    board.setLevelSize(source.width, source.height);
    board.setActiveSize(source.activeWidth, source.activeHeight);
    board.fieldTable()->shuffleTypes = builderDO.shuffleData.types;
    injector.get<StoneGenerator>()->initialize(seed);
    injector.get<StoneListGenerator>()->initialize();
    board.setLevelSource(source.src, builderDO.saveColor);
    // Counted right after the cells are filled, so swipes that later steps create are not
    // included.
    countDealtSwipes(board, *injector.get<CategoryLevels>());
    markSurroundedDrops(*board.fieldTable());
    injector.get<ScoreController>()->setRequirements(builderDO.requirements);

    injector.get<PerkUseHelper>()->initialise();
    injector.get<EaseController>()->initialize();
    setupSources<FlowerController, PosterController, ClimbController, PlatformTrigerStonesController,
                 PlatformController, ConveyorController>(injector);
    injector.get<CameraController>()->selectStartCamera();
    setupSources<MotionController, WolfController, SwapblockController, ColumnController, CellColorController,
                 RuneController, StartBoostersController>(injector);

    // Moves are planted while stones are still left to chance, because planting uses just those;
    // fillRandomStones then deals the rest.
    checkAndCreateCombinations(board, builderDO.cameras.list);
    fillRandomStones(board);
    // The check above has moved through the cameras, so the start camera is selected again before
    // the ghosts are placed.
    injector.get<CameraController>()->selectStartCamera();
    injector.get<GhostController>()->startLevelPlaceGhosts();
    // Deals the stones that are still random once the ghosts are in place.
    fillRandomStones(board);
    setupSources<MirrorController>(injector);

    checkDeal(board, *injector.get<events::EventDispatcher>());
    // The barriers go after the check for moves, so that check has seen the board with them.
    if (builderDO.hand) {
        board.removeBarriers();
    }
    // Switched on last, when dealing, shuffling and the removal of barriers are over.
    injector.get<BonusCollector>()->enabled = true;
}

}  // namespace game::match3
