/*
 * Fills the player's model from the server's record and replies, and passes both on to the
 * modules. A full record goes through parse(), which rebuilds the state and ends by applying any
 * deferred changes; replies go through updateData(), which changes only what they name, apart from
 * the currency, whose amounts are read together. Both hand the same data to each module, which
 * picks out its own entries. Deferred changes wait in one field until updateUserIfNeed() sends
 * them through updateData() like an ordinary reply. The questions about videos, policy and markets
 * are answered from these fields and the configuration.
 */
#include "player/user/User.h"

#include <algorithm>

#include "platform/base/Log.h"
#include "platform/context/AppContext.h"
#include "player/M3Repository.h"
#include "player/analytics/session/SessionManager.h"
#include "player/billing/BillingAction.h"
#include "player/checkedEntries.h"
#include "player/config/RemoteConfigController.h"
#include "player/events/GameEventsManager.h"
#include "player/offline/LocalGameManager.h"
#include "player/tasks/TasksManager.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

using shell::ApplicationConfig;

User& User::instance() {
    return context::AppContext::get<User>();
}

User::User() : _tasks(make<TasksManager>()), _gameEvents(make<GameEventsManager>()) {}

User::~User() = default;

void User::dispose() {
    _tasks->dispose();
    _gameEvents->dispose();
}

// The currency, the profile and the billing action stay, so loaded() doesn't change its answer.
void User::clear() {
    _tasks->clear();
    _tutorial.clear();
    forEachModule([](IUserModule& module) { module.clear(); });
}

void User::parse(const Value& data) {
    if (!data.isMap()) {
        return;
    }
    updateCurrency(mapEntry(data, "currency"));
    // From here on loaded() is true, which updateUserIfNeed() below relies on: updateData() would
    // otherwise ignore the deferred changes.
    _billingAction = make<BillingAction>(mapEntry(data, "billingAction"));
    _profileType = intEntry(data, "profileType", 1);
    _profileGroup = intEntry(data, "profileGroup", 0);
    // The shop's values fall back to the game's, which therefore must be read first. A record with
    // profileType 3 and no shopProfileType gives 3 for both.
    _shopProfileGroup = intEntry(data, "shopProfileGroup", _profileGroup);
    _shopProfileType = intEntry(data, "shopProfileType", _profileType);
    _countryCode = data["country_code"].asString();
    _deferredUpdate = mapEntry(data, "updates");
    // In a full record a missing entry means linked; in a reply it leaves the flag as it was.
    hasLinkedAccount = !data.has("hasLinkedAccount") || data["hasLinkedAccount"].asBool();
    _rateDialogEnabled = data["rateDialogEnabled"].asBool();
    lastLogin = data["lastLogin"].asInt64();
    _customName = data["customName"].asString();
    acceptedPolicyVersion = data["acceptedPolicyVersion"].asInt();

    _tasks->clear();
    _gameEvents->clear();
    _tutorial.parse(mapEntry(data, "tutorial"));
    forEachModule([&](IUserModule& module) { module.parse(data); });
    if (const Value& events = listEntry(data, "events"); !events.isNull()) {
        _gameEvents->parse(events);
    }
    // Comes after the modules have parsed, so that the deferred changes land on top of the new
    // record instead of being overwritten by it.
    updateUserIfNeed();
    const Value& flags = mapEntry(data, "analyticsFlags");
    // Falls back to an empty map, because setAnalyticsFlag() writes into this value.
    _analyticsFlags = flags.isNull() ? Value::map() : Value(flags);
}

void User::updateData(const Value& response) {
    if (!response.isMap() || !loaded()) {
        return;
    }
    updateOwnFields(response);
    // The modules and events take their data before progress is checked and "userUpdated" is
    // raised, so both work with the new values.
    forEachModule([&](IUserModule& module) { module.updateData(response); });
    _gameEvents->updateData(listEntry(response, "events"));
    _gameEvents->checkAllProgress();
    M3Repository::getInstance().dispatchUserUpdate();
    SessionManager::sendCoinsForSessionEnd();
}

