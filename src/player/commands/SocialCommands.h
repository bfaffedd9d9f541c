// The commands of the mailbox, of gifts, of invitations and of the top lists.
#pragma once

#include <vector>

#include "net/Method.h"

namespace game::player {

class MethodMailCheck : public net::Method {
public:
    // The caller chooses whether the check is delayed; the other options are fixed.
    explicit MethodMailCheck(bool delayed)
        : Method("mail.check", {},
                 {.maxTries = 5, .delayed = delayed, .customResponse = true, .updateLocalData = false}) {}

private:
    // Offline the mailbox looks empty: the reply is a list without entries, so a caller can go
    // through it as usual.
    Value emulateServerResponse() override { return answerWhenOffline(Value::list()); }
};

struct MethodMailRemove : net::Method {
    explicit MethodMailRemove(int mailId) : Method("mail.remove", {{"mailId", mailId}}) {}
};

struct MethodMailTake : net::Method {
    // Names the mail and its sender by two separate ids, so take care not to swap them: both are
    // plain strings and the compiler won't notice.
    MethodMailTake(int mailId, std::string_view friendId, std::string_view friendDbId)
        : Method("mail.take", {{"mailId", mailId}, {"friendId", friendId}, {"friendDbId", friendDbId}}) {}
};

struct MethodMailSendGift : net::Method {
    // The server time is read when the command is created, not when it is sent.
    MethodMailSendGift(std::string_view network, std::string_view friendId, std::string_view gift, int count)
        : Method(
              "mail.sendGift",
              {{"network", network}, {"friend", friendId}, {"gift", gift}, {"count", count}, {"time", serverTime()}}) {
        // Signing has to wait for the constructor's body, when the base already holds the
        // parameters. The names must match the keys given above, so rename a key in both places.
        signParams({"gift", "count", "time", "network", "friend"});
    }
};

struct MethodMailSendRequest : net::Method {
    // Without a location the request still carries "locationId", with the value 0.
    MethodMailSendRequest(std::string_view network, std::string_view friendId, std::string_view gift,
                          int locationId = 0)
        : Method("mail.sendRequest", {{"network", network},
                                      {"friend", friendId},
                                      {"gift", gift},
                                      {"time", serverTime()},
                                      {"locationId", locationId}}) {
        // The order of the names here differs from the order of the parameters above; don't
        // rearrange one to fit the other.
        signParams({"gift", "time", "network", "friend"});
    }
};

struct MethodMailSendResponse : net::Method {
    MethodMailSendResponse(std::string_view network, int mailId, std::string_view friendDbId)
        : Method("mail.sendResponse", {{"network", network}, {"mailId", mailId}, {"friendDbId", friendDbId}}) {}
};

struct MethodBonusFriendInvite : net::Method {
    MethodBonusFriendInvite(std::string_view booster, std::string_view network, std::string_view friendId, int count)
        : Method("friends.createInvite", {{"booster", booster},
                                          {"count", count},
                                          {"network", network},
                                          {"friend", friendId},
                                          {"time", serverTime()}}) {
        // As with the gift, the time is among the signed values, so it must be set before this
        // call.
        signParams({"booster", "time", "network", "friend"});
    }
};

/// Without friends it is not sent.
class MethodFriendsTop : public net::Method {
public:
    // Takes the ids as a list, but sends them as one comma-separated string, so an id must not
    // contain a comma.
    MethodFriendsTop(std::string_view network, const std::vector<std::string>& friends);

private:
    Value emulateServerResponse() override;
};

class MethodLeaderboardTop : public net::Method {
public:
    MethodLeaderboardTop() : Method("leaderboard.top", {}, {.maxTries = 5, .customResponse = true}) {}

private:
    // Offline the answer is null, not an empty list as for the mailbox, so a caller must check for
    // it before reading entries.
    Value emulateServerResponse() override { return answerWhenOffline(nullptr); }
};

}  // namespace game::player
