/*
 * Holds the decisions that trackers share: whether an administrator's events count, which event
 * types a parameter lists, and which collector addresses are accepted.
 */
#include "player/analytics/trackers/trackerRules.h"

#include <algorithm>
#include <sstream>

#include "shell/config/ApplicationConfig.h"

namespace game::player {

bool maySendNamedEvents() {
    const shell::ApplicationConfig& config = shell::ApplicationConfig::getInstance();
    if (!config.isAdmin()) {
        return true;
    }
    const std::string mode = config.mode();
    return mode == "QA" || mode == "DEV" || mode == "RC";
}

std::vector<std::string> splitEventTypes(const Value& parameter) {
    std::vector<std::string> types;
    std::istringstream list(parameter.asString());
    // "a, b" gives "a" and " b", and "a,,b" has an empty name in the middle. An empty parameter
    // gives no names, so nothing is allowed.
    for (std::string type; std::getline(list, type, ',');) {
        types.push_back(type);
    }
    return types;
}

bool isSafeCollectorUrl(std::string_view url) {
    constexpr std::string_view PLAIN = "http://";
    if (!url.starts_with(PLAIN)) {
        // The comparison is case-sensitive, and an empty address is refused here.
        return url.starts_with("https://");
    }
    url.remove_prefix(PLAIN.size());
    const std::string_view authority = url.substr(0, url.find('/'));
    // "localhost:8080" gives "localhost". So does "localhost:1@other", which is why the "@" is
    // looked for separately.
    const std::string_view host = authority.substr(0, authority.find(':'));
    // What stands before an "@" is a user's name, not the host.
    return (host == "127.0.0.1" || host == "localhost") && authority.find('@') == std::string_view::npos;
}

}  // namespace game::player
