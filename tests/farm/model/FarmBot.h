#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "farm/model/market/MarketManager.h"
#include "platform/geom/Point.h"
#include "player/tasks/UserTaskCounter.h"
#include "tests/farm/model/HeadlessFarm.h"

namespace game::test {

/// The corners of a building's ground, in the field's pixels.
std::vector<Point> groundCorners(const farm::BuildingDO& building);

/// Plays the farm through its real commands, as a patient player: it builds what it can afford, makes what tasks,
/// orders and buildings ask for, and skips the clock over every wait. It spends no coins, and wins a puzzle level only
/// when it lacks stars.
class FarmBot {
public:
    enum class Wants : uint8_t {
        Everything,
        /// It builds nothing that no task names, makes only what tasks and their buildings take, and fills orders only
        /// when a task asks for them or a task's building costs more money than it has.
        ListedTasks
    };

    static constexpr int PUZZLE_LEVELS = 90;
    static constexpr int STARS_PER_LEVEL = 2;

    /// The state at the moment when a farm level was reached.
    struct Milestone {
        int seconds = 0;
        int puzzleLevels = 0;
        int orders = 0;
        int farmMoney = 0;
    };

    explicit FarmBot(HeadlessFarm& game, Wants wants = Wants::Everything);
    ~FarmBot();

    /// Begins all that can be begun now, waits for the next thing to get ready, and collects it and the tasks' rewards.
    void takeTurn();
    /// The farm's active tasks that the player can work on at this moment, given stars and patience.
    std::vector<std::string> tasksToBegin() const;
    /// The names of the tasks, goods, upgrades, collections and zones that it has yet to get, and of the next level.
    std::vector<std::string> remaining() const;

    /// The milestones, by farm level.
    std::map<int, Milestone> milestones;
    Milestone now() const;

private:
    using Amounts = std::map<std::string, int>;

    void claimTasks();
    bool canBegin(const player::UserTaskCounter& counter) const;
    /// As if the farm had played the speech that begins with the task.
    void hearSpeech(const std::string& task);
    void finishWork();
    void collect(const Ref<farm::FarmBuilding>& factory);
    void makeRoom(int places);
    void build();
    bool mayBuild(const farm::BuildingDO& building) const;
    bool wantsToBuild(const farm::BuildingDO& building) const;
    bool wantsOrders() const;
    void trade();
    void completeCollections();
    /// Runs frames until every queued command is answered.
    void settle();
    void wait();

    // Production. A plan reserves goods for its purposes one after another, and starts contracts for what is missing.
    void produce();
    /// Returns whether all of the amount is in the storage already.
    bool provide(const std::string& item, int amount);
    bool provideCosts(const player::RewardData& reward);
    void run(const farm::ContractData& contract);

    HeadlessFarm& _game;
    Wants _wants;
    Ref<farm::MarketManager> _market = make<farm::MarketManager>();
    int _puzzleLevels = 0;
    int _orders = 0;
    bool _hasBoughtBoosters = false;
    std::set<std::string> _produced;
    /// What the current plan has not reserved: in the storage, and in running contracts.
    Amounts _spare;
    Amounts _coming;
    /// What the last plan could not find in the storage.
    std::set<std::string> _lacking;
};

}  // namespace game::test
