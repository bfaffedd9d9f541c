#pragma once

#include "tests/farm/model/HeadlessFarm.h"

namespace game::test {

/// A farm with one thing of each kind, for the tests of the commands: the mill "12", the bakery "20" and the market
/// "30", 100 farm money and 20 coins. SmallFarm.cpp has its configuration.
class SmallFarm : public HeadlessFarm {
public:
    /// The server time of the start, in seconds.
    static constexpr int START = static_cast<int>(START_TIME_MS / 1000);

    SmallFarm() : HeadlessFarm(options()) {}

    /// The farm's options for other fixtures, such as ConnectedPlayer.
    static Options options();

    /// Sends the command, and returns whether the rules on the device refuse it.
    bool isRefused(const Ref<net::Method>& command);
};

}  // namespace game::test
