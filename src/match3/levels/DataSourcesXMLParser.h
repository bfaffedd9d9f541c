#pragma once

#include <string_view>

#include "platform/base/Value.h"

namespace game::match3 {

/// Converts a level in XML into the structure of a JSON level, so that one reader serves both.
struct DataSourcesXMLParser {
    DataSourcesXMLParser() = delete;

    /// Throws std::invalid_argument for a text that isn't a valid level.
    static Value read(std::string_view xml);
    /// The list of goals in an element as XMLManager gives it.
    static Value requirements(const Value& element);
};

}  // namespace game::match3
