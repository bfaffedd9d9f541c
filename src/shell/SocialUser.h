#pragma once

#include <string>

#include "shell/ExchangeRate.h"

namespace game::shell {

/// Who plays, as a social network knows them.
struct SocialUser {
    std::string userId;
    std::string firstName;
    std::string lastName = {};
    std::string photo = {};
    ExchangeRate exchangeRate = {};
    /// Whether the network offers this player its promotion for new payers.
    bool isEligiblePromo = false;
};

}  // namespace game::shell
