/*
 * Hands a player's ease to the stone generator and the boss's hints once its start move is
 * reached, checking at initialization and after cascades.
 */
#include "match3/mechanics/EaseController.h"

#include "match3/ai/BossAIHintManager.h"
#include "match3/board/LevelCounter.h"
#include "match3/generation/StoneGenerator.h"

namespace game::match3 {

const ClassInfo& EaseController::info() {
    static const ClassInfo info = ClassInfo::of<EaseController, Object>("match3.mechanics.EaseController")
                                      .inject(&EaseController::_stoneGenerator)
                                      .inject(&EaseController::_bossAIHintManager)
                                      .inject(&EaseController::_counter);
    return info;
}

void EaseController::updateEase() {
    const EaseData* ease = _stoneGenerator->ease();
    // The 1 stands for the coming move: with sm at 3, a move_count of 1 does nothing, and 2
    // activates the ease.
    if (ease && _counter->getValue("move_count") + 1 >= ease->sm) {
        _stoneGenerator->updateEase();
        _bossAIHintManager->updateEase(ease->ai);
    }
}

}  // namespace game::match3
