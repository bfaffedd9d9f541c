// Skeleton files for tests, written from JSON.
#pragma once

#include <stdexcept>

#include "platform/base/Json.h"
#include "tests/animation/BytesInput.h"
#include "tools/makeLibraries/motion/amf.h"

namespace game::animation {

// Turns JSON text into AMF bytes, and wraps them as an input that a reader can be run on; JSON
// that can't be parsed throws invalid_argument with the parser's reason.
inline Bytes amfBytes(std::string_view json) {
    std::string reason;
    const auto value = readJson(json, &reason);
    return value ? tools::writeAmf(*value) : throw std::invalid_argument(reason);
}

inline Ref<ByteInput> amfFile(std::string_view json) {
    return make<BytesInput>(amfBytes(json));
}

}  // namespace game::animation
