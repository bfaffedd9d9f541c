// Small key-value settings that persist between runs.
#pragma once

#include <string>
#include <string_view>

#include "platform/base/Value.h"

namespace game::engine {

class Files;

/// Changes are on the disk by the end of the frame in which flush() was called, or else when the game ends.
class Preferences {
public:
    /// A file that can't be read is kept aside, and the game starts afresh.
    explicit Preferences(const Files& files);
    ~Preferences();

    /// 0 or empty where the key is missing or holds another kind of value.
    int getInt(std::string_view key) const;
    float getFloat(std::string_view key) const;
    const std::string& getString(std::string_view key) const;

    void setInt(std::string_view key, int value) { set(key, value); }
    void setFloat(std::string_view key, float value) { set(key, value); }
    void setString(std::string_view key, std::string_view value) { set(key, value); }

    bool has(std::string_view key) const { return _values.has(key); }
    void remove(std::string_view key);
    void removeAll();

    void flush() { _flushAsked = true; }
    /// Called by the engine at the end of a frame, so that many calls of flush() cost one write.
    void endFrame();

private:
    void load();
    void keepAside();
    void save();
    void set(std::string_view key, Value value);

    const Files& _files;
    Value _values = Value::map();
    bool _changed = false;
    bool _flushAsked = false;
};

}  // namespace game::engine
