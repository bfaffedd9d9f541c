/*
 * Carries out the screen's part of the end-of-level bonus by passing each step on to the layer
 * that can show it: flights, score, stones or sound. Only the glow has logic of its own.
 * showGlow() and hideGlow() fade the same object, so each first kills the tweens that the other
 * may have left running.
 */
#include "board_view/panels/EndBonusView.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/field/FieldWrapper.h"
#include "board_view/idle/FieldGlow.h"
#include "board_view/panels/PanelFlights.h"
#include "board_view/panels/ScoreLayer.h"
#include "board_view/stones/StoneLayer.h"
#include "display/tree/tweenProperties.h"
#include "services/sound/SoundManager.h"

namespace game::board_view {

const ClassInfo& EndBonusView::info() {
    static const ClassInfo info = ClassInfo::of<EndBonusView, BonusStateView>("board_view.panels.EndBonusView")
                                      .inject(&EndBonusView::_sounds)
                                      .inject(&EndBonusView::_wrapper)
                                      .inject(&EndBonusView::_glow)
                                      .inject(&EndBonusView::_flights)
                                      .inject(&EndBonusView::_scoreLayer)
                                      .inject(&EndBonusView::_stones);
    return info;
}

void EndBonusView::showGlow(float seconds) {
    _wrapper->showGlow();
    // A fade-out still under way has to stop here, or its end would hide the glow that is just
    // being shown.
    tween::Tweens::killTweensOf(_glow);
    _glow->setAlpha(0);
    tween::to(_glow, seconds, {{display::ALPHA, 1}});
}

void EndBonusView::hideGlow(float seconds) {
    // Alpha isn't reset, so the fade starts from where it is: if the fade-in had reached 0.4, it
    // goes from 0.4 to 0.
    tween::Tweens::killTweensOf(_glow);
    // The wrapper hides the glow only after the fade, since hiding it earlier would cut the fade
    // short.
    tween::to(_glow, seconds, {{display::ALPHA, 0}}).onComplete(this, [this] {
        _wrapper->hideGlow();
        _glow->setAlpha(1);  // for whoever shows it next
    });
}

void EndBonusView::startAutoGame() {
    _sounds->playMusic("music_autogame");
}

void EndBonusView::showWellPlayedComplement() {
    _scoreLayer->showWellPlayedComplement();
}

void EndBonusView::showStarFromPanel(const match3::GameStone& stone, float seconds) {
    _flights->showStarFromPanel(stone, seconds);
}

void EndBonusView::showBonus(const match3::GameStone& stone) {
    // Redraws the stone from its present state, so the rules must have changed it before this
    // call.
    _stones->updateStone(&stone);
    _sounds->playSound("bonus_appear");
}

void EndBonusView::showScore(int posX, int posY, int value) {
    // The score layer takes a point, so the cell's column and row are converted first.
    _scoreLayer->showScore(CellsLayer::getPoint(posX, posY), value);
}

void EndBonusView::killAllEffects() {
    _flights->killAllEffects();
}

}  // namespace game::board_view
