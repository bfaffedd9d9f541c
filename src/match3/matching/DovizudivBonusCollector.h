#pragma once

#include "match3/matching/BonusCollector.h"

namespace game::match3 {

/// The game's own shapes: corners give a diagonal bonus, and lines of six, or of five crossed in the middle, an ice
/// cream.
class DovizudivBonusCollector : public BonusCollector {
protected:
    std::span<const BonusShape> effectsCheckers() const override {
        static const BonusShape table[] = {
            {StoneEffect::NONE, shapes::NoneChecker},
            {StoneEffect::ICE_CREAM, shapes::SixLineChecker},
            {StoneEffect::SUPER, shapes::FiveLineChecker},
            {StoneEffect::DIAGONAL, shapes::LChecker},
            {StoneEffect::BOMB, shapes::TChecker},
            {StoneEffect::HORIZONTAL, shapes::HorizontalLineChecker},
            {StoneEffect::VERTICAL, shapes::VerticalLineChecker},
            {StoneEffect::SQUARE, shapes::SquareChecker},
        };
        return table;
    }
};

}  // namespace game::match3
