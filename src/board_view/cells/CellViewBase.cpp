/*
 * Describes each kind of cover by a few functions, and draws one such cover for one cell. A kind
 * tells whether a cell has the cover, which member holds its level and which picture or clip shows
 * that level, so CellViewBase needs no case for ice or ink. update takes over the cell's level at
 * once, while explode goes down by one step at most. Both choose the look through setSkin, which
 * replaces the child only when the name changes.
 */
#include "board_view/cells/CellViewBase.h"

#include <fmt/format.h>

#include <algorithm>

#include "board_view/effects/EffectAnimation.h"
#include "board_view/graphics/StoneAssets.h"
#include "match3/board/GameCell.h"

namespace game::board_view {

using match3::GameCell;

namespace {

// The highest levels that have pictures; level files may ask for more.
constexpr int THICKEST_ICE = 3;
constexpr int DEEPEST_PUDDLE = 3;

std::string iceName(const GameCell& cell, int level) {
    if (level < 1) {
        return "";
    }
    // The poster picture is used only for the last layer of ice: level 1 with activePoster gives
    // "ice_poster", level 2 gives "ice_2", and level 5 is capped to "ice_3".
    return level == 1 && cell.activePoster ? "ice_poster" : fmt::format("ice_{}", std::min(level, THICKEST_ICE));
}

}  // namespace

// The extern declaration in the header gives this constant external linkage, which constexpr alone
// would not. Views keep a reference to their kind, so it has to live as long as they do.
constexpr CellViewKind ICE_VIEW = {
    .checkView = [](const GameCell& cell) { return cell.hasIce(); },
    .level = &GameCell::iceLevel,
    .getImageName = iceName,
    .skin = CellViewKind::Skin::Image,
};

constexpr CellViewKind INK_VIEW = {
    .checkView = [](const GameCell& cell) { return cell.hasInk(); },
    .level = &GameCell::inkLevel,
    .getImageName = [](const GameCell&, int level) -> std::string { return level < 1 ? "" : "Ink_back"; },
    .skin = CellViewKind::Skin::Image,
};

// The level is limited at both ends, so level 0 still gives "puddle_1" and level 5 gives
// "puddle_3". Unlike ice and ink, a puddle's name is never empty.
constexpr CellViewKind PUDDLE_VIEW = {
    .checkView = [](const GameCell& cell) { return cell.hasPuddle(); },
    .level = &GameCell::puddleLevel,
    .getImageName = [](const GameCell&,
                       int level) { return fmt::format("puddle_{}", std::clamp(level, 1, DEEPEST_PUDDLE)); },
    .skin = CellViewKind::Skin::Clip,
};

// The ground of a platform's cell. Belts and mirrors have their own.
constexpr CellViewKind PLATFORM_VIEW = {
    .checkView =
        [](const GameCell& cell) { return cell.platformOrUnion() && !cell.conveyorDirections && !cell.mirror; },
    .level = nullptr,
    .getImageName = [](const GameCell&, int) -> std::string { return "platformBack"; },
    .skin = CellViewKind::Skin::Clip,
    .hasClone = false,
};

CellViewBase::CellViewBase(const CellViewKind& kind, int posX, int posY) : _kind(kind), _posX(posX), _posY(posY) {
    touchGroup = true;
}

bool CellViewBase::isRepresentingCell(const GameCell& cell) const {
    return cell.posX() == _posX && cell.posY() == _posY;
}

int CellViewKind::getlevel(const GameCell& cell) const {
    // A kind without a level member counts as level 0.
    return level ? cell.*level : 0;
}

void CellViewBase::update(const GameCell& cell) {
    _currentLevel = _kind.getlevel(cell);
    setSkin(_kind.getImageName(cell, _currentLevel));
}

bool CellViewBase::explode(const GameCell& cell) {
    // The shown level may lag behind the cell's. If the view shows 3 and the cell is down to 1,
    // this call shows 2 and the next one 1.
    if (_kind.getlevel(cell) < _currentLevel) {
        --_currentLevel;
    }
    // A kind without levels is at 0 from the start, so its first hit already reports that nothing
    // is left.
    if (_currentLevel == 0) {
        return true;
    }
    setSkin(_kind.getImageName(cell, _currentLevel));
    return false;
}

Ref<CellViewBase> CellViewBase::clone() const {
    if (!_kind.hasClone) {
        return nullptr;
    }
    const auto copy = make<CellViewBase>(_kind, 0, 0);
    // The skin is copied without a cell, so the copy's own level stays 0.
    copy->setSkin(_skinName);
    return copy;
}

/// Shows the picture or clip of this name. A clip that is already shown plays on.
void CellViewBase::setSkin(std::string name) {
    if (name == _skinName) {
        return;
    }
    // The old child is disposed even if the new name is empty, which leaves the view blank.
    removeChildren(0, -1, true);
    _skinName = std::move(name);
    if (_skinName.empty()) {
        return;
    }
    if (_kind.skin == CellViewKind::Skin::Clip) {
        addChild(make<EffectAnimation>(_skinName, true))->setName(_skinName);
    } else {
        addChild(StoneAssets::getInstance()->getImage(_skinName));
    }
}

}  // namespace game::board_view
