#pragma once

#include <string>
#include <string_view>

namespace game::services {

/// The player's preferences under a key prefix. Writes reach the disk with the next flush() of any Cookie.
class Cookie {
public:
    explicit Cookie(std::string_view prefix) : _prefix(prefix) {}

    /// 0 or empty where the key is missing.
    int getInt(std::string_view name) const;
    float getFloat(std::string_view name) const;
    std::string getString(std::string_view name) const;

    void setInt(std::string_view name, int value) const;
    void setBool(std::string_view name, bool value) const { setInt(name, value); }
    void setFloat(std::string_view name, float value) const;
    void setString(std::string_view name, std::string_view value) const;

    bool has(std::string_view name) const;
    void deleteKey(std::string_view name) const;

    /// Saves all preferences after this frame.
    static void flush();
    /// Saves them before it returns.
    static void flushNow();
    /// Deletes the preferences of all prefixes.
    static void deleteAll();

private:
    std::string key(std::string_view name) const { return _prefix + std::string(name); }

    std::string _prefix;
};

}  // namespace game::services
