#pragma once

#include "platform/base/Value.h"

namespace game::tools {

/// Adds one source file of an embedded reply to the reply's "response" map. The sources are written for people:
///
/// - Maps under the same key in several files are merged and lists are joined, so each area of the game keeps its
///   tables in a file of its own. Any other value may be given only once.
/// - The key "NAME@json" becomes "NAME" with the JSON text of its value, for the places where the server sends JSON
///   inside a string.
/// - Keys that begin with "//" are comments and are dropped.
///
/// Throws std::runtime_error, naming the key, when two files disagree.
void mergeReplySource(Value& response, const Value& source);

}  // namespace game::tools
