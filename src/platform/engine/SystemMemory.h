// Limits the leak check to our own allocations.
#pragma once

#ifdef GAME_SANITIZE
#include <sanitizer/lsan_interface.h>
#endif

namespace game::engine {

/// Drivers and the desktop's libraries keep some memory for good. Memory allocated while one of these exists isn't
/// counted as a leak of ours.
#ifdef GAME_SANITIZE
using SystemMemory = __lsan::ScopedDisabler;
#else
struct SystemMemory {
    SystemMemory() {}
};
#endif

}  // namespace game::engine
