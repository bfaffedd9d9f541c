/*
 * Moves two states sideways as one strip, driven by a progress from 0 to 1 that a tween writes
 * through setTweenProgress. That setter places the containers of both states and the clouds over
 * their joint in one go, so they stay together. The clouds are made in construct, transparent at
 * first; preStateView fades them in, slides and fades them out, and killView jumps to the end
 * instead.
 */
#include "flow/views/DovizudivFromMapToLevelSlideLoadView.h"

#include "display/tree/tweenProperties.h"
#include "flow/views/stateLoaderLibrary.h"
#include "platform/tween/Tween.h"
#include "platform/tween/Tweens.h"
#include "shell/Repository.h"
#include "shell/layout/ApplicationLayers.h"

namespace game::flow {

namespace {

using SlideView = DovizudivFromMapToLevelSlideLoadView;

constexpr auto SLIDE_PROGRESS = tween::property<&SlideView::tweenProgress, &SlideView::setTweenProgress>;

void moveState(const GameState& state, float x) {
    for (display::DisplayObjectContainer* container : {state.container(), state.uiContainer()}) {
        if (container) {
            container->setX(x);
        }
    }
}

}  // namespace

void DovizudivFromMapToLevelSlideLoadView::construct() {
    _joint = createCurtainClip();
    shell::ApplicationLayers::getInstance()->stateLoaderLayer->addChild(_joint);
    _joint->gotoAndPlay("StateLoader", 0);
    _joint->setAlpha(0);
}

void DovizudivFromMapToLevelSlideLoadView::preStateView(const Done& onComplete) {
    constexpr double FADE_TIME = 0.1;
    constexpr double SLIDE_TIME = 1.5;
    _newState->initialize();
    setTweenProgress(0);
    tween::to(_joint, FADE_TIME, {{display::ALPHA, 1}});
    tween::to(this, SLIDE_TIME, {{SLIDE_PROGRESS, 1}})
        .delay(FADE_TIME)
        .ease(tween::Ease::CubicInOut)
        .onComplete(onComplete);
    // This fade runs from 1.6 to 1.7 seconds, while onComplete is called at 1.6. The tween
    // therefore gets its own reference to the view, which removeJoint still needs.
    tween::to(_joint, FADE_TIME, {{display::ALPHA, 0}})
        .delay(FADE_TIME + SLIDE_TIME)
        .keep(shared_from_this())
        .onComplete(this, &SlideView::removeJoint);
}

void DovizudivFromMapToLevelSlideLoadView::killView() {
    tween::Tweens::killTweensOf(this);
    // This has to come before removeJoint, because without the joint the setter returns and the
    // states would stay where the slide was stopped.
    setTweenProgress(1);
    removeJoint();
}

void DovizudivFromMapToLevelSlideLoadView::removeJoint() {
    if (_joint) {
        // The member is emptied, so a second call does nothing.
        std::exchange(_joint, nullptr)->removeFromParent(true);
    }
}

void DovizudivFromMapToLevelSlideLoadView::setTweenProgress(float progress) {
    if (!_joint) {
        return;
    }
    _tweenProgress = progress;
    const auto width = static_cast<float>(shell::Repository::getInstance()->stageWidth());
    const auto height = static_cast<float>(shell::Repository::getInstance()->stageHeight());
    const bool toTheLeft = _direction == Direction::RightToLeft;
    const float way = toTheLeft ? -width : width;
    // With a width of 1000, a slide to the left and a progress of 0.25, the old state is at -250
    // and the new one and the joint are at 750. At 1 the old state returns to 0 instead of staying
    // outside the screen.
    moveState(*_oldState, progress < 1 ? progress * way : 0);
    moveState(*_newState, (progress - 1) * way);

    _joint->setX((toTheLeft ? 1 - progress : progress) * width);
    _joint->setY(height / 2);
    _joint->setHeight(1.17F * height);
    // Setting the height changes the vertical scale, and copying that keeps the clip's
    // proportions.
    _joint->setScaleX(_joint->scaleY());
}

}  // namespace game::flow
