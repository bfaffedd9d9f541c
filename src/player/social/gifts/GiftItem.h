#pragma once

#include <algorithm>
#include <string>

#include "platform/base/Numbers.h"
#include "player/social/SocialApi.h"
#include "player/social/gifts/GiftHelper.h"

namespace game::player {

/// A command of the developers' console, with which players send a gift to themselves.
class GiftItem : public Object {
public:
    explicit GiftItem(std::string name) : _boostName(std::move(name)) {}

    /// The argument is the count; anything but a number above 1 sends one gift.
    void callbackConsole(std::string_view value) const {
        GiftHelper::getInstance().sendGiftToFriend(SocialApi::getInstance().currentUserId(), _boostName,
                                                   std::max(parseInt(value), 1));
    }

private:
    std::string _boostName;
};

}  // namespace game::player
