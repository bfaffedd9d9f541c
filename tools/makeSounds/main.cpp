// Makes the game's sounds from content/sound, where they are written down as texts. Needs lame, which is in the Debian
// package of that name.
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
// Music: see Score.h.

#include <fmt/format.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <memory>

#include "Mix.h"
#include "Score.h"
#include "tools/Lines.h"

namespace game::tools {

namespace {

void save(const std::filesystem::path& path, const Bytes& wav) {
    std::filesystem::create_directories(path.parent_path());
    const std::string command = fmt::format("lame --quiet -V 5 - '{}'", path.string());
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
    save(folder / (name + ".mp3"), mix.toWav(loudest));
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
                const std::string name(words.next());
                save(folder / (name + ".mp3"), scores.play(name, line, words));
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
