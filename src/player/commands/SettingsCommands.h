// The commands that store the player's choices and profile on the server.
#pragma once

#include <optional>
#include <vector>

#include "player/commands/BillingCommands.h"

namespace game::player {

// These answer themselves at once, online and offline, and change the offline player.

class MethodUserAcceptPolicy : public net::Method {
public:
    /// Accepts the version that the configuration asks for.
    MethodUserAcceptPolicy();
    // The local answer reads "version" back from the parameters, so the key must stay the same in
    // both places.
    explicit MethodUserAcceptPolicy(int version) : Method("user.acceptPolicy", {{"version", version}}) {}

private:
    Value emulateServerResponse() override;
};

class MethodUserSetName : public net::Method {
public:
    // The name is sent as "name", but the offline player and the local reply hold it as
    // "customName".
    explicit MethodUserSetName(std::string_view name) : Method("user.setName", {{"name", name}}) {}

private:
    Value emulateServerResponse() override;
};

class MethodUserSetStorylineSettings : public net::Method {
public:
    // Sent as "show" and stored offline as "showStoryline"; the local reply is an empty map.
    explicit MethodUserSetStorylineSettings(bool show) : Method("user.setStorylineSettings", {{"show", show}}) {}

private:
    Value emulateServerResponse() override;
};

class MethodUserSetTutorialParams : public net::Method {
public:
    // The request carries the parameters as text, made at construction. The clone keeps their
    // structure for the offline player, and changes the caller later makes to its own Value don't
    // reach it.
    explicit MethodUserSetTutorialParams(const Value& params)
        : Method("user.setTutorialParams", {{"params", params.toText()}}), _tutorialParams(params.clone()) {}

private:
    Value emulateServerResponse() override;

    // What the local answer passes to M3LocalUserModule, so that the text needn't be parsed again.
    Value _tutorialParams;
};

class MethodSetAnalyticsFlag : public net::Method {
public:
    // With updateLocalData off, the local answer itself hands its reply to LocalGameManager. It
    // reads both keys back, so they must match the ones used there.
    MethodSetAnalyticsFlag(std::string_view flag, const Value& value)
        : Method("user.setAnalyticsFlag", {{"flagName", flag}, {"flagValue", value}},
                 {.maxTries = 5, .delayed = true, .updateLocalData = false}) {}

private:
    Value emulateServerResponse() override;
};

// These answer themselves on a phone, and change nothing there.

class MethodUserSocialParams : public net::Method {
public:
    MethodUserSocialParams() : Method("user.getSocialInfo", {}, {.delayed = true, .updateLocalData = false}) {}

private:
    Value emulateServerResponse() override;
    // Saves the reply in the local data store under this command's method name.
    void checkServerResponse(Value& reply) override;
};

class MethodUserSetLanguage : public net::Method {
public:
    // On a phone the local reply is these same parameters, so a caller finds the language under
    // "lang" there.
    explicit MethodUserSetLanguage(std::string_view lang)
        : Method("user.setLanguage", {{"lang", lang}}, {.maxTries = 5, .customResponse = true}) {}

private:
    Value emulateServerResponse() override;
};

// The others need the server.

/// Tells where the player came from; dropped while offline.
class MethodUserSetRef : public net::Method {
protected:
    // Protected, so that only a derived command can create one and choose the method name. The
    // keys "ref" and "campaign" are the same for each of them.
    MethodUserSetRef(std::string method, std::string_view ref, std::string_view campaign)
        : Method(std::move(method), {{"ref", ref}, {"campaign", campaign}},
                 {.delayed = true, .customResponse = true, .updateLocalData = false}) {}

private:
    Value emulateServerResponse() override { return skipWhenOffline(); }
};

// Differs from the return variant only in the method name it sends.
struct MethodUserSetInstallRef : MethodUserSetRef {
    MethodUserSetInstallRef(std::string_view mobileRef, std::string_view mobileCampaign)
        : MethodUserSetRef("user.setInstallRefParams", mobileRef, mobileCampaign) {}
};

struct MethodUserSetReturnRef : MethodUserSetRef {
    MethodUserSetReturnRef(std::string_view mobileRef, std::string_view mobileCampaign)
        : MethodUserSetRef("user.setReturnRefParams", mobileRef, mobileCampaign) {}
};

/// Fetches the named keys of the user record, or the server's choice of them.
struct MethodUserGetCustomParams : MethodBillingBase {
    // The list may be omitted. A vector converts only explicitly, so a call has to name this
    // command.
    explicit MethodUserGetCustomParams(const std::vector<std::string>& paramsList = {})
        : MethodBillingBase("user.getCustomParams") {
        // An empty list leaves "params_list" out altogether instead of sending an empty one; that
        // is how the server is left to choose the keys.
        addParamIf(!paramsList.empty(), "params_list", Value::list(ValueList(paramsList.begin(), paramsList.end())));
    }
};

struct MethodUserResetSocialQuest : net::Method {
    explicit MethodUserResetSocialQuest(std::string_view currentUserId)
        : Method("user.resetSocialQuest", {{"socialId", currentUserId}}) {}
};

class MethodUserSetOffer : public net::Method {
public:
    // Only the offer type is sent in every case; pass 0 for a number that doesn't apply, and its
    // parameter is left out.
    MethodUserSetOffer(std::string_view offerType, int offerStage, int userProfile, int dayNum);

private:
    void addParamsIntoDictionary(Value& vars) override;
};

// Has no local answer of its own, so the base class decides what happens offline; the same holds
// for the commands below.
struct MethodUserSetPushNotifSettings : net::Method {
    explicit MethodUserSetPushNotifSettings(bool enable)
        : Method("user.setPushNotifSettings", {{"enable", enable}}, {.delayed = true, .customResponse = true}) {}
};

struct MethodUserSetSocialId : net::Method {
    MethodUserSetSocialId(std::string_view socId, std::string_view socUserToken, std::string_view networkCode)
        : Method("user.setSocialId", {{"socialId", socId}, {"userToken", socUserToken}, {"network", networkCode}}) {}
};

struct MethodUserSetSoundSettings : net::Method {
    MethodUserSetSoundSettings(bool sound, bool music)
        : Method("user.setSoundSettings", {{"sound", sound}, {"music", music}},
                 {.delayed = true, .customResponse = true}) {}
};

struct MethodUserSetTestAB : net::Method {
    explicit MethodUserSetTestAB(int testAB) : Method("user.setTestAB", {{"testAB", testAB}}) {}
};

/// The profile is kept out of the parameters that logs show.
class MethodSetOkUserData : public net::Method {
public:
    // The base gets an empty parameter list, and the three fields go into the separate profile
    // instead.
    MethodSetOkUserData(std::string_view lastName, std::string_view firstName, std::string_view photo)
        : Method("user.setOkUserData", {}, {.delayed = true, .customResponse = true}),
          _profile(Value::map({{"lastName", lastName}, {"firstName", firstName}, {"photo", photo}})) {}

private:
    // Puts the profile straight into the outgoing dictionary, so the fields are in the request
    // although they never enter the command's parameters.
    void addParamsIntoDictionary(Value& vars) override {
        for (const auto& [name, value] : _profile.entries()) {
            vars.set(name, value);
        }
    }

    // Filled once at construction and only read afterwards; its keys are the parameter names the
    // server receives.
    Value _profile;
};

}  // namespace game::player
