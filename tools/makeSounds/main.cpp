// Makes the game's sounds from content/sound, where they are written down as texts. Needs oggenc, which is in Debian's
// package vorbis-tools.
//
//     makeSounds CONTENT-FOLDER
//
// A noise is made of voices. Each begins after so many seconds, lasts as many, and goes from one height to another;
// those are notes or hertz.
//
//     archive field_core_sounds.zip           where the noises below it belong; music belongs nowhere
//     noise 12_swap loud 0.5
//         whoosh 0 0.18 500 1600 loud 0.4
//
// Music is made of parts, and parts of sections, which are played in their order. Each word is an eighth: one or more
// notes, "-" where they are held, "." where nothing begins. What stands before "left" or "right" is how far.
//
//     music music_gameplay tempo 104 order A A B
//         part marimba loud 0.5 0.3 left
//             A  E5 . G5+C5 - | . . D5 .
//     music music_hurry like music_gameplay tempo 120 order B

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <memory>

#include "Mix.h"
#include "tools/Lines.h"

namespace game::tools {

namespace {

std::runtime_error misplaced(std::string_view what) {
    return std::runtime_error(fmt::format("\"{}\" isn't expected here", what));
}

double readHeight(Words& words) {
    if (words.isNumberNext()) {
        return words.number();
    }
    const std::string_view note = words.next();
    const double height = heightOf(note);
    if (height == 0) {
        throw std::runtime_error(fmt::format("\"{}\" is no note", note));
    }
    return height;
}

void save(const std::filesystem::path& path, const Bytes& wav) {
    std::filesystem::create_directories(path.parent_path());
    const std::string command = fmt::format("oggenc --quiet --quality 3 --serial 1 --output '{}' -", path.string());
    const std::unique_ptr<FILE, int (*)(FILE*)> encoder(popen(command.c_str(), "w"), pclose);
    if (!encoder || std::fwrite(wav.data(), 1, wav.size(), encoder.get()) != wav.size()) {
        throw std::runtime_error(fmt::format("{} can't be written", path.string()));
    }
}

struct Layer {
    Wave wave;
    double at;
    double loudness;
};

Layer readLayer(const Line& line) {
    Words words(line.text);
    const std::string_view voice = words.next();
    const double at = words.number();
    Tone tone{words.number()};
    tone.from = tone.to = readHeight(words);
    if (!words.isAtEnd() && !words.take("loud")) {
        tone.to = readHeight(words);
        words.take("loud");
    }
    return {sound(voice, tone), at, words.isAtEnd() ? 1 : words.number()};
}

void makeNoise(const Line& line, Words words, const std::filesystem::path& folder) {
    const std::string name(words.next());
    const double loudest = words.take("loud") ? words.number() : 0.7;
    std::vector<Layer> layers;
    double seconds = 0;
    for (const Line& child : line.children) {
        layers.push_back(readLayer(child));
        seconds = std::max(seconds, layers.back().at + double(layers.back().wave.size()) / RATE);
    }
    Mix mix(seconds + 0.15, false);
    for (const Layer& layer : layers) {
        mix.add(layer.wave, layer.at, layer.loudness);
    }
    mix.addRoom(0.2);
    save(folder / (name + ".ogg"), mix.toWav(loudest));
}

using Steps = std::vector<std::string>;

struct Part {
    std::string voice;
    double loudness = 0.5;
    double place = 0;
    std::map<std::string, Steps> sections;
};

Part readPart(const Line& line) {
    Words words(line.text);
    if (!words.take("part")) {
        throw misplaced(words.next());
    }
    Part part;
    part.voice = words.next();
    while (!words.isAtEnd()) {
        if (words.take("loud")) {
            part.loudness = words.number();
        } else {
            const double place = words.number();
            part.place = words.take("left") ? -place : place;
            words.take("right");
        }
    }
    for (const Line& child : line.children) {
        Words steps(child.text);
        Steps& section = part.sections[std::string(steps.next())];
        while (!steps.isAtEnd()) {
            if (!steps.take("|")) {
                section.emplace_back(steps.next());
            }
        }
    }
    return part;
}

void play(const Part& part, const Steps& steps, double start, double stepSeconds, Mix& mix) {
    for (size_t i = 0; i < steps.size(); ++i) {
        if (steps[i] == "." || steps[i] == "-") {
            continue;
        }
        size_t held = 1;
        while (i + held < steps.size() && steps[i + held] == "-") {
            ++held;
        }
        std::string chord = steps[i];
        std::ranges::replace(chord, '+', ' ');
        double at = start + double(i) * stepSeconds;
        for (Words notes(chord); !notes.isAtEnd();) {
            const double height = readHeight(notes);
            const double accent = i % 4 == 0 ? 1 : 0.85;
            mix.add(sound(part.voice, {double(held) * stepSeconds, height, height}), at, part.loudness * accent,
                    part.place);
            at += 0.012;  // fingers don't come down all at once
        }
    }
}

using Scores = std::map<std::string, Line, std::less<>>;

void makeMusic(const Line& line, Words words, const std::filesystem::path& folder, Scores& scores) {
    const std::string name(words.next());
    const auto score = words.take("like") ? scores.find(words.next()) : scores.emplace(name, line).first;
    if (score == scores.end()) {
        throw std::runtime_error("that music isn't written yet");
    }
    const double stepSeconds = words.take("tempo") ? 30 / words.number() : 0.3;
    const double loudest = words.take("loud") ? words.number() : 0.7;
    const bool isOnce = words.take("once");
    words.take("order");
    std::vector<std::string> order;
    while (!words.isAtEnd()) {
        order.emplace_back(words.next());
    }
    std::vector<Part> parts;
    std::map<std::string, size_t> lengths;
    for (const Line& child : score->second.children) {
        parts.push_back(readPart(child));
        for (const auto& [section, steps] : parts.back().sections) {
            const size_t length = lengths.emplace(section, steps.size()).first->second;
            if (length != steps.size()) {
                throw std::runtime_error(fmt::format("line {}: {} has {} steps in one part and {} in another",
                                                     child.number, section, steps.size(), length));
            }
        }
    }
    size_t all = 0;
    for (const std::string& section : order) {
        all += lengths[section];
    }
    Mix mix(double(all) * stepSeconds + (isOnce ? 1.5 : 0), !isOnce);
    double start = 0;
    for (const std::string& section : order) {
        for (const Part& part : parts) {
            const auto steps = part.sections.find(section);
            if (steps != part.sections.end()) {
                play(part, steps->second, start, stepSeconds, mix);
            }
        }
        start += double(lengths[section]) * stepSeconds;
    }
    mix.addRoom(0.35);
    save(folder / (name + ".ogg"), mix.toWav(loudest));
}

void makeAll(const std::filesystem::path& file, const std::filesystem::path& sounds) {
    std::filesystem::path folder = sounds;
    Scores scores;
    for (const Line& line : readLines(file)) {
        Words words(line.text);
        try {
            if (words.take("archive")) {
                folder = sounds / words.next();
            } else if (words.take("noise")) {
                makeNoise(line, words, folder);
            } else if (words.take("music")) {
                makeMusic(line, words, folder, scores);
            } else {
                throw misplaced(words.next());
            }
        } catch (const std::runtime_error& error) {
            throw std::runtime_error(fmt::format("{}, line {}: {}", file.string(), line.number, error.what()));
        }
    }
}

}  // namespace

}  // namespace game::tools

int main(int count, char** arguments) {
    if (count != 2) {
        std::cerr << "makeSounds CONTENT-FOLDER\n";
        return 2;
    }
    try {
        const std::filesystem::path content = arguments[1];
        for (const auto& entry : std::filesystem::directory_iterator(content / "sound")) {
            game::tools::makeAll(entry.path(), content / "libraries/sound");
        }
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
