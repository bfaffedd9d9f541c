#pragma once

#include <string_view>

#include "platform/base/Value.h"

namespace game {

/// Parses JSON whose top-level kind is known. For all else, and for writing, see Json.
struct JsonExtension {
    JsonExtension() = delete;

    /// Null where the text is no JSON or another kind of value.
    static Value jsonToDictionary(std::string_view json);
    static Value jsonToArray(std::string_view json);

    /// Whether the text looks like a map or a list, by its first and last letter; an empty one does.
    static bool isValidJSON(std::string_view json);
};

}  // namespace game
