#pragma once

#include <span>
#include <string>
#include <string_view>

#include "match3/board/Position.h"
#include "match3/replay/ReplayCodes.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class GameField;
class GameStone;
class GameTimeline;
class LevelsSettings;
class SimplificationController;
struct FieldBuilderDO;

/// Keeps the newest record, so that it outlives its level and also a sudden end of the program.
class IReplayKeeper {
public:
    virtual ~IReplayKeeper() = default;
    virtual void sendReplayForSessionEnd(const std::string& replay) = 0;
};

/// Records a level while it is played, as a text from which it can be played again: see ReplayCodes. The cloned board
/// for trial moves is not recorded.
class ReplayRecorder : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Starts a new record with the seed of the level's random numbers.
    void initialize(int32_t seed);

    /// `stone` is the stone's cell before the swap.
    void swap(Position stone, const Direction* direction, bool success);
    void startSwipe();
    void swipe(bool completed, const GameStone& first, std::span<GameStone* const> path);
    void boosterStart(std::string_view name);
    void boosterCustomMovesStart(std::string_view name, int moves);
    void boosterActivate(const GameStone& stone);
    void controlCheat(const GameStone& stone);
    void shiftCheat(const GameStone& stone);
    void removeMoves();
    void effectMoves(int moves);
    void effectScore(float power);

    /// Empty before the board is dealt.
    const std::string& record() const { return _record; }

private:
    void add(ReplayCode code, std::string_view arguments, std::string_view extraFrame = {});
    static std::string getBoosterString(std::string_view name);
    int usedBooster(std::string_view name) const;
    void save() const;

    GameTimeline* _timeline = nullptr;
    GameField* _field = nullptr;
    FieldBuilderDO* _builderDO = nullptr;
    SimplificationController* _simplification = nullptr;
    LevelsSettings* _settings = nullptr;
    IReplayKeeper* _keeper = nullptr;

    std::string _record;
    int _startSwipeFrame = 0;
};

}  // namespace game::match3
