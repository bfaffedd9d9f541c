#pragma once

#include "match3/states/IFieldWrapperState.h"
#include "match3/statistics/CategoryLevels.h"

namespace game::match3 {

/// The state in which the player makes moves.
class PlayState : public IFieldWrapperState {
public:
    std::string_view name() const override { return "playState"; }
    void start() override {}
    void stop() override {}

    /// Counts a move of the player's as one that made a match or as one that failed.
    static void analyticEffectiveMove(CategoryLevels& statistics, bool hasCombinations) {
        ++(hasCombinations ? statistics.moveOk : statistics.moveFail);
    }
};

}  // namespace game::match3
