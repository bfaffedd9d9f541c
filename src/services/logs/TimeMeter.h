#pragma once

#include <string>

namespace game::services {

/// Stopwatches by name.
struct TimeMeter {
    TimeMeter() = delete;

    static void start(const std::string& name);
    /// Logs the milliseconds since the start, and starts it again unless told otherwise.
    static void end(const std::string& name, bool reset = true);
};

}  // namespace game::services
