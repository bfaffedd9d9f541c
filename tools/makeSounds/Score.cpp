#include "Score.h"

#include <fmt/format.h>

#include <algorithm>
#include <vector>

#include "Mix.h"

namespace game::tools {

namespace {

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

void playSection(const Part& part, const Steps& steps, double start, double stepSeconds, Mix& mix) {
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

/// How many steps each section has. All parts have to agree.
std::map<std::string, size_t> lengthsOf(const std::vector<Part>& parts) {
    std::map<std::string, size_t> lengths;
    for (const Part& part : parts) {
        for (const auto& [section, steps] : part.sections) {
            const size_t length = lengths.emplace(section, steps.size()).first->second;
            if (length != steps.size()) {
                throw std::runtime_error(fmt::format("{} has {} steps for the {}, and {} for another", section,
                                                     steps.size(), part.voice, length));
            }
        }
    }
    return lengths;
}

/// How a score is played.
struct Manner {
    double stepSeconds = 0.3;
    double loudest = 0.7;
    bool isLoop = true;
    std::vector<std::string> order;
};

Manner readManner(Words& words) {
    Manner manner;
    while (!words.isAtEnd()) {
        const std::string_view what = words.next();
        if (what == "tempo") {
            manner.stepSeconds = 30 / words.number();
        } else if (what == "loud") {
            manner.loudest = words.number();
        } else if (what == "once") {
            manner.isLoop = false;
        } else if (what == "order") {
            while (!words.isAtEnd()) {
                manner.order.emplace_back(words.next());
            }
        } else {
            throw misplaced(what);
        }
    }
    return manner;
}

Bytes playAll(const std::vector<Part>& parts, const Manner& manner) {
    constexpr double RINGING = 1.5;  // seconds after the last step
    std::map<std::string, size_t> lengths = lengthsOf(parts);
    size_t steps = 0;
    for (const std::string& section : manner.order) {
        steps += lengths[section];
    }
    Mix mix(double(steps) * manner.stepSeconds + (manner.isLoop ? 0 : RINGING), manner.isLoop);
    double start = 0;
    for (const std::string& section : manner.order) {
        for (const Part& part : parts) {
            const auto found = part.sections.find(section);
            if (found != part.sections.end()) {
                playSection(part, found->second, start, manner.stepSeconds, mix);
            }
        }
        start += double(lengths[section]) * manner.stepSeconds;
    }
    mix.addRoom(0.35);
    return mix.toWav(manner.loudest);
}

}  // namespace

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

Bytes Scores::play(const std::string& name, const Line& line, Words words) {
    const auto score = words.take("like") ? _known.find(words.next()) : _known.emplace(name, line).first;
    if (score == _known.end()) {
        throw std::runtime_error("that music isn't written yet");
    }
    std::vector<Part> parts;
    for (const Line& child : score->second.children) {
        parts.push_back(readPart(child));
    }
    return playAll(parts, readManner(words));
}

}  // namespace game::tools
