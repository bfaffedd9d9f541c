/*
 * Starts the hero's entrance or exit by dispatching a HeroEvent and returns a fixed length in
 * seconds, both through play.
 */
#include "match3/mechanics/CharacterController.h"

#include "match3/ai/HeroState.h"
#include "match3/board/BoardEvents.h"
#include "match3/levels/FieldBuilderDO.h"

namespace game::match3 {

const ClassInfo& CharacterController::info() {
    static const ClassInfo info = ClassInfo::of<CharacterController, Object>("match3.mechanics.CharacterController")
                                      .inject(&CharacterController::_builderDO)
                                      .inject(&CharacterController::_ed);
    return info;
}

float CharacterController::characterIn() {
    return play(HeroState::CHARACTER_IN, 0.5f);
}

float CharacterController::characterOut() {
    return play(HeroState::CHARACTER_OUT, 1.1f);
}

float CharacterController::play(const Ref<StateDescription>& state, float seconds) {
    // In either boss mode no event is sent, and the result is 0 so that callers aren't given a
    // length for an animation that was not started.
    if (_builderDO->gameModeBossFight() || _builderDO->gameModeBossAI()) {
        return 0;
    }
    _ed->dispatchEvent(HeroEvent(HeroEvent::PLAY, state));
    return seconds;
}

}  // namespace game::match3
