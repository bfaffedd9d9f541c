#pragma once

#include <string>
#include <vector>

#include "platform/base/Object.h"
#include "shell/ExchangeRate.h"

namespace game::shell {

/// The player or a friend, as a social network knows them. Apart from the id, nothing of it may be logged.
struct SocialUser {
    /// The id of a player who is not logged in.
    static constexpr const char* PLACEHOLDER_ID = "adminId";

    /// The player's record while nobody is logged in. Its first name is the id of a text.
    static SocialUser placeholder() { return {.userId = PLACEHOLDER_ID, .firstName = "social_player_name"}; }

    /// The first name; its translation if it is the id of a text.
    std::string getName() const;
    std::string getFullName() const { return getName() + " " + lastName; }
    bool isActualUser() const { return userId != PLACEHOLDER_ID; }
    /// Copies only the id, the names and the photo.
    SocialUser clone() const { return {userId, firstName, lastName, photo}; }

    std::string userId;
    std::string firstName;
    std::string lastName = {};
    /// The address of the picture; empty if there is none.
    std::string photo = {};
    /// Whether this friend plays the game.
    bool inGame = false;
    /// The highest level reached; 0 until the friends' top has been loaded.
    int level = 0;
    /// 0 for male, otherwise 1.
    int gender = 0;
    /// The year of birth.
    int year = 0;
    bool canPayWithMobile = false;
    ExchangeRate exchangeRate = {};
    /// Whether the network offers this player its promotion for new payers.
    bool isEligiblePromo = false;
};

/// Friends are shared records: whoever holds one sees later changes of `level` and `inGame`.
using SocialUsers = std::vector<Ref<SocialUser>>;

}  // namespace game::shell
