/*
 * Reads the ghost settings of a level and turns the comma-separated target numbers into pointers
 * to the shared GhostTargetConfig entries, which it doesn't own.
 */
#include "match3/levels/GhostDataSource.h"

#include <fmt/format.h>

#include <algorithm>
#include <ranges>

#include "match3/board/SettingsReader.h"
#include "platform/base/Numbers.h"
#include "platform/util/Cc.h"

namespace game::match3 {

GhostDataSource::GhostDataSource(const Value& settings) {
    const SettingsReader reader(settings);
    period = reader.integer("period");
    onFieldCount = reader.integer("onFieldCount");
    levelCount = reader.integer("levelCount");
    targets = deserializeTargets(reader.text("targets"));
}

std::vector<const GhostTargetConfig*> GhostDataSource::deserializeTargets(std::string_view ids) {
    std::vector<const GhostTargetConfig*> result;
    // An empty text has no parts and gives an empty list.
    for (const auto part : std::views::split(ids, ',')) {
        const int id = parseInt({part.begin(), part.end()});
        if (const GhostTargetConfig* target = GhostTargetConfig::getByID(id)) {
            result.push_back(target);
        } else {
            Cc::warn(fmt::format("ghosts have no target {}", id));
        }
    }
    // Sorting makes the result independent of the order in the text: "1,5,3" gives 1, 3, 5. A
    // number listed twice stays in twice.
    std::ranges::sort(result, {}, &GhostTargetConfig::id);
    return result;
}

}  // namespace game::match3
