#pragma once

#include <cstdlib>

namespace game::test {

/// The number in an environment variable, by which a test is asked for a longer run than the usual one.
inline unsigned numberFromEnvironment(const char* name, unsigned usual) {
    const char* wanted = std::getenv(name);
    return wanted ? static_cast<unsigned>(std::atoi(wanted)) : usual;
}

}  // namespace game::test
