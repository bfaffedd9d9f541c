/*
 * Raises the stored number of starts by one, from 4 to 5 for example; the nonzero value then makes
 * further calls in this run return early.
 */
#include "services/storage/SessionsCounter.h"

#include <fmt/format.h>

#include "platform/util/Cc.h"
#include "services/storage/LocalData.h"

namespace game::services {

namespace {

constexpr const char* KEY = "SessionsCounter";

}  // namespace

void SessionsCounter::appStarted() {
    if (value != 0) {
        return;
    }
    LocalData& stored = LocalData::getInstance();
    value = stored.getInt(KEY) + 1;
    stored.setInt(KEY, value);
    Cc::log(fmt::format("SessionsCounter : {}", value));
}

}  // namespace game::services
