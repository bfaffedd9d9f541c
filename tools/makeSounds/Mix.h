// Mixes waves into one sound with two channels.
#pragma once

#include "Voices.h"
#include "platform/base/Bytes.h"

namespace game::tools {

class Mix {
public:
    /// In a loop, a wave that is longer than the time that is left goes on at the loop's beginning.
    Mix(double seconds, bool isLoop);

    /// Adds a wave, which starts `at` seconds after the beginning. `place` goes from -1, the left channel alone, to 1.
    void add(const Wave& wave, double at, double loudness, double place = 0);

    /// Adds the echo of a room.
    void addRoom(double share);

    /// Two channels of 16 bits, as a WAV file. The loudest moment gets this loudness.
    Bytes toWav(double loudest) const;

private:
    std::vector<float> _sides[2];
    bool _isLoop;
};

}  // namespace game::tools
