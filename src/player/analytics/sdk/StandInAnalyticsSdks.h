#pragma once

#include "player/analytics/sdk/IAmplitudeSdk.h"
#include "player/analytics/sdk/IAppsFlyerSdk.h"
#include "player/analytics/sdk/IFirebaseSdk.h"
#include "player/analytics/sdk/IGameAnalyticsClient.h"
#include "player/analytics/sdk/IGameServicesSdk.h"
#include "player/stand_in/StandInScript.h"

namespace game::player {

/// Stands in for the SDKs of all analytics services. It sends nothing anywhere, and only keeps one journal of its
/// latest calls. Keys and receipts are left out of it.
class StandInAnalyticsSdks : public Object,
                             public IAmplitudeSdk,
                             public IAppsFlyerSdk,
                             public IFirebaseSdk,
                             public IGameAnalyticsClient,
                             public IGameServicesSdk {
public:
    /// Adds the stand-in to the application's context as all five ports, unless they are there.
    static void install();

    void initAmplitude(std::string_view apiKey) override;
    void setUserId(const std::optional<std::string>& id) override;
    void logEvent(std::string_view type, std::string_view propertiesJson) override;
    void setUserProperty(std::string_view key, std::string_view value, bool once) override;

    void initAppsFlyer(std::string_view developerKey, std::string_view appId) override;
    void trackAppLaunch() override;
    void trackRichEvent(std::string_view name, const Value& values) override;

    void logFirebaseEvent(std::string_view name, const Value& params) override;
    void logPurchase(std::string_view currency, float value) override;
    void setFirebaseProperty(std::string_view key, std::string_view value) override;

    void initGameAnalytics(const Settings& settings) override;
    void newUserEvent(const User& user) override;
    void newDesignEvent(std::string_view event, double value, const Place& place) override;
    void newBusinessEvent(std::string_view event, int amount, std::string_view currency, const Place& place) override;
    void newErrorEvent(std::string_view message, std::string_view severity, const Place& place) override;
    void newResourceEvent(std::string_view flowType, std::string_view currency, const Value& itemType,
                          const Value& itemId, double amount, const Area& area) override;
    void newProgressionEvent(std::string_view status, const Value& progression, double value, int attemptNum) override;

    void setConsentDelegate(ConsentDelegate delegate) override { consentDelegate = std::move(delegate); }
    void initGameServices(std::string_view appId, std::string_view secret) override;
    void onAppStart() override;
    void onAppStop() override;
    std::vector<std::string> knownUserIds() const override { return _registeredUsers; }
    void registerUser(std::string_view id) override;
    void authorizeUser(std::string_view id) override;
    void logoutUser() override;
    void sendPayment(std::string_view json, std::string_view signature) override;

    /// Calls are named by service and operation, "Amplitude.logEvent", and have a list of arguments. One whose scripted
    /// outcome is Error throws.
    StandInScript script;
    ConsentDelegate consentDelegate;

private:
    void note(const char* name, std::initializer_list<Value> arguments = {});

    std::vector<std::string> _registeredUsers;
};

}  // namespace game::player
