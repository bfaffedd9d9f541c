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

inline StoneGeneratorItem::Level levelOf(const TestBoard& board) {
    return {board.field(), board.get<RandomGenerator>(), board.get<LevelCounter>(), board.get<StoneCounter>(),
            board.get<GeneratorContainer>()};
}

}  // namespace game::match3
