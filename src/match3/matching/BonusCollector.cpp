#include "match3/matching/BonusCollector.h"

#include "match3/matching/Combination.h"

namespace game::match3 {

const ClassInfo& BonusCollector::info() {
    static const ClassInfo info = ClassInfo::of<BonusCollector, Object>("match3.matching.BonusCollector");
    return info;
}

std::span<const BonusShape> BonusCollector::effectsCheckers() const {
    static const BonusShape table[] = {
        {StoneEffect::NONE, shapes::NoneChecker},
        {StoneEffect::SUPER, shapes::FiveLineChecker},
        {StoneEffect::BOMB, shapes::BombChecker},
        {StoneEffect::HORIZONTAL, shapes::HorizontalLineChecker},
        {StoneEffect::VERTICAL, shapes::VerticalLineChecker},
        {StoneEffect::SQUARE, shapes::SquareChecker},
    };
    return table;
}

const StoneEffect* BonusCollector::getBonus(const Combination& combination) const {
    for (const BonusShape& shape : effectsCheckers()) {
        if (shape.check(combination)) {
            return shape.effect;
        }
    }
    return StoneEffect::NONE;
}

}  // namespace game::match3
