/*
 * Sends logs to the server and prepares the player's letter to the support. sendLog() posts at
 * once, or remembers the type while there is no connector, until sendPostponedLogs() is called.
 * sendLetter() uploads first, and onAppLogSent() opens the mail program only when the server
 * reports a complete log, because the letter quotes the log's place from that response.
 */
#include "player/support/SupportUtil.h"

#include <fmt/format.h>

#include <algorithm>
#include <cctype>

#include "net/ApiConnector.h"
#include "platform/engine/Device.h"
#include "platform/engine/Engine.h"
#include "platform/util/Cc.h"
#include "player/commands/SupportCommands.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/social/SocialApi.h"
#include "services/device/EMailClient.h"
#include "services/logs/LogBundle.h"
#include "services/text/T.h"
#include "shell/Repository.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

using net::ApiConnector;
using shell::ApplicationConfig;

namespace {

/// The address for a deployment whose start parameters name no "supportEmail".
constexpr const char* DEFAULT_SUPPORT_EMAIL = "support@example.com";

Ref<net::ImmediatelyMethod> createLogMethod(std::string_view type, bool withScreenshot) {
    if (ApplicationConfig::getInstance().isMobile()) {
        return make<MethodSendDeviceLog>(type, withScreenshot);
    }
    return make<MethodSendSocialLog>(type, withScreenshot);
}

}  // namespace

SupportUtil& SupportUtil::getInstance() {
    return context::AppContext::getOrAdd<SupportUtil>();
}

void SupportUtil::sendLog(std::string_view type, bool withScreenshot) {
    if (getInstance().forbidSendLogs) {
        return;
    }
    // find() is used here because a log may be requested before the connector exists; the null
    // result leads to the postponed path below.
    ApiConnector* const connector = context::AppContext::find<ApiConnector>();
    if (connector) {
        shell::Repository::getInstance()->additionalDataToLog();
    }
    Cc::log(fmt::format("Send log:{}", type));
    if (!connector) {
        // Only the type is remembered, so the log is later sent with the default of no screenshot.
        getInstance()._postponedTypes.emplace_back(type);
        return;
    }
    connector->callImmediately(*createLogMethod(type, withScreenshot));
}

void SupportUtil::sendPostponedLogs() {
    // The list is emptied before the loop, since sendLog() appends to it again if there is still
    // no connector. Looping over the member itself would then invalidate the iterators.
    for (const std::string& type : std::exchange(_postponedTypes, {})) {
        sendLog(type);
    }
}

void SupportUtil::checkOldLog() {
    if (services::LogBundle::hasOldLog()) {
        ApiConnector::getInstance().call(make<MethodSendDeviceLog>("old", false));
    }
}

void SupportUtil::sendLetter(Delegate<void()> onCompleted) {
    // There is room for one callback: another call before the response arrives replaces it.
    _onCompleted = std::move(onCompleted);
    ApiConnector& connector = ApiConnector::getInstance();
    Cc::log(fmt::format("SupportUtil :: sendLetter :: apiConcect.waiting = {}, currentNode = {}", connector.isWaiting(),
                        connector.currentMethod() ? connector.currentMethod()->toString() : "NULL"));
    shell::Repository::getInstance()->additionalDataToLog();
    connector.call(createLogMethod("support", true), {this, &SupportUtil::onAppLogSent});
}

void SupportUtil::onAppLogSent(const Value& response) {
    // The callback runs first and for every outcome, so it says that the attempt is over, not that
    // the log has arrived.
    _onCompleted();
    if (response["error"]["code"] == net::ApiErrorCodes::OFFLINE) {
        // The retry passes an empty delegate because the caller's callback has already run for the
        // first attempt.
        ConnectDialog::show(Delegate<void()>::closure(this, [this] { sendLetter({}); }), &ConnectDialog::giveUp);
    } else if (!response.has("response")) {
        Cc::error("Couldn't send log - server error ?!");
    } else if (response["response"]["complete"].asBool()) {
        const std::string address = ApplicationConfig::getInstance().supportEmail();
        services::EMailClient::open(
            address.empty() ? DEFAULT_SUPPORT_EMAIL : address, createSubject(),
            createBody(response["response"]["log"].asString(), SocialApi::getInstance().currentUserId(),
                       engine::Engine::current().device().id()));
    }
}

void SupportUtil::gotoSupport() {
    if (!ApplicationConfig::getInstance().isMobile()) {
        sendLog("help", true);
        engine::Engine::current().device().openAddress(ApplicationConfig::getInstance().helpUrl());
    }
}

std::string SupportUtil::createSubject() {
    constexpr std::string_view PLACEHOLDER = "%game_name%";
    // Only the letter from the text is lowered, so the placeholder constant must stay in lower
    // case. The parameter is unsigned because std::tolower is undefined for negative values other
    // than EOF.
    const auto isSame = [](unsigned char letter, char wanted) { return std::tolower(letter) == wanted; };
    const std::string text = services::T::domainText("support", "subject");
    const std::string name = services::T::text("common_game_name");
    std::string subject;
    std::string_view rest = text;
    // The search goes on behind each match and never looks at the inserted name, so a name that
    // contains the placeholder can't cause an endless loop. With the name "Farm", "About
    // %Game_Name%!" gives "About Farm", and the remaining "!" is appended at the end.
    for (auto place = std::ranges::search(rest, PLACEHOLDER, isSame); !place.empty();
         place = std::ranges::search(rest, PLACEHOLDER, isSame)) {
        subject.append(rest.begin(), place.begin()).append(name);
        rest = {place.end(), rest.end()};
    }
    return subject.append(rest);
}

std::string SupportUtil::createBody(std::string_view logUrl, std::string_view socialId, std::string_view deviceId) {
    return fmt::format("\n\n\n\n\nLog:      {}\nSocialID: {}\nDeviceID: {}\n\n\n", logUrl, socialId, deviceId);
}

}  // namespace game::player
