// JSON texts to and from Value.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/base/Value.h"

namespace game {

/// Lists and maps may lie this deep in each other; what comes from outside could otherwise exhaust the stack.
constexpr size_t deepestJson = 200;
/// A text may hold this many values. In memory each takes up to fifty times the room that it has in the text.
constexpr size_t mostJsonValues = 1'000'000;

/// The first value in the text; what follows it doesn't count. Nothing where the text is no JSON: then the reason says
/// why and where, without quoting the text, which may hold secrets.
std::optional<Value> readJson(std::string_view text, std::string* reason = nullptr);

enum class JsonStyle { Compact, Indented };

/// Keys keep their order, and doubles read back as they were. Objects and numbers without a JSON form become null.
/// Throws std::length_error for what lies too deep to be read back.
std::string writeJson(const Value& value, JsonStyle style = JsonStyle::Compact);

}  // namespace game
