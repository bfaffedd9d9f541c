// Waves added up to what one hears.
#pragma once

#include "Voices.h"
#include "platform/base/Bytes.h"

namespace game::tools {

class Mix {
public:
    /// What rings on past the end of a loop is heard at its beginning.
    Mix(double seconds, bool isLoop);

    /// The place goes from -1, all left, to 1.
    void add(const Wave& wave, double at, double loudness, double place = 0);

    /// A room around it all.
    void addRoom(double share);

    /// Two channels of 16 bits, as a WAV file. The loudest moment gets this loudness.
    Bytes toWav(double loudest) const;

private:
    std::vector<float> _sides[2];
    bool _isLoop;
};

}  // namespace game::tools
