/*
 * Places the photos of the player and of friends on the avatars layer, at points that the camera
 * supplies. The player's photo is found by the id it was added under, and its level is kept for a
 * later repositioning. Friends arrive by event: updateAvatars() asks for the top, and
 * updateFriendsTop() filters the answer into _friends, from which placeFriends() can place them
 * again after a resize.
 */
#include "screens/map/MapAvatars.h"

#include "match3/levels/LocationManager.h"
#include "player/M3Repository.h"
#include "player/social/tops/GameTopHelper.h"
#include "player/user/M3User.h"

namespace game::screens {

widgets::AvatarHolder* MapAvatars::playerAvatar() const {
    return _layer->getAvatar(_playerId);
}

void MapAvatars::updateAvatar() {
    const player::M3User& user = player::M3User::instance();
    const player::M3Repository& repository = player::M3Repository::getInstance();
    const Ref<player::UserLevel>& ended = repository.levelResult.endedLevel();
    const int last = user.findLastLevelOnLocation(_location->location);
    // After winning level 14 with 15 now the last, the photo starts at 14. In other cases it
    // stands at the last level.
    const int shown = ended && ended->level + 1 == last ? ended->level : last;
    const bool isEndOfGame = shown == match3::LocationManager::getInstance().getLastExistingLocation()->levelEnd();

    // No photo when the last level has no point on this map, or when the location is finished. The
    // game's final level is the exception to the second rule.
    if (!_camera.getHolderPoint(last, true) ||
        (!isEndOfGame && user.isCompleteEndLevelOnLocation(_location->location))) {
        _currentAvatarLevel = 0;
        _layer->removeAvatar(_playerId);
        return;
    }
    // Keeps the level the photo is heading for, not the one it starts from, so
    // updateAvatarsPositions() puts it at the target.
    _currentAvatarLevel = last;
    if (!playerAvatar()) {
        _playerId = repository.socialUser.userId;
        _layer->addAvatar(_playerId, repository.socialUser.photo);
    }
    const Ref<player::UserLevel> record = user.findLevel(shown);
    // Starting from the won level needs a first completion and a point on the map; a replay leaves
    // the photo at the last level.
    updateAvatarPosition(record && record->completedFirstTime() && _camera.getHolderPoint(shown, true) ? shown : last);
}

void MapAvatars::updateAvatarPosition(int level) {
    const std::optional<Point> place = _camera.getHolderPoint(level, true);
    if (widgets::AvatarHolder* const avatar = playerAvatar(); avatar && place) {
        avatar->setX(place->x);
        avatar->setY(place->y);
    }
}

void MapAvatars::updateAvatars() {
    player::GameTopHelper& top = player::GameTopHelper::getInstance();
    // Listens before asking, so that an answer that arrives within friendsTop() isn't missed.
    _waitingForTop = top.listen(events::Event::COMPLETE, {this, &MapAvatars::updateFriendsTop});
    top.friendsTop();
}

void MapAvatars::updateFriendsTop(events::Event& /*event*/) {
    _waitingForTop.release();
    _layer->clearFriends();
    _friends.clear();
    for (const Ref<shell::SocialUser>& user : player::GameTopHelper::getInstance().friendsTopCache()) {
        if (_location->hasLevel(user->level)) {
            // emplace() keeps the entry already there: of two friends at level 7, the one earlier
            // in the top stays.
            _friends.emplace(user->level, user);
        }
    }
    placeFriends();
}

void MapAvatars::placeFriends() {
    for (const auto& [level, user] : _friends) {
        if (const std::optional<Point> place = _camera.getHolderPoint(level, true)) {
            _layer->addFriendAvatar(user->userId, user->photo).moveTo(place->x, place->y, 0);
        }
    }
}

void MapAvatars::updateAvatarsPositions() {
    updateAvatarPosition(_currentAvatarLevel);
    placeFriends();
}

}  // namespace game::screens
