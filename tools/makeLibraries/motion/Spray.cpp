/*
 * Reads the settings of a spray from words and turns them into one part and one track for each
 * flying piece. The constructor fills the fields, addTo() finds free names, fly() gives a piece
 * its direction, reach and duration, and keyAt() computes its pose at a frame. Nothing is random:
 * the differences come from the piece's index, so the same words give the same result.
 */
#include "tools/makeLibraries/motion/Spray.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <numbers>
#include <span>

namespace game::tools {

namespace {

constexpr int FRAMES_BETWEEN_KEYS = 3;
constexpr double GOLDEN = 0.618034;  // spreads whatever it is multiplied with, without ever repeating itself

}  // namespace

Spray::Spray(Words& words) : _picture(words.next()) {
    const struct {
        std::string_view name;
        std::span<double> values;
    } settings[] = {{"frames", _frames}, {"from", _from},   {"reach", _reach},    {"fall", _fall},
                    {"turn", _turn},     {"scale", _scale}, {"towards", _towards}};
    while (!words.isAtEnd()) {
        const std::string_view word = words.next();
        if (word.starts_with('x')) {
            _count = static_cast<int>(Words(word.substr(1)).number());
            continue;
        }
        const auto* const setting = std::ranges::find(settings, word, [](const auto& one) { return one.name; });
        if (setting == std::end(settings)) {
            throw misplaced(word);
        }
        // Each setting takes as many numbers as its field holds: two for "frames", one for
        // "reach". What isn't mentioned keeps its default.
        for (double& value : setting->values) {
            value = words.number();
        }
    }
}

void Spray::addTo(Armature& armature, Animation& animation) const {
    // `number` grows in every round but `i` only with a new track, so a second spray of a picture
    // in the same animation goes on after the names of the first.
    for (int i = 0, number = 1; i < _count; ++number) {
        const std::string name = fmt::format("{}-{}", _picture, number);
        if (animation.find(name)) {
            continue;
        }
        if (!armature.find(name)) {
            armature.parts.push_back({name, _picture, {}, {}, {}, true, false});
        }
        animation.tracks.push_back(fly(name, i++));
    }
}

Track Spray::fly(const std::string& part, int index) const {
    const double chance = std::fmod(GOLDEN * (index + 1), 1);  // each flies a little differently
    // Piece 0 of 4 has a chance of 0.618 and a share of -0.363; with "towards -90 180" it flies at
    // about -155 degrees. Each piece stays inside its own slice of the width.
    const double share = (index + 0.3 + 0.4 * chance) / _count - 0.5;
    const double angle = (_towards[0] + _towards[1] * share) * std::numbers::pi / 180;
    const double reach = _reach[0] * (0.7 + 0.3 * chance);
    const int first = static_cast<int>(_frames[0]);
    // Some pieces end earlier, by less than a quarter of the time.
    const int last = static_cast<int>(_frames[1]) - static_cast<int>(chance * (_frames[1] - first) * 0.25);
    Track track{part, {}};
    for (int frame = first; frame < last; frame += FRAMES_BETWEEN_KEYS) {
        track.keys.push_back(keyAt(frame, last, angle, reach, chance));
    }
    track.keys.push_back(keyAt(last, last, angle, reach, chance));
    track.keys.back().pose.isShown = false;
    return track;
}

Key Spray::keyAt(int frame, int last, double angle, double reach, double chance) const {
    // 0 at the first key and 1 at the last. The fall grows with its square, as under gravity,
    // while the way outwards slows down.
    const double time = (frame - _frames[0]) / (last - _frames[0]);
    const double way = _from[0] + (reach - _from[0]) * ease::at(time, ease::OUT);
    Key key{frame, {}, ease::EVEN};
    key.pose.move = {static_cast<float>(std::cos(angle) * way),
                     static_cast<float>(std::sin(angle) * way + _fall[0] * time * time)};
    key.pose.turn = _turn[0] * (chance < 0.5 ? -1 : 1) * time + (_turn[0] != 0 ? 360 * chance : 0);
    key.pose.scaleX = key.pose.scaleY = (_scale[0] + (_scale[1] - _scale[0]) * time * time) * (0.75 + 0.4 * chance);
    // Opaque for two thirds of the time, then fading to 0.
    key.pose.alpha = std::min(1.0, 3 * (1 - time));
    return key;
}

}  // namespace game::tools
