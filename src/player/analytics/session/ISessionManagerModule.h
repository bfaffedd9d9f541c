#pragma once

#include <span>

#include "platform/base/Value.h"

namespace game::player {

/// A key of the session-end record that is saved at a pause, and how its value is stored.
struct SessionEndField {
    enum class Type { Text, Int, Float, Bool, List, Map };

    std::string_view key;
    Type type;
};

/// What one half of the game, the match-3 or the farm, adds to the reports of a session.
class ISessionManagerModule {
public:
    virtual ~ISessionManagerModule() = default;

    /// Adds to the parameters of "Start Session".
    virtual void fillStartParamsDictionary(Value& startParams) const = 0;
    virtual std::span<const SessionEndField> getSessionEndFields() const = 0;
    /// The session-end record has been cleared.
    virtual void initSessionEndParams() {}
};

}  // namespace game::player
