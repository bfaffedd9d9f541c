#include "platform/base/Log.h"

#include <cstdio>
#include <exception>
#include <set>

namespace game::log {

namespace {

Listener& listener() {
    static Listener current;
    return current;
}

bool& echoed() {
    static bool on = true;
    return on;
}

const char* prefix(Kind kind) {
    switch (kind) {
        case Kind::Error:
            return "error: ";
        case Kind::Assert:
            return "assertion failed: ";
        case Kind::Warning:
            return "warning: ";
        case Kind::Exception:
            return "uncaught: ";
        case Kind::Message:
            break;
    }
    return "";
}

}  // namespace

void setListener(Listener newListener) {
    listener() = std::move(newListener);
}

void setEchoed(bool on) {
    echoed() = on;
}

void write(Kind kind, std::string_view text, std::string_view stack) {
    if (echoed()) {
        fmt::print(stderr, "{}{}\n", prefix(kind), text);
    }
    if (const Listener current = listener()) {
        current(text, stack, kind);
    }
}

bool contained(std::string_view place, const std::function<void()>& step) {
    try {
        step();
        return true;
    } catch (const std::exception& error) {
        write(Kind::Exception, fmt::format("{}: {}", place, error.what()));
    } catch (...) {
        write(Kind::Exception, fmt::format("{}: an unknown exception", place));
    }
    return false;
}

}  // namespace game::log

namespace game {

void notBuiltYet(std::string_view what) {
    static std::set<std::string, std::less<>> said;
    if (said.emplace(what).second) {
        log::warning("not built yet: {}", what);
    }
}

}  // namespace game