void User::updateOwnFields(const Value& response) {
    updateCurrency(mapEntry(response, "currency"));
    _tutorial.parse(mapEntry(response, "tutorial"));
    if (response.has("removeBillingAction")) {
        // Reads an empty value into the existing object. Resetting the pointer would make loaded()
        // false and stop further updates.
        _billingAction->parse({});
    } else if (response.has("billingAction")) {
        _billingAction->parse(mapEntry(response, "billingAction"));
    }
    // A missing entry reads as 0, which these four methods ignore.
    updateShopProfileType(response["shopProfileType"].asInt());
    updateProfileType(response["profileType"].asInt());
    updateShopProfileGroup(response["shopProfileGroup"].asInt());
    updateProfileGroup(response["profileGroup"].asInt());
    // New deferred changes replace those still waiting; they aren't merged.
    if (response.has("updates")) {
        _deferredUpdate = mapEntry(response, "updates");
    }
    hasLinkedAccount = response["hasLinkedAccount"].asBool(hasLinkedAccount);
    _rateDialogEnabled = response["rateDialogEnabled"].asBool(_rateDialogEnabled);
    if (const Value& flags = mapEntry(response, "analyticsFlags"); !flags.isNull()) {
        _analyticsFlags = flags;
    }
    lastLogin = response["lastLogin"].asInt64(lastLogin);
    if (response.has("customName")) {
        _customName = response["customName"].asString();
    }
}

void User::updateUserIfNeed() {
    // Taken out before it is applied, so it can't be applied twice, and an "updates" entry inside
    // it is kept for the next call.
    const Value update = std::exchange(_deferredUpdate, {});
    if (!update.isNull()) {
        updateData(update);
        // Wrapped in "response" to give the offline record the shape of a reply.
        LocalGameManager::getInstance().updateFromResponse(Value::map({{"response", update}}));
    }
}

int User::getUserValue(std::string_view name) const {
    std::optional<int> value;
    // The first module with an answer wins, even if the answer is 0, and later ones aren't asked.
    forEachModule([&](const IUserModule& module) { value = value ? value : module.getUserValue(name); });
    if (value) {
        return *value;
    }
    return name == "coins"     ? _currency.coins
           : name == "stars"   ? _currency.stars
           : name == "invites" ? _currency.invites
                               : 0;
}

void User::activateWillChurnBonus() {
    forEachModule([](IUserModule& module) { module.activateWillChurnBonus(); });
}

void User::updateProfileType(int type) {
    // Raises the event only for a real change: 2 after 2, or 0, is silent.
    if (replaceUnlessZero(_profileType, type)) {
        M3Repository::getInstance().dispatchProfileTypeUpdate();
    }
}

void User::updateShopProfileType(int type) {
    if (replaceUnlessZero(_shopProfileType, type)) {
        M3Repository::getInstance().dispatchShopProfileTypeUpdate();
    }
}

bool User::canSeeVideoAdv() const {
    return canSeeVideo(ApplicationConfig::getInstance().isAdVideoEnabled());
}

bool User::canSeePrefailVideoAdv() const {
    return canSeeVideo(ApplicationConfig::getInstance().isAdPreFailVideoEnabled());
}

bool User::canSeeVideo(bool enabledForNonPayers) const {
    if (!ApplicationConfig::getInstance().isRealUserId()) {
        return false;
    }
    // Players targeted by the remote configuration see videos even if they pay or the switch is
    // off. For others the game's payer type decides, not the shop's.
    return RemoteConfigController::getInstance().targetsPlayer(RemoteConfigController::VIDEO_ADS) ||
           (enabledForNonPayers && !isPayed(false));
}

bool User::isNeedToAcceptPolicy() const {
    const ApplicationConfig& config = ApplicationConfig::getInstance();
    return config.showPolicyDialog() && acceptedPolicyVersion < config.policyVersion();
}

bool User::isCoreMarketUser() const {
    constexpr std::string_view CORE_MARKETS[] = {"US", "GB", "AU", "CA", "NZ"};
    // The match is exact, so an empty country code is in no core market.
    return std::ranges::count(CORE_MARKETS, _countryCode) > 0;
}

}  // namespace game::player
