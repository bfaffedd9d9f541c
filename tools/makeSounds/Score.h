// Music, as it is written in content/sound.
//
// Music is made of parts, and parts of sections, which are played in their order. Each word is an eighth: one or more
// notes, "-" where they are held, "." where nothing begins. What stands before "left" or "right" is how far.
//
//     music music_gameplay tempo 104 order A A B
//         part marimba loud 0.5 0.3 left
//             A  E5 . G5+C5 - | . . D5 .
//     music music_hurry like music_gameplay tempo 120 order B
#pragma once

#include <map>
#include <string>

#include "platform/base/Bytes.h"
#include "tools/Lines.h"

namespace game::tools {

/// All music that has been written so far.
class Scores {
public:
    /// Plays the music that the rest of the line and the lines under it describe, and returns it as a WAV file. Throws
    /// std::runtime_error for what can't be played.
    Bytes play(const std::string& name, const Line& line, Words words);

private:
    std::map<std::string, Line, std::less<>> _known;
};

/// A note, or a number of hertz. Throws std::runtime_error for anything else.
double readHeight(Words& words);

}  // namespace game::tools
