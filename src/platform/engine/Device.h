// The machine the game runs on, presented as a phone.
#pragma once

#include <cstdint>
#include <functional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

namespace game::engine {

class Clock;
class Files;
class Preferences;

/// A local notification, shown when the player doesn't have the game in front.
struct Notification {
    int id = 0;
    int64_t delaySeconds = 0;
    std::string title = {};
    std::string text = {};
    int64_t repeatSeconds = 0;    ///< the pause before it is shown again; 0 for only once
    int64_t dueMilliseconds = 0;  ///< in UTC; set by Device::schedule()
};

/// The orientations that the screen may turn to by itself.
struct Rotations {
    bool landscapeLeft = false;
    bool landscapeRight = false;
    bool portrait = false;
    bool portraitUpsideDown = false;

    friend bool operator==(const Rotations&, const Rotations&) = default;
};

/// The fields are detected at start-up and can be overwritten to imitate another device.
class Device {
public:
    Device(const Files& files, Preferences& preferences, const Clock& clock);

    /// 32 hexadecimal digits, the same in all runs. The server knows an anonymous player by them, so they are kept
    /// twice: as a file and in the preferences.
    const std::string& id();

    std::string model;
    std::string name;
    std::string type = "Desktop";
    std::string systemVersion = "android 33";  ///< in the form that servers expect
    std::string applicationVersion = "1.0.0";
    std::string advertisingId;           ///< empty while the player doesn't allow tracking, and on a desktop
    std::string installReferrer;         ///< what the store says about where the player came from
    std::vector<std::string> languages;  ///< codes such as "en", the preferred one first; may be empty
    int processorCount;
    int memoryMegabytes;  ///< 0 when unknown

    /// The player's switch in the system's settings. A desktop's window doesn't turn, whatever these say.
    bool autoRotateSetting = true;
    Rotations allowedRotations = {true, true, true, true};

    /// Whether an installed application opens addresses that begin with this scheme and "://".
    bool isAppInstalled(std::string_view urlScheme) const { return installedSchemes.contains(urlScheme); }
    std::set<std::string, std::less<>> installedSchemes;

    /// Shows a page in the player's browser. Returns false and logs a message for anything but http and https.
    bool openAddress(const std::string& url) const;
    std::function<bool(const std::string& url)> browser;

    /// Replaces the one with the same id.
    void schedule(Notification notification);
    void cancelNotifications(const std::vector<int>& ids);
    const std::vector<Notification>& notifications() const { return _notifications; }  ///< in order of scheduling
    /// Hands what has fallen due to the notifier, or drops it when the player has the game in front. Called each frame.
    void showDueNotifications(bool isGameInFront);
    std::function<void(const Notification&)> notifier = [](const Notification&) {};

private:
    const Files& _files;
    Preferences& _preferences;
    const Clock& _clock;
    std::string _id;
    std::vector<Notification> _notifications;
};

}  // namespace game::engine
