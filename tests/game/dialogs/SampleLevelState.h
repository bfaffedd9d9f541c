#pragma once

#include <string_view>

#include "player/dialogs/levelDialogs.h"
#include "tests/match3/TestLevel.h"

namespace game::test {

/// What the dialogs of a level need of its state: a real board without a picture, and counts of how it was left.
class SampleLevelState : public Object, public player::ILevelState {
public:
    /// The one of the running game; the file in tests/levels and the level's number count only in the first call.
    static Ref<SampleLevelState> get(std::string_view file = "02-two-colours.json", int level = 1);

    SampleLevelState(std::string_view file, int level);

    int getLevel() const override { return _level; }
    const match3::DataSources& dataSources() const override { return _data; }
    context::Injector* injector() const override { return &_board.injector(); }
    void finishState() override { ++finished; }
    void replayState() override { ++replayed; }

    /// Leaves two pieces of each goal to collect.
    void makeNearMiss();

    Ref<player::LevelStartWindowParams> startParams() const;
    Ref<player::LevelWinWindowParams> winParams(int stars, int score);
    Ref<player::LevelPrefailWindowParams> prefailParams();
    Ref<player::LevelLoseWindowParams> loseParams();

    int finished = 0;
    int replayed = 0;

private:
    int _level;
    match3::DataSources _data;
    match3::TestLevel _board{_data};
};

}  // namespace game::test
