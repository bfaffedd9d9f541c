#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/base/OrderedMap.h"
#include "shell/SocialUser.h"

namespace game::player {

/// The player's friends on the current network, by social id and in the order in which the network has listed them. A
/// login fills it and a logout empties it; it is never saved.
class UserRepository : public Object {
public:
    using Condition = std::function<bool(const shell::SocialUser& user)>;

    static UserRepository& getInstance();

    /// Without `overwrite`, a user who is known already stays as they are.
    void registerUser(shell::SocialUser user, bool overwrite);
    void unregisterAllUsers() { _users.clear(); }

    /// Null for an unknown id. If the network lists the player among the friends, this is the repository's own record.
    Ref<shell::SocialUser> findUser(std::string_view id) const;
    /// In the order of the ids; unknown ids are left out.
    shell::SocialUsers selectSocialUsers(const std::vector<std::string>& ids) const;
    /// An empty condition selects everybody, and a count of 0 or less is no limit.
    shell::SocialUsers selectUsers(const Condition& condition, int count = 0) const;
    std::vector<std::string> selectUserIds(const Condition& condition) const { return idsOf(selectUsers(condition)); }
    void setNotInGame(const std::vector<std::string>& ids);

    static std::vector<std::string> idsOf(const shell::SocialUsers& users);

private:
    OrderedMap<std::string, Ref<shell::SocialUser>> _users;
};

}  // namespace game::player
