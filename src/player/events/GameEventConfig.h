#pragma once

#include "player/events/GameEventData.h"
#include "player/tasks/TasksConfig.h"

namespace game::player {

/// The live events of the game configuration. Every definition in it is a GameEventData.
class GameEventConfig : public TasksConfig {
public:
    /// Null where there is none.
    Ref<GameEventData> getEventByName(std::string_view name) const {
        return std::static_pointer_cast<GameEventData>(getByName(name));
    }

protected:
    Ref<TaskData> createItem(const Value& record) const override;
};

}  // namespace game::player
