#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "match3/replay/ReplayCodes.h"

namespace game::match3 {

struct FieldBuilderDO;

/// One recorded action of the player.
struct ReplayStep {
    ReplayCode code = ReplayCode::SWAP;
    /// The values between the code and the frame. Names are read as 0.
    std::vector<double> arguments;
    /// The frame in which the action happened, or began.
    int frame = 0;
    /// The frame in which a swipe ended.
    int endFrame = 0;
};

/// A parsed replay text. Nothing in it is trusted: missing numbers read as 0, and an invalid entry is logged and
/// skipped.
struct PlayReplayParams {
    explicit PlayReplayParams(std::string_view text);

    /// Makes the level begin as the recorded one did, whatever has become of the player since. The record only tells
    /// whether they had the help for those who are about to leave; how many moves the game gives then is passed in.
    void applyTo(FieldBuilderDO& builderDO, int churnBonusMoves = 0) const;

    /// The upper limit for frame numbers.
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
    /// Those that a video or a lesson has paid for keep their own names: they don't make the level easier.
    std::vector<std::string> startBoosters;
    /// Sorted by frame.
    std::vector<ReplayStep> replaySteps;
};

}  // namespace game::match3
