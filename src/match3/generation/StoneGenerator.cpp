#include "match3/generation/StoneGenerator.h"

#include "match3/board/RandomGenerator.h"
#include "match3/generation/GeneratorContainer.h"
#include "match3/levels/FieldBuilderDO.h"

namespace game::match3 {

const ClassInfo& StoneGenerator::info() {
    static const ClassInfo info = ClassInfo::of<StoneGenerator, Object>("match3.generation.StoneGenerator")
                                      .inject(&StoneGenerator::_builderDO)
                                      .inject(&StoneGenerator::_container)
                                      .inject(&StoneGenerator::_random);
    return info;
}

void StoneGenerator::initialize(int32_t seed) {
    const BalanceStonesDataSource& balance = _builderDO->balanceData.stones;
    _random->initStonesSeed(balance.random ? balance.random : seed);

    std::vector<const StoneType*> colors;
    for (const ParsedStoneDataSource& stone : balance.children) {
        if (stone.type->regular && stone.onStart && !stone.effect) {
            colors.push_back(stone.type);
        }
    }
    if (!colors.empty()) {
        _container->colors = std::move(colors);
    }
}

const EaseData* StoneGenerator::easeByAttemps(const std::vector<EaseData>& eases, int lostAttempts) {
    const EaseData* best = nullptr;
    for (const EaseData& ease : eases) {
        if (ease.r <= lostAttempts && (!best || ease.r >= best->r)) {
            best = &ease;
        }
    }
    return best;
}

}  // namespace game::match3
