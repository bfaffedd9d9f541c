#include <cstdlib>

#include "platform/base/Json.h"

namespace {

void require(bool holds) {
    if (!holds) {
        std::abort();
    }
}

}  // namespace

/// What is read can be written, and reads back equal; what isn't read has a reason.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    std::string reason;
    const auto value = game::readJson({reinterpret_cast<const char*>(data), size}, &reason);
    if (!value) {
        require(!reason.empty());
        return 0;
    }
    const std::string text = game::writeJson(*value);
    const auto again = game::readJson(text);
    require(again && *again == *value && game::writeJson(*again) == text);
    require(game::readJson(game::writeJson(value->clone(), game::JsonStyle::Indented)) == value);
    return 0;
}
