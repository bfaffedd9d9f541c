// Another table of shapes, and lines that take more along, as a game may put them in the place of the engine's own.
#pragma once

#include "match3/matching/BonusCollector.h"
#include "match3/matching/CombinationFinder.h"
#include "platform/context/Injector.h"

namespace game::match3 {

// The order of the table matters when a match fits several shapes, because the earlier entry wins.
// A row of six also contains five in a line, so the six has to stand before the five, and the
// lines stand before the square.
class GameBonusCollector : public BonusCollector {
protected:
    std::span<const BonusShape> effectsCheckers() const override {
        // Static because the returned span does not own its entries, which must outlive the call.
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

class GameCombinationFinder : public CombinationFinder {
protected:
    // A line needs two stones besides the centre, but one is enough when the crossing line has at
    // least four. With 3 in the other line the result is 2, with 4 it is 1. Simple searches keep
    // to 2.
    size_t getMinLength(bool onlySimpleCombinations, size_t otherLine) const override {
        return onlySimpleCombinations || otherLine < 4 ? 2 : 1;
    }
};

inline void mapGameRules(context::Injector& injector) {
    injector.map<BonusCollector>().toSingleton<GameBonusCollector>();
    injector.map<CombinationFinder>().toSingleton<GameCombinationFinder>();
}

}  // namespace game::match3
