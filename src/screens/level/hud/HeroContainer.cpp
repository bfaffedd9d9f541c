/*
 * Puts a character beside the board and turns taps and idle time into reactions. Which character
 * appears is settled once, after injection, from the level's mode. Reactions aren't played
 * directly but dispatched as PLAY events on the level's dispatcher. Two delayed calls keep time:
 * one ends a series of taps, the other triggers the idle action.
 */
#include "screens/level/hud/HeroContainer.h"

#include <algorithm>
#include <array>

#include "farm/model/user/FarmUser.h"
#include "match3/ai/HeroState.h"
#include "match3/board/BoardEvents.h"
#include "match3/board/M3GameEvent.h"
#include "match3/levels/FieldBuilderDO.h"
#include "platform/tween/Delayed.h"
#include "widgets/characters/CharacterSkinController.h"

namespace game::screens {

using board_view::CharacterAnimationView;
using board_view::HeroTable;
using match3::HeroEvent;
using match3::HeroState;
using tween::Delayed;

const ClassInfo& HeroContainer::info() {
    static const ClassInfo info = ClassInfo::of<HeroContainer, CharacterContainer>("screens.HeroContainer")
                                      .inject(&HeroContainer::_pBuilderDO)
                                      .postConstruct(&HeroContainer::postConstruct);
    return info;
}

void HeroContainer::postConstruct() {
    if (_pBuilderDO->gameModeBossFight()) {
        createHero(CharacterAnimationView::ANTAGONIST, HeroTable::antagonist());
        playOnWin(HeroState::LAST_ACTION_TO_WIN);
    } else {
        createHero(CharacterAnimationView::MAIN_CHARACTER, HeroTable::protagonist());
        // createHero() may leave no view, and the skin controller needs one. A boss gets no
        // controller, so _skin can be null later.
        if (_heroView) {
            _skin = make<widgets::CharacterSkinController>(*_heroView, "el");
            _skin->wearItems(farm::FarmUser::instance().skinManager().currentItems());
        }
    }
    initTouch();
    addEventListener(display::Event::TRIGGERED, {this, &HeroContainer::onCharacterClicked});
    _listeners.push_back(
        eventDispatcher().listen(match3::M3GameEvent::MOVE_END, {this, &HeroContainer::onPlayerActive}));
    resetActiveIdle();
}

void HeroContainer::onDesrtoying() {
    if (_skin) {
        _skin->dispose();
    }
    CharacterContainer::onDesrtoying();
}

display::DisplayObjectContainer* HeroContainer::stonesContainer() {
    return _heroView ? _heroView->getStoneContainer().get() : nullptr;
}

/// Taps in quick succession climb to the third reaction, and stay there.
void HeroContainer::onCharacterClicked(display::Event& /*event*/) {
    constexpr double TAP_SERIES = 3;
    const std::array reactions{HeroState::CLICK_1, HeroState::CLICK_2, HeroState::CLICK_3};
    // Taps at 0, 1, 2 and 3 seconds play CLICK_1, CLICK_2, CLICK_3 and CLICK_3 again. Each tap
    // restarts the wait, so the series ends at 6 seconds.
    eventDispatcher().dispatchEvent(
        HeroEvent(HeroEvent::PLAY, reactions[std::min(_clickCount++, reactions.size() - 1)]));
    Delayed::killCallsTo(this, &HeroContainer::resetClicks);
    Delayed::call(TAP_SERIES, this, &HeroContainer::resetClicks);
}

void HeroContainer::resetActiveIdle() {
    constexpr double IDLE_ACTION_INTERVAL = 15;
    // Dropping the pending call keeps a single timer running: a move ending at 10 seconds puts the
    // idle action off to 25.
    Delayed::killCallsTo(this, &HeroContainer::activeIdle);
    Delayed::call(IDLE_ACTION_INTERVAL, this, &HeroContainer::activeIdle);
}

void HeroContainer::activeIdle() {
    // Sets the next timer at once, so the action repeats every 15 seconds until a move ends.
    resetActiveIdle();
    eventDispatcher().dispatchEvent(HeroEvent(HeroEvent::PLAY, HeroState::IDLE_ACTION));
}

}  // namespace game::screens
