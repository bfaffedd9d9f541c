/*
 * Sends logs to the server, and removes the phone's local player when the account is copied or
 * wiped. The log commands are created with a placeholder for the log, and the real content is
 * fetched only when the outgoing dictionary is filled. So the log never sits in the command's own
 * parameters, and it is as recent as the request. After a device log has been stored, the reply
 * handler may delete the old error log.
 */
#include "player/commands/SupportCommands.h"

#include "net/ApiConnector.h"
#include "platform/engine/Device.h"
#include "platform/engine/Engine.h"
#include "player/offline/LocalGameManager.h"
#include "player/social/SocialApi.h"
#include "services/device/VersionExtension.h"
#include "services/logs/FileLogExtension.h"
#include "services/logs/LogBundle.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

using services::LogBundle;
using shell::ApplicationConfig;

namespace {

/// The device's id; empty where it can't be read, because a log must be sent even if the disk has failed.
std::string deviceIdForLog() {
    // A standard exception from the device lookup ends here; otherwise it would leave the
    // command's constructor and no log would be sent.
    try {
        return engine::Engine::current().device().id();
    } catch (const std::exception&) {
        return {};
    }
}

std::string withoutUnderscores(std::string text) {
    // Removes each underscore without putting anything in its place: "a_b_c" becomes "abc".
    std::erase(text, '_');
    return text;
}

void clearLocalUserOnPhone() {
    // Off the phone this does nothing, so callers needn't check the platform themselves.
    if (ApplicationConfig::getInstance().isMobile()) {
        LocalGameManager::getInstance().clearLocalUser();
    }
}

}  // namespace

MethodSendAppLog::MethodSendAppLog(std::string_view type)
    : Method("user.log",
             {{"socialId", SocialApi::getInstance().currentUserId()},
              {"deviceId", deviceIdForLog()},
              {"log", NOT_SHOWN},
              {"type", type}},
             {.versionCheck = false}) {}

void MethodSendAppLog::addParamsIntoDictionary(Value& vars) {
    // The base goes first, so that the real log replaces the placeholder and not the other way
    // round.
    Method::addParamsIntoDictionary(vars);
    vars.set("log", services::FileLogExtension::instance().getLogContent());
}

MethodSendDeviceLog::MethodSendDeviceLog(std::string_view type, bool withScreenshot)
    : ImmediatelyMethod("device.log",
                        {{"socialId", ApplicationConfig::getInstance().socialId()},
                         {"deviceId", deviceIdForLog()},
                         {"type", type},
                         {"version", services::VersionExtension::versionForLog()},
                         {"log", NOT_SHOWN}},
                        {.updateLocalData = false, .versionCheck = false, .wrapInCommand = false, .checkSig = false}),
      _withScreenshot(withScreenshot) {}

void MethodSendDeviceLog::addParamsIntoDictionary(Value& vars) {
    Method::addParamsIntoDictionary(vars);
    const Value& type = _params["type"];
    // "old" takes the old log and ignores the screenshot choice. For other types the first
    // argument tells whether this is an error log: "err" passes true, "app" would pass false. The
    // zipped bytes are boxed so that a Value can hold them.
    vars.set("log", make<Box<Bytes>>(type == "old" ? LogBundle::getZippedOldLog()
                                                   : LogBundle::getZippedLogs(type == "err", _withScreenshot)));
}

Value MethodSendDeviceLog::emulateServerResponse() {
    // The returned Value is ignored on purpose; only the skipped state counts. A skipped request
    // gets the no-internet reply, so the caller sees a failure and not an empty success.
    skipWhenOffline();
    return skipped() ? net::ApiConnector::makeNoInternetResponse() : Value();
}

void MethodSendDeviceLog::checkServerResponse(Value& reply) {
    const bool isStored = reply["response"]["complete"].asBool();
    // The old error log is deleted only once the server reports it complete, and only for the two
    // types that concern errors. A reply made offline must not delete it, because the log would
    // then be lost unsent.
    if (isStored && isOnline() && (_params["type"] == "err" || _params["type"] == "old")) {
        LogBundle::deleteOldErrorLog();
    }
}

// The log goes out as a zip under a fixed file name, and the canvas flag as the text "1" or "0",
// not as a boolean.
MethodSendSocialLog::MethodSendSocialLog(std::string_view type, bool withScreenshot)
    : ImmediatelyMethod("social.log",
                        {{"socialId", ApplicationConfig::getInstance().socialId()},
                         {"deviceId", deviceIdForLog()},
                         {"type", type},
                         {"network", withoutUnderscores(ApplicationConfig::getInstance().network())},
                         {"version", services::VersionExtension::versionForLog()},
                         {"isMobileCanvas", ApplicationConfig::getInstance().isMobileCanvas() ? "1" : "0"},
                         {"file_name", "log.zip"},
                         {"multipartData", NOT_SHOWN}},
                        {.updateLocalData = false, .wrapInCommand = false}),
      _withScreenshot(withScreenshot) {}

void MethodSendSocialLog::addParamsIntoDictionary(Value& vars) {
    Method::addParamsIntoDictionary(vars);
    // The bundle is always the ordinary one, never the error variant, whatever the type says; the
    // type is only sent along as a parameter.
    vars.set("multipartData", make<Box<Bytes>>(LogBundle::getZippedLogs(false, _withScreenshot)));
}

void MethodUserCopy::checkServerResponse(Value& /*reply*/) {
    // Waits for the reply handler, so the local player is still there while the request is under
    // way. The reply's content isn't examined.
    clearLocalUserOnPhone();
}

Value MethodUserWipe::emulateServerResponse() {
    // Unlike the copy, this clears the local player before any server reply. The empty Value means
    // that there is no local answer, so the wipe is still left to the server.
    clearLocalUserOnPhone();
    return {};
}

}  // namespace game::player
