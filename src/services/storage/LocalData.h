#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/context/AppContext.h"
#include "services/storage/Cookie.h"

namespace game::services {

/// The game's own preferences. What is written is on the disk by the end of the frame.
class LocalData : public Object {
public:
    /// Without an application's id, the keys begin with "configurator".
    static void init(const std::optional<std::string>& appId);
    static LocalData& getInstance() { return context::AppContext::getOrAdd<LocalData>(); }

    bool has(std::string_view name) const { return _cookie.has(name); }
    void deleteKey(std::string_view name) { _cookie.deleteKey(name); }

    /// 0 or empty where the key is missing.
    int getInt(std::string_view name) const { return _cookie.getInt(name); }
    std::string getString(std::string_view name) const { return _cookie.getString(name); }
    double getFloat(std::string_view name) const;

    void setInt(std::string_view name, int value);
    void setString(std::string_view name, std::string_view value);
    /// Stored at full precision, enough for a time in milliseconds.
    void setFloat(std::string_view name, double value);

    /// Saves at once, for a value that must be on the disk before the game may be closed.
    void manualFlush() { Cookie::flushNow(); }

    /// Removes all preferences, not only the game's own.
    void clear() { Cookie::deleteAll(); }

private:
    static constexpr const char* DEFAULT_PREFIX = "configurator";

    Cookie _cookie{DEFAULT_PREFIX};
};

struct LocalDataConstants {
    static constexpr const char* MUSIC_TOGGLE = "music_toggle";
    static constexpr const char* SOUND_TOGGLE = "sound_toggle";
};

}  // namespace game::services
