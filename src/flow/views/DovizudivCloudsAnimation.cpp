/*
 * Runs the curtain through four phases: playAppear leads through Closing to Closed, playDisappear
 * through Opening to Open. A move begins in play and ends in onPlayed, which is called at the end
 * of the animation, or at once if the clip doesn't have it, so that a switch goes on without the
 * artwork. Both the clip and the bar get their visibility from setPhase, together with the phase.
 */
#include "flow/views/DovizudivCloudsAnimation.h"

#include <algorithm>
#include <numbers>

#include "flow/views/stateLoaderLibrary.h"
#include "services/sound/SoundManager.h"
#include "shell/Repository.h"
#include "shell/layout/ApplicationLayers.h"
#include "shell/layout/designSize.h"

namespace game::flow {

bool DovizudivCloudsAnimation::isShown() {
    // A curtain that hasn't been made yet counts as not shown. Asking through getInstance would
    // add one.
    const auto* const curtain = context::AppContext::find<DovizudivCloudsAnimation>();
    return curtain && curtain->_phase != Phase::Open;
}

void DovizudivCloudsAnimation::construct() {
    const shell::ApplicationLayers::Layer& layer = shell::ApplicationLayers::getInstance()->stateLoaderLayer;
    _back = createCurtainClip();
    _progressBar = make<DovizudivProgressBar>();
    layer->addChild(_back);
    layer->addChild(_progressBar);
    setPhase(Phase::Open);
    shell::Repository::getInstance()->resizer()->addEventListener(shell::GameResizer::GAME_RESIZE,
                                                                  {this, &DovizudivCloudsAnimation::onResize});
    layOut();
}

void DovizudivCloudsAnimation::dispose() {
    _back->removeFromParent(true);
    _progressBar->removeFromParent(true);
}

void DovizudivCloudsAnimation::playAppear(const Delegate<void()>& onComplete) {
    _progressBar->setProgress(0);
    if (_phase == Phase::Closed) {
        onComplete();
        return;
    }
    // While the curtain is closing, the new callback replaces the waiting one and the running
    // animation goes on. From Open or Opening a new closing starts.
    _onComplete = onComplete;
    if (_phase != Phase::Closing) {
        play(Phase::Closing, "curtainsAppear");
    }
}

void DovizudivCloudsAnimation::playDisappear(const Delegate<void()>& onComplete) {
    _onComplete = onComplete;
    play(Phase::Opening, "curtainsDisappear");
}

void DovizudivCloudsAnimation::play(Phase phase, std::string_view animation) {
    setPhase(phase);
    context::AppContext::get<services::SoundManager>().playSound("curtain_short");
    if (_back->hasAnimation(animation)) {
        _back->gotoAndPlay(animation, 1, {this, &DovizudivCloudsAnimation::onPlayed});
    } else {
        onPlayed();
    }
}

void DovizudivCloudsAnimation::onPlayed() {
    setPhase(_phase == Phase::Closing ? Phase::Closed : Phase::Open);
    // The phase is final before the call, and the member is emptied first, because the callback
    // may start another move and store its own callback there. Clearing it afterwards would lose
    // that one.
    std::exchange(_onComplete, {})();
}

void DovizudivCloudsAnimation::setPhase(Phase phase) {
    _phase = phase;
    _back->setVisible(phase != Phase::Open);
    _progressBar->setVisible(phase == Phase::Closed);
}

void DovizudivCloudsAnimation::layOut() {
    constexpr float CURTAIN_WIDTH = 950;
    constexpr float CURTAIN_HEIGHT = 640;
    constexpr float BAR_ABOVE_BOTTOM = 65;
    const shell::GameResizer& resizer = *shell::Repository::getInstance()->resizer();
    const auto width = static_cast<float>(resizer.stageWidth());
    const auto height = static_cast<float>(resizer.stageHeight());

    _back->setRotation(resizer.isPortrait() ? std::numbers::pi_v<float> / 2 : 0);
    // The larger of the two ratios covers the stage in both directions: a stage of 1280 by 800
    // gives 1.35 and 1.25, so 1.35 is used. The sides are compared as long and short because the
    // clip is turned by a quarter in portrait.
    _back->setScale(std::max(std::max(width, height) / CURTAIN_WIDTH, std::min(width, height) / CURTAIN_HEIGHT));
    _back->setX(width / 2);
    _back->setY(height / 2);

    const float scale = width / static_cast<float>(height < width ? shell::DESIGN_WIDTH : shell::DESIGN_HEIGHT);
    _progressBar->setScale(scale);
    _progressBar->setX((width - _progressBar->width()) / 2);
    // The safe area and the distance from the bottom are both multiplied by the bar's scale.
    _progressBar->setY(height - (static_cast<float>(resizer.bottomSafeArea()) + BAR_ABOVE_BOTTOM) * scale);
}

}  // namespace game::flow
