/*
 * Sends requests and gifts to friends and carries the outcome back to the caller and to the
 * friends list dialog. A request waits in _requests, and a gift in _gifts, until its answer erases
 * the entry and calls the stored callback. A selection made in the dialog goes out as one request
 * for all or as a chain of single ones, depending on the network. Each success then updates the
 * dialog, if it is still there, and passes the request or gift on to the game's server. The
 * handles of waiting entries travel inside callbacks, so an entry must be answered only once.
 */
#include "player/social/gifts/GiftHelper.h"

#include <fmt/format.h>

#include <algorithm>

#include "net/ApiConnector.h"
#include "platform/base/random.h"
#include "platform/context/AppContext.h"
#include "platform/util/Cc.h"
#include "player/analytics/Analytics.h"
#include "player/commands/Methods.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/quests/QuestItem.h"
#include "player/rewards/Reward.h"
#include "player/social/SocialApi.h"
#include "player/social/UserRepository.h"
#include "player/social/mail/MailManager.h"
#include "player/social/progressSocialQuest.h"
#include "player/social/replyTexts.h"
#include "player/user/M3User.h"
#include "services/text/SocialTexts.h"
#include "services/text/T.h"

namespace game::player {

using shell::SocialUser;
using shell::SocialUsers;

namespace {

constexpr const char* GIFT_CHANNEL = "GiftHelper";
constexpr int MOST_RANDOM_CANDIDATES = 100;

Ref<SocialUser> anyOf(const SocialUsers& preferred, const SocialUsers& others) {
    // The second list counts only when the first is empty; the two are never mixed. Three users
    // give the bounds 0 and 2, and the check for an empty list keeps the upper bound from becoming
    // -1.
    const SocialUsers& users = preferred.empty() ? others : preferred;
    return users.empty() ? nullptr : users[randomInt(0, static_cast<int>(users.size()) - 1)];
}

/// The first request that has reached one of the friends; a failed one if none has.
Ref<SocialRequest> requestThatReached(const std::vector<std::string>& friends, const FriendsListParams& params) {
    for (const Ref<SocialRequest>& request : params.sendedRequests) {
        const std::vector<std::string> reached = UserRepository::idsOf(request->sendedUsers);
        // One common friend is enough: for the friends 7 and 9, a successful request that reached
        // 9 and 12 is returned, although 7 got nothing.
        if (request->succeeded() && std::ranges::find_first_of(reached, friends) != reached.end()) {
            return request;
        }
    }
    return SocialRequest::buildFailRequest();
}

/// The step is "Click", "Success" or "Fail". Asking for lives has events of its own for the first two.
void trackViralStep(const FriendsListParams& params, std::string_view step) {
    // A click on asking for lives becomes "Viral:EnergyAskFriend:Shown". Its failure takes the
    // other branch and becomes "Viral:HintFriends:Fail", or "Viral:KeyRequests:Fail" if the
    // location is above 0.
    if (params.requestId == RewardNames::LIFE && step != "Fail") {
        Analytics::trackDesign(fmt::format("Viral:EnergyAskFriend:{}", step == "Click" ? "Shown" : step), 1, "");
    } else {
        Analytics::trackDesign(fmt::format("Viral:{}:{}", params.locationId > 0 ? "KeyRequests" : "HintFriends", step),
                               1, "");
    }
}

}  // namespace

GiftHelper& GiftHelper::getInstance() {
    return context::AppContext::get<GiftHelper>();
}

// Requests.

void GiftHelper::requestToFriend(FriendRequest request) {
    Cc::logch(GIFT_CHANNEL, fmt::format("RequestToFriend friend:{}, requestKey: {}, ref: {}", request.friends,
                                        request.requestKey, request.reference));
    // Stored before any case is chosen, because each of them ends in requestResponseCallback,
    // which needs the handle. Other entries come and go while this one waits, so the container
    // must keep its iterators valid.
    const PendingRequest pending = _requests.insert(_requests.end(), std::move(request));
    SocialApi& social = SocialApi::getInstance();
    // The order matters: being offline ends the request before any box of the network is tried.
    if (ConnectDialog::showIfOffline({})) {
        // A comma means several friends. On a network that takes one at a time, "7,9" opens the
        // general invitation and is reported as failed, while "7" goes on to the cases below.
        requestResponseCallback(pending, SocialRequest::buildFailRequest());
    } else if (!social.isAllowedMultiUserRequests() && pending->friends.find(',') != std::string::npos) {
        social.showInviteBox();  // which doesn't tell whom it has reached
        requestResponseCallback(pending, SocialRequest::buildFailRequest());
    } else if (pending->forceRequestBox || pending->reference == RefsConstants::INVITE) {
        const auto onResult = [this, pending](const Ref<SocialRequest>& result) {
            // Only results of the network's own request box are announced; the failures built here
            // go to the callback alone.
            result->announceResult();
            requestResponseCallback(pending, result);
        };
        social.showRequestBox(make<SocialRequest>(pending->friends, pending->message, pending->reference,
                                                  pending->requestKey,
                                                  SocialRequest::Callback::closure(this, onResult)));
    } else {
        requestThroughFriendList(pending);
    }
}

void GiftHelper::requestThroughFriendList(PendingRequest request) {
    const auto params = make<FriendsListParams>();
    params->reference = RefsConstants::SEND;
    params->giftId = RewardNames::LIFE;
    params->onGiftSent = request->onGiftSent;
    // The friends of the request are handed to the dialog as its selection, and the gift is a life
    // whatever the request's key says.
    params->select = UserRepository::getInstance().selectSocialUsers({request->friends});
    // Held weakly, because the parameters own this callback. The reset makes a second call do nothing.
    params->callback =
        Delegate<void()>::closure(this, [this, request, list = Weak<FriendsListParams>(params)]() mutable {
            if (const Ref<FriendsListParams> closed = std::exchange(list, {}).lock()) {
                // Looks through the results that requestFromList has gathered in the parameters.
                // If none reached a friend who was asked for, the caller gets a failed request. A
                // second pass would use a handle that has already been erased.
                requestResponseCallback(request, requestThatReached(splitAt(request->friends, ","), *closed));
            }
        });
    SocialApi::getInstance().openFriendListDialog(params);
}

void GiftHelper::requestResponseCallback(PendingRequest request, const Ref<SocialRequest>& result) {
    Cc::logch(GIFT_CHANNEL, fmt::format("RequestResponseCallback friend:{}, requestKey: {}, ref: {}, waitRequests: {}",
                                        request->friends, request->requestKey, request->reference, _requests.size()));
    // Copied out because erasing destroys the entry. The entry goes before the call, so a callback
    // that starts or removes requests finds the list already up to date. The callback may be empty
    // after removeRequestCallback.
    const SocialRequest::Callback callback = request->callback;
    result->callbackData = request->callbackData;
    _requests.erase(request);
    callback(result);
}

void GiftHelper::removeRequestCallback(const SocialRequest::Callback& callback) {
    // Only the callback is cleared. The entry has to stay, because the answer still on its way
    // holds a handle to it and will erase it.
    for (FriendRequest& request : _requests) {
        if (request.callback == callback) {
            request.callback = {};
        }
    }
}

void GiftHelper::randomRequest(const std::string& ref, const std::string& message, SocialRequest::Callback callback) {
    const SocialApi& social = SocialApi::getInstance();
    // Friends who already play are preferred; the wider list, asked for with a limit of 100,
    // serves only when there are none.
    const Ref<SocialUser> chosen = anyOf(social.getAppFriendsInfo(), social.getAllFriendsInfo(MOST_RANDOM_CANDIDATES));
    // The connection is checked first, so an offline player gets the connect dialog even if no
    // friend was found.
    if (ConnectDialog::showIfOffline({}) || !chosen) {
        callback(SocialRequest::buildFailRequest());
        return;
    }
    // The box is forced, since otherwise most references would lead to the friends list instead of
    // to the friend chosen here.
    requestToFriend({chosen->userId, message, ref, ref, /*forceRequestBox=*/true, std::move(callback)});
}

Ref<SocialUser> GiftHelper::getRandomNotGameFriend() {
    // Falls back to friends who do play when there are no others, and gives null when both lists
    // are empty.
    return anyOf(SocialApi::getInstance().getNotAppFriendsInfo(), SocialApi::getInstance().getAppFriendsInfo());
}

// Gifts.

void GiftHelper::sendGiftToFriend(const std::string& socialIds, const std::string& giftId, int count,
                                  Delegate<void()> callback) {
    // Reported on sending, not on the server's answer, and once for a call however many ids it
    // holds.
    if (giftId == RewardNames::LIFE) {
        progressSocialQuest(QuestItem::SEND_LIVE);
    }
    Cc::logch(GIFT_CHANNEL, fmt::format("SendGiftToFriend friend:{}, giftId: {}, count: {}", socialIds, giftId, count));
    const PendingGift gift = _gifts.insert(_gifts.end(), {socialIds, giftId, std::move(callback)});
    net::ApiConnector::getInstance().call(
        Methods::makeMailSendGift(SocialApi::getInstance().network(), socialIds, giftId, count),
        net::ReplyCallback::closure(this, [this, gift](const Value& reply) { giftResponseCallback(gift, reply); }));
}

void GiftHelper::giftResponseCallback(PendingGift gift, const Value& reply) {
    // A missing response is logged but doesn't end the method, because the waiting entry must be
    // erased in any case.
    if (reply["response"].isNull()) {
        Cc::error("sendGiftToFriend server error");
    }
    M3User::instance().counters().parse(reply["response"]["counters"]);
    Cc::logch(GIFT_CHANNEL, fmt::format("GiftResponseCallback friend:{}, giftId: {}, waitGifts: {}", gift->socialIds,
                                        gift->giftId, _gifts.size()));
    // Taken out before the entry is destroyed, as in requestResponseCallback.
    const Delegate<void()> callback = gift->callback;
    _gifts.erase(gift);
    // The callback hears only of successes. A reply that has both a response and an "error" key
    // counts as failed, and then nothing is called.
    if (!reply["response"].isNull() && !reply.has("error")) {
        callback();
    }
}

void GiftHelper::removeGiftCallback(const Delegate<void()>& callback) {
    // As with requests, the entry stays for the answer that will erase it.
    for (SendGift& gift : _gifts) {
        if (gift.callback == callback) {
            gift.callback = {};
        }
    }
}

// The friends list.

void GiftHelper::openFriendListDialog(const Ref<FriendsListParams>& params) {
    SocialApi::getInstance().openFriendListDialog(params);
}

void GiftHelper::clickedToSendRequestsFromDialog(SocialUsers listSelected, const Ref<FriendsListParams>& dialogParams,
                                                 const Ref<IFriendsListDialog>& dialog) {
    // Remembered even for an empty selection. A newer dialog replaces the older one, after which
    // dialogOf gives null for the older parameters and late answers leave both dialogs alone.
    _dialogParams = dialogParams;
    _dialogFriendsList = dialog;
    if (listSelected.empty()) {
        return;
    }
    if (SocialApi::getInstance().isAllowedMultiUserRequests()) {
        sendMultiUsers(std::move(listSelected), dialogParams);
    } else {
        sendOneByOne(std::move(listSelected), dialogParams);
    }
}

void GiftHelper::currentDialogDisposed(const IFriendsListDialog* dialog) {
    // Compared first, so that the late disposal of an older dialog doesn't make the helper forget
    // a newer one.
    if (_dialogFriendsList.lock().get() == dialog) {
        _dialogFriendsList.reset();
    }
}

Ref<IFriendsListDialog> GiftHelper::dialogOf(const Ref<FriendsListParams>& params) const {
    // Null means either that the parameters belong to another dialog or that the dialog is gone,
    // so callers must check it each time.
    return params == _dialogParams ? _dialogFriendsList.lock() : nullptr;
}

void GiftHelper::requestFromList(const SocialUsers& users, const Ref<FriendsListParams>& params,
                                 const Delegate<void(const SocialRequest& request)>& onSuccess) {
    const auto onResult = [this, params, onSuccess](const Ref<SocialRequest>& request) {
        // Failed results are kept as well. The result is added before onSuccess runs, so whatever
        // that sets off, such as closing the dialog or asking the next friend, already finds it in
        // the list.
        params->sendedRequests.push_back(request);
        if (request->succeeded()) {
            onSuccess(*request);
        } else {
            failSendRequest(params);
        }
    };
    trackViralStep(*params, "Click");
    // The users must not be empty, because back() is read; both senders make sure of that. One
    // text serves them all, chosen by the last user.
    requestToFriend({joinIds(UserRepository::idsOf(users)), getTextRequest(users.back().get(), *params),
                     "friendListDialog", getRef(*params), /*forceRequestBox=*/true,
                     SocialRequest::Callback::closure(this, onResult)});
}

void GiftHelper::sendMultiUsers(SocialUsers selected, const Ref<FriendsListParams>& params) {
    Cc::log("FriendsListDialog :: sendMultiUsers");
    // A limit of 0 or less means none. With a limit of 50 and 60 selected, the first 50 are asked.
    // The cut has to come before the lambda copies the list, or friends who were never asked would
    // be marked as sent.
    if (const int limit = SocialApi::getInstance().requestFriendsLimit(); limit > 0 && std::ssize(selected) > limit) {
        selected.resize(limit);
    }
    const auto onSuccess = [this, selected, params](const SocialRequest&) { successSendMulti(selected, params); };
    requestFromList(selected, params, Delegate<void(const SocialRequest&)>::closure(this, onSuccess));
}

/// The dialog is looked up for each step, because any of them may dispose it.
void GiftHelper::successSendMulti(const SocialUsers& sent, const Ref<FriendsListParams>& params) {
    const std::vector<std::string> ids = UserRepository::idsOf(sent);
    if (const Ref<IFriendsListDialog> dialog = dialogOf(params)) {
        dialog->addSentUsersIds(ids);
        // Once as many were sent as the dialog lists, nothing is left to choose: 20 of 20 closes
        // it, 19 of 20 doesn't. Forgetting it before the close makes the later lookups give null,
        // while the local reference keeps it alive during the call.
        if (std::ssize(sent) >= dialog->getCacheListLength()) {
            _dialogFriendsList.reset();
            dialog->close();
        }
    }
    trackViralStep(*params, "Success");
    for (const Ref<SocialUser>& user : sent) {
        if (const Ref<IFriendsListDialog> dialog = dialogOf(params)) {
            dialog->spliceUser(user);
        }
    }
    mailSend(joinIds(ids) + ",", *params);  // the server expects a comma behind each id
    if (const Ref<IFriendsListDialog> dialog = dialogOf(params)) {
        dialog->onListSelectedEmpty();
    }
    // Counted once for the whole batch.
    progressSocialQuest(QuestItem::INVITE);
}

void GiftHelper::sendOneByOne(SocialUsers remaining, const Ref<FriendsListParams>& params) {
    // The end of the chain, reached when everybody was asked or when an empty list was passed on
    // because the dialog is gone.
    if (remaining.empty()) {
        if (const Ref<IFriendsListDialog> dialog = dialogOf(params)) {
            dialog->onListSelectedEmpty();
        }
        return;
    }
    const Ref<SocialUser> next = remaining.front();
    // Removed before the lambda copies the list, or the same friend would be asked again without
    // end.
    remaining.erase(remaining.begin());
    const auto onSuccess = [this, remaining, params](const SocialRequest& request) {
        // The friend is taken from the network's answer, not from the selection. A success that
        // names nobody mails nothing, but the chain goes on.
        if (!request.sendedUsers.empty()) {
            saveData(request.sendedUsers.front(), params);
        }
        // Once the dialog is gone, nobody else is asked.
        sendOneByOne(dialogOf(params) ? remaining : SocialUsers(), params);
    };
    // The next friend is asked only from the success callback. If B fails among A, B and C,
    // failSendRequest runs and C is never asked.
    requestFromList({next}, params, Delegate<void(const SocialRequest&)>::closure(this, onSuccess));
}

void GiftHelper::saveData(const Ref<SocialUser>& user, const Ref<FriendsListParams>& params) {
    trackViralStep(*params, "Success");
    if (const Ref<IFriendsListDialog> dialog = dialogOf(params)) {
        dialog->spliceUser(user);
    }
    mailSend(user->userId, *params);
    // Here the quest counts for each friend, and only if the parameters are marked as empty.
    if (params->empty) {
        progressSocialQuest(QuestItem::INVITE);
    }
}

void GiftHelper::failSendRequest(const Ref<FriendsListParams>& params) {
    if (const Ref<IFriendsListDialog> dialog = dialogOf(params)) {
        dialog->onListSelectedEmpty();
    }
    trackViralStep(*params, "Fail");
}

void GiftHelper::mailSend(const std::string& userIds, const FriendsListParams& params) {
    // A request wins over a gift if both are set. With neither, as for a plain invitation, the
    // server is told nothing.
    if (!params.requestId.empty()) {
        MailManager::getInstance().sendRequest(userIds, params.requestId, params.locationId);
    } else if (!params.giftId.empty()) {
        sendGiftToFriend(userIds, params.giftId, 1, params.onGiftSent);
    }
}

std::string GiftHelper::getTextRequest(const SocialUser* user, const FriendsListParams& params) {
    // Asking wins over giving, so parameters with both ids set to a life ask for one.
    const bool asksForLife = params.requestId == RewardNames::LIFE;
    const bool givesLife = !asksForLife && params.giftId == RewardNames::LIFE;
    const std::string network = SocialApi::getInstance().network();
    if (network == NetworkCodes::FB_INSTANT) {
        // An empty reference counts as a share here.
        const char* const other = params.reference == RefsConstants::INVITE ? "instant_invite" : "instant_share";
        return services::T::text(asksForLife ? "instant_request_life" : givesLife ? "instant_send_life" : other);
    }
    const char* const other = givesLife ? "hiKeepYourLife" : "friendListRequest";
    // A friend known not to play gets "friendListRequest" instead of being asked for a life. An
    // unknown user is treated as one who plays.
    return services::SocialTexts::getText(network, asksForLife && (!user || user->inGame) ? "sendMeLife" : other, {});
}

std::string GiftHelper::getRef(const FriendsListParams& params) {
    if (!params.reference.empty()) {
        return params.reference;
    }
    // Same precedence as in getTextRequest: with no explicit reference and both ids set to a life,
    // the reference is that of asking. Parameters without a life become an invitation.
    if (params.requestId == RewardNames::LIFE) {
        return RefsConstants::ASK;
    }
    return params.giftId == RewardNames::LIFE ? RefsConstants::SEND : RefsConstants::INVITE;
}

}  // namespace game::player
