#include "Mix.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace game::tools {

namespace {

/// Sound that comes back from the walls, ever duller.
class Echo {
public:
    explicit Echo(size_t samples) : _way(samples) {}

    float pass(float in) {
        const float out = _way[_at];
        _dull += 0.45F * (out - _dull);
        _way[_at] = in + 0.78F * _dull;
        _at = (_at + 1) % _way.size();
        return out;
    }

private:
    std::vector<float> _way;
    size_t _at = 0;
    float _dull = 0;
};

void put(Bytes& file, uint32_t value, int bytes) {
    for (int i = 0; i < bytes; ++i) {
        file.push_back(static_cast<std::byte>(value >> (8 * i)));
    }
}

void put(Bytes& file, std::string_view text) {
    for (const char c : text) {
        file.push_back(static_cast<std::byte>(c));
    }
}

}  // namespace

Mix::Mix(double seconds, bool isLoop) : _isLoop(isLoop) {
    for (std::vector<float>& side : _sides) {
        side.resize(static_cast<size_t>(seconds * RATE));
    }
}

void Mix::add(const Wave& wave, double at, double loudness, double place) {
    const auto first = static_cast<size_t>(at * RATE);
    for (int side = 0; side < 2; ++side) {
        std::vector<float>& samples = _sides[side];
        const double angle = (place + 1) * std::numbers::pi / 4;
        const auto share = static_cast<float>(loudness * (side == 0 ? std::cos(angle) : std::sin(angle)));
        for (size_t i = 0; i < wave.size() && (_isLoop || first + i < samples.size()); ++i) {
            samples[(first + i) % samples.size()] += wave[i] * share;
        }
    }
}

void Mix::addRoom(double share) {
    constexpr size_t WALLS[2][4] = {{1687, 1931, 2053, 2251}, {1733, 1889, 2129, 2311}};
    for (int side = 0; side < 2; ++side) {
        std::vector<float>& samples = _sides[side];
        const std::vector<float> dry = samples;
        std::vector<Echo> echoes(std::begin(WALLS[side]), std::end(WALLS[side]));
        // A loop is gone through twice, so that its end is heard at its beginning.
        for (int round = _isLoop ? 0 : 1; round < 2; ++round) {
            for (size_t i = 0; i < samples.size(); ++i) {
                float wet = 0;
                for (Echo& echo : echoes) {
                    wet += echo.pass(dry[i]);
                }
                samples[i] = dry[i] + static_cast<float>(share) * 0.25F * wet;
            }
        }
    }
}

Bytes Mix::toWav(double loudest) const {
    float peak = 1e-6F;
    for (const std::vector<float>& side : _sides) {
        for (const float sample : side) {
            peak = std::max(peak, std::abs(sample));
        }
    }
    const auto count = static_cast<uint32_t>(_sides[0].size());
    Bytes file;
    put(file, "RIFF");
    put(file, 36 + count * 4, 4);
    put(file, "WAVEfmt ");
    put(file, 16, 4);
    put(file, 1, 2);
    put(file, 2, 2);
    put(file, RATE, 4);
    put(file, RATE * 4, 4);
    put(file, 4, 2);
    put(file, 16, 2);
    put(file, "data");
    put(file, count * 4, 4);
    for (uint32_t i = 0; i < count; ++i) {
        for (const std::vector<float>& side : _sides) {
            put(file, static_cast<uint32_t>(std::lround(side[i] / peak * loudest * 32767)), 2);
        }
    }
    return file;
}

}  // namespace game::tools
