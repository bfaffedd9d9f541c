#pragma once

#include <map>

#include "platform/base/Hold.h"
#include "platform/events/Event.h"
#include "screens/map/MapCamera.h"
#include "screens/map/location/AvatarsLayer.h"
#include "shell/SocialUser.h"

namespace game::screens {

/// Decides at which levels of a location the photos of the player and of friends stand. Of several friends at one
/// level, only the first in the friends' top is shown.
class MapAvatars : public Object {
public:
    MapAvatars(Ref<AvatarsLayer> layer, MapCamera& camera, Ref<const match3::LocationData> location)
        : _layer(std::move(layer)), _camera(camera), _location(std::move(location)) {}

    void dispose() override { _waitingForTop.release(); }

    /// Places the player's photo: on the level that was just won, from where it will walk, or else on the current
    /// level. A location that the player has finished has none, unless it is the game's last.
    void updateAvatar();
    /// Null while the player's photo isn't shown.
    widgets::AvatarHolder* playerAvatar() const;

    /// Asks for the friends' top, and shows the friends when it has arrived.
    void updateAvatars();
    /// Places all photos again after a resize.
    void updateAvatarsPositions();

private:
    void updateAvatarPosition(int level);
    void updateFriendsTop(events::Event& event);
    void placeFriends();

    Ref<AvatarsLayer> _layer;
    MapCamera& _camera;
    Ref<const match3::LocationData> _location;
    int _currentAvatarLevel = 0;                     // 0 while the player's photo isn't shown
    std::string _playerId;                           // under which it is shown
    std::map<int, Ref<shell::SocialUser>> _friends;  // by level
    Hold _waitingForTop;
};

}  // namespace game::screens
