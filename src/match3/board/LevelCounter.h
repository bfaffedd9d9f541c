// Named counters of what happened in a level.
#pragma once

#include <map>
#include <string>
#include <string_view>

#include "platform/base/ClassInfo.h"

namespace game::match3 {

/// A key that was never written reads 0. Keys are the names of kinds and effects, and names defined by the mechanics.
class LevelCounter : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    using Values = std::map<std::string, int, std::less<>>;

    LevelCounter();

    /// Unique for every counter, including copies.
    int uniqueID() const { return _uniqueID; }

    int getValue(std::string_view key) const;
    /// All keys that were ever written.
    const Values& values() const { return *_data; }
    void setCounterValue(std::string_view key, int value);
    void addCounterValue(std::string_view key, int value) { setCounterValue(key, getValue(key) + value); }
    void decrementCounterValue(std::string_view key, int value) { setCounterValue(key, getValue(key) - value); }
    void clear();

    /// A copy with the same values, enabled, and with no mode.
    Ref<LevelCounter> copy() const;
    /// The differences between this counter's values and the other's. Keys that only the other one has don't count.
    Ref<LevelCounter> difference(const LevelCounter& other) const;
    /// Copies the other counter's values. With `fastCopy` it shares the other's map instead: both then write into the
    /// same one.
    void applyCopy(const LevelCounter& other, bool fastCopy);

    std::string toString() const;

    /// "modeMoves" when the moves are limited.
    std::string mode;
    /// Nothing can be moved on the board, and shuffling doesn't help.
    bool noAvailableMoves = false;
    /// While false, all writing is ignored.
    bool enabled = true;

private:
    int _uniqueID;
    Ref<Values> _data = std::make_shared<Values>();
};

}  // namespace game::match3
