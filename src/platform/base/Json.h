// JSON texts to and from Value.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/base/Value.h"

namespace game {

/// The maximum nesting depth of lists and maps; untrusted input could otherwise exhaust the stack.
constexpr size_t deepestJson = 200;
/// A text may hold this many values. In memory each takes up to fifty times the room that it has in the text.
constexpr size_t mostJsonValues = 1'000'000;

/// Parses the first value in the text and ignores the rest. Returns nullopt for invalid JSON; `reason` then gives the
/// cause and position, without quoting the text, which may hold secrets.
std::optional<Value> readJson(std::string_view text, std::string* reason = nullptr);

enum class JsonStyle { Compact, Indented };

/// Keys keep their order, and doubles read back as they were. Objects and numbers without a JSON form become null.
/// Throws std::length_error for a value nested too deeply to be read back.
std::string writeJson(const Value& value, JsonStyle style = JsonStyle::Compact);

}  // namespace game
