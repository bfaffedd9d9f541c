#include <stdexcept>

#include "platform/base/Log.h"
#include "tests/match3/TestLevel.h"

/// The lines that the log keeps look like leaks, and searching for those after each run takes most of the time.
extern "C" const char* __asan_default_options() {
    return "detect_leaks=0";
}

/// A level can be built, or there is a reason why not. Begin with the levels of tests/levels.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    game::log::setEchoed(false);
    game::match3::DataSources level;
    try {
        level.parseData({reinterpret_cast<const char*>(data), size});
        game::match3::TestLevel built(level);
    } catch (const std::invalid_argument&) {
    }
    return 0;
}
