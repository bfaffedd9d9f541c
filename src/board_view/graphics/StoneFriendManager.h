#pragma once

#include <functional>
#include <span>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "platform/base/Object.h"

namespace game::display {
class SceneryTexture;
}

namespace game::match3 {
class GameStone;
}

namespace game::board_view {

/// Hands out the faces that some stones show: each friend once in a level, and after them faces of the game's own.
class StoneFriendManager {
public:
    using Face = Ref<display::SceneryTexture>;

    /// Loads those of "friendDefault_1" to "friendDefault_8" that exist.
    void initializeDefaultFriends(const std::function<Face(std::string_view)>& getTexture);
    /// Takes the first ten avatars, unless it has friends already. They are handed out from the next level on.
    void initializeGameFriends(std::span<const Face> avatars);
    bool hasGameFriends() const { return !_friends.empty(); }
    void resetGameFriends() { _friends.clear(); }

    /// Called when a level begins.
    void reset();
    /// Null where there are no faces at all.
    Face generateFriend();
    /// The face that the stone was given when it was first asked for in this level.
    Face faceOf(const match3::GameStone& stone);
    Face getDefault();
    bool isDefault(const Face& face) const;

private:
    std::vector<Face> _friends;
    std::vector<Face> _default;
    std::vector<Face> _activeFriends;  // not handed out yet
    std::vector<Face> _activeDefault;
    std::unordered_map<const match3::GameStone*, Face> _given;
};

}  // namespace game::board_view
