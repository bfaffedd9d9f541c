// The instruments, and what makes noises.
#pragma once

#include <string_view>
#include <vector>

namespace game::tools {

constexpr int RATE = 44100;

using Wave = std::vector<float>;

/// What a voice is asked for. Noises go from one height to another; instruments stay on the first.
struct Tone {
    double seconds = 0.3;
    double from = 440;
    double to = 440;
};

/// Always the same wave for the same tone. What rings on makes it longer than the tone. Throws std::runtime_error for a
/// voice that there isn't.
Wave sound(std::string_view voice, const Tone& tone);

/// In hertz: "A4" is 440, "C#5", "Eb3". 0 for what is no note.
double heightOf(std::string_view note);

}  // namespace game::tools
