/*
 * Starts the game-services SDK, tells it who is playing and passes on pauses and Google Play
 * payments. _sdk is the switch: init() sets it once it has an id and a key, and until then the
 * other public methods do nothing. The consent callbacks lead back to showGDPR(), which starts the
 * SDK again with the stored id and key.
 */
#include "player/analytics/trackers/ZARAExtension.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/base/Json.h"
#include "platform/context/AppContext.h"
#include "player/analytics/sdk/StandInAnalyticsSdks.h"
#include "player/analytics/trackers/trackerRules.h"

namespace game::player {

ZARAExtension& ZARAExtension::getInstance() {
    return context::AppContext::getOrAdd<ZARAExtension>();
}

void ZARAExtension::init(std::string_view id, std::string_view key) {
    if (id.empty() || key.empty()) {
        Cc::log("ZARA id is empty");
        return;
    }
    // A second call is ignored, so the first id and key hold for the whole run.
    if (_sdk) {
        return;
    }
    Cc::log(fmt::format("Init ZARA with id = {}", id));
    StandInAnalyticsSdks::install();
    _sdk = &context::AppContext::get<IGameServicesSdk>();
    _appId = id;
    _secret = key;
    // Set before the first start, so that an answer arriving during it finds its receiver.
    _sdk->setConsentDelegate({{this, &ZARAExtension::onUserHasAcceptedGDPR}, {this, &ZARAExtension::onGDPRError}});
    showGDPR();
}

void ZARAExtension::showGDPR() {
    callSdk("ZARA init ", [this] { _sdk->initGameServices(_appId, _secret); });
}

void ZARAExtension::onUserHasAcceptedGDPR(bool /*withAdvertising*/) {
    Cc::logch("GDPR", "User has accepted GDPR");
    showGDPR();
}

void ZARAExtension::onGDPRError() {
    Cc::logch("GDPR", "GDPR Error");
    showGDPR();
}

void ZARAExtension::setUserId(const std::string& userId) {
    // _currentUserId is empty at first and equals no string, so the first id always goes through.
    if (!_sdk || userId == _currentUserId) {
        return;
    }
    callSdk("ZARA SetUserId ", [&] {
        _sdk->logoutUser();
        if (std::ranges::count(_sdk->knownUserIds(), userId) == 0) {
            _sdk->registerUser(userId);
        }
        _sdk->authorizeUser(userId);
        // Remembered last: if a step above throws, the next call with the same id tries again.
        _currentUserId = userId;
    });
}

void ZARAExtension::onPause(bool isPause) {
    if (_sdk) {
        callSdk("ZARA onPause ", [&] { isPause ? _sdk->onAppStop() : _sdk->onAppStart(); });
    }
}

void ZARAExtension::trackPayment(std::string_view receipt) {
    // Without the SDK the receipt isn't read; the null value then fails the check of "Store"
    // below.
    const Value parsed = _sdk ? readJson(receipt).value_or(Value()) : Value();
    if (parsed["Store"] != "GooglePlay") {
        return;
    }
    // The payload is JSON text inside the JSON receipt, so it takes a second reading. If that
    // fails, nothing is sent.
    if (const std::optional<Value> payload = readJson(parsed["Payload"].asString())) {
        callSdk("ZARA trackPayment ",
                [&] { _sdk->sendPayment((*payload)["json"].asString(), (*payload)["signature"].asString()); });
    }
}

}  // namespace game::player
