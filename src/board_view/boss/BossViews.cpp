/*
 * Turns the boss's view actions into what the player sees. initialise registers one handler for
 * each action type with the shared BoardViews, and the handlers pass the work on to injected
 * layers, panels and the swipe animator. The hand is the state they share: showMove poses it at a
 * stone, showSwipe lends it to the animator, and hideHand and preDestroy stop it.
 */
#include "board_view/boss/BossViews.h"

#include "board_view/effects/EffectKit.h"
#include "board_view/effects/EffectsLayer.h"
#include "board_view/mechanics/swipe/SwipeAutoAnimation.h"
#include "board_view/panels/IGameFieldUI.h"
#include "board_view/panels/ScoreLayer.h"
#include "match3/board/BoardEvents.h"
#include "match3/board/ComplementData.h"
#include "match3/board/M3GameEvent.h"
#include "match3/matching/Combination.h"
#include "match3/timeline/BoardViews.h"
#include "platform/events/EventDispatcher.h"

namespace game::board_view {

using match3::ComplementData;
using match3::HeroEvent;

const ClassInfo& BossViews::info() {
    static const ClassInfo info = ClassInfo::of<BossViews, BaseLayer>("board_view.boss.BossViews")
                                      .inject(&BossViews::_views)
                                      .inject(&BossViews::_ed)
                                      .inject(&BossViews::_effects)
                                      .inject(&BossViews::_scoreLayer)
                                      .inject(&BossViews::_swipeAnimator)
                                      .inject(&BossViews::_ui)
                                      .postConstruct(&BossViews::initialise)
                                      .preDestroy(&BossViews::preDestroy);
    return info;
}

// Runs after injection, since it already needs _views. The parameter type of each handler decides
// which action it receives.
void BossViews::initialise() {
    _views->add(this, &BossViews::highlightTargets);
    _views->add(this, &BossViews::changeHeroes);
    _views->add(this, &BossViews::showMove);
    _views->add(this, &BossViews::hideHand);
    _views->add(this, &BossViews::showSwipe);
}

void BossViews::highlightTargets(const match3::HighlightSpawnTargetCellAction& action) {
    for (const match3::GameStone* stone : action.stones) {
        _effects->highlightSpawnTargetCell(*stone);
    }
}

// One flag sets the side in three places, which have to agree: the turn shown by the score layer,
// the boss panel and the event for other listeners. With toPlayer true these are USER_TURN and
// PROTAGONIST, otherwise BOSS_TURN and ANTAGONIST.
void BossViews::changeHeroes(const match3::ChangeHeroesAction& action) {
    _scoreLayer->showTurn(action.toPlayer ? ComplementData::USER_TURN : ComplementData::BOSS_TURN);
    const char* const side = action.toPlayer ? HeroEvent::PROTAGONIST : HeroEvent::ANTAGONIST;
    _ui->bossAIPanel().changeHero(side);
    _ed->dispatchEvent(events::Event(match3::M3GameEvent::CHANGE_HEROES, false, false, side));
}

void BossViews::showMove(const match3::BossAIStartMoveStateViewAction& action) {
    const std::string swipe(HelpersHand::getAnimationByDirection(action.combination->direction()));
    // An empty name means that the direction has no swipe, so the hand taps instead. Otherwise the
    // suffix selects the boss's variant: a name "x" becomes "x_boss".
    _helpersHand.setState(swipe.empty() ? "tap" : swipe + "_boss", *this, pointOf(*action.combination->stone()));
}

void BossViews::hideHand(const match3::BossAIHideHandViewAction& /*action*/) {
    _helpersHand.stop();
}

void BossViews::showSwipe(const match3::BossAISwipeActionView& action) {
    _swipeAnimator->setHelpersHand(_helpersHand);
    _swipeAnimator->speedUp(action.speedUp);
    // The callback turns the speed-up off again, so that one fast swipe doesn't leave the animator
    // fast for the next user.
    _swipeAnimator->startAnimation(*action.combination,
                                   Delegate<void()>::closure(this, [this] { _swipeAnimator->speedUp(false); }));
}

}  // namespace game::board_view
