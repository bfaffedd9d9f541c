/*
 * Works out how many seconds explosions wait. Two lookups serve a single explosion, one by its
 * parent's effect and one by its own start effect, while delayChildren adds a delay to every child
 * of an explosion. Most values come from tables with a fixed part and a part per cell of distance;
 * cases that depend on the child's index, a roll or a sweep across the board are computed. The
 * sweep uses _isSwept as a scratch buffer that is reset on each use.
 */
#include "match3/explosions/EffectsConfiguration.h"

#include <algorithm>

#include "match3/board/GameField.h"
#include "match3/board/M3GameConstants.h"
#include "match3/board/StartEffect.h"
#include "match3/explosions/ConcreteEffect.h"
#include "match3/explosions/Explosion.h"
#include "match3/explosions/iceCreamWays.h"

namespace game::match3 {

namespace {

// Two parts that are added up: {2, 0.1f} at a distance of 3 cells gives 2 + 0.3 = 2.3 seconds.
struct Delay {
    float seconds;
    /// Added for each cell between the parent's stone and the child's.
    float perCell = 0;
};

template <class Effect>
struct DelayOf {
    const Effect* effect;
    Delay delay;
};

using Kind = ExplosionEffect;
using Start = StartEffect;

// Looked up by the parent's effect in getStoneEffectDuration.
const DelayOf<Kind> BONUS_CHILDREN[] = {
    {Kind::VERTICAL, {0, M3GameConstants::LINE_CELL_DELAY}},
    {Kind::HORIZONTAL, {0, M3GameConstants::LINE_CELL_DELAY}},
    {Kind::CROSS, {0, M3GameConstants::LINE_CELL_DELAY}},
    {Kind::CROSS_DIAGONAL, {0, M3GameConstants::LINE_CELL_DELAY}},
    {Kind::DIAGONAL, {0, M3GameConstants::LINE_CELL_DELAY}},
    {Kind::BIG_CROSS, {0, 0.1f}},
    {Kind::BOMB, {0, M3GameConstants::BOMB_CELL_DELAY}},
    {Kind::BIG_BOMB, {0, 0.1f}},
    {Kind::ICE_CREAM_ROLL, {0, ROLL_CELL_DELAY}},
    {Kind::ICE_CREAM_ROLL_BONUS, {0, ROLL_CELL_DELAY}},
    {Kind::SQUARE, {EffectsConfiguration::SQUARE_DURATION}},
};

// Also looked up by the parent's effect, but for the delay that delayChildren adds. Rolls appear
// in both tables; here they have an extra half cell.
const DelayOf<Kind> CHILDREN[] = {
    {Kind::ICE_CREAM_ROLL, {ROLL_HALF_CELL_DELAY, ROLL_CELL_DELAY}},
    {Kind::ICE_CREAM_ROLL_BONUS, {ROLL_HALF_CELL_DELAY, ROLL_CELL_DELAY}},
    {Kind::SUPER_SUPER, {2, 0.1f}},
    {Kind::EXCALIBUR, {0.06f}},
    {Kind::BOSS_AI_BONUS, {1.1f}},
    {Kind::PERK_SQUARE_BONUS, {EffectsConfiguration::SQUARE_BONUS_DURATION}},
};

// Looked up by the explosion's own start effect, not by its parent's.
const DelayOf<Start> STARTS[] = {
    {Start::CROSS_CHILD, {0, M3GameConstants::LINE_CELL_DELAY}},
    {Start::SUPER_CHILD, {1.3f}},
    {Start::SQUARE_BONUS_CHILD, {EffectsConfiguration::SQUARE_BONUS_DURATION}},
    {Start::SQUARE_BONUS_CHILD_PERK, {EffectsConfiguration::SQUARE_BONUS_DURATION}},
    {Start::SQUARE_SQUARE_CHILD, {EffectsConfiguration::SQUARE_DURATION}},
    {Start::SQUARE_SQUARE_CHILD_PERK, {EffectsConfiguration::SQUARE_DURATION}},
    {Start::SQUARE_CHILD, {EffectsConfiguration::SQUARE_DURATION}},
    {Start::WOLF_CHILD, {1.5f}},
    {Start::KEY_CHILD, {1.3f}},
    {Start::ENERGY_CHILD, {1.25f}},
    {Start::EXCALIBUR, {2.38f}},
    {Start::LOLLIPOP, {2.2f}},
    {Start::LOLLIPOP_SUPER, {4}},
    {Start::LOLLIPOP_ICE_CREAM, {2.2f}},
    {Start::SQUARE_START_BOOSTER, {EffectsConfiguration::SQUARE_DURATION}},
    {Start::SPAWN_START_BOOSTER, {1.7f}},
    {Start::WAND, {1.58f}},
};

// An effect without a row gets no delay. The first match wins, so a second row for the same effect
// would be ignored.
template <class Effect, size_t N>
Delay find(const DelayOf<Effect> (&table)[N], const Effect* effect) {
    const auto found = std::ranges::find(table, effect, &DelayOf<Effect>::effect);
    return found != std::end(table) ? found->delay : Delay{0};
}

Position placeOfStone(const GameStone* stone) {
    return {stone->posX(), stone->posY()};
}

/// The child's index among all children of its parent.
float indexOf(const Explosion& parent, const Explosion& child) {
    // The child must be in the parent's list; for a stranger the search ends at the end and gives
    // the number of children.
    return static_cast<float>(std::ranges::find(parent.explosions, &child) - parent.explosions.begin());
}

// Without a parent only the fixed part remains. The distance is measured only if the row has a
// part per cell.
float seconds(Delay delay, const Explosion* parent, const Explosion& child) {
    return delay.seconds + (parent && delay.perCell > 0 ? delay.perCell * parent->getDistance(child) : 0);
}

}  // namespace

const ClassInfo& EffectsConfiguration::info() {
    static const ClassInfo info = ClassInfo::of<EffectsConfiguration, Object>("match3.explosions.EffectsConfiguration")
                                      .inject(&EffectsConfiguration::_field);
    return info;
}

float EffectsConfiguration::getStoneEffectDuration(const Explosion& explosion) const {
    const Explosion* parent = explosion.parentExplosion;
    return parent ? seconds(find(BONUS_CHILDREN, parent->effect), parent, explosion) : 0;
}

// The two sweeps need all children at once, because a child's delay depends on whether its cell
// was hit earlier in the list. The other effects are settled child by child.
void EffectsConfiguration::delayChildren(const Explosion& explosion) {
    if (explosion.effect == Kind::ICE_CREAM_SUPER) {
        delaySweptChildren(explosion, Sweep::START_DELAY);
    } else if (explosion.effect == Kind::LOLLIPOP && explosion.startEffect == Start::LOLLIPOP_ICE_CREAM) {
        delaySweptChildren(explosion, 0);
    } else {
        for (Explosion* child : explosion.explosions) {
            child->addDelaySec(getChildExplodeDelay(explosion, *child));
        }
    }
}

float EffectsConfiguration::getChildExplodeDelay(const Explosion& explosion, const Explosion& child) const {
    const Kind* kind = explosion.effect;
    if (kind == Kind::SWIPE) {
        // Children follow each other at 0.1 seconds: the first starts at once, the third after
        // 0.2.
        return 0.1f * indexOf(explosion, child);
    }
    // Bonuses that a rolling ice cream has created wait until it has left the board.
    const bool isRolledBonus = kind == Kind::ICE_CREAM_ROLL_BONUS && child.stone()->notBlocked() &&
                               StoneEffect::isRegularBonus(child.stone()->effect());
    if (isRolledBonus) {
        // If no roll can be derived from the explosion, the bonus doesn't wait.
        const std::optional<Roll> roll = rollOf(explosion, _field->activeArea());
        return roll ? roll->duration() : 0;
    }
    return seconds(find(CHILDREN, kind), &explosion, child);
}

float EffectsConfiguration::getStoneStartEffectDurration(const Explosion& explosion) const {
    const Explosion* parent = explosion.parentExplosion;
    // The first paw waits 0.5 seconds and the third 0.5 + 2 * 0.2 = 0.9. Without a parent the
    // table decides, and as it has no such row the result is 0.
    if (explosion.startEffect == Start::PAW_CHILD && parent) {
        return 0.5f + 0.2f * indexOf(*parent, explosion);
    }
    if (explosion.startEffect == Start::HORN_CHILD && explosion.parentStone) {
        // Grows with the distance from the stone that sent it: 5 cells take 0.96 seconds.
        return 0.192f * Position::distance(placeOfStone(explosion.parentStone), placeOfStone(explosion.stone()));
    }
    return seconds(find(STARTS, explosion.startEffect), parent, explosion);
}

float EffectsConfiguration::getConcreteEffectDuration(const ConcreteEffect* effect) const {
    // Effects are compared by address; all others, and null, take no time.
    return effect == ConcreteEffect::PUDDLE_CREATE ? 0.54f : effect == ConcreteEffect::INK_ELEMENT_CREATE ? 0.46f : 0;
}

// The first child on a cell waits for the upward sweep, each further one on that cell for the
// leftward sweep. The order of the children therefore decides which hit comes first.
void EffectsConfiguration::delaySweptChildren(const Explosion& explosion, float startDelay) {
    const Area& area = _field->activeArea();
    const Sweep upwards(area, Sweep::Upwards);
    const Sweep leftwards(area, Sweep::Leftwards);
    // Clears the marks of the previous explosion and fits the buffer to the current area.
    _isSwept.assign(static_cast<size_t>(area.width() * area.height()), false);
    for (Explosion* child : explosion.explosions) {
        const Position cell = placeOfStone(child->stone());
        bool isFirstDamage = true;
        // A cell outside the area has no place in the buffer, so its children all count as first
        // hits.
        if (area.contains(cell.x, cell.y)) {
            // Row by row from the area's corner: with a width of 9 and a corner at (1, 2), cell
            // (3, 4) gets 2 * 9 + 3 - 1 = 20.
            const auto index = static_cast<size_t>((cell.y - area.posY) * area.width() + cell.x - area.posX);
            isFirstDamage = !_isSwept[index];
            _isSwept[index] = true;
        }
        child->addDelaySec(startDelay + (isFirstDamage ? upwards : leftwards).reaches(cell));
    }
}

}  // namespace game::match3
