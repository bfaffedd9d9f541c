/*
 * Builds the request for the friends' top list and answers it locally when offline or without
 * friends.
 */
#include "player/commands/SocialCommands.h"

#include <fmt/format.h>

namespace game::player {

MethodFriendsTop::MethodFriendsTop(std::string_view network, const std::vector<std::string>& friends)
    : Method("friends.top", {{"network", network}, {"friends", fmt::to_string(fmt::join(friends, ","))}},
             {.maxTries = 5, .customResponse = true}) {}

Value MethodFriendsTop::emulateServerResponse() {
    // Ids "12" and "7" are joined as "12,7"; an empty list gives "", which stops the request here.
    if (isOnline() && _params["friends"] != "") {
        return {};
    }
    skipRequest();
    return makeResponse(Value::map({{"friends", Value::list()}}));
}

}  // namespace game::player
