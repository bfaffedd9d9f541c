#pragma once

#include <map>
#include <optional>
#include <string>

#include "platform/base/ClassInfo.h"
#include "platform/base/Value.h"

namespace game::match3 {
class CategoryLevels;
class LevelCompleteController;
class LevelCounter;
class ReplayRecorder;
struct FieldBuilderDO;
}  // namespace game::match3

namespace game::player {

/// Sends "LevelStart" and "LevelEnd". It is a member of the level's context, where it counts the boosters of the
/// attempt; the rest of "LevelEnd" comes from the board's CategoryLevels and counters, and from the player's record.
class AmplitudeLevelStatistic : public Object {
public:
    // The results of a level.
    static constexpr std::string_view WIN = "win";
    static constexpr std::string_view LOSS = "loss";
    static constexpr std::string_view QUIT = "quit";

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// The player has watched the video of this billing item, which the out-of-moves dialog offered.
    void setVideoShow(std::string_view lotId) { _videoLot = lotId; }
    /// The goal is the progress at that moment: CategoryLevels::getProgressRound().
    void boosterBuy(int coins, float goal);
    /// Called by the command of the event "boosterUse".
    void boosterUse(const std::string& boosterId, float goal);
    int getBoosterCount(std::string_view key) const;
    /// The stars that the score has earned so far.
    int stars() const;

    void levelStart(int level);
    /// isFuuu: the level was a near miss.
    void levelEnd(int level, std::string_view result, bool isFuuu = false);

private:
    void addResult(Value& params, int level, std::string_view result) const;
    void addBoosters(Value& params) const;
    void addCourse(Value& params, int level) const;
    void addMechanics(Value& params, bool isWon) const;
    void addVideosAndReplay(Value& params);
    void addBoosterPurchases(Value& params) const;

    match3::CategoryLevels* _statistics = nullptr;
    match3::LevelCounter* _levelCounter = nullptr;
    match3::LevelCompleteController* _lcController = nullptr;
    match3::FieldBuilderDO* _builderDO = nullptr;
    match3::ReplayRecorder* _replayRecorder = nullptr;

    /// The progress at the first purchase and at the first use of a booster; -1 before that.
    float _goalCoins = -1;
    float _goalBooster = -1;
    std::map<std::string, int, std::less<>> _boosterList;
    int _countBoosters = 0;
    int64_t _sumCoins = 0;
    std::optional<std::string> _videoLot;
};

}  // namespace game::player
