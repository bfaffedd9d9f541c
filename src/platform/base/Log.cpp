#include "platform/base/Log.h"

#include <atomic>
#include <cstdio>
#include <exception>
#include <mutex>
#include <set>

#include "platform/base/Secrets.h"

namespace game::log {

namespace {

std::atomic<bool> isEchoed = true;
std::atomic<std::shared_ptr<const Listener>> currentListener;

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

void tellListener(Kind kind, std::string_view text, std::string_view stack) {
    thread_local bool isTelling = false;
    const std::shared_ptr<const Listener> listener = currentListener.load();
    if (isTelling || !listener) {
        return;
    }
    isTelling = true;
    contained("log listener", [&] { (*listener)(text, stack, kind); });
    isTelling = false;
}

}  // namespace

void setListener(Listener listener) {
    currentListener = listener ? std::make_shared<const Listener>(std::move(listener)) : nullptr;
}

void setEchoed(bool echoed) {
    isEchoed = echoed;
}

void write(Kind kind, std::string_view text, std::string_view stack) {
    const std::string masked = maskSecrets(text);
    echo(kind, masked);
    tellListener(kind, masked, stack);
}

void echo(Kind kind, std::string_view text) {
    if (isEchoed) {
        // Unlike fmt::print, this takes a closed stream calmly.
        const std::string line = fmt::format("{}{}\n", prefix(kind), text);
        std::fwrite(line.data(), 1, line.size(), stderr);
    }
}

void writeCaught(std::string_view place) {
    try {
        throw;
    } catch (const std::exception& error) {
        write(Kind::Exception, fmt::format("{}: {}", place, error.what()));
    } catch (...) {
        write(Kind::Exception, fmt::format("{}: an unknown exception", place));
    }
}

}  // namespace game::log

namespace game {

void notBuiltYet(std::string_view what) {
    static std::mutex mutex;
    static std::set<std::string, std::less<>> said;
    std::unique_lock lock(mutex);
    const bool isNew = said.emplace(what).second;
    lock.unlock();  // who hears of it may come here, too
    if (isNew) {
        log::warning("not built yet: {}", what);
    }
}

}  // namespace game
