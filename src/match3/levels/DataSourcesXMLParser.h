#pragma once

#include <string_view>

#include "platform/base/Value.h"

namespace game::match3 {

/// Levels in XML say the same as those in JSON with other words. This puts them into the words of JSON, so that there
/// is one reader for both.
struct DataSourcesXMLParser {
    DataSourcesXMLParser() = delete;

    /// Throws std::invalid_argument for what is no level.
    static Value read(std::string_view xml);
    /// The list of goals in an element as XMLManager gives it.
    static Value requirements(const Value& element);
};

}  // namespace game::match3
