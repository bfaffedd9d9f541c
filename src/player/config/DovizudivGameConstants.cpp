/*
 * Translates scores and board effects into what screens and goals use, and lists the choices of
 * the console. These functions are static and keep no state; testGame is the one variable in the
 * shared instance.
 */
#include "player/config/DovizudivGameConstants.h"

#include "match3/board/StoneEffect.h"
#include "match3/board/StoneType.h"
#include "match3/explosions/ConcreteEffect.h"
#include "platform/context/AppContext.h"

namespace game::player {

using match3::ConcreteEffect;
using match3::StarLevel;
using match3::StoneEffect;
using match3::StoneType;

DovizudivGameConstants& DovizudivGameConstants::getInstance() {
    return context::AppContext::getOrAdd<DovizudivGameConstants>();
}

const StarLevel& DovizudivGameConstants::getStar(int scores, int gold, int silver, int bronze) {
    // Thresholds are tested from gold down, and reaching one exactly is enough. With 300, 200 and
    // 100, a score of 200 gives STARS[2] and 99 gives STARS[0].
    return StarLevel::STARS[scores >= gold ? 3 : scores >= silver ? 2 : scores >= bronze ? 1 : 0];
}

std::string_view DovizudivGameConstants::concreteEffectToRequirementType(const ConcreteEffect* effect) {
    // Effects are compared by address, so a match means the very same shared object.
    return effect == ConcreteEffect::PUDDLE ? "puddle" : effect == ConcreteEffect::ICE ? "ice" : "";
}

std::vector<const StoneEffect*> DovizudivGameConstants::consoleEffects() {
    return {StoneEffect::NONE,       StoneEffect::SUPER,  StoneEffect::ICE_CREAM,
            StoneEffect::SQUARE,     StoneEffect::BOMB,   StoneEffect::VERTICAL,
            StoneEffect::HORIZONTAL, StoneEffect::ENERGY, StoneEffect::DIAGONAL};
}

std::vector<const StoneType*> DovizudivGameConstants::consoleTypes() {
    return {StoneType::RED,    StoneType::BLUE,   StoneType::GREEN, StoneType::YELLOW,
            StoneType::ORANGE, StoneType::PURPLE, StoneType::PINK};
}

}  // namespace game::player
