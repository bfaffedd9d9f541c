/*
 * Mirrors the server's mailbox and sends the player's actions on it. Taking, removing, answering
 * and requesting end alike: the server's reply, whatever it says, leads to checkMail, whose
 * callback rebuilds the list from a valid reply and notifies the listeners. Answering a friend
 * takes a social request first, and the mail travels in its callbackData to the step that tells
 * the server.
 */
#include "player/social/mail/MailManager.h"

#include <algorithm>

#include "net/ApiConnector.h"
#include "platform/context/AppContext.h"
#include "platform/util/Cc.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/M3Analytics.h"
#include "player/analytics/vocabulary/CategoryBooster.h"
#include "player/analytics/vocabulary/CategoryPayments.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/commands/Methods.h"
#include "player/quests/QuestItem.h"
#include "player/rewards/Reward.h"
#include "player/social/SocialApi.h"
#include "player/social/gifts/GiftHelper.h"
#include "player/social/progressSocialQuest.h"
#include "player/user/M3User.h"

namespace game::player {

using net::ApiConnector;

namespace {

/// Up to this level the mailbox doesn't open by itself.
constexpr int LAST_UNDISTURBED_LEVEL = 5;

// takeMail calls this before the command leaves, so the figures count the takes that were asked
// for, not those the server has confirmed.
void trackTakenGift(const MailData& mail) {
    Analytics::trackDesign(CategoryBooster::boostFreeMail(mail.giftType), mail.count,
                           M3Analytics::areaLevel(M3User::instance().findLastLevel()));
    Analytics::trackResource("Source", "Mail", CategoryPayments::id2Type(mail.giftType), mail.giftType, mail.count,
                             CategoryPayments::getInstance().getDesignBuyArea());
    if (mail.giftType == "coins") {
        FirebaseEventSender::earnCoins("mail", mail.count);
    }
}

}  // namespace

MailManager& MailManager::getInstance() {
    return context::AppContext::get<MailManager>();
}

bool MailManager::hasNewMail() const {
    // all_of is true for an empty list, so an empty mailbox has no new mail.
    return !std::ranges::all_of(_list, &MailData::isRed);
}

bool MailManager::needOpenDialog() const {
    return hasNewMail() && M3User::instance().findLastLevel() > LAST_UNDISTURBED_LEVEL;
}

// The flags live only in this copy; no command tells the server. They outlast a reload because
// checkMailCallback reuses the objects.
void MailManager::markAllAsRed() {
    for (const Ref<MailData>& mail : _list) {
        mail->isRed = true;
    }
    dispatchEvent(events::Event(MAIL_UPDATE_STATUS));
}

void MailManager::checkMail(bool delayed, bool isDisableVersionCheck) {
    const Ref<net::Method> check = Methods::makeMailCheck(delayed);
    ApiConnector::getInstance().call(isDisableVersionCheck ? check->disableVersionCheck() : check,
                                     {this, &MailManager::checkMailCallback});
}

void MailManager::checkMailCallback(const Value& reply) {
    // After an error the old list stays and MAIL_LOAD_COMPLETE is not sent, so a listener can't
    // count on one event per check.
    if (reply.has("error")) {
        Cc::error(reply["error"]["message"]);
        return;
    }
    // An empty list passes this test and clears the mailbox. A reply of another shape leaves the
    // old list alone, but the event below still goes out.
    if (const Value& entries = reply["response"];
        entries.isList() && std::ranges::all_of(entries.items(), &Value::isMap)) {
        const std::vector<Ref<MailData>> known = std::exchange(_list, {});
        for (const Value& entry : entries.items()) {
            // Matching by mailId lets a known mail keep its object and its isRed. With 7 and 8
            // known and 8 and 9 in the reply, 8 is reused, 9 starts as unseen and 7 drops out.
            const auto same = std::ranges::find(known, entry["mailId"].toInt(), &MailData::mailId);
            _list.push_back(same != known.end() ? *same : make<MailData>());
            _list.back()->parse(entry);
        }
    } else {
        Cc::error("checkMailCallback : Server error : response should be an array (an empty array in this case)");
    }
    dispatchEvent(events::Event(MAIL_LOAD_COMPLETE));
}

void MailManager::takeMail(const MailData& mail) {
    const int lifeGifts = mail.giftType == RewardNames::LIFE ? 1 : 0;
    // The reply lowers the counter by this same number, also when it reports an error, so a take
    // can't leave it raised once it is answered.
    _livesTakeProcessNum += lifeGifts;
    _beingTaken.insert(mail.mailId);
    trackTakenGift(mail);
    // Copies the id, because the mail is only a reference and may be gone when the reply comes.
    // Both marks are cleared before the event, so its listeners see the take as finished; the
    // event doesn't wait for the reloaded list.
    const auto onReply = [this, lifeGifts, mailId = mail.mailId](const Value&) {
        _beingTaken.erase(mailId);
        _livesTakeProcessNum -= lifeGifts;
        checkMail();
        dispatchEvent(events::Event(MAIL_TAKE_COMPLETE));
    };
    ApiConnector::getInstance().call(Methods::makeMailTake(mail.mailId, mail.friendId, mail.friendDbId),
                                     net::ReplyCallback::closure(this, onReply));
}

// The network needs friendId, but the server command that follows needs mailId and friendDbId, so
// the whole mail goes along as callbackData. forceRequestBox keeps the answer from going through
// the friends list.
void MailManager::sendResponse(const Ref<MailData>& mail, const std::string& message, const std::string& reference) {
    GiftHelper::getInstance().requestToFriend({.friends = mail->friendId,
                                               .message = message,
                                               .requestKey = "responseMail",
                                               .reference = reference,
                                               .forceRequestBox = true,
                                               .callback = {this, &MailManager::friendRequestCallback},
                                               .callbackData = mail});
}

void MailManager::friendRequestCallback(const Ref<SocialRequest>& request) {
    // Nothing is sent to the server here, so the friend's request isn't marked as answered there.
    if (!request->succeeded()) {
        dispatchEvent(events::Event(SEND_RESPONSE_FAIL));
        checkMail();
        return;
    }
    const Ref<MailData> mail = request->callbackData.asObject<MailData>();
    ApiConnector::getInstance().call(
        Methods::makeMailSendResponse(SocialApi::getInstance().network(), mail->mailId, mail->friendDbId),
        {this, &MailManager::reloadAfterChange});
}

void MailManager::mailRemove(int mailId) {
    ApiConnector::getInstance().call(Methods::makeMailRemove(mailId), {this, &MailManager::reloadAfterChange});
}

// The reply isn't looked at: after a success and an error alike, the server's list shows what
// holds now.
void MailManager::reloadAfterChange(const Value& /*reply*/) {
    checkMail();
}

void MailManager::sendRequest(const std::string& friends, const std::string& gift, int locationId) {
    // The quest advances when the request is sent, without waiting for the server's reply, and for
    // lives only.
    if (gift == RewardNames::LIFE) {
        progressSocialQuest(QuestItem::REQUEST_LIVE);
    }
    ApiConnector::getInstance().call(
        Methods::makeMailSendRequest(SocialApi::getInstance().network(), friends, gift, locationId),
        {this, &MailManager::reloadAfterChange});  // a friend may have granted it at once
}

}  // namespace game::player
