// Made-up archives, and packed data.
#include <stdexcept>

#include "platform/engine/Inflater.h"
#include "platform/engine/ZipReader.h"

extern "C" int LLVMFuzzerTestOneInput(const std::byte* data, size_t size) {
    const auto bytes = std::make_shared<const game::Bytes>(data, data + size);
    try {
        game::engine::Inflater::unpack(bytes);
    } catch (const std::runtime_error&) {
    }
    try {
        const game::engine::ZipReader zip(bytes);
        for (const std::string& name : zip.names()) {
            try {
                zip.read(name);
            } catch (const std::runtime_error&) {
            }
        }
    } catch (const std::runtime_error&) {
    }
    return 0;
}
