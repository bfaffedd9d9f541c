/*
 * Puts a lesson's picture over the application: a darkening with holes, the message, arrows, a
 * hand and the skip button. The drawing methods wrap their request in a drawer and pass it to
 * draw(), which keeps it in _save; applySave() renders it again after a resize, or when the drawer
 * reports a change in advanceTime(). Each part has its own way to be hidden, and hideAll() goes
 * through them all. construct() must come first, since it puts the layers into the tree and joins
 * the juggler.
 */
#include "flow/tutorial/TutorialView.h"

#include "assets/libraries/AssetManager.h"
#include "board_view/cells/CellsLayer.h"
#include "display/tree/Scenery.h"
#include "display/tree/TouchEvent.h"
#include "display/tree/TouchPhase.h"
#include "display/tree/tweenProperties.h"
#include "flow/ArrowController.h"
#include "platform/tween/Tweens.h"
#include "player/dialogs/ILevelState.h"
#include "shell/layout/ApplicationLayers.h"

namespace game::flow {

namespace {

constexpr double OVERLAY_FADE_SECONDS = 0.9;

}  // namespace

void TutorialView::construct() {
    Sprite::construct();
    setName("TutorialView");
    _viewBlocker->setName("TutorialBlocker");
    _viewBlocker->addEventListener(display::TouchEvent::TOUCH, {this, &TutorialView::onBlockerTouch});
    // The arrows and the hand lie above the message and the holes, and must not catch the taps
    // meant for these.
    _pointers->touchable = false;
    _pointers->addChild(_swipeHandLayer);
    addChild(_viewBlocker);
    addChild(_dialog);
    // The message asks for the holes through this function, so it sees the present ones and not
    // those of an earlier drawing.
    _dialog->keepClearOf([this] { return _viewBlocker->targets(); });
    addChild(_pointers);
    shell::ApplicationLayers::getInstance()->tutorialLayer->addChild(refTo(this));
    display::Scenery::current->juggler.add(this);
}

void TutorialView::dispose() {
    // A second call must not touch the layers again. On the first, hideAll() needs the children,
    // so it runs before Sprite::dispose().
    if (disposed()) {
        return;
    }
    leaveJuggler();
    hideAll();
    Sprite::dispose();
}

Ref<display::DisplayObject> TutorialView::grid() {
    const player::ILevelState* const level = player::ILevelState::current();
    // Null outside a level, and also while the level has no injector or no cells layer yet;
    // callers have to check.
    return level && level->injector() ? level->injector()->getOrNull<board_view::CellsLayer>() : nullptr;
}

void TutorialView::setIsTutorial(bool value) {
    _isTutorial = value;
    // Sent on every call, even if the value is the same as before.
    dispatchEventWith(IS_TUTORIAL_CHANGE);
}

bool TutorialView::hitBlocker(Point globalPoint) const {
    // Outside a lesson the overlay blocks nothing, whatever is still drawn on it.
    return _isTutorial && _viewBlocker->hitTest(_viewBlocker->globalToLocal(globalPoint), false);
}

void TutorialView::resize() {
    // The holes are redrawn before the message is placed, because the message keeps clear of them.
    applySave();
    _dialog->updatePosition();
    for (const Ref<TutorialArrow>& arrow : _arrows) {
        arrow->updatePosition();
    }
    if (_skipBtn) {
        _skipBtn->updatePosition();
    }
    placeHand();
}

void TutorialView::hideAll(bool animate) {
    hideDialog();
    // Only the darkening can fade; the other parts vanish at once even with animate.
    hideBlocker({}, animate);
    hideSwipe();
    hideSkip();
    hideArrow();
}

void TutorialView::advanceTime(float time) {
    // The drawer answers true when its picture has changed, so the overlay isn't rendered anew in
    // each frame.
    if (_save && _save->advanceTime(time)) {
        applySave();
    }
}

// The overlay.

void TutorialView::draw(std::unique_ptr<DrowerBase> drawer, bool quick) {
    // Kept for as long as the darkening is shown, because resize() and advanceTime() render from
    // it.
    _save = std::move(drawer);
    applySave();
    // An earlier fade-out may still run. Its end would call blockerClean() and wipe out the new
    // drawing.
    tween::Tweens::killTweensOf(_viewBlocker.get());
    _viewBlocker->setAlpha(quick ? 1 : 0);
    if (!quick) {
        tween::to(_viewBlocker, OVERLAY_FADE_SECONDS, {{display::ALPHA, 1}});
    }
}

void TutorialView::applySave() {
    if (_save) {
        _viewBlocker->draw(_save->render(*_viewBlocker));
    }
}

void TutorialView::drawBlockerFromPoints(const std::vector<player::TutorialCellData>& points,
                                         const TutorialHand& hand) {
    // Without a board there are no cells to cut out, and neither darkening nor hand appears.
    if (const Ref<DisplayObject> cells = grid()) {
        draw(std::make_unique<DrawFieldGrid>(points, cells));
        // The hand's point goes through getDiscretePoint() first, because showHand() takes a point
        // in the space of its target, here the grid.
        showHand({hand.direction, board_view::CellsLayer::getDiscretePoint(hand.point.x, hand.point.y)}, cells);
    }
}

void TutorialView::drawMultiCircleBlocker(std::vector<CircleBlockerData> list) {
    draw(std::make_unique<DrawMultiCircle>(std::move(list), DrawMultiCircle::Shape::Circle));
}

void TutorialView::drawMultiRoundBlocker(std::vector<CircleBlockerData> list) {
    draw(std::make_unique<DrawMultiCircle>(std::move(list), DrawMultiCircle::Shape::Round));
}

void TutorialView::drawBlockerRectangle(const Ref<DisplayObject>& sprite, const Rectangle& bounds,
                                        const TutorialHand& hand, bool quick) {
    // Unlike the field and circle variants, this one can appear without a fade: with quick, the
    // overlay is at full alpha at once.
    draw(std::make_unique<DrawBlockerForUI>(sprite, bounds), quick);
    showHand(hand, sprite);
}

void TutorialView::drawBlockerBounds(const Ref<DisplayObject>& sprite, const TutorialHand& hand, bool quick) {
    // The bounds are taken in the sprite's own space, which is also the space of the hand's point.
    drawBlockerRectangle(sprite, sprite->getBounds(sprite.get()), hand, quick);
}

void TutorialView::drawBlocker() {
    draw(std::make_unique<DrawDialogBlocker>());
}

void TutorialView::hideBlocker(const Delegate<void()>& callback, bool animate) {
    // The hand goes at once, while the darkening may still fade.
    hideHand();
    tween::Tweens::killTweensOf(_viewBlocker.get());
    // Clean-up comes before the callback, so a callback that draws a new darkening isn't wiped out
    // by it.
    const auto finish = [this, callback] {
        blockerClean();
        callback();
    };
    if (animate) {
        // _save stays until the fade is over, so a resize in the meantime still redraws the holes
        // in the right places.
        tween::to(_viewBlocker, OVERLAY_FADE_SECONDS, {{display::ALPHA, 0}}).onComplete(this, finish);
    } else {
        finish();
    }
}

void TutorialView::blockerClean() {
    _save = nullptr;
    _viewBlocker->reset();
    // A fade-out leaves the alpha at 0, which would hide whatever is drawn next without a call of
    // draw().
    _viewBlocker->setAlpha(1);
    hideSwipe();
}

void TutorialView::onBlockerTouch(display::TouchEvent& event) {
    // Only the end of a touch counts, so one tap gives one click beside the message.
    if (event.getTouch(_viewBlocker.get(), display::TouchPhase::ENDED)) {
        _dialog->clickBeside();
    }
}

// The message, arrows and the hand.

void TutorialView::showDialog(std::string_view text, const player::TutorialActionDialogData& data,
                              const Ref<DisplayObject>& target, const Delegate<void()>& onButtonClick) {
    _dialog->show(text, data, target, onButtonClick, grid());
}

void TutorialView::showArrow(const std::vector<ShowArrowData>& list) {
    // A new list replaces the old one; an empty list just hides the arrows.
    hideArrow();
    for (const ShowArrowData& item : list) {
        const auto arrow = make<TutorialArrow>(item.arrowData, item.target, grid());
        _pointers->addChild(_arrows.emplace_back(arrow));
        arrow->updatePosition();
    }
    if (!_arrows.empty()) {
        // One hold covers the whole list, and hideArrow() releases it.
        _arrowsShown = ArrowController::instance().addShow(this);
    }
}

void TutorialView::hideArrow() {
    // The member is emptied first, so a resize during the removal finds no arrow that is already
    // disposed.
    for (const Ref<TutorialArrow>& arrow : std::exchange(_arrows, {})) {
        arrow->removeFromParent(true);
    }
    _arrowsShown.release();
}

void TutorialView::showHand(const TutorialHand& hand, const Ref<DisplayObject>& target) {
    if (hand.direction.empty()) {
        return;
    }
    hideHand();
    _handClip = assets::AssetManager::getByName("common")->createSkeletalAnimationClip("HelperHand");
    // Point and target are stored only together with a clip. placeHand() and hand() rely on this:
    // while there is a clip, there is a target.
    if (_handClip) {
        _hand = hand;
        _handTarget = target;
        _handClip->setName("HelperHand");
        _handClip->gotoAndPlay(hand.direction);
        _pointers->addChild(_handClip);
        placeHand();
    }
}

void TutorialView::placeHand() {
    const Ref<DisplayObject> cells = grid();
    // Makes the hand as large as the board's cells. Dividing by this view's own scale keeps that
    // from counting twice: a grid at 0.6 on a view at 1.2 gives 0.5, and 0.5 * 1.2 is 0.6 again.
    // Without a board the scale is 1.
    const float scale = cells ? cells->globalScaleX() / globalScaleX() : 1;
    _swipeHandLayer->setScale(scale);
    _swipeHand.updatePosition();
    if (_handClip) {
        // Goes from the target's space over the stage to the pointers' space, as the two lie in
        // different branches of the tree.
        const Point place = _pointers->globalToLocal(_handTarget->localToGlobal(_hand.point));
        _handClip->setX(place.x);
        _handClip->setY(place.y);
        _handClip->setScale(scale);
    }
}

void TutorialView::hideHand() {
    _swipeHand.stop();
    _handTarget = nullptr;
    if (_handClip) {
        std::exchange(_handClip, nullptr)->removeFromParent(true);
    }
}

std::optional<TutorialHand> TutorialView::hand() const {
    // The point is worked out on each call and is in stage coordinates, unlike the stored one,
    // which is in the target's space.
    return _handClip ? std::optional(TutorialHand{_hand.direction, _handTarget->localToGlobal(_hand.point)})
                     : std::nullopt;
}

void TutorialView::showSwipe(const Ref<board_view::SwipeAutoAnimation>& animator, const match3::GameStone& stone,
                             board_view::SwipeAutoAnimation::Stones list,
                             board_view::SwipeAutoAnimation::Stones stones) {
    // Held weakly: the animator belongs to others, and may be gone by the time hideSwipe() looks
    // for it.
    _animator = animator;
    // Sets the scale of the swipe hand's layer before the animation starts to move the hand.
    placeHand();
    animator->setHelpersHand(_swipeHand);
    animator->animate(stone, std::move(list), std::move(stones), {}, true);
}

void TutorialView::hideSwipe() {
    // The animator is stopped only if it still exists and the board is there. The hand below
    // belongs to this view and is stopped in any case.
    if (const auto animator = std::exchange(_animator, {}).lock(); animator && grid()) {
        animator->stop();
    }
    _swipeHand.stop();
}

// The skip button.

void TutorialView::showSkip(const Delegate<void()>& callback) {
    // There is one button at most, and a new call replaces it together with its callback.
    hideSkip();
    _skipBtn = make<TutorialSkipBtn>(_dialog, callback);
    // Added after the layers of construct(), so it lies on top of them.
    addChild(_skipBtn);
}

void TutorialView::setSkipSettings(const player::SkipSettingsData& settings) const {
    // Settings that come while no button is shown are dropped, not kept for the next one.
    if (_skipBtn) {
        _skipBtn->setSkipSettings(settings);
    }
}

void TutorialView::hideSkip() {
    if (_skipBtn) {
        std::exchange(_skipBtn, nullptr)->removeFromParent(true);
    }
}

}  // namespace game::flow
