/*
 * Shows the blasts of line and bomb bonuses. Most line effects differ only in the rays and push
 * directions that they hand to showLines(), and the two bombs only in the clip that they name to
 * showBomb(). These helpers add the sound, the push on the stones nearby and the shaking of the
 * board, with strengths from the kit's forces. The big cross and the rune take shorter ways of
 * their own.
 */
#include "board_view/effects/blastEffects.h"

#include <numbers>

#include "board_view/effects/ExplodeForces.h"
#include "board_view/effects/stonePushes.h"
#include "board_view/field/FieldWrapper.h"
#include "board_view/graphics/StoneAssets.h"
#include "match3/board/GameField.h"
#include "match3/explosions/Explosion.h"

namespace game::board_view {

using match3::Direction;
using match3::Explosion;
using match3::GameStone;
using match3::StoneType;

namespace {

constexpr std::string_view LINE_SOUND = "line_gem";
constexpr std::string_view BOMB_SOUND = "bomb_gem";

/// The directions of light rays from a cell, in eighths of a turn, clockwise from the right.
using Rays = std::initializer_list<int>;
// Opposite rays are 4 apart, so a pair makes a whole line through the cell.
constexpr Rays ROW = {0, 4};
constexpr Rays COLUMN = {2, 6};
constexpr Rays DIAGONALS = {1, 3, 5, 7};

/// The colour in which a bonus shines; null for an empty place.
const StoneType* colorOf(const GameStone& stone) {
    const StoneType* const type = stone.ownKind();
    // A kind without a colour of its own shines blue.
    return type == StoneType::EMPTY ? nullptr : colorOr(type, StoneType::BLUE);
}

/// Shows rays from the stone's cell, or from a cell at this offset.
void showRays(EffectKit& kit, const GameStone& stone, Rays rays, int besideX = 0, int besideY = 0) {
    const match3::Position cell{stone.posX() + besideX, stone.posY() + besideY};
    const StoneType* const color = colorOf(stone);
    // The cell beside the stone may not exist; then it simply has no rays.
    if (!color || !kit.field->getCell(cell.x, cell.y)) {
        return;
    }
    const std::string id = StoneAssets::color("lineExplosion", color);
    for (const int eighths : rays) {
        // Eighths become radians: 2 * pi / 4 is a quarter turn, which points the ray down.
        kit.showExplosion(cell, id)->setRotation(static_cast<float>(eighths) * std::numbers::pi_v<float> / 4);
    }
}

void showLines(EffectKit& kit, const Explosion& explosion, std::initializer_list<Rays> lines,
               std::initializer_list<const Direction*> pushing) {
    for (const Rays rays : lines) {
        showRays(kit, *explosion.stone(), rays);
    }
    // Sound and shake come once, however many lines there are.
    kit.playSound(LINE_SOUND);
    for (const Direction* line : pushing) {
        applyExplosionLine(kit, *explosion.stone(), line);
    }
    kit.fieldWrapper->shake(kit.forces().shakePower);
}

void showBomb(EffectKit& kit, const GameStone& stone, std::string_view assetId) {
    // Only the clip needs a colour; an empty place still gets the sound, the push and the shake.
    if (const StoneType* const color = colorOf(stone)) {
        kit.showExplosion(cellOf(stone), StoneAssets::color(assetId, color));
    }
    kit.playSound(BOMB_SOUND);
    applyBombExplosionForce(kit, stone);
    kit.fieldWrapper->shake(kit.forces().shakePowerBomb);
}

}  // namespace

void effectHorizontal(EffectKit& kit, const Explosion& explosion) {
    // One direction is given for the line, although its rays go both ways: LEFT for the row, as
    // TOP is for the column.
    showLines(kit, explosion, {ROW}, {Direction::LEFT});
}

void effectVertical(EffectKit& kit, const Explosion& explosion) {
    showLines(kit, explosion, {COLUMN}, {Direction::TOP});
}

void effectCross(EffectKit& kit, const Explosion& explosion) {
    showLines(kit, explosion, {ROW, COLUMN}, {Direction::TOP, Direction::LEFT});
}

void effectDiagonal(EffectKit& kit, const Explosion& explosion) {
    showLines(kit, explosion, {DIAGONALS}, {Direction::TOP_LEFT, Direction::TOP_RIGHT});
}

void effectCrossDiagonal(EffectKit& kit, const Explosion& explosion) {
    // All eight rays are shown, but only the diagonals push stones; the row and the column just
    // shine.
    showLines(kit, explosion, {DIAGONALS, ROW, COLUMN}, {Direction::TOP_LEFT, Direction::TOP_RIGHT});
}

void effectBigCross(EffectKit& kit, const Explosion& explosion) {
    for (const int beside : {-1, 0, 1}) {
        // Rows are set apart in y and columns in x. With all neighbours present that makes 3 * 2 +
        // 3 * 2 = 12 rays. showLines() can't do this, as its rays all start at the stone's own
        // cell; no stones are pushed here.
        showRays(kit, *explosion.stone(), ROW, 0, beside);
    }
    for (const int beside : {-1, 0, 1}) {
        showRays(kit, *explosion.stone(), COLUMN, beside, 0);
    }
    kit.playSound(LINE_SOUND);
    kit.fieldWrapper->shake(kit.forces().shakePower);
}

void effectBomb(EffectKit& kit, const Explosion& explosion) {
    showBomb(kit, *explosion.stone(), "bombExplosion");
}

void effectBigBomb(EffectKit& kit, const Explosion& explosion) {
    showBomb(kit, *explosion.stone(), "superBombExplosion");
}

void effectRune(EffectKit& kit, const Explosion&) {
    kit.playSound(BOMB_SOUND);
}

}  // namespace game::board_view
