/*
 * Builds a WAV file in memory, with one byte for each of 8000 samples a second.
 */
#pragma once

#include <cstdint>
#include <string>

#include "platform/base/Bytes.h"

namespace game::test {

/// Silence in a WAV file.
inline Bytes silence(double seconds) {
    constexpr uint32_t RATE = 8000;
    const auto size = static_cast<uint32_t>(seconds * RATE);
    const auto little = [](uint32_t number) { return std::string(reinterpret_cast<const char*>(&number), 4); };
    // The first size covers all that follows it: half a second has 4000 bytes of samples, so it is
    // 4036.
    const std::string file = "RIFF" + little(size + 36) + "WAVEfmt " + little(16) + little(0x10001) + little(RATE) +
                             little(RATE) + little(0x80001) + "data" + little(size) + std::string(size, '\x80');
    const auto bytes = asBytes(file);
    return {bytes.begin(), bytes.end()};
}

}  // namespace game::test
