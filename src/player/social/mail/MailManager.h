#pragma once

#include <set>
#include <string>
#include <vector>

#include "platform/events/EventDispatcher.h"
#include "player/social/SocialRequest.h"
#include "player/social/mail/MailData.h"

namespace game::player {

/// The player's mailbox. The mail lives on the server, which also applies what a gift gives. This class keeps a copy of
/// the list, never edits it, and loads it again after every change. Offline the mailbox is empty.
class MailManager : public events::EventDispatcher {
public:
    /// A check was answered, unless with an error.
    static constexpr const char* MAIL_LOAD_COMPLETE = "mailLoadComplete";
    /// All mail was marked as seen.
    static constexpr const char* MAIL_UPDATE_STATUS = "mailUpdateStatus";
    /// A take was answered, also with an error.
    static constexpr const char* MAIL_TAKE_COMPLETE = "mailTakeComplete";
    /// The social request that answers a friend's request was not sent.
    static constexpr const char* SEND_RESPONSE_FAIL = "sendResponseFail";

    static MailManager& getInstance();

    /// In the server's order. A mail stays the same object for as long as the server lists it.
    const std::vector<Ref<MailData>>& list() const { return _list; }
    bool hasNewMail() const;
    /// Whether the map should open the mailbox by itself, if it hasn't been `showed` yet.
    bool needOpenDialog() const;
    void markAllAsRed();
    /// Number of life gifts whose take is not answered yet. They count against the maximum of lives.
    int livesTakeProcessNum() const { return _livesTakeProcessNum; }
    /// Whether the take of this mail is not answered yet. A list that arrives meanwhile may still contain the mail.
    bool isBeingTaken(int mailId) const { return _beingTaken.contains(mailId); }

    /// A delayed check leaves with the next request to the server.
    void checkMail(bool delayed = false, bool isDisableVersionCheck = false);
    void takeMail(const MailData& mail);
    /// Answers a request: first through the social network, and on the server only if that succeeds.
    void sendResponse(const Ref<MailData>& mail, const std::string& message, const std::string& reference);
    void mailRemove(int mailId);
    /// Puts a request for the gift into the mailboxes of the friends, whose ids are joined by ",".
    void sendRequest(const std::string& friends, const std::string& gift, int locationId = 0);

    /// Whether the mailbox was opened in this run; set by the dialogs.
    bool showed = false;

private:
    void checkMailCallback(const Value& reply);
    void friendRequestCallback(const Ref<SocialRequest>& request);
    void reloadAfterChange(const Value& reply);

    std::vector<Ref<MailData>> _list;
    int _livesTakeProcessNum = 0;
    std::set<int> _beingTaken;
};

}  // namespace game::player
