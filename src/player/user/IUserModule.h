#pragma once

#include <optional>
#include <string_view>

#include "platform/base/Value.h"

namespace game::player {

/// One game's share of the player's record. The User hands every module the same maps.
class IUserModule {
public:
    virtual ~IUserModule() = default;

    /// Reads the whole record. The module was cleared just before.
    virtual void parse(const Value& data) = 0;
    /// Applies the part of the record that a reply carries.
    virtual void updateData(const Value& response) = 0;
    virtual void clear() = 0;

    /// The remote configuration predicts that the player is about to leave the game.
    virtual void activateWillChurnBonus() {}
    /// A value that quests and rewards refer to by name; nothing for a name that the module doesn't know.
    virtual std::optional<int> getUserValue(std::string_view name) const = 0;
};

}  // namespace game::player
