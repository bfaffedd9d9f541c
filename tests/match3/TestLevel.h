// A whole level in a context of its own, with its board dealt, for tests and benchmarks.
#pragma once

#include "match3/levels/FieldBuilder.h"
#include "match3/levels/GameContextConfig.h"
#include "tests/match3/TestBoard.h"

namespace game::match3 {

class TestLevel {
public:
    /// No hand takes the barriers away, and a level that names no stones has five colours.
    explicit TestLevel(const DataSources& data, int32_t seed = 1, const TestBoard::Mappings& mappings = {})
        : TestLevel(builderFor(data, seed), mappings) {}

    /// With a running game, the level is part of it.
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

    /// Whatever belongs to the level.
    template <class T>
    T& get() {
        return *_config->injector().get<T>();
    }

    /// In the letters of TestBoard.
    Rows rows() const { return rowsOf(table()); }

private:
    context::Context _application;
    Ref<GameContextConfig> _config = make<GameContextConfig>(_application);
    Ref<GameField> _field;
};

}  // namespace game::match3
