// What the characters beside a board do.
#pragma once

#include <string>

#include "platform/base/Object.h"

namespace game::match3 {

/// One object for each state, compared by its address.
class StateDescription : public Object {
public:
    explicit StateDescription(std::string animation) : animationToPlay(std::move(animation)) {}

    const std::string animationToPlay;
};

struct HeroState {
    HeroState() = delete;

    static inline const Ref<StateDescription> IDLE = make<StateDescription>("characterPassiveIdle");
    static inline const Ref<StateDescription> PREPARE_SPAWN_BLOCKER = make<StateDescription>("prepareSpawnBlocker");
    static inline const Ref<StateDescription> ABORT_SPAWN_BLOCKER = make<StateDescription>("abortSpawnBlocker");
    static inline const Ref<StateDescription> DAMAGE = make<StateDescription>("damage");
    static inline const Ref<StateDescription> SUCCESSFUL_MOVE = make<StateDescription>("successfulMove");
    static inline const Ref<StateDescription> LAST_ACTION_TO_WIN_REPEAT = make<StateDescription>("lastActionToWin");
    static inline const Ref<StateDescription> PLAYER_LOSE = make<StateDescription>("playerLoser");
    static inline const Ref<StateDescription> CHARACTER_IN = make<StateDescription>("characterIn");
    static inline const Ref<StateDescription> CHARACTER_OUT = make<StateDescription>("characterOut");
};

}  // namespace game::match3
