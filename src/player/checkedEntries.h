// Reads the entries of the user record and of the game configuration, which come from outside.
#pragma once

#include <functional>
#include <string_view>

#include "platform/base/Value.h"

namespace game::player {

class RewardData;

/// The map, or the list, under the key. Null where the entry is missing or null; an entry of another kind is logged and
/// counts as missing.
const Value& mapEntry(const Value& data, std::string_view key);
const Value& listEntry(const Value& data, std::string_view key);

/// The number under the key, which may also be written as a text; the fallback only where the key is missing.
int intEntry(const Value& data, std::string_view key, int fallback);

/// The reward definition under the key; an empty one where it is missing or malformed.
RewardData rewardEntry(const Value& data, std::string_view key);

/// Runs the parser of one entry. When it throws, that is logged under the entry's key and the caller goes on.
void parseEntry(std::string_view key, const std::function<void()>& parser);

}  // namespace game::player
