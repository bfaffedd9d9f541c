/*
 * Reads a mailbox from a location's JSON text. Text with a top-level "needStars" is the mailbox
 * itself; otherwise the entry for the player's A/B group is used, or "0" if that group has no
 * entry.
 */
#include "player/locations/MailBoxInfo.h"

#include <fmt/format.h>

#include "platform/util/Cc.h"
#include "platform/util/JsonExtension.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

namespace {

const Value& mailBoxOfPlayersGroup(const Value& byGroup) {
    const std::string group = std::to_string(shell::ApplicationConfig::getInstance().testAB());
    if (!byGroup.has(group) && !byGroup.has("0")) {
        Cc::warn(fmt::format("MailBoxInfo current ab-group {} and '0' is not specified for this location!", group));
    }
    return byGroup[byGroup.has(group) ? group : "0"];
}

}  // namespace

MailBoxInfo::MailBoxInfo(std::string_view jsonString) {
    const Value parsed = JsonExtension::jsonToDictionary(jsonString);
    // Returning here leaves the defaults: no rewards, 0 stars and an empty translationId.
    if (parsed.isNull()) {
        return;
    }
    const Value& mailBox = parsed.has("needStars") ? parsed : mailBoxOfPlayersGroup(parsed);
    rewards = parseRewards(mailBox["rewards"]);
    needStars = mailBox["needStars"].asInt();
    translationId = mailBox["translationId"].asString();
}

}  // namespace game::player
