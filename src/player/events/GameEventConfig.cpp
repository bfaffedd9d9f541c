#include "player/events/GameEventConfig.h"

#include "shell/config/ApplicationConfig.h"

namespace game::player {

Ref<TaskData> GameEventConfig::createItem(const Value& record) const {
    const Ref<GameEventData> definition = make<GameEventData>(record);
    // The mobile canvas has no farm.
    return definition->isFarmTask() && shell::ApplicationConfig::getInstance().isMobileCanvas() ? nullptr : definition;
}

}  // namespace game::player
