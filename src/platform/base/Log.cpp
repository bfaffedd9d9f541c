/*
 * Passes log lines to the standard error stream and to the listeners, on the thread that writes.
 * write() masks the text and calls publish(), which echoes the line and then walks a snapshot of
 * the listener list without the lock, so a listener may itself log, listen or end a Hold. An
 * exception from a listener comes back through writeCaught() as a new line.
 */
#include "platform/base/Log.h"

#include <atomic>
#include <cstdio>
#include <exception>
#include <mutex>
#include <vector>

#include "platform/base/secrets.h"

namespace game::log {

namespace {

std::atomic<bool> isEchoed = true;

using ListenerList = std::vector<Ref<const Listener>>;

/// The list is replaced, never changed, so that other threads can walk it without holding the lock.
struct Listeners {
    std::mutex mutex;
    Ref<const ListenerList> list = std::make_shared<ListenerList>();
};

Listeners& listeners() {
    static Listeners& all = *new Listeners;  // never freed: static objects log while they end
    return all;
}

// Changes a copy under the lock and then swaps it in. A walk that has already begun keeps the old
// list, so it may still call a listener that was just removed.
template <class Change>
void changeListeners(Change change) {
    const std::lock_guard lock(listeners().mutex);
    const auto list = std::make_shared<ListenerList>(*listeners().list);
    change(*list);
    listeners().list = list;
}

Ref<const ListenerList> currentListeners() {
    const std::lock_guard lock(listeners().mutex);
    return listeners().list;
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

// The line is put together first and written by one call, so that another thread's output can't
// come between its parts.
void echo(const Line& line) {
    // Unlike fmt::print, this takes a closed stream calmly.
    const std::string text = fmt::format("{}{}\n", prefix(line.kind), line.text);
    std::fwrite(text.data(), 1, text.size(), stderr);
}

/// A call of a listener on this thread; calls nest when a listener logs.
struct ListenerCall {
    const Listener* listener;
    const ListenerCall* outer;
};
thread_local const ListenerCall* innermostCall = nullptr;

// Skips a listener that is already running on this thread. If A logs, B hears the line but A
// doesn't; if B then logs too, neither does, so the nesting ends. Other threads have their own
// chain and may call the same listener at the same time.
void tell(const Listener& listener, const Line& line) {
    for (const ListenerCall* call = innermostCall; call; call = call->outer) {
        if (call->listener == &listener) {
            return;
        }
    }
    const ListenerCall call{&listener, innermostCall};
    innermostCall = &call;
    contained("log listener", [&] { listener(line); });
    // Also reached when the listener throws, since contained() catches it. The pointer must not
    // outlive the call record, which lies on the stack.
    innermostCall = call.outer;
}

}  // namespace

Hold listen(Listener listener) {
    const auto added = std::make_shared<const Listener>(std::move(listener));
    changeListeners([&](ListenerList& list) { list.push_back(added); });
    // Removes by pointer, so only this one addition goes. The closure's own reference keeps the
    // listener alive until the lock is released, so its destructor may log.
    return Hold([added] { changeListeners([&](ListenerList& list) { std::erase(list, added); }); });
}

void setEchoed(bool echoed) {
    isEchoed = echoed;
}

void write(Kind kind, std::string_view text, std::string_view stack) {
    publish({kind, maskSecrets(text), stack});
}

void publish(const Line& line) {
    if (isEchoed && !(line.fromCc && line.kind == Kind::Message)) {
        echo(line);
    }
    const Ref<const ListenerList> list = currentListeners();
    for (const Ref<const Listener>& listener : *list) {
        tell(*listener, line);
    }
}

// Rethrows the current exception to learn its type. Outside a catch handler, the bare throw would
// end the program.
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
