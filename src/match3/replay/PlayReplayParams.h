#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "match3/replay/ReplayCodes.h"

namespace game::match3 {

struct FieldBuilderDO;

/// One thing that the player did.
struct ReplayStep {
    ReplayCode code = ReplayCode::SWAP;
    /// What stands between the code and the frame. Names are 0.
    std::vector<double> arguments;
    /// In which it was done, or began.
    int frame = 0;
    /// In which a swipe ended.
    int endFrame = 0;
};

/// A replay text, read. Nothing in it is trusted: numbers that are missing read 0, and an entry that can't be one is
/// logged and left out.
struct PlayReplayParams {
    explicit PlayReplayParams(std::string_view text);

    /// Makes the level begin as the recorded one did, whatever has become of the player since. The record only tells
    /// whether they had the help for those who are about to leave; how many moves the game gives then is passed in.
    void applyTo(FieldBuilderDO& builderDO, int churnBonusMoves = 0) const;

    /// No level is played for longer.
    static constexpr int LAST_FRAME = 24 * 60 * 60 * 100;

    int level = 0;
    int testAB = 0;
    int32_t seed = 0;
    /// The lose streak.
    int loseCount = 0;
    int levelVersion = 0;
    bool reload = false;
    int indexByBoosters = -1;
    int loseAttempts = 0;
    int freezeAttempts = 0;
    /// One that was paid with a video counts as one that was bought.
    std::vector<std::string> startBoosters;
    /// By frame.
    std::vector<ReplayStep> replaySteps;
};

}  // namespace game::match3
