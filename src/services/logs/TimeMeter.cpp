#include "services/logs/TimeMeter.h"

#include <fmt/format.h>

#include "platform/engine/Clock.h"
#include "platform/engine/Engine.h"
#include "platform/util/Cc.h"

namespace game::services {

namespace {

std::map<std::string, int64_t> starts;

int64_t now() {
    return engine::Engine::current().clock().utcMilliseconds();
}

}  // namespace

void TimeMeter::start(const std::string& name) {
    starts[name] = now();
}

void TimeMeter::end(const std::string& name, bool reset) {
    const int64_t start = starts.try_emplace(name, now()).first->second;
    Cc::logch("perf", fmt::format("{} took {} ticks", name, now() - start));
    if (reset) {
        TimeMeter::start(name);
    }
}

}  // namespace game::services
