// Notifications on the player's desktop.
#pragma once

#include <memory>
#include <string>
#include <utility>

struct sd_bus;

namespace game::engine {

/// Asks the desktop over the session bus, without ever waiting for it. Where there is no bus, a log line says so.
class DesktopNotifier {
public:
    explicit DesktopNotifier(std::string application) : _application(std::move(application)) {}

    void show(const std::string& title, const std::string& text);
    /// Exchanges messages with the bus. Called each frame.
    void step();

private:
    struct Close {
        void operator()(sd_bus* bus) const;
    };

    std::string _application;             ///< its name, for the player
    std::unique_ptr<sd_bus, Close> _bus;  // connected only until all answers are there
    int _unanswered = 0;
};

}  // namespace game::engine
