#pragma once

#include <cstdlib>
#include <ctime>
#include <optional>
#include <string>

namespace game::test {

/// Puts the process into a time zone, given as for the variable TZ, for as long as it exists.
class TimeZone {
public:
    explicit TimeZone(const char* zone) {
        if (const char* before = std::getenv("TZ")) {
            _before = before;
        }
        setenv("TZ", zone, 1);
        tzset();
    }
    ~TimeZone() {
        _before ? setenv("TZ", _before->c_str(), 1) : unsetenv("TZ");
        tzset();
    }
    TimeZone(const TimeZone&) = delete;
    TimeZone& operator=(const TimeZone&) = delete;

private:
    std::optional<std::string> _before;
};

}  // namespace game::test
