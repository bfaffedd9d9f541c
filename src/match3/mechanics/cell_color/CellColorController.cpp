/*
 * Spreads the two cell colours through explosions. For the root of a match, updateExplosion
 * settles a colour for super and two-stone explosions and flags those that may not take one from
 * their cell; update then runs per explosion, chooses its colour through colorExplosion and paints
 * the cell through setCellColor. Both do nothing until setupSource has found colours in the level.
 * The level counters are written anew by updateCountOnField and afterwards kept in step by
 * setCellColor.
 */
#include "match3/mechanics/cell_color/CellColorController.h"

#include "match3/ai/BossAIController.h"
#include "match3/board/CellColor.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/explosions/ConcreteEffect.h"
#include "match3/explosions/Explosion.h"
#include "match3/explosions/ScoreController.h"
#include "match3/generation/cellSelectors.h"
#include "match3/mechanics/chest/ChestController.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

namespace {

// A null cell holds no colour, so callers pass on the result of getCell unchecked.
bool canCellHoldColor(const GameCell* cell) {
    return cell && cell->getBlokersLevel() == 0 && !cell->mirror && !cell->workColumn();
}

// No stone counts as blocked, so an empty cell neither gives nor takes colour. Nets block only
// where the caller asks for it.
bool letsColorThrough(const GameStone* stone, bool checkNet = false) {
    if (!stone || stone->isAmber() || stone->isInkElement() || stone->isSand() || (checkNet && stone->isNet())) {
        return false;
    }
    const StoneType* kind = stone->countsAs();
    return !kind->barrier && kind != StoneType::SWIRL && kind != StoneType::MILK;
}

}  // namespace

/// Collects the colours that reach an explosion, and decides which one it gets.
class CellColorController::Mix {
public:
    /// Null adds nothing.
    void add(const CellColor* color) {
        _hasLight = _hasLight || color == CellColor::LIGHT;
        _hasDarkness = _hasDarkness || color == CellColor::DARKNESS;
    }

    const CellColor* result(bool isPlayersMove) const {
        // With both colours present, a player's move gives LIGHT and any other move DARKNESS; with
        // one present, that one wins on either side's move.
        if (_hasLight && (isPlayersMove || !_hasDarkness)) {
            return CellColor::LIGHT;
        }
        return _hasDarkness ? CellColor::DARKNESS : nullptr;
    }

private:
    // Two flags instead of a last colour make the result independent of the order of the add
    // calls.
    bool _hasLight = false;
    bool _hasDarkness = false;
};

const ClassInfo& CellColorController::info() {
    static const ClassInfo info =
        ClassInfo::of<CellColorController, Object>("match3.mechanics.cell_color.CellColorController")
            .inject(&CellColorController::_field)
            .inject(&CellColorController::_timeline)
            .inject(&CellColorController::_counter)
            .inject(&CellColorController::_chestController)
            .inject(&CellColorController::_bossAIController)
            .inject(&CellColorController::_scoreController);
    return info;
}

void CellColorController::setupSource() {
    // Has to come first, because the loop below reads the counters that it fills. The chests are
    // asked for their rolled content, so a chest without one adds no colour here.
    updateCountOnField();
    for (const CellColor* color : {CellColor::LIGHT, CellColor::DARKNESS}) {
        // The old value is kept in the condition, so another call can switch the flag on but not
        // off.
        _haveColors = _haveColors || _counter->getValue(color->nameColor) > 0 ||
                      _chestController->haveCellColor(color, SelectType::ALL_FIELD);
    }
}

void CellColorController::updateCountOnField() {
    const auto count = [this](const CellColor* color, const CellSelector& selector) {
        // Sets absolute values, which replace whatever setCellColor has added up since the last
        // count.
        _counter->setCounterValue(color->nameColor,
                                  static_cast<int>(_field->fieldTable()->selectCells(selector).size()));
    };
    count(CellColor::LIGHT, selectors::CELL_COLOR_1);
    count(CellColor::DARKNESS, selectors::CELL_COLOR_2);
    // Comes after both counts, so that both counters are current when the boss is updated.
    _bossAIController->update();
}

