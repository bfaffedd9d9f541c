// Small key-value settings that persist between runs.
#pragma once

#include <string>
#include <string_view>

#include "platform/base/Value.h"
#include "platform/engine/UnreadFiles.h"
#include "platform/engine/Work.h"

namespace game::engine {

/// Changes are saved after the frame in which flush() was called, or else when the game ends. Another thread writes
/// them, because a disk may take longer than a frame.
class Preferences {
public:
    /// A file that is damaged by its checksum is kept aside, and the game starts afresh. So is one that can't be read,
    /// but it stays until there is something to save: a start that ends at once, because the player can't be read
    /// either, changes nothing. A file without a checksum is taken as it is.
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
    /// Returns when all that flush() was called for is on the disk.
    void finishFlush();

private:
    void load();
    void keepAside();
    void startSaving();
    void finishSaving();
    void set(std::string_view key, Value value);

    const Files& _files;
    UnreadFiles _unread;
    Value _values = Value::map();
    bool _isUnreadable = false;
    bool _changed = false;
    bool _flushAsked = false;
    Work<void> _saving;
};

}  // namespace game::engine
