#pragma once

#include <string>

namespace game::shell {

/// Who plays, as a social network knows them.
struct SocialUser {
    std::string userId;
    std::string firstName;
    std::string lastName = {};
    std::string photo = {};
};

}  // namespace game::shell
