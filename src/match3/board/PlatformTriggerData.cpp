/*
 * Reads a platform trigger's settings and adds up the hits that its stone types ask for.
 */
#include "match3/board/PlatformTriggerData.h"

#include <algorithm>
#include <numeric>

#include "match3/board/SettingsReader.h"
#include "platform/base/Numbers.h"

namespace game::match3 {

PlatformTriggerData::PlatformTriggerData(const Value& settings) {
    if (settings.isNull()) {
        return;
    }
    const SettingsReader reader(settings);
    id = reader.integer("id");
    cycles = reader.integer("cycles");
    std::ranges::transform(reader.list("stoneTypes"), std::back_inserter(stoneTypes), StoneTypeCount::parse);
}

// Counts of 3 and 4 give 7, and an empty list gives 0. The sum runs in doubles and is converted
// once, at the end.
int PlatformTriggerData::getSumCounts() const {
    return toInt(std::accumulate(stoneTypes.begin(), stoneTypes.end(), 0.0,
                                 [](double sum, const StoneTypeCount& item) { return sum + item.count; }));
}

}  // namespace game::match3
