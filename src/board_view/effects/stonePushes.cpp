/*
 * Finds the movable stones beside an explosion and gives each a short push through an
 * ExplodeForceAnimator. A line pushes at right angles with one force and a delay that grows with
 * distance; a bomb pushes outwards at once, with a force that shrinks with distance. Both end in
 * applyAnimator, which decides whether a stone may be pushed at all. Strengths and times come from
 * kit.forces(), where a zero turns the push off.
 */
#include "board_view/effects/stonePushes.h"

#include <cmath>
#include <limits>
#include <numbers>

#include "board_view/effects/ExplodeForces.h"
#include "board_view/stones/ExplodeForceAnimator.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/board/GameField.h"
#include "match3/generation/stoneSelectors.h"

namespace game::board_view {

using match3::Direction;
using match3::GameStone;
using match3::Position;

namespace {

void applyAnimator(const EffectKit& kit, const GameStone& stone, float direction, float force, float delay) {
    constexpr float SQUASHED = 0.9F;
    constexpr float BULGED = 1.1F;
    StoneWrapper* const wrapper = kit.stones->getStoneWrapper(&stone);
    // A stone without a view is skipped, and so is one whose running animator has a priority of
    // zero or less. An animator with a higher priority is replaced.
    if (!wrapper || (wrapper->currentAnimator() && wrapper->currentAnimator()->getPriority() <= 0)) {
        return;
    }
    const auto push = ExplodeForceAnimator::borrowObject();
    push->init(*wrapper, SQUASHED, BULGED, direction, pointOf(stone), force, kit.forces().time, delay);
    // The push is made the current animator before it plays, so a later call sees it in the check
    // above.
    wrapper->setCurrentAnimator(push);
    push->play();
}

/// Pushes the stones away that lie in the direction `walk` from the cell at this offset, which itself isn't included.
void animateForce(const EffectKit& kit, Position origin, Position offset, const Direction* walk,
                  const Direction* away) {
    std::vector<GameStone*> stones;
    kit.field->selectStonesByDirection(walk, nullptr, origin.x + offset.x, origin.y + offset.y,
                                       std::numeric_limits<int>::max(), match3::RULE_ANY, stones, match3::RULE_MOVABLE);
    for (const GameStone* stone : stones) {
        // The distance counts from the exploding stone, not from the start of the walk, so the
        // walks in both directions ripple outwards in step. The push itself goes straight away
        // from the line, not along it.
        applyAnimator(kit, *stone, static_cast<float>(away->realRotation()), kit.forces().line,
                      match3::M3GameConstants::LINE_CELL_DELAY * Position::distance(origin, cellOf(*stone)));
    }
}

}  // namespace

void applyExplosionLine(const EffectKit& kit, const GameStone& stone, const Direction* line) {
    if (kit.forces().line == 0) {
        return;
    }
    // A quarter turn each way gives the two sides of the line.
    for (const double quarter : {-std::numbers::pi / 2, std::numbers::pi / 2}) {
        const Direction* const away = Direction::rotateByAngel(line, quarter);
        // For a row through cell (4, 4), `line` is (1, 0) and one turn gives `away` (0, 1). The
        // walk ahead starts at (4, 5) and takes (5, 5) onwards; the walk back starts at (5, 5) and
        // takes (4, 5), (3, 5) and so on, so no stone is pushed twice. For a diagonal, `away` is
        // diagonal too, and only its x is kept.
        const Position beside{away->x, line->isDiagonal() ? 0 : away->y};
        // Beside a row or a column, the walk back begins one cell ahead, so that it includes the stone's direct
        // neighbour.
        const Position back = line->isDiagonal() ? beside : Position{beside.x + line->x, beside.y + line->y};
        animateForce(kit, cellOf(stone), beside, line, away);
        animateForce(kit, cellOf(stone), back, Direction::invert(line), away);
    }
}

void applyBombExplosionForce(const EffectKit& kit, const GameStone& stone) {
    const int radius = kit.forces().bombRadius;
    // Leaving here also keeps the division by the radius below from dividing by zero.
    if (radius == 0) {
        return;
    }
    const auto area = match3::Area::radial(stone.posX(), stone.posY(), radius, 1);
    for (const GameStone* each :
         kit.field->fieldTable()->selectStones(match3::selectors::MOVABLE, match3::SelectType::ACTIVE_FIELD, &area)) {
        const Point way = pointOf(*each) - pointOf(stone);
        // With a radius of 4, a stone at distance 1 gets 0.75 of the force and one at distance 3
        // gets 0.25. The cast keeps the fraction.
        const float share = 1 - Position::distance(cellOf(stone), cellOf(*each)) / static_cast<float>(radius);
        applyAnimator(kit, *each, std::atan2(way.y, way.x), share * kit.forces().bomb, 0);
    }
}

}  // namespace game::board_view
