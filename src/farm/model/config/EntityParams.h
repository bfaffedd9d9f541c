#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Value.h"

namespace game::farm {

/// The texts of a JSON list. Numbers count as their decimal texts.
std::vector<std::string> textsOf(const Value& list);

/// An id or a name, which the server may also write as a number. Empty for all else.
std::string textOf(const Value& value);

/// The free parameters, "params", of a record of the farm's configuration.
class EntityParams {
public:
    explicit EntityParams(const Value& data = {}) : _rawData(data) {}

    /// Null where there is none.
    const Value& getParam(std::string_view name) const { return _rawData[name]; }
    /// A flag is set by 1 or true.
    bool isSet(std::string_view name) const { return getParam(name) == 1 || getParam(name) == true; }

private:
    Value _rawData;
};

}  // namespace game::farm
