/*
 * Plays the part of Facebook's SDK with a script and a made-up account. Each call that has a
 * callback gives the script its name and a wrapped callback, and the wrapper turns the script's
 * answer into the result the caller expects. A call that changes state, such as a login, does so
 * inside the wrapper and only on a success. Calls without a callback are just noted, and a logout
 * also takes effect at once.
 */
#include "player/social/facebook/StandInFacebook.h"

#include "platform/base/Numbers.h"
#include "player/social/replyTexts.h"
#include "player/time/TimeUtil.h"
#include "services/text/T.h"

namespace game::player {

namespace {

// Nested as in the Graph API, where the photo's address is found under picture, data, url.
Value graphProfile(const StandInPerson& person) {
    return Value::map({{"id", person.id},
                       {"first_name", person.firstName},
                       {"last_name", person.lastName},
                       {"picture", Value::map({{"data", Value::map({{"url", person.photoUrl()}})}})}});
}

std::string facebookBoxTitle() {
    return services::T::text("standIn_facebook");
}

}  // namespace

StandInScript::Done StandInFacebook::replying(Done done, std::function<Value()> succeed) {
    // Both functions are captured by value, because the answer comes after the calling method has
    // returned.
    return StandInScript::Done::closure(this, [done, succeed](const StandInAnswer& answer) {
        if (answer.outcome == Outcome::Success) {
            // The argument of value_or is evaluated even when a text is scripted, so succeed()
            // runs on every success and a scripted reply still logs the account in. Calling it
            // only for a missing text would lose that work.
            done({.raw = answer.text.value_or(succeed().toText()), .error = ""});
        } else if (answer.outcome == Outcome::Cancel) {
            // The error is empty here as on a success, so a caller has to look at cancelled to
            // tell the two apart.
            done({.raw = answer.text.value_or(""), .error = "", .cancelled = true});
        } else {
            done({.raw = answer.text.value_or(R"({"error": {"code": 1}})"), .error = "the stand-in was told to fail"});
        }
    });
}

void StandInFacebook::init(Done done) {
    script.answerLater("init", {}, replying(done, [this] {
                           // The reply is built before done is called, so the caller's callback
                           // already sees isInitialized() as true. After a failure or a cancel it
                           // stays false.
                           _isInitialized = true;
                           account.resume();
                           return Value::map();
                       }));
}

std::optional<IFacebookSdk::AccessToken> StandInFacebook::currentAccessToken() const {
    if (!account.isLoggedIn()) {
        return std::nullopt;
    }
    // The end is counted anew from the time of each call, so a token never gets older. With the
    // default of 5,184,000 seconds it always has 60 days left; a lifetime of 0 gives one that ends
    // at the moment of asking.
    return AccessToken{account.token(), account.userId(), toInt64(TimeUtil::localTimeSeconds()) + tokenLifetimeSeconds,
                       _permissions};
}

void StandInFacebook::refreshCurrentAccessToken(Done done) {
    // Changes nothing in the account, since the token's end moves along with the clock anyway.
    script.answerLater("refreshCurrentAccessToken", {}, replying(done, [] { return Value::map(); }));
}

void StandInFacebook::logInWithReadPermissions(const std::vector<std::string>& permissions, Done done) {
    logIn("logIn", permissions, done);
}

void StandInFacebook::logInWithPublishPermissions(const std::vector<std::string>& permissions, Done done) {
    logIn("logInWithPublishPermissions", permissions, done);
}

void StandInFacebook::logIn(const char* call, const std::vector<std::string>& permissions, Done done) {
    script.showBox(call, listOfTexts(permissions), facebookBoxTitle(), account.describeLogin(),
                   replying(done, [this, permissions] {
                       account.logIn();
                       // Both kinds of login add to one list, and everything asked for is granted.
                       // Repeats are kept: asking for "user_friends" again leaves it there twice.
                       _permissions.insert(_permissions.end(), permissions.begin(), permissions.end());
                       return Value::map();
                   }));
}

void StandInFacebook::logOut() {
    script.note("logOut");
    // The permissions stay, so the token of a later login lists the earlier ones too.
    account.logOut();
}

Value StandInFacebook::friendsReply(bool playing) const {
    Value people = Value::list();
    for (const StandInPerson& person : account.friends) {
        if (person.plays == playing) {
            Value profile = graphProfile(person);
            profile.set("installed", playing);
            people.append(profile);
        }
    }
    return Value::map({{"data", people}});
}

void StandInFacebook::api(const std::string& path, HttpMethod method, const Value& form, Done done) {
    // This lambda may capture by reference because it is used only before api returns. The inner
    // one copies the reply, which therefore shows the friends as they were at the call.
    const auto answer = [&](const char* call, const Value& reply) {
        script.answerLater(call, Value::map({{"path", path}, {"form", form}}),
                           replying(done, [reply] { return Value(reply); }));
    };
    // Tested before the paths, so a post gets the same short reply wherever it goes.
    if (method == HttpMethod::Post) {
        answer("graphPost", Value::map({{"id", "1"}}));
    } else if (path.starts_with("/me/friends")) {
        // Only the beginning is compared, so a path with a query, such as "/me/friends?limit=5",
        // matches too. A get with an unknown path falls through to the player's own profile.
        answer("friends", friendsReply(true));
    } else if (path.starts_with("/me/invitable_friends")) {
        answer("invitable_friends", friendsReply(false));
    } else {
        answer("me", graphProfile(account.me));
    }
}

void StandInFacebook::appRequest(const AppRequest& request, Done done) {
    std::vector<std::string> recipients = request.to;
    for (const StandInPerson& person : account.friends) {
        // With no recipients given, everybody who doesn't play yet is taken: of A, who plays, and
        // B and C, who don't, the reply names B and C. The script still sees the empty list that
        // was asked for.
        if (request.to.empty() && !person.plays) {  // an open invitation
            recipients.push_back(person.id);
        }
    }
    Value arguments = Value::map({{"message", request.message},
                                  {"to", listOfTexts(request.to)},
                                  {"data", request.data},
                                  {"title", request.title}});
    script.showBox(
        "appRequest", arguments, facebookBoxTitle(), account.describeMessage(request.message, recipients),
        replying(done, [recipients] { return Value::map({{"request", "1"}, {"to", listOfTexts(recipients)}}); }));
}

void StandInFacebook::feedShare(const FeedPost& post, Done done) {
    share("feedShare", Value::map({{"to", post.toId}, {"link", post.link}, {"picture", post.picture}}),
          post.linkDescription, post.toId, done);
}

void StandInFacebook::shareLink(const LinkPost& post, Done done) {
    share("shareLink", Value::map({{"link", post.contentUrl}, {"picture", post.photoUrl}}), post.description, "", done);
}

void StandInFacebook::share(const char* call, Value arguments, const std::string& text, const std::string& toId,
                            Done done) {
    arguments.set("text", text);
    script.showBox(call, arguments, facebookBoxTitle(), account.describeMessage(text, {toId}),
                   replying(done, [] { return Value::map({{"id", "1"}}); }));
}

void StandInFacebook::logPurchase(float price, const std::string& currency, const Value& parameters) {
    script.note("logPurchase", Value::map({{"price", price}, {"currency", currency}, {"parameters", parameters}}));
}

void StandInFacebook::answerWithLink(const char* call, LinkDone done) {
    // The outcome isn't looked at, because a link callback has no place for an error. Without a
    // scripted text the link is empty, whether the call succeeded or failed.
    script.answerLater(call, {}, StandInScript::Done::closure(this, [done](const StandInAnswer& answer) {
                           done({.url = answer.text.value_or("")});
                       }));
}

}  // namespace game::player
