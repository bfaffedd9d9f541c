#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace game::net {

/// Random numbers that the server can reproduce: the seed travels with every command, and each draw adds one to it.
/// The reward dice use it.
class RandomGaneratorSynchronized {
public:
    int seed() const { return _seed; }
    void setSeed(int seed) { _seed = seed; }

    /// The same seed gives different numbers to different players.
    void setUserIdString(std::string_view userId);
    const std::string& userIdString() const { return _strUserId; }
    int userIdInt() const { return _intUserId; }

    /// From min to max, both included; min where max is below it.
    int randomInInterval(int min, int max);

    /// The text's CRC-32.
    static int userIdAsStringToInt(std::string_view userId);

private:
    int _seed = 0;
    std::string _strUserId;
    int _intUserId = 0;
};

}  // namespace game::net
