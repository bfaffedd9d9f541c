#include <cstdio>
#include <cstdlib>

#include "tests/player/session/hostileInput.h"

/// The first byte chooses the command. The rest is its "response", which is signed correctly.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    using namespace game::test;
    static ConnectedPlayer game;
    if (size == 0) {
        return 0;
    }
    const std::string text = R"({"response":[{"response":)" + std::string(data + 1, data + size) + "}]}";
    const std::string fault = tryReply(game, FUZZED_COMMANDS[data[0] % std::size(FUZZED_COMMANDS)], text, true);
    game.log.lines.clear();
    game.log.takeErrors();
    if (!fault.empty()) {
        std::fputs(fault.c_str(), stderr);
        std::abort();
    }
    return 0;
}
