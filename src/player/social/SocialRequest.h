#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Delegate.h"
#include "platform/events/EventDispatcher.h"
#include "shell/SocialUser.h"

namespace game::player {

enum class SocialResult { FAIL, SUCCESS };

/// The references that travel with requests, and tell the network's statistics what a request was for.
struct RefsConstants {
    static constexpr const char* ASK = "ask";     ///< asks for a life
    static constexpr const char* SEND = "send";   ///< gives a life
    static constexpr const char* INVITE = "inv";  ///< invites chosen friends
    static constexpr const char* OPEN_INVITE = "invite";
};

/// A message to friends that the network delivers, from its creation to its outcome. The client of the network passes
/// the network's raw answer to one of the showRequestBox...Callback() methods, which decides and calls back.
class SocialRequest : public Object {
public:
    using Callback = Delegate<void(const Ref<SocialRequest>& request)>;

    SocialRequest() = default;
    SocialRequest(std::string recipients, std::string text, std::string ref, std::string key, Callback done = {});

    /// A failed request, for reporting one that was not sent through the usual callback.
    static Ref<SocialRequest> buildFailRequest() { return make<SocialRequest>(); }

    bool succeeded() const { return result == SocialResult::SUCCESS; }
    /// Tells the player whether the message was sent.
    void announceResult() const;

    void showRequestBoxFbMobileCallback(std::string_view reply);
    /// The ids of the friends reached, joined by ","; empty for a failure.
    void showRequestBoxOkCallback(std::string_view ids);

    // The answers of the web networks.

    void showRequestBoxFbApiCallback(const Value& data);
    void showRequestBoxYahooCallback(std::string_view reply);
    void showRequestBoxVkCallback(std::string_view reply);
    void showRequestBoxFBInstantCallback(bool success, const std::string& sentId);

    /// The recipients' ids, joined by ","; empty for an open invitation.
    std::string to;
    std::string message;
    std::string reference;
    /// The caller's name for this kind of request.
    std::string requestKey;
    Callback callback;
    Value callbackData;
    /// Hears SocialEvent::REQUEST_SUCCESS or REQUEST_FAIL before the callback runs.
    Weak<events::EventDispatcher> dispatcher;
    std::string title;

    SocialResult result = SocialResult::FAIL;
    /// The known friends among those whom the request has reached.
    shell::SocialUsers sendedUsers;

private:
    void resultDispatch(bool success, const std::vector<std::string>& recipients);
};

}  // namespace game::player
