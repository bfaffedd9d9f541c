#pragma once

#include <string>

#include "platform/base/Object.h"
#include "platform/base/Value.h"

namespace game::player {

/// One mail: a gift to take, or a friend's request to answer.
class MailData : public Object {
public:
    static constexpr const char* GIFT = "Gift";
    static constexpr const char* REQUEST = "Request";

    /// Reads one entry of the reply to "mail.check". `isRed` stays as it is.
    void parse(const Value& data);
    /// The translated line that says what the mail is; empty for an unknown type.
    std::string description() const;

    int mailId = 0;
    std::string mailType;
    /// "Life", "coins", "unlimitedLives", "locationKey" or the name of a booster.
    std::string giftType;
    /// The amount; seconds for "unlimitedLives".
    int count = 0;
    /// The sender's id in the social network, and in the game's database. Empty for mail from the game itself.
    std::string friendId;
    std::string friendDbId;
    /// Server time in milliseconds.
    double expired = 0;
    std::string messageKey;
    /// Whether the player has seen the mail.
    bool isRed = false;
};

}  // namespace game::player
