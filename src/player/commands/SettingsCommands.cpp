/*
 * Holds the local side of the settings commands. A command that keeps its value in the offline
 * player writes it there before returning a made response, taking the value from its own
 * parameters or from a copy kept at construction. Where the server has to answer, an empty Value
 * is returned instead. The offer command has no local answer here: it only decides which
 * parameters go out and adds a signature to them.
 */
#include "player/commands/SettingsCommands.h"

#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/user/User.h"
#include "shell/Repository.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

using shell::ApplicationConfig;

MethodUserAcceptPolicy::MethodUserAcceptPolicy()
    : MethodUserAcceptPolicy(ApplicationConfig::getInstance().policyVersion()) {}

Value MethodUserAcceptPolicy::emulateServerResponse() {
    // The stored offline player and the live User are both set; with only one of them written, the
    // two would disagree about the accepted version.
    LocalUserProcessor::instance().updateParam("acceptedPolicyVersion", _params["version"]);
    User::instance().acceptedPolicyVersion = _params["version"].asInt();
    return makeResponse(nullptr);
}

Value MethodUserSetName::emulateServerResponse() {
    LocalUserProcessor::instance().updateParam("customName", _params["name"]);
    return makeResponse(Value::map({{"customName", _params["name"]}}));
}

Value MethodUserSetStorylineSettings::emulateServerResponse() {
    LocalUserProcessor::instance().updateParam("showStoryline", _params["show"]);
    return makeResponse(Value::map());
}

Value MethodUserSetTutorialParams::emulateServerResponse() {
    // The structured copy is used here, because the "params" entry of the request holds only text.
    M3LocalUserModule::instance().updateTutorialParams(_tutorialParams);
    return makeResponse(Value::map());
}

Value MethodSetAnalyticsFlag::emulateServerResponse() {
    User& user = User::instance();
    user.setAnalyticsFlag(_params["flagName"].asString(), _params["flagValue"]);
    // The reply carries the whole set of flags, not just the changed one. It holds a clone, so a
    // later change to the user's flags can't alter the reply.
    Value reply = makeResponse(Value::map({{"analyticsFlags", user.analyticsFlags().clone()}}));
    LocalGameManager::getInstance().updateFromResponse(reply);
    return reply;
}

Value MethodUserSocialParams::emulateServerResponse() {
    // Only an online game off the phone leaves the answer to the server. A phone gets an empty map
    // even when online, and so does an offline game on any platform.
    return isOnline() && !ApplicationConfig::getInstance().isMobile() ? Value() : makeResponse(Value::map());
}

void MethodUserSocialParams::checkServerResponse(Value& reply) {
    shell::Repository::getInstance()->localDataUtil().updateSavedResponse(method(), reply);
}

Value MethodUserSetLanguage::emulateServerResponse() {
    return ApplicationConfig::getInstance().isMobile() ? makeResponse(_params) : Value();
}

MethodUserSetOffer::MethodUserSetOffer(std::string_view offerType, int offerStage, int userProfile, int dayNum)
    : Method("user.setOffer", {{"offerType", offerType}}, {.wrapInCommand = false}) {
    // Numbers that are zero or negative are left out: stage 2 with profile 0 and day 0 sends just
    // offerType and offerStage.
    addParamIf(offerStage > 0, "offerStage", offerStage);
    addParamIf(userProfile > 0, "userProfile", userProfile);
    addParamIf(dayNum > 0, "dayNum", dayNum);
}

void MethodUserSetOffer::addParamsIntoDictionary(Value& vars) {
    // The base call comes first, so that the parameters are in the dictionary by the time the
    // signature is added.
    Method::addParamsIntoDictionary(vars);
    addSignaruteToDictionary(vars);
}

}  // namespace game::player
