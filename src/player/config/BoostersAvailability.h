#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/base/Numbers.h"
#include "platform/base/OrderedMap.h"
#include "platform/base/Value.h"

namespace game::player {

/// The level that has to be won before each booster can be used.
class BoostersAvailability {
public:
    explicit BoostersAvailability(const Value& data = {}) {
        for (const auto& [booster, level] : data.entries()) {
            _boosters.set(booster, parseInt(level.toText()));
        }
    }

    /// 0 for a booster that is always available.
    int getReqLevel(std::string_view booster) const {
        const int* level = _boosters.find(booster);
        return level ? *level : 0;
    }
    bool isBoosterAvailabe(std::string_view booster, int level) const { return getReqLevel(booster) < level; }

    /// The first booster, in the configuration's order, that this level unlocks.
    std::optional<std::string> getBonusFromLevel(int level) const {
        for (const auto& [booster, reqLevel] : _boosters) {
            if (reqLevel == level) {
                return booster;
            }
        }
        return {};
    }

private:
    OrderedMap<std::string, int> _boosters;
};

}  // namespace game::player
