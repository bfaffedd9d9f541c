/*
 * Keeps the friends of the current network in memory and finds them by id or by condition. The
 * lookups go through findUser(), which puts the player's own record in place of a listed entry
 * with the same id. Results share the records instead of copying them, so a change made through
 * one is seen by its other holders.
 */
#include "player/social/UserRepository.h"

#include <fmt/format.h>

#include "platform/context/AppContext.h"
#include "platform/util/Cc.h"
#include "shell/Repository.h"

namespace game::player {

using shell::SocialUser;
using shell::SocialUsers;

UserRepository& UserRepository::getInstance() {
    return context::AppContext::get<UserRepository>();
}

void UserRepository::registerUser(SocialUser user, bool overwrite) {
    // The lookup creates an empty entry for a new id, which is why an empty one is filled even
    // without `overwrite`. Overwriting makes a new record; references handed out earlier keep the
    // old one.
    if (Ref<SocialUser>& entry = _users[user.userId]; overwrite || !entry) {
        entry = std::make_shared<SocialUser>(std::move(user));
    }
}

Ref<SocialUser> UserRepository::findUser(std::string_view id) const {
    const Ref<SocialUser>* const found = _users.find(id);
    if (!found) {
        return nullptr;
    }
    // A Ref without ownership: the repository outlives everything that holds a friend.
    SocialUser& player = shell::Repository::getInstance()->socialUser;
    return id == player.userId ? Ref<SocialUser>(Ref<void>(), &player) : *found;
}

SocialUsers UserRepository::selectSocialUsers(const std::vector<std::string>& ids) const {
    SocialUsers selected;
    // A repeated id selects its user again: "5", "9", "5" with "9" unknown gives two references to
    // "5".
    for (const std::string& id : ids) {
        if (Ref<SocialUser> user = findUser(id)) {
            selected.push_back(std::move(user));
        }
    }
    return selected;
}

SocialUsers UserRepository::selectUsers(const Condition& condition, int count) const {
    SocialUsers selected;
    for (const auto& entry : _users) {
        if (Ref<SocialUser> user = findUser(entry.first); !condition || condition(*user)) {
            selected.push_back(std::move(user));
        }
        // Checked after adding, so a count of 2 stops at the second match.
        if (count > 0 && std::ssize(selected) >= count) {
            break;
        }
    }
    return selected;
}

void UserRepository::setNotInGame(const std::vector<std::string>& ids) {
    for (const Ref<SocialUser>& user : selectSocialUsers(ids)) {
        Cc::log(fmt::format("UserRepository :: setNotInGame :: /{}/ {} -> false", user->userId, user->inGame));
        user->inGame = false;
    }
}

std::vector<std::string> UserRepository::idsOf(const SocialUsers& users) {
    std::vector<std::string> ids;
    for (const Ref<SocialUser>& user : users) {
        ids.push_back(user->userId);
    }
    return ids;
}

}  // namespace game::player
