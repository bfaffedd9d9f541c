#pragma once

#include <string_view>
#include <unordered_map>

#include "platform/base/Value.h"

namespace game::player {

/// A list of level or location records, as the server sends it, with an index by their numbers. The list and its
/// records are shared with whoever gave or got them, so a record is changed in place; its number must stay.
class NumberedRecords {
public:
    /// Marks a record that still has to reach the server.
    static constexpr const char* NEED_SYNC = "needSync";

    /// `numberKey` is the key under which a record has its number.
    explicit NumberedRecords(const char* numberKey) : _numberKey(numberKey) {}

    /// Anything but a list counts as an empty one. Items that are not maps are removed from it.
    void assign(const Value& list);
    const Value& list() const { return _list; }

    /// The first record with this number; null where there is none.
    Value find(int number);
    /// Replaces the record that has the same number, or appends this one. Anything but a map is ignored.
    void put(const Value& record);

    /// Removes the NEED_SYNC mark from every record.
    void makeAllSynced();
    /// Replaces the list under the key, if there is one, by copies of its marked records, or of all, without the mark.
    static void keepUnsynced(Value& response, std::string_view key, bool keepsAll = false);

private:
    const char* _numberKey;
    Value _list = Value::list();
    std::unordered_map<int, size_t> _indexByNumber;
};

}  // namespace game::player
