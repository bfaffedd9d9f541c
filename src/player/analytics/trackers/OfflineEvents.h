#pragma once

#include <string>

#include "platform/base/Value.h"
#include "platform/tween/Tween.h"
#include "services/storage/Cookie.h"

namespace game::player {

/// The event records of one tracker that wait for their delivery, oldest first. They are kept in the preferences, which
/// are written a few seconds after a change, and when the game ends.
class OfflineEvents : public Object {
public:
    static constexpr size_t MOST_RECORDS = 100;
    static constexpr double SAVE_DELAY = 5;  ///< seconds

    /// Reads the stored list. Whatever in it is not a record is dropped.
    OfflineEvents(std::string_view cookieId, std::string_view name);
    void dispose() override;

    const ValueList& records() const { return _records; }
    /// Drops the oldest record when there are too many.
    void add(Value record);
    /// Takes the very maps that records() gave; those that were dropped meanwhile are ignored.
    void remove(const ValueList& delivered);

private:
    void saveLater();
    void flushOffline();

    services::Cookie _cookie;
    std::string _name;
    ValueList _records;
    bool _needSave = false;
};

}  // namespace game::player
