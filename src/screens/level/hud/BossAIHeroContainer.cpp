/*
 * Shows one duelist on a glow and marks whose turn it is. setHero has to come first: it stores the
 * side through createHero, and changeHero compares each new turn with that side, so both
 * containers of a duel can take the same call.
 */
#include "screens/level/hud/BossAIHeroContainer.h"

#include "display/tree/tweenProperties.h"
#include "match3/ai/HeroState.h"
#include "match3/board/BoardEvents.h"
#include "platform/tween/Tweens.h"

namespace game::screens {

using board_view::CharacterAnimationView;

void BossAIHeroContainer::setHero(std::string_view side) {
    _glow = CharacterAnimationView::create("FightGlow");
    if (_glow) {
        _containerPerson->addChild(_glow);
        _glow->gotoAndPlay("FightGlow");
    }
    if (side == match3::HeroEvent::PROTAGONIST) {
        createHero(CharacterAnimationView::BOSS_AI_PROTAGONIST, board_view::HeroTable::bossAI(), side);
    } else {
        // Unlike the protagonist, this side also gets an end state, which it takes once the bonus
        // state starts.
        createHero(CharacterAnimationView::BOSS_AI_ANTAGONIST, board_view::HeroTable::bossAI(), side);
        playOnWin(match3::HeroState::BOSS_AI_DAMAGE);
    }
}

void BossAIHeroContainer::changeHero(std::string_view side) {
    _active = side == _side;
    setVisibleIfPresent(_glow.get(), _active);
    if (_heroView) {
        // A turn may change within the 0.3 seconds, and two running tweens would pull the scale
        // both ways.
        tween::Tweens::killTweensOf(_heroView.get());
        tween::to(_heroView, 0.3, {{display::SCALE, _active ? 1.2 : 1}});
    }
    if (_active) {
        play(match3::HeroState::BOSS_AI_DAMAGE_OUT);
    }
}

}  // namespace game::screens
