#pragma once

#include "player/social/clients/StandInAccount.h"
#include "player/social/odnoklassniki/IOdnoklassnikiSdk.h"
#include "player/stand_in/StandInScript.h"

namespace game::player {

/// Takes the place of Odnoklassniki's SDK, and asks no network.
///
/// The script knows the calls by their methods' names, and those of the REST API by their own: "friends.get" and
/// "sdk.appSuggest". A scripted text is the reply of a REST call or of a dialog.
class StandInOdnoklassniki : public Object, public IOdnoklassnikiSdk {
public:
    void init(bool forceOAuth, Done<bool> done) override;
    bool isInitialized() const override { return _isInitialized; }
    std::string appId() const override { return "stand-in"; }

    void auth(const std::string& customUrl, Done<bool> done) override;
    void logout() override;
    bool isLoggedIn() const override { return account.isLoggedIn(); }
    std::string accessToken() const override { return account.token(); }

    void getCurrentUser(const Texts& fields, Done<std::optional<OkUserInfo>> done) override;
    void getAppUsers(Done<Texts> done) override;
    void getInfo(const Texts& ids, const Texts& fields, Done<std::vector<OkUserInfo>> done) override;
    void api(const std::string& name, HttpMethod method, const Value& params, Done<std::string> done) override;

    void openInviteDialog(const std::string& message, const Texts& selected, Done<std::string> done) override;
    void openSuggestDialog(const std::string& message, const Texts& selected, Done<std::string> done) override;
    void openPublishDialog(const Attachment& attachment, Done<std::string> done) override;

    StandInScript script;
    StandInAccount account{"stand-in-odnoklassniki.txt", {"2077", "Sasha", "Lugova", true, "sasha"}};

private:
    /// Answers with `value` on a success, and otherwise with an empty one.
    template <class Answer>
    StandInScript::Done answering(Done<Answer> done, Answer value) {
        return StandInScript::Done::closure(this, [done, value](const StandInAnswer& answer) {
            done(answer.outcome == Outcome::Success ? value : Answer());
        });
    }
    StandInScript::Done replying(Done<std::string> done, const Value& reply);
    void openDialog(const char* call, Value arguments, const std::string& message, const Texts& selected,
                    Done<std::string> done);
    Texts friendIds(bool onlyPlaying) const;

    bool _isInitialized = false;
};

}  // namespace game::player
