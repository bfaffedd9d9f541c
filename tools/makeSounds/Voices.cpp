#include "Voices.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <numbers>
#include <random>
#include <span>
#include <stdexcept>

namespace game::tools {

namespace {

constexpr double TURN = 2 * std::numbers::pi;

Wave silence(double seconds) {
    return Wave(static_cast<size_t>(seconds * RATE));
}

double timeOf(size_t sample) {
    return double(sample) / RATE;
}

/// The envelope that fades a sound in and out within the given seconds, so that it doesn't click.
double edges(double time, double length, double rise, double sink) {
    return std::clamp(std::min(time / rise, (length - time) / sink), 0.0, 1.0);
}

/// Random noise that is the same each time.
class Noise {
public:
    float next() { return static_cast<float>(static_cast<double>(_random()) / 2147483648.0 - 1); }

private:
    std::mt19937 _random{7};
};

/// A band-pass filter around the given frequency. The sharper it is, the less of the rest passes.
class Band {
public:
    float pass(float in, double height, double sharpness) {
        const double f = 2 * std::sin(std::numbers::pi * std::min(height, RATE / 6.0) / RATE);
        _low += f * _band;
        const double high = in - _low - _band / sharpness;
        _band += f * high;
        return static_cast<float>(_band);
    }

private:
    double _low = 0;
    double _band = 0;
};

struct Partial {
    double ratio;
    double loudness;
    double seconds;  ///< until only a third of it is left
};

/// What is struck: a sum of tones that die away, each in its time.
Wave struck(const Tone& tone, std::span<const Partial> partials, double ring) {
    Wave wave = silence(ring);
    for (const auto& [ratio, loudness, seconds] : partials) {
        if (tone.from * ratio > RATE / 2.2) {
            continue;
        }
        for (size_t i = 0; i < wave.size(); ++i) {
            const double time = timeOf(i);
            wave[i] += static_cast<float>(loudness * std::exp(-time / seconds) *
                                          std::sin(TURN * tone.from * ratio * time) * edges(time, ring, 0.002, 0.02));
        }
    }
    return wave;
}

/// The first period of a plucked string, at this share of it: all overtones, the higher the softer. Noise would lack
/// some by chance, and a note with a weak fundamental sounds an octave too high. The phases keep the overtones from
/// adding up to one peak.
float pluck(double share, double height, double brightness) {
    const int overtones = static_cast<int>(RATE / 2.2 / height);
    const double rest = 1 - brightness;
    double sum = 0;
    for (int n = 1; n <= overtones; ++n) {
        const double loudness = brightness / std::sqrt(1 - 2 * rest * std::cos(TURN * n * height / RATE) + rest * rest);
        sum += loudness * std::cos(TURN * n * share + std::numbers::pi * n * n / overtones);
    }
    return static_cast<float>(sum * std::sqrt(2.0 / 3 / overtones));  // as loud as noise
}

/// A plucked string: the pluck goes round and round, and loses its edge.
Wave plucked(const Tone& tone, double brightness, double ring, double keep) {
    Wave wave = silence(ring);
    const double period = RATE / tone.from - 0.5;  // the mean of two samples lies between them
    const auto whole = static_cast<size_t>(period);
    const auto part = static_cast<float>(period - double(whole));
    float last = 0;
    for (size_t i = 0; i < wave.size(); ++i) {
        if (i <= whole) {
            wave[i] = pluck(double(i) * tone.from / RATE, tone.from, brightness);
            continue;
        }
        const float before = wave[i - whole] * (1 - part) + wave[i - whole - 1] * part;
        wave[i] = static_cast<float>(keep) * 0.5F * (before + last);
        last = before;
    }
    for (size_t i = 0; i < wave.size(); ++i) {
        wave[i] *= static_cast<float>(edges(timeOf(i), ring, 0.001, 0.05));
    }
    return wave;
}

Wave flute(const Tone& tone) {
    const double ring = tone.seconds + 0.12;
    Wave wave = silence(ring);
    Noise noise;
    Band breath;
    double phase = 0;
    for (size_t i = 0; i < wave.size(); ++i) {
        const double time = timeOf(i);
        const double trembling = 0.004 * std::min(1.0, time / 0.4) * std::sin(TURN * 5.2 * time);
        phase += TURN * tone.from * (1 + trembling) / RATE;
        const double air = 0.05 * breath.pass(noise.next(), tone.from * 2, 3);
        wave[i] = static_cast<float>((std::sin(phase) + 0.22 * std::sin(2 * phase) + 0.07 * std::sin(3 * phase) + air) *
                                     edges(time, ring, 0.05, 0.12) * 0.6);
    }
    return wave;
}

/// Many soft strings at once, to lie under everything.
Wave pad(const Tone& tone) {
    const double ring = tone.seconds + 0.7;
    Wave wave = silence(ring);
    for (const double detuned : {0.9965, 1.0, 1.0035}) {
        for (int harmonic = 1; harmonic <= 5; ++harmonic) {
            for (size_t i = 0; i < wave.size(); ++i) {
                const double time = timeOf(i);
                wave[i] += static_cast<float>(std::sin(TURN * tone.from * detuned * harmonic * time + harmonic) /
                                              (harmonic * harmonic) * edges(time, ring, 0.35, 0.7) * 0.25);
            }
        }
    }
    return wave;
}

/// A tone that slides, as drops and bubbles do.
Wave slide(const Tone& tone, double harmonics) {
    Wave wave = silence(tone.seconds);
    double phase = 0;
    for (size_t i = 0; i < wave.size(); ++i) {
        const double share = double(i) / double(wave.size());
        phase += TURN * tone.from * std::pow(tone.to / tone.from, share) / RATE;
        const double rest = harmonics * (std::sin(2 * phase) + 0.5 * std::sin(3 * phase));
        wave[i] = static_cast<float>((std::sin(phase) + rest) * std::pow(1 - share, 1.6) *
                                     edges(timeOf(i), tone.seconds, 0.003, 0.01));
    }
    return wave;
}

/// Air that moves: it swells and dies (whoosh), or is loud at once (burst).
Wave rush(const Tone& tone, double sharpness, bool swells) {
    Wave wave = silence(tone.seconds);
    Noise noise;
    Band band;
    for (size_t i = 0; i < wave.size(); ++i) {
        const double share = double(i) / double(wave.size());
        const double height = tone.from * std::pow(tone.to / tone.from, share);
        const double loudness = swells ? std::pow(std::sin(std::numbers::pi * share), 2) : std::pow(1 - share, 2.5);
        wave[i] = static_cast<float>(band.pass(noise.next(), height, sharpness) * loudness *
                                     edges(timeOf(i), tone.seconds, 0.002, 0.01) * 0.9);
    }
    return wave;
}

/// Small hard things that fall, break or roll: the higher, the smaller.
Wave crackle(const Tone& tone) {
    Wave wave = silence(tone.seconds + 0.03);
    std::mt19937 random(11);
    const auto chance = [&] { return double(random()) / 4294967296.0; };
    const int count = static_cast<int>(tone.seconds * 90);
    for (int n = 0; n < count; ++n) {
        const double share = std::pow(chance(), 1.5);
        const double height = tone.from * std::pow(tone.to / tone.from, share) * (0.6 + 0.8 * chance());
        const double loudness = (1 - share) * (0.2 + 0.8 * chance());
        const auto first = static_cast<size_t>(share * tone.seconds * RATE);
        for (size_t i = 0; i < RATE / 40 && first + i < wave.size(); ++i) {
            wave[first + i] +=
                static_cast<float>(loudness * std::exp(-timeOf(i) / 0.004) * std::sin(TURN * height * timeOf(i)) * 0.6);
        }
    }
    return wave;
}

constexpr Partial MARIMBA[] = {{1, 0.8, 0.22}, {3.93, 0.25, 0.06}, {9.2, 0.08, 0.02}};
constexpr Partial BELL[] = {{1, 0.5, 0.55}, {2.76, 0.22, 0.3}, {5.4, 0.12, 0.14}, {8.93, 0.05, 0.06}};
constexpr Partial WOOD[] = {{1, 0.8, 0.03}, {2.6, 0.4, 0.02}};

struct Voice {
    std::string_view name;
    Wave (*make)(const Tone&);
};

constexpr Voice VOICES[] = {
    {"marimba", [](const Tone& tone) { return struck(tone, MARIMBA, 0.9); }},
    {"bell", [](const Tone& tone) { return struck(tone, BELL, 1.8); }},
    {"wood", [](const Tone& tone) { return struck(tone, WOOD, 0.15); }},
    {"ukulele", [](const Tone& tone) { return plucked(tone, 0.45, std::max(0.5, tone.seconds + 0.35), 0.992); }},
    {"banjo", [](const Tone& tone) { return plucked(tone, 0.85, std::max(0.3, tone.seconds + 0.2), 0.985); }},
    {"bass", [](const Tone& tone) { return plucked(tone, 0.12, tone.seconds + 0.15, 0.998); }},
    {"flute", flute},
    {"pad", pad},
    {"drop", [](const Tone& tone) { return slide(tone, 0); }},
    {"voice", [](const Tone& tone) { return slide(tone, 0.3); }},
    {"whoosh", [](const Tone& tone) { return rush(tone, 3, true); }},
    {"burst", [](const Tone& tone) { return rush(tone, 1.2, false); }},
    {"hiss", [](const Tone& tone) { return rush(tone, 4, false); }},
    {"crackle", crackle},
};

}  // namespace

Wave sound(std::string_view voice, const Tone& tone) {
    const auto* const found = std::ranges::find(VOICES, voice, &Voice::name);
    if (found == std::end(VOICES)) {
        throw std::runtime_error(fmt::format("there is no voice \"{}\"", voice));
    }
    return found->make(tone);
}

double heightOf(std::string_view note) {
    constexpr std::string_view LETTERS = "C D EF G A B";
    const size_t letter = note.empty() || note[0] == ' ' ? std::string_view::npos : LETTERS.find(note[0]);
    if (letter == std::string_view::npos) {
        return 0;
    }
    int step = static_cast<int>(letter);
    note.remove_prefix(1);
    if (note.starts_with('#') || note.starts_with('b')) {
        step += note[0] == '#' ? 1 : -1;
        note.remove_prefix(1);
    }
    if (note.size() != 1 || note[0] < '0' || note[0] > '8') {
        return 0;
    }
    return 440 * std::pow(2, (step - 9) / 12.0 + (note[0] - '4'));
}

}  // namespace game::tools
