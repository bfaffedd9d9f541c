/*
 * Plays the part of the SDK with a local account and a script. Each request goes to the script
 * under its call's name, and the script's outcome decides whether the caller gets the prepared
 * data, an empty answer or an error. The data is taken from the account when the call is made, not
 * when the answer comes. Logging in and out changes the account, which later calls then read.
 */
#include "player/social/odnoklassniki/StandInOdnoklassniki.h"

#include <algorithm>

#include "player/social/replyTexts.h"
#include "services/text/T.h"

namespace game::player {

namespace {

// The record's other fields, such as age and gender, keep their defaults.
OkUserInfo okUserInfo(const StandInPerson& person) {
    return {person.id, person.firstName, person.lastName, person.photoUrl()};
}

std::string odnoklassnikiBoxTitle() {
    return services::T::text("standIn_odnoklassniki");
}

}  // namespace

// The flag follows the latest outcome, so a failed repeat clears it. The flag and the account are
// both updated before the callback, which may ask for the session's state straight away.
void StandInOdnoklassniki::init(bool forceOAuth, Done<bool> done) {
    script.answerLater("init", forceOAuth,
                       StandInScript::Done::closure(this, [this, done](const StandInAnswer& answer) {
                           _isInitialized = answer.outcome == Outcome::Success;
                           account.resume();
                           done(_isInitialized);
                       }));
}

// The account is logged in before the callback runs, so the caller can ask for the user or the
// token from inside it. Outcomes other than a success leave the account as it was.
void StandInOdnoklassniki::auth(const std::string& customUrl, Done<bool> done) {
    script.showBox("auth", customUrl, odnoklassnikiBoxTitle(), account.describeLogin(),
                   StandInScript::Done::closure(this, [this, done](const StandInAnswer& answer) {
                       if (answer.outcome == Outcome::Success) {
                           account.logIn();
                       }
                       done(answer.outcome == Outcome::Success);
                   }));
}

void StandInOdnoklassniki::logout() {
    script.note("logout");
    account.logOut();
}

// Without a login the answer is empty even if the script reports a success. The requested fields
// are passed to the script but don't trim the record.
void StandInOdnoklassniki::getCurrentUser(const Texts& fields, Done<std::optional<OkUserInfo>> done) {
    const auto user = isLoggedIn() ? std::optional(okUserInfo(account.me)) : std::nullopt;
    script.answerLater("getCurrentUser", listOfTexts(fields), answering(done, user));
}

IOdnoklassnikiSdk::Texts StandInOdnoklassniki::friendIds(bool onlyPlaying) const {
    Texts ids;
    for (const StandInPerson& person : account.friends) {
        if (person.plays || !onlyPlaying) {
            ids.push_back(person.id);
        }
    }
    return ids;
}

void StandInOdnoklassniki::getAppUsers(Done<Texts> done) {
    script.answerLater("getAppUsers", {}, answering(done, friendIds(/*onlyPlaying=*/true)));
}

// The result follows the order of the account's friends, not that of the ids. An unknown id is
// skipped, and a repeated one doesn't repeat the friend.
void StandInOdnoklassniki::getInfo(const Texts& ids, const Texts& /*fields*/, Done<std::vector<OkUserInfo>> done) {
    std::vector<OkUserInfo> users;
    for (const StandInPerson& person : account.friends) {
        if (std::ranges::count(ids, person.id) > 0) {
            users.push_back(okUserInfo(person));
        }
    }
    script.answerLater("getInfo", listOfTexts(ids), answering(done, users));
}

// A scripted text wins over any outcome. Without one, a success gives the prepared reply, an error
// gives a JSON object with "error_code", which OkMobileApi takes for a refusal, and any other
// outcome gives an empty text.
StandInScript::Done StandInOdnoklassniki::replying(Done<std::string> done, const Value& reply) {
    return StandInScript::Done::closure(this, [done, reply](const StandInAnswer& answer) {
        const char* const failure = answer.outcome == Outcome::Error ? R"({"error_code": 1})" : "";
        done(answer.text.value_or(answer.outcome == Outcome::Success ? reply.toText() : failure));
    });
}

void StandInOdnoklassniki::api(const std::string& name, HttpMethod /*method*/, const Value& params,
                               Done<std::string> done) {
    // Calls other than "friends.get" echo their recipients: "5,7" in the parameters is answered
    // with {"uids": ["5", "7"]}, which OkMobileApi reads as having reached both.
    const Value reply = name == "friends.get"
                            ? listOfTexts(friendIds(/*onlyPlaying=*/false))
                            : Value::map({{"uids", listOfTexts(splitAt(params["uids"].asString(), ","))}});
    script.answerLater(name, Value(params), replying(done, reply));
}

void StandInOdnoklassniki::openInviteDialog(const std::string& message, const Texts& selected, Done<std::string> done) {
    openDialog("openInviteDialog", Value::map(), message, selected, done);
}

void StandInOdnoklassniki::openSuggestDialog(const std::string& message, const Texts& selected,
                                             Done<std::string> done) {
    openDialog("openSuggestDialog", Value::map(), message, selected, done);
}

void StandInOdnoklassniki::openPublishDialog(const Attachment& attachment, Done<std::string> done) {
    openDialog("openPublishDialog", Value::map({{"picture", attachment.imageUrl}}), attachment.text, {}, done);
}

// The three dialogs end here. The arguments come by value, so the text and the recipients are
// added to this call's own copy. The reply to a success has no error key, so a post counts as
// published.
void StandInOdnoklassniki::openDialog(const char* call, Value arguments, const std::string& message,
                                      const Texts& selected, Done<std::string> done) {
    arguments.set("text", message);
    arguments.set("to", listOfTexts(selected));
    script.showBox(call, arguments, odnoklassnikiBoxTitle(), account.describeMessage(message, selected),
                   replying(done, Value::map({{"id", "1"}})));
}

}  // namespace game::player
