// A whole level in a context of its own, with its board dealt, for tests and benchmarks.
#pragma once

#include "match3/levels/FieldBuilder.h"
#include "match3/levels/GameContextConfig.h"
#include "tests/match3/TestBoard.h"

namespace game::match3 {

class TestLevel {
public:
    /// Deals the level without the hand that removes blockers. A level that names no stones gets five colours.
    explicit TestLevel(const DataSources& data, int32_t seed = 1, const TestBoard::Mappings& mappings = {})
        : TestLevel(builderFor(data, seed), mappings) {}

    /// If a game runs, the level's context is part of the game's.
    explicit TestLevel(const Ref<FieldBuilderDO>& builderDO, const TestBoard::Mappings& mappings = {},
                       context::Context* game = nullptr)
        : _application(game) {
        mapGameRules(_config->injector());
        if (mappings) {
            mappings(_config->injector());
        }
        _field = make<FieldBuilder>()->create(builderDO, _config->injector());
    }

    static Ref<FieldBuilderDO> builderFor(const DataSources& data, int32_t seed = 1) {
        const auto builderDO = std::make_shared<FieldBuilderDO>(data);
        builderDO->hand = false;
        if (data.balanceData.stones.children.empty()) {
            builderDO->balanceData = fiveColors();
        }
        builderDO->replaySeed = seed;
        return builderDO;
    }

    GameField& field() const { return *_field; }
    FieldTable& table() const { return *_field->fieldTable(); }

    context::Injector& injector() const { return _config->injector(); }

    /// Any member of the level's context.
    template <class T>
    T& get() const {
        return *_config->injector().get<T>();
    }

    /// The board as text, in the letters that TestBoard uses.
    Rows rows() const { return rowsOf(table()); }

private:
    context::Context _application;
    Ref<GameContextConfig> _config = make<GameContextConfig>(_application);
    Ref<GameField> _field;
};

}  // namespace game::match3
