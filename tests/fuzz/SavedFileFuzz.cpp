#include <cstdio>
#include <cstdlib>

#include "services/storage/LocalDataUtil.h"
#include "tests/player/session/hostileInput.h"

/// The first byte chooses the file, and whether its hash is right. The rest is its text.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    using namespace game::test;
    if (size == 0) {
        return 0;
    }
    HeadlessPlayer player;
    const std::string text(data + 1, data + size);
    const std::string hash = data[0] & 2 ? game::services::LocalDataUtil::calcKey(text) : "";
    if (const std::string fault = trySavedFile(player, FUZZED_FILES[data[0] & 1], hash + text); !fault.empty()) {
        std::fputs(fault.c_str(), stderr);
        std::abort();
    }
    return 0;
}
