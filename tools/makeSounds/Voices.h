// The instruments, and what makes noises.
#pragma once

#include <string_view>
#include <vector>

namespace game::tools {

constexpr int RATE = 44100;

using Wave = std::vector<float>;

/// The length in seconds and the frequencies of a sound. Noises go from the first frequency to the second; instruments
/// stay on the first.
struct Tone {
    double seconds = 0.3;
    double from = 440;
    double to = 440;
};

/// The wave of a voice for this tone, always the same. What rings on makes it longer than the tone. Throws
/// std::runtime_error for an unknown voice.
Wave sound(std::string_view voice, const Tone& tone);

/// The frequency of a note in hertz: "A4" is 440; others are "C#5" and "Eb3". 0 for what is no note.
double heightOf(std::string_view note);

}  // namespace game::tools
