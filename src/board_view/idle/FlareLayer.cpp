/*
 * Lets a few random movable stones blink in rounds. onTick() runs once a second and counts in
 * _spentSec; on the third tick showHint() clears the last round, picks new stones and schedules
 * addHintDelayed() for each. stopTimer() ends both the ticks and the blinks, but leaves the count
 * as it is.
 */
#include "board_view/idle/FlareLayer.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/effects/EffectAnimation.h"
#include "match3/board/GameField.h"
#include "match3/generation/stoneSelectors.h"
#include "match3/timeline/BoardViews.h"
#include "platform/tween/Delayed.h"
#include "platform/util/ArrayUtils.h"

namespace game::board_view {

using match3::GameStone;
using tween::Delayed;

const ClassInfo& FlareLayer::info() {
    static const ClassInfo info = ClassInfo::of<FlareLayer, BaseLayer>("board_view.idle.FlareLayer")
                                      .inject(&FlareLayer::_views)
                                      .inject(&FlareLayer::_field)
                                      .postConstruct(&FlareLayer::initilize)
                                      .preDestroy(&FlareLayer::stopTimer);
    return info;
}

void FlareLayer::initilize() {
    _views->add(this, &FlareLayer::onShuffleStart);
    _views->add(this, &FlareLayer::onShuffleEnd);
    startTimer();
}

void FlareLayer::startTimer() {
    // Kills the pending tick first, so that a second start doesn't make the count run twice as
    // fast.
    Delayed::killCallsTo(this, &FlareLayer::onTick);
    Delayed::call(1, this, &FlareLayer::onTick);
}

void FlareLayer::stopTimer() {
    Delayed::killCallsTo(this, &FlareLayer::onTick);
    clear();
}

void FlareLayer::onTick() {
    constexpr int PERIOD = 3;
    startTimer();
    if (++_spentSec == PERIOD) {
        _spentSec = 0;
        showHint();
    }
}

void FlareLayer::showHint() {
    constexpr int STONES = 3;
    constexpr double INTERVAL = 0.5;
    // Removes the blinks of the last round along with calls that are still waiting, so that rounds
    // don't pile up.
    clear();
    std::vector<GameStone*> chosen;
    ArrayUtils::fillRandomVec(
        _field->fieldTable()->selectStones(match3::selectors::MOVABLE_FOR_BLINK, match3::SelectType::ACTIVE_FIELD),
        chosen, STONES);
    for (size_t index = 0; index < chosen.size(); ++index) {
        // With three stones the blinks start after 0, 0.5 and 1 s, well before the next round at 3
        // s.
        Delayed::call(INTERVAL * static_cast<double>(index), this, &FlareLayer::addHintDelayed, chosen[index]);
    }
}

void FlareLayer::addHintDelayed(const GameStone* stone) {
    // The stone may have been replaced in its cell during the wait, and then there is no blink.
    if (_field->getStone(stone->posX(), stone->posY()) == stone) {
        CellsLayer::place(*addChild(make<EffectAnimation>("effectStoneBlink")), stone->posX(), stone->posY());
    }
}

void FlareLayer::clear() {
    Delayed::killCallsTo(this, &FlareLayer::addHintDelayed);
    while (numChildren() > 0) {
        getChildAt(0)->removeFromParent(true);
    }
}

}  // namespace game::board_view
