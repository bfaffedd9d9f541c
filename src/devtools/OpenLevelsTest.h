#pragma once

#include <string_view>
#include <vector>

#include "flow/Subscriptions.h"

namespace game::devtools {

/// Runs levels without a player, to show that each can be built and played. It starts a level, swaps two neighbours
/// that it has turned into super stones, waits for the end of the move, quits, and goes on from the map or the farm.
class OpenLevelsTest : public Object {
public:
    static constexpr const char* CHANNEL = "OpenLevelsTest";

    /// The levels of "N" or "FIRST-LAST". The numbers of locations give their levels and those of their bonus
    /// locations.
    static std::vector<int> levelsOf(std::string_view range, bool isLocations);

    explicit OpenLevelsTest(std::vector<int> levels) : _levels(std::move(levels)) {}
    void test();

private:
    void testNext();
    void onGameStart();
    void makeSuper();
    void closeLevel();
    void onLevelClosed(const Value& reply);
    /// The next step, after a short pause or after the board's cascade, in place of whatever was awaited.
    void soon(void (OpenLevelsTest::*step)());
    void afterCascade(std::function<void()> step);
    int level() const { return _levels[_started - 1]; }

    std::vector<int> _levels;
    size_t _started = 0;  // number of levels that were requested so far
    flow::Subscriptions _wholeRun{*this};
    flow::Subscriptions _nextStep{*this};
};

}  // namespace game::devtools
