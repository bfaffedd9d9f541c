#pragma once

#include <string>
#include <vector>

#include "platform/base/Value.h"

namespace game::tools {

/// A JSON file and its content.
struct JsonSource {
    std::string file;
    Value content;
};

/// Expands the short records of content/farm, which docs/farm.md describes, into the farm's share of the reply
/// "config.game": the object "builder", tasks, and items of the shop. `newPlayer` are the sources of "user.template",
/// whose farm is only checked; `texts` maps the ids of all texts to one language.
///
/// Throws std::runtime_error, naming the file and the record, for an unknown key, a name that is defined twice, and
/// every item, contract, upgrade, effect, task, tag or text that is named but doesn't exist.
Value makeFarm(const std::vector<JsonSource>& sources, const std::vector<JsonSource>& newPlayer, const Value& texts);

}  // namespace game::tools
