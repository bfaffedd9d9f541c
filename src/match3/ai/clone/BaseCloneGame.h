#pragma once

#include <optional>
#include <span>

#include "match3/ai/MoveBehavior.h"
#include "platform/context/Context.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {

class GameField;
class GameTimeline;
class HintsManager;
class M3GameConfigurationBase;
struct DataSources;

/// A headless level that plays itself: whenever its hints manager has chosen a move, that move is made. Many such games
/// with different weights show how hard a level is for different kinds of players.
///
/// The game has a context without a parent and without commands, so nothing of it reaches the application. Its owner
/// advances getTimeline().
class BaseCloneGame : public Object {
public:
    /// Dispatched on dispatcher() when the level is won or lost, with the game as its data.
    static constexpr const char* COMPLETE = "completeUunit";

    explicit BaseCloneGame(Ref<M3GameConfigurationBase> rules) : _rules(std::move(rules)) {}

    /// Deals the level and starts it. The kind of each move is chosen in queue order with `ckQueue`, otherwise by the
    /// weights; see HintsManager::setWeight(). Throws std::invalid_argument for a level that can't be built.
    void startTest(int gameId, const DataSources& dataSources, std::span<const BehaviorData> weight, int loseStreak,
                   bool ckQueue, bool prioritySelect);
    /// Destroys the level. Must not be called while its timeline advances.
    void stop() { _context.reset(); }

    // Valid between startTest() and stop().
    GameTimeline& getTimeline() const { return *_timeline; }
    const HintsManager& hintsManager() const { return *_hintsManager; }
    events::EventDispatcher& dispatcher() const { return *_ed; }

    int gameId() const { return _gameId; }
    /// 0 while the level runs, 1 when it is won, -1 when it is lost.
    int levelEnd() const { return _levelEnd; }
    /// Moves made before the latest one.
    int countMoves() const { return _countMoves; }
    /// Sum of the possible moves over all turns.
    size_t combinationsCount() const { return _combinationsCount; }

private:
    void onCombinationFound(events::Event& event);
    void onLevelEnd(events::Event& event);

    Ref<M3GameConfigurationBase> _rules;
    std::optional<context::Context> _context;
    GameField* _field = nullptr;
    GameTimeline* _timeline = nullptr;
    HintsManager* _hintsManager = nullptr;
    events::EventDispatcher* _ed = nullptr;

    int _gameId = 0;
    int _levelEnd = 0;
    int _countMoves = 0;
    size_t _combinationsCount = 0;
};

}  // namespace game::match3
