#pragma once

#include <map>
#include <string>
#include <vector>

#include "player/social/SocialRequest.h"
#include "screens/map/location/LocationContainer.h"
#include "widgets/social/AvatarHolder.h"

namespace game::screens {

/// The layer of the map that holds the framed photos of the player and of friends. A tap on a friend sends a life.
class AvatarsLayer : public display::Sprite {
public:
    using Holder = widgets::AvatarHolder;

    /// Chooses the frame of the player's own photo.
    void setAvatarType(bool isBonus);
    /// A drag of this container that ends on a friend is no tap.
    void setLocationsSceneryContainer(const Ref<LocationContainer>& container) { _container = container; }

    /// Null for an id that isn't shown.
    Holder* getAvatar(const std::string& id) const;
    /// Shows the player's own photo. For an id that is shown already only the photo changes.
    Holder& addAvatar(const std::string& id, const std::string& url);
    /// The same for a friend, whose frame has the button that sends a life.
    Holder& addFriendAvatar(const std::string& id, const std::string& url, bool lifeAvailable = true);
    void removeAvatar(const std::string& id);
    void clearFriends();

private:
    Holder& createHolder(const std::string& id, Holder::Type type);
    void lifeClickHandler(display::TouchEvent& event);
    void sendLife(const std::string& friendId);
    void friendRequestCallback(const std::string& friendId, const player::SocialRequest& request);

    std::map<std::string, Ref<Holder>> _avatars;
    std::vector<std::string> _listIdFriends;
    Holder::Type _defaultAvatarType = Holder::Type::Horizontal;
    Weak<LocationContainer> _container;
    std::string _lastTapTarget;  // the friend on whom the last touch began
    double _lastTapTimestamp = -1;
};

}  // namespace game::screens
