/*
 * Turns the differing answers of the social networks into one outcome for a request. Each callback
 * method works out whether its network's answer means success and which ids were reached, and
 * hands both to resultDispatch(). That records the result, looks up the known friends, notifies
 * the dispatcher and finally runs the caller's callback.
 */
#include "player/social/SocialRequest.h"

#include <fmt/format.h>

#include "platform/util/Cc.h"
#include "platform/util/JsonExtension.h"
#include "player/M3Repository.h"
#include "player/UIEvent.h"
#include "player/social/SocialEvent.h"
#include "player/social/UserRepository.h"
#include "player/social/replyTexts.h"

namespace game::player {

SocialRequest::SocialRequest(std::string recipients, std::string text, std::string ref, std::string key, Callback done)
    : to(std::move(recipients)),
      message(std::move(text)),
      reference(std::move(ref)),
      requestKey(std::move(key)),
      callback(std::move(done)) {}

void SocialRequest::announceResult() const {
    M3Repository::getInstance().eventDispatcher().dispatchEvent(
        UIEvent(UIEvent::FRIENDS_MESSAGE_ANSWERED, succeeded()));
}

void SocialRequest::showRequestBoxFbMobileCallback(std::string_view reply) {
    Cc::log(fmt::format("FbMobileApi :: showRequestBoxCallback :: result = {}", reply));
    Value answer = JsonExtension::jsonToDictionary(reply);
    // Either sign of success is enough: the completion flag, or an answer with both "to" and
    // "request".
    const bool isComplete = answer["did_complete"].asBool();
    // An answer without "to" falls back on the request's own recipients. They may be a list or one
    // joined text: "5,8" becomes "5" and "8".
    const Value recipients = answer.has("to") ? answer.edit("to") : Value(to);
    resultDispatch(isComplete || (answer.has("to") && answer.has("request")),
                   recipients.isList() ? scalarTexts(recipients) : splitAt(scalarText(recipients), ","));
}

void SocialRequest::showRequestBoxOkCallback(std::string_view ids) {
    Cc::log(fmt::format("OKApi :: showRequestBoxCallback apiresult:{}, data:{}", !ids.empty(), ids));
    resultDispatch(!ids.empty(), splitAt(ids, ","));
}

void SocialRequest::showRequestBoxFbApiCallback(const Value& data) {
    Cc::log("FbApi :: showRequestBoxCallback data:" + data.toText());
    resultDispatch(!data["request"].isNull() && !data["to"].isNull(), scalarTexts(data["to"]));
}

void SocialRequest::showRequestBoxYahooCallback(std::string_view reply) {
    Cc::log(fmt::format("YahooMobageApi :: showRequestBoxCallback data:{}", reply));
    const Value ids = JsonExtension::jsonToArray(reply);
    resultDispatch(ids.size() > 0, scalarTexts(ids));
}

void SocialRequest::showRequestBoxVkCallback(std::string_view reply) {
    Cc::log(fmt::format("VkApi :: showRequestBoxCallback data:{}", reply));
    // This answer is not searched for recipients, so `to` is passed on as a single id.
    resultDispatch(!reply.empty(), {to});
}

void SocialRequest::showRequestBoxFBInstantCallback(bool success, const std::string& sentId) {
    Cc::log(fmt::format("FBInstant :: showRequestBoxCallback apiresult:{}", success));
    resultDispatch(success, {sentId});
}

// Unknown ids are left out without changing the outcome: if "5" and "8" were reached and only "8"
// is registered, the request succeeds with one user. On failure the recipients are ignored.
void SocialRequest::resultDispatch(bool success, const std::vector<std::string>& recipients) {
    if (success) {
        result = SocialResult::SUCCESS;
        sendedUsers = UserRepository::getInstance().selectSocialUsers(recipients);
    }
    // The lock keeps the dispatcher alive while its listeners run.
    if (const Ref<events::EventDispatcher> listeners = dispatcher.lock()) {
        listeners->dispatchEvent(
            SocialEvent(success ? SocialEvent::REQUEST_SUCCESS : SocialEvent::REQUEST_FAIL, sendedUsers));
    } else {
        Cc::log("SocialRequest dispather == null");  // as with every request on Facebook
    }
    // Taking the callback out first means that it runs once at most, and that the request no
    // longer holds what it captured.
    std::exchange(callback, {})(refTo(this));
}

}  // namespace game::player
