// Helpers for changing the maps of the offline record in place. The record comes from a server or a file, so any
// entry may be missing or of the wrong kind.
#pragma once

#include <string_view>

#include "platform/base/Value.h"

namespace game::player {

/// The map under the key, shared with its parent. Anything else there is first replaced by an empty map.
Value mapAt(Value parent, std::string_view key);
/// The same for a list.
Value listAt(Value parent, std::string_view key);

/// Adds to the count under the key and returns the sum, which stays within the range of an int.
int addToCount(Value map, std::string_view key, int amount);

/// Copies the entries of one map into another; those that the source doesn't name stay.
void mergeEntries(const Value& from, Value to);

/// Whether a reply has an entry under the key that may go into the record. Nothing but a map may replace a map that the
/// game can't do without (the currency, say); a value of another kind is logged.
bool hasUsableEntry(const Value& reply, std::string_view key);
/// Copies such an entry into the record, and returns whether there was one.
bool takeEntry(const Value& reply, std::string_view key, Value record);

}  // namespace game::player
