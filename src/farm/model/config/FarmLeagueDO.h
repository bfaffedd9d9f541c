#pragma once

#include <string>
#include <vector>

#include "platform/base/Value.h"

namespace game::farm {

/// A league of the live events' tournaments.
struct FarmLeagueDO {
    int id = 0;
    /// Its place in the order of leagues.
    int level = 0;
    /// The id of a translation.
    std::string title = {};
    std::string icon = {};
    int upPercent = 0;
    int downPercent = 0;
};

/// Begins with a nameless league of id and level 0, that of a player who has never taken part.
class FarmLeaguesDOManager {
public:
    /// Replaces the leagues; a null list changes nothing.
    void parse(const Value& list);

    const std::vector<FarmLeagueDO>& leagues() const { return _leagues; }
    /// The last league that matches, or null. A reload of the configuration ends the pointer.
    const FarmLeagueDO* getById(int id) const { return findLast(&FarmLeagueDO::id, id); }
    const FarmLeagueDO* getByLevel(int level) const { return findLast(&FarmLeagueDO::level, level); }

private:
    const FarmLeagueDO* findLast(int FarmLeagueDO::* field, int value) const;

    std::vector<FarmLeagueDO> _leagues{FarmLeagueDO()};
};

}  // namespace game::farm
