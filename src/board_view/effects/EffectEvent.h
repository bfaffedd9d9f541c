#pragma once

#include "platform/events/Event.h"

namespace game::match3 {
class ConcreteEffect;
}

namespace game::board_view {

/// Asks for an effect on a cell, on the level's dispatcher.
class EffectEvent : public events::Event {
public:
    static constexpr events::EventOf<EffectEvent> SHOW_EFFECT = "showEffect";

    EffectEvent(const match3::ConcreteEffect* effect, int x, int y, int itsLevel = 1)
        : Event(SHOW_EFFECT), effectId(effect), posX(x), posY(y), level(itsLevel) {}

    const match3::ConcreteEffect* const effectId;
    const int posX;
    const int posY;
    const int level;
};

}  // namespace game::board_view
