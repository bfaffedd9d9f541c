/*
 * Reads the leagues in the order of the configuration and finds them by id or level.
 */
#include "farm/model/config/FarmLeagueDO.h"

#include <algorithm>

namespace game::farm {

void FarmLeaguesDOManager::parse(const Value& list) {
    if (list.isNull()) {
        return;
    }
    // Cuts the list back to the nameless first league, so a reload doesn't append to the former
    // ones.
    _leagues.resize(1);
    for (const Value& data : list.items()) {
        _leagues.push_back({data["id"].asInt(), data["level"].asInt(), data["title"].asString(),
                            data["icon"].asString(), data["upPercent"].asInt(), data["downPercent"].asInt()});
    }
}

const FarmLeagueDO* FarmLeaguesDOManager::findLast(int FarmLeagueDO::* field, int value) const {
    // Searches from the back, so the later of two equal ids counts, and a configured league of id
    // 0 hides the nameless one.
    const auto found = std::find_if(_leagues.rbegin(), _leagues.rend(),
                                    [&](const FarmLeagueDO& league) { return league.*field == value; });
    return found != _leagues.rend() ? &*found : nullptr;
}

}  // namespace game::farm
