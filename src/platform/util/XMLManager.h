#pragma once

#include <string>
#include <string_view>

#include "platform/base/Value.h"

namespace pugi {
class xml_document;
}

namespace game {

/// XML as a tree of maps. Each element becomes a map and stands in a list under its name in the map of its parent, also
/// when it is the only one of that name. The map holds the attributes, and "nodeValue" when the element begins with
/// text, even if only whitespace.
///
///     <level><cell x="3">ice</cell></level>      {"cell": [{"nodeValue": "ice", "x": 3}]}
struct XMLManager {
    XMLManager() = delete;

    /// Throws std::invalid_argument, with the reason and the place, for invalid or too deeply nested XML, and where an
    /// attribute or a text would take the name of a child. The root node itself is dropped unless `keepRootNode` is
    /// set.
    static Value XMLStringToObject(std::string_view xml, bool keepRootNode = false);
    static Value XMLToObject(const pugi::xml_document& xml, bool keepRootNode = false);

    /// "true" and "false" become booleans, and a number without a sign or with a minus a number, unless it begins with
    /// 0. All else stays a text; "\n" written as two characters becomes a line break if `parseLineBreaks` is set.
    static Value clean(std::string_view text, bool parseLineBreaks = false);
};

}  // namespace game
