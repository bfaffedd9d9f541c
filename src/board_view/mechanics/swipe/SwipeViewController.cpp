/*
 * Redraws the whole picture of a swipe whenever the path changes, either for an action of the game
 * through update() or by a direct call of updateShowed(). That method settles which stone is held,
 * rebuilds the rope in _lineContainer, and then scales and fades the stones of the active field.
 * updateSelect() has to come first, because updateScale() compares each stone with _selected.
 */
#include "board_view/mechanics/swipe/SwipeViewController.h"

#include <algorithm>

#include "board_view/cells/AlphaWrapperAnimator.h"
#include "board_view/cells/CellsLayer.h"
#include "board_view/effects/EffectKit.h"
#include "board_view/input/CursorManager.h"
#include "board_view/stones/StoneLayer.h"
#include "display/tree/tweenProperties.h"
#include "match3/board/FieldTable.h"
#include "match3/board/Utils.h"
#include "match3/timeline/BoardViews.h"
#include "platform/tween/Tweens.h"

namespace game::board_view {

using match3::GameStone;

const ClassInfo& SwipeViewController::info() {
    static const ClassInfo info = ClassInfo::of<SwipeViewController, Object>("board_view.mechanics.SwipeViewController")
                                      .inject(&SwipeViewController::_views)
                                      .inject(&SwipeViewController::_table)
                                      .inject(&SwipeViewController::_stoneLayer)
                                      .inject(&SwipeViewController::_kit)
                                      .inject(&SwipeViewController::_cursorManager)
                                      .postConstruct(&SwipeViewController::initialise);
    return info;
}

void SwipeViewController::initialise() {
    // The rope lies among the layers of the stones, and must not catch the touches meant for them.
    _lineContainer->touchable = false;
    _views->add(this, &SwipeViewController::update);
}

void SwipeViewController::update(const match3::SwipeUpdateViewAction& action) {
    updateShowed(action.swipeStone, action.listSelected, action.listVisible);
}

void SwipeViewController::updateShowed(const GameStone* swipeStone, Stones list, Stones allowed, bool tutorial) {
    constexpr float FADED = 0.3F;
    constexpr float FADE_SECONDS = 0.15F;

    updateSelect(swipeStone, tutorial);
    while (_lineContainer->numChildren() > 0) {
        _lineContainer->getChildAt(0)->removeFromParent(true);
    }
    // `last` trails one stone behind. For a swipe stone S and a list of A and B, the lines S-A and
    // A-B are drawn and `last` ends as B, where the selection effect appears. With an empty list
    // it stays at S.
    const GameStone* last = swipeStone;
    for (const GameStone* stone : list) {
        drawLine(std::exchange(last, stone), stone);
    }
    if (list.empty()) {
        _lineContainer->removeFromParent();
    } else {
        _stoneLayer->bottomLayer->addChild(_lineContainer);
        // The sound comes with every redraw of a path that has stones, also when the path has
        // become shorter.
        _kit->playSound("l_swipe_gem_connect");
    }
    if (last && !tutorial) {
        _kit->showEffect("swipe_effect_selection", pointOf(*last));
    }

    // Old pulses are stopped before updateScale() adds new ones, so that two of them don't pull at
    // the scale of one stone. A stone caught in mid-pulse is off its target scale, and is
    // therefore brought back below.
    for (tween::Tween& pulse : std::exchange(_pulses, {})) {
        pulse.kill();
    }
    std::vector<AlphaWrapper> fading;
    // Goes through the stones of the field and not through the list, since stones that have just
    // left the path must shrink again.
    for (const GameStone* stone : _table->selectStones(nullptr, match3::SelectType::ACTIVE_FIELD)) {
        if (StoneWrapper* const wrapper = _stoneLayer->getStoneWrapper(stone)) {
            updateScale(*wrapper, std::ranges::count(list, stone) > 0, tutorial);
            // Being in the path doesn't keep a stone from fading, so callers must put the path's
            // stones into `allowed` too. Stones that already have the right alpha are left out of
            // the fade.
            if (const float alpha = std::ranges::count(allowed, stone) > 0 ? 1 : FADED; alpha != wrapper->alpha()) {
                fading.emplace_back(refTo(wrapper), alpha);
            }
        }
    }
    constexpr auto FADE = tween::property<&AlphaWrapperAnimator::progress, &AlphaWrapperAnimator::setProgress>;
    _animator = make<AlphaWrapperAnimator>(std::move(fading));
    tween::to(_animator, FADE_SECONDS, {{FADE, 1}}).ease(tween::Ease::Linear).onComplete(this, [this] {
        _animator = nullptr;
    });
}

void SwipeViewController::updateSelect(const GameStone* swipeStone, bool tutorial) {
    constexpr std::string_view CURSOR = "CursorSwipe";
    // If the same stone is passed again, it isn't released in between. A null stone only releases
    // the one before.
    const GameStone* const before = std::exchange(_selected, swipeStone);
    if (StoneWrapper* const released = before != swipeStone ? _stoneLayer->getStoneWrapper(before) : nullptr) {
        released->setCapture(false);
        // A cursor that has been replaced by another one in the meantime is left alone.
        if (_cursorManager->cursorName() == CURSOR) {
            _cursorManager->hideCursor();
        }
    }
    if (StoneWrapper* const held = _stoneLayer->getStoneWrapper(swipeStone)) {
        held->setCapture(true);
        if (!tutorial) {
            _cursorManager->setCursor(CURSOR, held->localToGlobal({}));
        }
    }
}

void SwipeViewController::drawLine(const GameStone* stone1, const GameStone* stone2) {
    // A stone without a view leaves a gap in the rope.
    if (!_stoneLayer->getStoneWrapper(stone1) || !_stoneLayer->getStoneWrapper(stone2)) {
        return;
    }
    const Point from = _stoneLayer->getPoint(*stone1);
    const Point to = _stoneLayer->getPoint(*stone2);
    const EffectKit::Clip line = _kit->showExplosionClip(*_lineContainer, "swipe_effect_swipe_line");
    line->setPosition((from + to) * 0.5F);
    // The clip sits halfway between the stones and is stretched by their distance: 1 for points
    // one cell apart, about 1.41 for diagonal neighbours.
    line->setScaleX((to - from).length() / CellsLayer::CELL);
    line->setRotation(match3::Utils::getAngle(from, to));
}

/// The swipe stone and the path's stones pulse at every change of the path.
void SwipeViewController::updateScale(StoneWrapper& wrapper, bool isInPath, bool tutorial) {
    constexpr float ENLARGED = 1.2F;
    constexpr float SWELL_SECONDS = 0.1F;
    constexpr float SETTLE_SECONDS = 0.08F;
    // A stone of the path swells to 1.44 and settles at 1.2. The swipe stone, when it isn't in the
    // list, swells to 1.2 and settles at 1.
    const float target = isInPath ? ENLARGED : 1;
    const bool pulses = isInPath || &wrapper.stone() == _selected;
    if (!pulses && wrapper.scaleX() == target) {
        return;
    }
    if (tutorial) {
        wrapper.setScale(target);
        return;
    }
    if (pulses) {
        _pulses.push_back(
            tween::to(&wrapper, SWELL_SECONDS, {{display::SCALE, target * ENLARGED}}).ease(tween::Ease::Linear));
    }
    // After a swell this waits until the swell has ended. A stone that has left the path shrinks
    // at once.
    _pulses.push_back(tween::to(&wrapper, SETTLE_SECONDS, {{display::SCALE, target}})
                          .delay(pulses ? SWELL_SECONDS : 0)
                          .ease(tween::Ease::Linear));
}

}  // namespace game::board_view
