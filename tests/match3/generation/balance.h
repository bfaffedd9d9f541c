// Boards whose new stones follow a balance that is given as JSON.
#pragma once

#include "platform/base/Json.h"
#include "tests/match3/TestBoard.h"

namespace game::match3 {

inline TestBoard::Mappings withBalance(std::string_view json) {
    return [=](context::Injector& injector) {
        const auto builderDO = std::make_shared<FieldBuilderDO>();
        builderDO->balanceData = BalanceDataSource(readJson(json).value());
        injector.map<FieldBuilderDO>().toValue(builderDO);
    };
}

}  // namespace game::match3
