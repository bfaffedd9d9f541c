#pragma once

#include <algorithm>
#include <optional>
#include <span>
#include <string>

#include "platform/base/Value.h"
#include "player/rewards/Reward.h"

namespace game::player {

/// The steps of the social quest that the player has done (joining the group, rating the game and so on).
class UserSocialQuest {
public:
    /// Keeps a map as the whole record; anything else changes nothing.
    void parse(const Value& data) {
        if (data.isMap()) {
            _data = data;
        }
    }
    const Value& data() const { return _data; }

    bool groupMember() const { return _data["groupMember"].asBool(); }
    bool bookmarks() const { return _data["bookmarks"].asBool(); }
    bool rate() const { return _data["rate"].asBool(); }
    bool friends() const { return _data["friends"].asBool(); }
    bool share() const { return _data["share"].asBool(); }
    bool like() const { return _data["iLike"].asBool(); }
    bool status() const { return _data["status"].asBool(); }
    bool progress() const { return _data["progress"].asBool(); }
    bool tookPrize() const { return _data["took"].asBool(); }

    /// Whether the record has a value for each of these steps. False is a value too.
    bool checkComplete(std::span<const std::string> questList) const {
        return std::ranges::none_of(questList, [this](const std::string& name) { return _data[name].isNull(); });
    }

    /// Takes the first of a reply's "rewards"; a reply without any leaves none.
    void parseReward(const Value& response) {
        const Value& first = response["rewards"][0];
        _reward = first.isMap() ? std::optional(Reward::fromRecord(first)) : std::nullopt;
    }
    const std::optional<Reward>& reward() const { return _reward; }

private:
    Value _data = Value::map();
    std::optional<Reward> _reward;
};

}  // namespace game::player
