/*
 * Sends notifications to the desktop over the session bus without blocking on an answer. The first
 * one connects, each sent call is counted as unanswered, and the steps that follow process the bus
 * until the count is back at zero, which closes the connection.
 */
#include "platform/engine/DesktopNotifier.h"

#include <systemd/sd-bus.h>

#include <cstring>

#include "platform/base/Log.h"

namespace game::engine {

namespace {

void logFailure(const char* reason) {
    log::warning("the desktop shows no notification: {}", reason);
}

int takeAnswer(sd_bus_message* answer, void* unanswered, sd_bus_error* /*error*/) {
    // An error is an answer too; without counting it the bus would stay open.
    --*static_cast<int*>(unanswered);
    if (const sd_bus_error* error = sd_bus_message_get_error(answer)) {
        logFailure(error->message);
    }
    return 0;
}

}  // namespace

void DesktopNotifier::Close::operator()(sd_bus* bus) const {
    sd_bus_close_unref(bus);
}

void DesktopNotifier::show(const std::string& title, const std::string& text) {
    if (!_bus) {
        sd_bus* bus = nullptr;
        if (const int result = sd_bus_open_user(&bus); result < 0) {
            // The bus functions return a negative errno.
            logFailure(std::strerror(-result));
            return;
        }
        _bus.reset(bus);
    }
    constexpr unsigned REPLACES_NONE = 0;
    // An empty array is passed as its element count alone, with no elements after it.
    constexpr unsigned NO_ACTIONS = 0;
    constexpr unsigned NO_HINTS = 0;
    constexpr int USUAL_TIME = -1;
    const int result = sd_bus_call_method_async(
        _bus.get(), nullptr, "org.freedesktop.Notifications", "/org/freedesktop/Notifications",
        "org.freedesktop.Notifications", "Notify", &takeAnswer, &_unanswered, "susssasa{sv}i", _application.c_str(),
        REPLACES_NONE, "", title.c_str(), text.c_str(), NO_ACTIONS, NO_HINTS, USUAL_TIME);
    if (result < 0) {
        logFailure(std::strerror(-result));
        return;
    }
    ++_unanswered;
}

void DesktopNotifier::step() {
    int result = 0;
    // One call handles at most one message, and a positive result means there may be more.
    while (_bus && (result = sd_bus_process(_bus.get(), nullptr)) > 0) {
    }
    if (result < 0) {
        logFailure(std::strerror(-result));
        // A failed connection brings no more answers; zero lets it be closed, so the next
        // notification connects anew.
        _unanswered = 0;
    }
    if (_unanswered == 0) {
        _bus.reset();
    }
}

}  // namespace game::engine
