/*
 * Turns one entry of the server's mail list into a MailData and picks the translated line that
 * describes it. parse overwrites every field that comes from the server, so it can run again on
 * the same object.
 */
#include "player/social/mail/MailData.h"

#include <algorithm>

#include "player/rewards/Reward.h"
#include "player/social/replyTexts.h"
#include "services/text/T.h"

namespace game::player {

namespace {

/// Removes the first "-rem" that has digits behind it: the server marks the ids of removed accounts so.
std::string withoutRemovalMark(std::string id) {
    constexpr std::string_view MARK = "-rem";
    // A mark without digits is passed over and the search goes on: "a-rem-rem7" becomes "a-rem".
    // Text behind the digits stays, so "12-rem345x" becomes "12x".
    for (size_t at = id.find(MARK); at != std::string::npos; at = id.find(MARK, at + 1)) {
        // The search gives npos when the digits run to the end of the id, hence the limit to its
        // size.
        const size_t end = std::min(id.find_first_not_of("0123456789", at + MARK.size()), id.size());
        if (end > at + MARK.size()) {
            return id.erase(at, end - at);
        }
    }
    return id;
}

}  // namespace

void MailData::parse(const Value& data) {
    mailId = data["mailId"].toInt();
    mailType = data["mailType"].asString();
    giftType = data["giftType"].asString();
    count = data["count"].toInt();
    friendId = withoutRemovalMark(scalarText(data["friendId"]));
    friendDbId = scalarText(data["friendDbId"]);
    expired = data["expired"].asDouble();
    messageKey = data["messageKey"].asString();
}

std::string MailData::description() const {
    const auto text = [](const std::string& id) { return services::T::domainText("mail", id); };
    if (mailType == REQUEST) {
        return text("Request_" + giftType);
    }
    if (mailType != GIFT) {
        return {};
    }
    // Tested before the gift type, so the reward for an invitation gets its own line whatever it
    // contains.
    if (messageKey == "invite_reward") {
        return text("Gift_For_Invite");
    }
    return text(giftType == RewardNames::LIFE ? "Gift_Life" : "Gift_Boost");
}

}  // namespace game::player
