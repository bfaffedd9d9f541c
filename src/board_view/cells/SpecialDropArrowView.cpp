/*
 * Builds an animated sign that shows which special stones drop from a cell and in which
 * directions. construct() takes a pooled body, hangs up to five stone pictures and one arrow per
 * direction into its named slots, and dispose() gives them back. A single arrow points down only,
 * while a polydrop arrow uses its own list of directions and other art. When a stone drops,
 * actionAnimate() plays the arrow that points to the neighbour, and isDropping() reports whether
 * it still runs.
 */
#include "board_view/cells/SpecialDropArrowView.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/board/GameCell.h"
#include "match3/board/GameStone.h"
#include "platform/util/Cc.h"

namespace game::board_view {

using match3::Direction;
using match3::GameStone;
using match3::StoneEffect;
using match3::StoneType;

namespace {

constexpr size_t MOST_STONES = 5;
constexpr float STONES_SCALE = 2;
constexpr float ARROW_SCALE = 1.25F;

struct Look {
    std::string_view bodyId;
    /// The beginning of the animation's name; the number of stones follows.
    std::string_view bodyAnimation;
    float bodyY;
    std::string_view arrowId;
    std::string_view arrowAnimation;
};

const Look& lookOf(const SpecialDropArrowView& view) {
    // Both looks are static, so the returned reference stays valid after the call.
    static constexpr Look SINGLE{"semicircleDropBody", "semicircle", -39, "semicircleDropArrow", "drop_small"};
    static constexpr Look POLY{"squareDropBody", "square", 0, "squareDropArrow", "drop_big"};
    return view.isPolydropArrow() ? POLY : SINGLE;
}

// The names are used to look up slots of the body and must match them letter for letter, including
// the spelling "conteiner".
std::string slotOf(const Direction* direction) {
    if (Direction::isVertical(direction)) {
        return direction == Direction::TOP ? "conteiner_top" : "conteiner_down";
    }
    return direction == Direction::LEFT ? "conteiner_left" : "conteiner_right";
}

std::string randomKindName(const StoneEffect* effect) {
    // Another effect is only logged; the function still returns the line's name, so that there is
    // something to show.
    if (effect != StoneEffect::BOMB && effect != StoneEffect::VIRTUAL_LINE) {
        Cc::error(fmt::format("[SpecialDropArrowView] cannot generate a behaviour name for stone {}:{}",
                              StoneType::RANDOM->name, effect->name));
    }
    return effect == StoneEffect::BOMB ? "universalBombDrop" : "universalLineDrop";
}

}  // namespace

std::string SpecialDropArrowView::getAnimationName(const GameStone& gameStone) {
    // The order of the checks decides. A random stone is named by its effect alone, a mark hides
    // the kind that carries it, and the super and swipe effects win over the kinds tested after
    // them.
    const StoneType* const kind = gameStone.countsAs();
    const StoneEffect* const effect = gameStone.effect();
    if (kind == StoneType::RANDOM) {
        return randomKindName(effect);
    }
    if (gameStone.mark) {
        return "markInChestDrop";
    }
    if ((effect == StoneEffect::NONE && kind->regular) || kind->rune) {
        return fmt::format("{}Drop", kind->name);
    }
    if (effect == StoneEffect::SUPER) {
        return "superStoneIdleDrop";
    }
    if (effect == StoneEffect::SWIPE) {
        return "swipe_effect_swipeDrop";
    }
    if (kind == StoneType::SWIRL) {
        // Level 1 has no number in its name: level 1 gives "swirlDrop" and level 3 gives
        // "swirlDrop3". The craft kind below always carries its level.
        return gameStone.level() > 1 ? fmt::format("swirlDrop{}", gameStone.level()) : "swirlDrop";
    }
    if (kind == StoneType::CRAFT) {
        return fmt::format("craftLvl{}Drop", gameStone.level());
    }
    if (kind == StoneType::GLASS) {
        return "glassDrop";
    }
    return kind == StoneType::ICE_CREAM ? "iceCreamBallDrop" : fmt::format("{}_{}Drop", kind->name, effect->name);
}

void SpecialDropArrowView::construct() {
    touchable = false;
    const Look& look = lookOf(*this);
    // Seven stones show as the first five; the same count completes the body's animation name,
    // such as "square5".
    const size_t count = std::min(_gameStones.size(), MOST_STONES);
    _body = ArmaturePoolObject(look.bodyId, *this);
    _body.play(fmt::format("{}{}", look.bodyAnimation, count), 0);
    _body.display().setY(look.bodyY);
    for (size_t i = 0; i < count; ++i) {
        addStoneItem(*_gameStones[i], i + 1);
    }
    // Two stones on a polydrop arrow fill three slots: stones A and B appear as A, B, A.
    if (isPolydropArrow() && count == 2) {
        addStoneItem(*_gameStones.front(), 3);
    }
    for (const Direction* direction : isPolydropArrow() ? _polyDirections : Directions{Direction::BOTTOM}) {
        addArrow(direction);
    }
}

/// Shows a small picture of the stone. The slot is at the picture's left top corner.
void SpecialDropArrowView::addStoneItem(const GameStone& gameStone, size_t slotNumber) {
    // Slots are numbered from 1, hence the i + 1 in construct().
    ArmaturePoolObject& thumbnail =
        _stoneArmatures.emplace_back("dropStones", *_body.slot(fmt::format("conteiner{}", slotNumber)));
    thumbnail.show(getAnimationName(gameStone));
    DisplayObject& picture = thumbnail.display();
    // The bounds are taken in the picture's own coordinates, so its scale doesn't affect them. A
    // picture 40 wide, drawn at scale 2, is moved right by 2 * 40 / 2 = 40, half its final width.
    const Rectangle size = picture.getBounds(&picture);
    picture.setX(STONES_SCALE * size.width / 2);
    picture.setY(STONES_SCALE * size.height / 2);
    picture.setScale(STONES_SCALE);
}

void SpecialDropArrowView::addArrow(const Direction* direction) {
    _arrows.push_back({direction, ArmaturePoolObject(lookOf(*this).arrowId, *_body.slot(slotOf(direction)))});
    _arrows.back().figure.display().setScale(ARROW_SCALE);
}

void SpecialDropArrowView::dispose() {
    // Arrows and stones hang in slots of the body, so they are released before the body goes back
    // to its pool.
    _arrows.clear();
    _stoneArmatures.clear();
    _body.returnToPool();
    Sprite::dispose();
}

float SpecialDropArrowView::time() const {
    return _body ? _body.armature().animation().lastAnimationState().currentTime() : 0;
}

void SpecialDropArrowView::actionAnimate(const match3::GameCell& neighbourCell) {
    // The difference of the positions gives the direction: from cell (4, 5) to a neighbour at (5,
    // 5) it is (1, 0). If no arrow has that direction, nothing is played.
    const Direction* const direction = isPolydropArrow() ? Direction::getByCoords(neighbourCell.posX() - _cell.posX(),
                                                                                  neighbourCell.posY() - _cell.posY())
                                                         : Direction::BOTTOM;
    if (const auto arrow = std::ranges::find(_arrows, direction, &Arrow::direction); arrow != _arrows.end()) {
        arrow->figure.play(lookOf(*this).arrowAnimation, 1);
    }
}

bool SpecialDropArrowView::isDropping(const Direction* direction) const {
    const auto arrow = std::ranges::find(_arrows, direction, &Arrow::direction);
    return arrow != _arrows.end() && arrow->figure.isPlaying();
}

Ref<SpecialDropArrowView> SpecialDropArrowView::clone() const {
    const auto copy = make<SpecialDropArrowView>(_cell, _gameStones, _polyDirections);
    // The body of the copy is advanced to the same time, so that both move in step. An arrow's
    // running animation isn't carried over.
    copy->_body.armature().advanceTime(time());
    return copy;
}

}  // namespace game::board_view