/// The colour that the stone's cell can pass on; null if there is none, or no stone.
const CellColor* CellColorController::checkStone(const GameStone* stone) const {
    const GameCell* cell = stone ? _field->getCell(stone->posX(), stone->posY()) : nullptr;
    // canCellHoldColor has to stand first: it rejects a null cell before its stone is read. The
    // given stone and the one now in the cell may differ, and both must let the colour through.
    return canCellHoldColor(cell) && letsColorThrough(stone) && letsColorThrough(cell->getStone()) ? cell->cellColor
                                                                                                   : nullptr;
}

const CellColor* CellColorController::offeredColor(const Explosion& explosion) const {
    // The flag withholds the cell's colour even where checkStone would find one.
    return explosion.disableCreateColor ? nullptr : checkStone(explosion.stone());
}

bool CellColorController::disableCreateColor(int posX, int posY, bool checkNet) const {
    const GameCell* cell = _field->getCell(posX, posY);
    // A null cell counts as disabled, which also covers a neighbour position that has no cell.
    return !canCellHoldColor(cell) || !letsColorThrough(cell->getStone(), checkNet);
}

void CellColorController::updateDisableCreateColor(Explosion& explosion) const {
    const GameStone* stone = explosion.stone();
    // A net on the cell's stone blocks the colour only when the exploding stone is a duplicate.
    explosion.disableCreateColor = disableCreateColor(stone->posX(), stone->posY(), stone->duplicate);
}

void CellColorController::updateExplosion(Explosion* explosion) {
    if (!_haveColors) {
        return;
    }
    const GameStone* stone = explosion->stone();
    const GameStone* other = explosion->otherStone;
    const Direction* direction = explosion->direction;
    // A colour that is already set stays. Otherwise up to three cells are mixed: the stone's own,
    // its neighbour in the direction of the move and the other stone's. With DARKNESS under the
    // stone and LIGHT under the other, a player's move gives LIGHT.
    if (!explosion->cellColor && (explosion->isSuper || other)) {
        Mix mix;
        mix.add(checkStone(stone));
        if (direction) {
            mix.add(
                checkStone(_field->getStoneNear(stone->posX(), stone->posY(), direction, SelectType::ACTIVE_FIELD)));
        }
        mix.add(checkStone(other));
        explosion->cellColor = mix.result(_field->player);
    }

    // The root and its direct children get their flags here; deeper explosions get theirs when
    // update reaches them.
    updateDisableCreateColor(*explosion);
    for (Explosion* child : explosion->explosions) {
        updateDisableCreateColor(*child);
    }
    // A root over two cells is disabled if either is blocked, and a super one also if the next
    // cell in its direction is. The colour mixed above stays, since the flag only withholds what
    // offeredColor would take from the root's cell.
    const bool isOtherBlocked = other && disableCreateColor(other->posX(), other->posY(), false);
    const bool isWayBlocked = explosion->isSuper && direction &&
                              disableCreateColor(stone->posX() + direction->x, stone->posY() + direction->y, false);
    explosion->disableCreateColor = explosion->disableCreateColor || isOtherBlocked || isWayBlocked;
}

/// The colour that the explosion paints; null for none.
const CellColor* CellColorController::colorExplosion(const Explosion& explosion) const {
    // A colour of its own goes first, then that of the spawned stone, and only then the
    // surroundings. A root with an effect but neither of these gets null.
    if (explosion.cellColor) {
        return explosion.cellColor;
    }
    if (explosion.spawnStone && explosion.spawnStone->spawnCellColor) {
        return explosion.spawnStone->spawnCellColor;
    }
    Mix mix;
    if (const Explosion* parent = explosion.parentExplosion) {
        // The parent's settled colour takes the place of what its cell offers; the two are not
        // mixed.
        mix.add(parent->cellColor ? parent->cellColor : offeredColor(*parent));
        addColorsOfSiblings(explosion, mix);
    } else if (explosion.effect == ExplosionEffect::NONE) {
        for (const Explosion* child : explosion.explosions) {
            mix.add(offeredColor(*child));
        }
    }
    return mix.result(_field->player);
}

