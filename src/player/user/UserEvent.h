#pragma once

#include "platform/events/Event.h"

namespace game::player {

/// A change of the player's record, raised on the repository.
class UserEvent : public events::Event {
public:
    /// The whole record was replaced.
    static constexpr const char* USER_SETTED = "userSetted";
    static constexpr const char* USER_UPDATED = "userUpdated";
    static constexpr const char* PROFILE_TYPE_CHANGED = "profileTypeChanged";
    static constexpr const char* SHOP_PROFILE_TYPE_CHANGED = "shopProfileTypeChanged";
    /// Once a second while a life is being restored or unlimited lives run; see timeToRestoreSec().
    static constexpr const char* USER_LIFE_TIME_CHANGED = "userLifeTimeChanged";
    static constexpr const char* UNLIMITED_LIVES_EXPIRED = "unlimitedLivesExpired";
    /// The shop's catalogue was replaced.
    static constexpr const char* COINS_DATA_CHANGED = "coinsDataChanged";
    static constexpr const char* EVENT_UPDATED = "eventUpdated";
    static constexpr const char* TASK_CREATED = "taskCreated";
    static constexpr const char* TASK_UPDATED = "taskUpdated";
    static constexpr const char* TASK_COMPLETED = "taskCompleted";

    /// The parameters are a list, or null.
    explicit UserEvent(std::string type, const Value& params = {}) : Event(std::move(type), false, false, params) {}

    const Value& params() const { return data(); }
    /// Whole seconds until the next life, or until unlimited lives end.
    int timeToRestoreSec() const { return params()[0].asInt(); }
};

}  // namespace game::player
