/*
 * Detects the machine's properties at construction, keeps an id that survives between runs, opens
 * web pages and holds the scheduled notifications. The id is settled on first use from the
 * preferences, the file or chance, and then stays in memory. Notifications wait in a list with a
 * due time in UTC, which is compared with the clock in each frame.
 */
#include "platform/engine/Device.h"

#include <SDL.h>
#include <fmt/format.h>
#include <sys/utsname.h>

#include <algorithm>
#include <optional>
#include <random>

#include "platform/base/Log.h"
#include "platform/engine/Clock.h"
#include "platform/engine/Files.h"
#include "platform/engine/Preferences.h"

namespace game::engine {

namespace {

constexpr const char* ID_FILE = "device-id";
constexpr const char* ID_KEY = "deviceId";
constexpr size_t ID_LENGTH = 32;
constexpr int64_t MILLISECONDS = 1000;  // in a second

bool isId(const std::string& text) {
    return text.size() == ID_LENGTH && text.find_first_not_of("0123456789abcdef") == std::string::npos;
}

std::string newId() {
    std::random_device chance;
    // Each number fills eight digits, with leading zeros, so the id has exactly the 32 that isId()
    // asks for.
    return fmt::format("{:08x}{:08x}{:08x}{:08x}", chance(), chance(), chance(), chance());
}

/// Nothing where there is a file that can't be read.
std::optional<std::string> storedId(const Files& files) {
    try {
        // An empty text stands for no file, or for a folder in its place. It is no valid id, yet
        // unlike an unreadable file it lets id() store a new one.
        return files.exists(ID_FILE) && !files.isFolder(ID_FILE) ? files.readText(ID_FILE) : std::string();
    } catch (const std::exception& error) {
        log::warning("the device's id can't be read: {}", error.what());
        return {};
    }
}

void storeId(const Files& files, const std::string& id) {
    try {
        // A folder of this name would stand in the way of the file.
        if (files.isFolder(ID_FILE)) {
            files.remove(ID_FILE);
        }
        files.write(ID_FILE, id);
    } catch (const std::exception& error) {
        log::warning("the device's id is not kept: {}", error.what());
    }
}

std::vector<std::string> preferredLanguages() {
    std::vector<std::string> languages;
    const std::unique_ptr<SDL_Locale, void (*)(void*)> locales(SDL_GetPreferredLocales(), SDL_free);
    // SDL ends the list with an entry without a language; the list itself is null when nothing is
    // known.
    for (const SDL_Locale* locale = locales.get(); locale && locale->language; ++locale) {
        // Regions are left out, so US and British English both give "en", which is kept once, at
        // its first place.
        if (std::ranges::find(languages, locale->language) == languages.end()) {
            languages.emplace_back(locale->language);
        }
    }
    return languages;
}

bool isWebAddress(const std::string& url) {
    // Refuses spaces, control characters and DEL. As unsigned numbers, the bytes of UTF-8 letters
    // lie above the space and pass.
    const auto isPrinted = [](unsigned char letter) { return letter > ' ' && letter != 0x7F; };
    return (url.starts_with("http://") || url.starts_with("https://")) && std::ranges::all_of(url, isPrinted);
}

}  // namespace

Device::Device(const Files& files, Preferences& preferences, const Clock& clock)
    : languages(preferredLanguages()),
      processorCount(SDL_GetCPUCount()),
      memoryMegabytes(SDL_GetSystemRAM()),
      browser([](const std::string& url) { return SDL_OpenURL(url.c_str()) == 0; }),
      _files(files),
      _preferences(preferences),
      _clock(clock) {
    utsname system{};
    uname(&system);
    model = fmt::format("{} {}", system.sysname, system.machine);
    name = system.nodename;
}

const std::string& Device::id() {
    if (!_id.empty()) {
        return _id;
    }
    const std::optional<std::string> stored = storedId(_files);
    const std::string& copy = _preferences.getString(ID_KEY);
    _id = isId(copy) ? copy : stored && isId(*stored) ? *stored : newId();  // only the preferences have a checksum
    if (!stored && _id != copy) {
        return _id;  // for this run: a later one may read the old id, by which the server knows the player
    }
    // Also true when the file couldn't be read but the preferences had the id: then writing the
    // file is tried again.
    if (stored != _id) {
        storeId(_files, _id);
    }
    _preferences.setString(ID_KEY, _id);
    _preferences.flush();
    return _id;
}

bool Device::openAddress(const std::string& url) const {
    if (!isWebAddress(url)) {
        log::warning("not opened, since it is no web address: {}", url);
        return false;
    }
    return browser(url);
}

void Device::schedule(Notification notification) {
    cancelNotifications({notification.id});
    // At 10000 milliseconds, a delay of 5 seconds gives 15000.
    notification.dueMilliseconds = _clock.utcMilliseconds() + notification.delaySeconds * MILLISECONDS;
    _notifications.push_back(std::move(notification));
}

void Device::cancelNotifications(const std::vector<int>& ids) {
    std::erase_if(_notifications, [&ids](const Notification& notification) {
        return std::ranges::find(ids, notification.id) != ids.end();
    });
}

void Device::showDueNotifications(bool isGameInFront) {
    const int64_t now = _clock.utcMilliseconds();
    const auto isDue = [now](const Notification& notification) { return notification.dueMilliseconds <= now; };
    for (Notification& notification : _notifications) {
        if (!isDue(notification)) {
            continue;
        }
        if (!isGameInFront) {
            // The notifier must not schedule or cancel, since this loop is walking the list.
            notifier(notification);
        }
        if (notification.repeatSeconds > 0) {
            // Counted from now, so missed repeats are not made up for: due at 0, repeated every 60
            // seconds and first checked at 150000, it is shown once and is next due at 210000.
            notification.dueMilliseconds = now + notification.repeatSeconds * MILLISECONDS;
        }
    }
    // Repeating ones have just moved to a later time, so this removes only those shown for the
    // last time.
    std::erase_if(_notifications, isDue);
}

}  // namespace game::engine
