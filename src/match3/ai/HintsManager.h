#pragma once

#include <optional>
#include <vector>

#include "match3/ai/GoalPriorityUtils.h"
#include "match3/ai/TypeCombinationChecker.h"
#include "match3/goals/LevelRequirement.h"
#include "match3/mechanics/CycleStartEndMechanicBase.h"
#include "platform/base/ClassInfo.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {

class BonusCollector;
class CloneGameBuilder;
class GameField;
class GameTimeline;
class LevelCompleteController;
class LevelCounter;
struct CombinationData;

/// Finds the player's best move whenever the board is handed back to him.
///
/// An analysis lists the possible moves and plays each on the clone (CloneGameBuilder). What a move did gives it a
/// score and sorts it into one or more kinds (MoveBehavior). The best move is the one with the highest score in the
/// first kind that has any: a move that serves a goal goes before one that makes a bonus, whatever their scores.
///
/// One move is tried every 0.06 seconds of the level's own time, so that no frame is long and an analysis ends in the
/// same logical frame on every machine. The next cycle stops it.
class HintsManager : public CycleStartEndMechanicBase, public IGameStartMechanics {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Dispatched on `dispatcher` when an analysis has ended, also when it found no move.
    static constexpr const char* ANALYSIS_COMPLETE = "combination_analize_complete";
    /// Of a board with more moves, those with the fewest bonuses and stones are tried.
    static constexpr size_t MOST_MOVES = 25;

    /// How the kind of the best move is chosen.
    enum class TypeSelect { QUEUE = 1, WEIGHTED_RANDOM = 2 };

    HintsManager();

    /// Changes how the best move is chosen. With `prioritySelect` it is the move of the chosen kind with the highest
    /// score; otherwise it is drawn by the scores. The default is QUEUE with `prioritySelect`.
    void setWeight(std::span<const BehaviorData> weights, TypeSelect typeSelect, bool prioritySelect);

    /// Does nothing while one runs.
    void startAnalyzeCombinations();
    /// A stopped analysis has no best move and dispatches nothing.
    void stopAnalyzeCombinations();
    /// Also forgets the moves; the end of the running cycle starts the next analysis.
    void resetAnalizeCombinations();
    /// Starts a new analysis and lets the hints layer wait for an idle player.
    void showHints();
    bool isAnalyzing() const { return _analyzing; }

    /// Null while the analysis runs, and when it found none.
    Combination* getBestCombination() const { return _bestCombination; }
    /// The next best after those that were already taken; null when none is left.
    Combination* getCombinationNext();
    /// The moves of the last analysis; null before the first and after a reset.
    const std::vector<Combination*>* getCombinations() const { return _combinations ? &*_combinations : nullptr; }
    /// Seconds that the last analysis took.
    float getAnalizeTime() const { return _analyzeTime; }

    // For the statistics; these look at the live board as it is now.

    bool isGoal(const GameStone* stone) const;
    BehaviorType getBehaviorType(Combination& combination, std::span<GameStone* const> explodedStones) const;

    /// Records the kind of a move that was made, for automated runs of a level.
    void addAnalyze(BehaviorType type) { _analyzed.push_back(type); }
    const std::vector<BehaviorType>& analyzed() const { return _analyzed; }

    bool doExecuteGameStart() override;
    void executeGameStartMechanic() override { showHints(); }
    bool doExecuteCycleStart(CycleMode, LevelStatus) override { return true; }
    void executeCycleStartMechanic() override;
    bool doExecuteCycleEnd(CycleEndMode mode, LevelStatus) override {
        return mode == CycleEndMode::CASCADE_END && _executeCycleEnd;
    }

    const Ref<events::EventDispatcher> dispatcher = make<events::EventDispatcher>();

protected:
    /// The goals by which moves are judged.
    virtual LevelRequirements getRequirements() const;
    /// From 0 to max - 1. The player's manager leaves the level's seeded streams alone.
    virtual int randomInt(int max);
    /// Called before and after a kind of move is drawn by the weights.
    virtual void changePriority() {}
    virtual void resetPriority() {}

    CycleEndMechanicResult internalExecuteCycleEndMechanic() override;

    GameField* _field = nullptr;
    /// One for each of MoveBehavior::all().
    std::vector<TypeCombinationChecker> _checkers;

private:
    /// What serves the open goals on this board, which is the live one or its clone.
    GoalPriorityUtils goalsOn(GameField& board) const;
    static void filterCombinations(std::vector<Combination*>& moves);
    void queueNextStep(float delay);
    void analizeNextCombination();
    void updateCheckers(const CombinationData& data);
    void finishAnalyzeCombinations();
    // Both return null when no kind has a move.
    TypeCombinationChecker* getQueueChecker();
    TypeCombinationChecker* getRandomChecker();

    GameTimeline* _gameTimeline = nullptr;
    CloneGameBuilder* _cloneGameBulder = nullptr;
    LevelCompleteController* _lCController = nullptr;
    LevelCounter* _counter = nullptr;
    BonusCollector* _bonusCollector = nullptr;

    TypeSelect _typeSelect = TypeSelect::QUEUE;
    bool _prioritySelect = true;
    std::vector<BehaviorType> _analyzed;

    std::optional<std::vector<Combination*>> _combinations;
    std::optional<GoalPriorityUtils> _goalUtils;
    Combination* _bestCombination = nullptr;
    bool _analyzing = false;
    /// Counts the analyses, so that a step that is still queued for an earlier one does nothing.
    int _analysis = 0;
    /// The index of the next move to try.
    size_t _index = 0;
    float _startTime = 0;
    float _analyzeTime = 0;
};

}  // namespace game::match3