/// The stones of a plain match share their colours. An effect that runs from stone to stone carries on the first colour
/// that it met.
void CellColorController::addColorsOfSiblings(const Explosion& explosion, Mix& mix) const {
    using E = ExplosionEffect;
    // Needs a parent, so call it only for an explosion that has one.
    const E* kind = explosion.parentExplosion->effect;
    const bool isRunning = kind == E::KEY || kind == E::ENERGY || kind == E::SWIPE || kind == E::ICE_CREAM_ROLL ||
                           kind == E::ICE_CREAM_ROLL_BONUS;
    if (!isRunning && kind != E::NONE) {
        return;
    }
    for (const Explosion* sibling : explosion.parentExplosion->explosions) {
        const CellColor* color = offeredColor(*sibling);
        mix.add(color);
        // The run stops at the first colour or at the explosion itself, so later stones don't
        // colour earlier ones. With siblings A, B on LIGHT, C and D on DARKNESS, A gets nothing
        // from them, while C and D both get LIGHT.
        if (isRunning && (color || sibling == &explosion)) {
            return;
        }
    }
}

const CellColor* CellColorController::distributeColorExplosion(Explosion* parent, Explosion* child) const {
    if (const CellColor* color = parent ? colorExplosion(*parent) : nullptr; color || !child) {
        return color;
    }
    if (const CellColor* color = colorExplosion(*child)) {
        return color;
    }
    // The child's own cell may not have been asked yet, as under a parent with an effect that
    // shares no colours. A temporary explosion with the child as its parent brings in that cell
    // and the child's own explosions.
    Explosion onItsCell(child->stone());
    onItsCell.parentExplosion = child;
    return colorExplosion(onItsCell);
}

void CellColorController::update(Explosion* explosion) {
    // Such an explosion would otherwise pick up a colour from its surroundings. It also leaves
    // _lastClolor as it is.
    const bool isColorlessRocket = explosion->effect == ExplosionEffect::BOSS_AI_BONUS && !explosion->cellColor &&
                                   !explosion->stone()->spawnCellColor;
    if (!_haveColors || isColorlessRocket) {
        return;
    }
    const CellColor* color = colorExplosion(*explosion);
    if (color) {
        // Stored before painting, and even if the cell refuses the paint, because children read it
        // through their parent.
        explosion->cellColor = color;
        setCellColor(explosion, color);
    }
    if (explosion->userMarch || explosion->isSuper) {
        _lastClolor = color == CellColor::LIGHT ? color : nullptr;
    }
    // Follows the choice of colour, which can read this explosion's own flag in the loop over
    // siblings.
    updateDisableCreateColor(*explosion);
}

void CellColorController::setCellColor(Explosion* explosion, const CellColor* color) {
    const GameStone* stone = explosion->stone();
    GameCell* cell = _field->getCell(stone->posX(), stone->posY());
    // A cell that already has the colour is left alone, so hitting it again brings no score and no
    // counter change. A net on the exploding stone stops the paint; one on the cell's current
    // stone does not.
    if (!canCellHoldColor(cell) || cell->isNull || cell->isLockMotion() || cell->cellColor == color ||
        !letsColorThrough(stone, true) || !letsColorThrough(cell->getStone())) {
        return;
    }
    const CellColor* old = std::exchange(cell->cellColor, color);
    const int effectLevel = color == CellColor::LIGHT ? 1 : 2;
    _scoreController->addScoreForConcrateEffect(explosion, ConcreteEffect::COLOR, effectLevel);
    _timeline->show(PlayConcrateEffectAction{ConcreteEffect::COLOR, cell->posX(), cell->posY(), effectLevel});

    for (const CellColor* counted : {CellColor::LIGHT, CellColor::DARKNESS}) {
        // LIGHT over DARKNESS gives +1 for LIGHT and 0 - 1 = -1 for DARKNESS. On an unpainted cell
        // only the new colour changes, by +1.
        if (const int change = (counted == color) - (counted == old)) {
            _counter->addCounterValue(counted->nameColor, change);
            _timeline->show(UpdateCounterAction{"cell_color", change});
        }
    }
}

}  // namespace game::match3
