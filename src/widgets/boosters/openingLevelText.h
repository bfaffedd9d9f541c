#pragma once

#include <string>
#include <string_view>

#include "player/M3Repository.h"
#include "services/text/T.h"

namespace game::widgets {

/// "Level 12" for a locked booster: the first level in which it can be used.
inline std::string openingLevelText(std::string_view booster) {
    const int lastLevelWithout = player::M3Repository::getInstance().boostersAvailable().getReqLevel(booster);
    return services::T::domainText("common", "openingLevel", services::T::Params{std::to_string(lastLevelWithout + 1)});
}

}  // namespace game::widgets
