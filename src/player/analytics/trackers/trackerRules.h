// What several trackers decide in the same way.
#pragma once

#include <exception>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Value.h"
#include "platform/util/Cc.h"

namespace game::player {

/// An administrator's events would distort the statistics, so they are sent only in the test environments.
bool maySendNamedEvents();

/// The names in a start parameter that separates them by commas. Blanks belong to the names.
std::vector<std::string> splitEventTypes(const Value& parameter);

/// Whether events, and the credentials that go with them, may be posted to this address: it uses https, or it is on
/// this machine.
bool isSafeCollectorUrl(std::string_view url);

/// Makes a call into an SDK. Its failure is logged behind the given words and doesn't reach the game.
template <class Call>
void callSdk(std::string_view failurePrefix, Call&& call) {
    try {
        call();
    } catch (const std::exception& error) {
        Cc::log(std::string(failurePrefix) + error.what());
    }
}

}  // namespace game::player
