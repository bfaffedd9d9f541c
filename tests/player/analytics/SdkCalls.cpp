#include "tests/player/analytics/SdkCalls.h"

#include "platform/context/AppContext.h"
#include "player/analytics/sdk/StandInAnalyticsSdks.h"
#include "tests/player/HeadlessPlayer.h"

namespace game::test {

player::StandInScript& SdkCalls::script() {
    return context::AppContext::get<player::StandInAnalyticsSdks>().script;
}

std::vector<Value> SdkCalls::namedEvents(std::string_view type) {
    std::vector<Value> events;
    for (const Value& arguments : script().calls("Amplitude.logEvent")) {
        if (arguments[0] == type) {
            events.push_back(json(arguments[1].asString()));
        }
    }
    return events;
}

Lines SdkCalls::take(std::string_view prefix) {
    Lines lines;
    // The position also moves past calls that lack the prefix, so a later take() with another
    // prefix does not find them.
    for (const auto& journal = script().journal(); _taken < journal.size(); ++_taken) {
        const auto& [name, arguments] = journal[_taken];
        if (!name.starts_with(prefix)) {
            continue;
        }
        std::string line = name.substr(prefix.size());
        for (const Value& argument : arguments.items()) {
            line += (line.empty() ? "" : " ") + argument.toText();
        }
        lines.push_back(line);
    }
    return lines;
}

}  // namespace game::test
