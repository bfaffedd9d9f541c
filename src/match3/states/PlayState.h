#pragma once

#include "match3/states/IFieldWrapperState.h"
#include "platform/base/Log.h"

namespace game::match3 {

/// The player plays.
class PlayState : public IFieldWrapperState {
public:
    std::string_view name() const override { return "playState"; }
    void start() override {}
    void stop() override {}

    /// Counts a move of the player's as one that made a match or as one that failed.
    static void analyticEffectiveMove(bool /*hasCombinations*/, bool isUserMove) {
        if (isUserMove) {
            notBuiltYet("effective and failed moves, in a level's statistics");
        }
    }
};

}  // namespace game::match3
