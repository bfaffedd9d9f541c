#include "player/commands/SessionCommands.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "match3/levels/LocationManager.h"
#include "net/ApiConnector.h"
#include "platform/base/Numbers.h"
#include "platform/engine/Device.h"
#include "platform/engine/Engine.h"
#include "platform/util/Cc.h"
#include "platform/util/DictionaryUtils.h"
#include "platform/util/JsonExtension.h"
#include "player/billing/creditPurchase.h"
#include "player/commands/replyShapes.h"
#include "player/offline/InterruptedLevel.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/M3LocalLevelsProcessor.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/offline/UserLocalTimestamp.h"
#include "player/offline/keepWins.h"
#include "player/offline/withChanges.h"
#include "player/session/applySyncDiff.h"
#include "player/social/SocialApi.h"
#include "player/social/saveStartParameter.h"
#include "player/time/TimeUtil.h"
#include "player/user/User.h"
#include "services/device/NativeAppHelper.h"
#include "services/storage/LocalData.h"
#include "services/text/ErrorT.h"
#include "shell/Repository.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

namespace {

services::LocalDataUtil& savedReplies() {
    return shell::Repository::getInstance()->localDataUtil();
}

/// A reply that the game comes with, and can't start offline without.
Value requiredReply(std::string_view key, std::string_view description) {
    Value reply = savedReplies().getSavedResponse(key, "response");
    if (!reply["response"].isMap()) {  // the saved copy and its backup are damaged
        const auto packed = savedReplies().readResponse(key, services::LocalDataUtil::Copy::Embedded);
        reply = packed && packed->isIntact() ? JsonExtension::jsonToDictionary(packed->json) : Value();
    }
    if (!reply["response"].isMap()) {
        throw std::runtime_error(fmt::format("No {} ! {}", description, services::ErrorT::DAMAGED_MARK));
    }
    return reply;
}

/// Tells whether the game was updated since a reply was saved.
std::string packedDigest(std::string_view key) {
    const auto packed = savedReplies().readResponse(key, services::LocalDataUtil::Copy::Embedded);
    return packed ? packed->hash : "";
}

Value newPlayer() {
    return requiredReply("user.template", "user template");
}

int64_t installDateUTC() {
    services::LocalData& preferences = services::LocalData::getInstance();
    if (preferences.getFloat("first_session_date") <= 0) {
        preferences.setFloat("first_session_date", TimeUtil::getUTCTime());
    }
    return toInt64(preferences.getFloat("first_session_date"));
}

/// Loads the stored player and returns it as a reply; null when none is stored.
Value loadStoredUser() {
    Value stored = LocalGameManager::getInstance().loadFromLocalData();
    if (!stored.isNull()) {
        LocalGameManager::getInstance().loadFromResponse(stored, false);
        if (InterruptedLevel::instance().hasWin()) {
            M3LocalUserModule::instance().checkReservedLives(false);
        } else {
            M3LocalUserModule::instance().takeLifeOfInterruptedLevel();
        }
        stored.edit("response").set("lives", M3LocalUserModule::instance().getLives());
    }
    return stored;
}

/// Whether the server has lost the player, or has never had one: it lacks wins of which it was told, or has a new
/// player where the stored one has never been.
bool lacksPlayer(const Value& received, const Value& known) {
    const LocalSyncProcessor& sync = LocalSyncProcessor::instance();
    if (sync.isForeign(known)) {
        return received[CREDITED_PAYMENTS_KEY].size() == 0 && !keepWins(received, newPlayer()["response"]);
    }
    return known.isMap() && !sync.needSync() && keepWins(known, received.clone());  // what is unsent can't be there
}

constexpr const char* PRESENTS = "adminRewards";

/// The makers' presents are in one reply only, and then on the device until their dialog has shown them.
Value unseenPresents(const Value& known, const Value& response) {
    const Value& received = response[PRESENTS];
    return (received.size() > 0 ? received : known[PRESENTS]).clone();
}

/// The levels' own file outlives the rest of the player.
Value savedProgress() {
    Value saved = LocalGameManager::getInstance().loadFromLocalData().edit("response");
    return saved.isMap() ? saved : savedReplies().getSavedResponse(M3LocalLevelsProcessor::STORE_KEY, "levels");
}

/// Opens the locations of the levels that the player has reached, and counts the stars.
void deduceFromLevels() {
    M3LocalLevelsProcessor& levels = M3LocalLevelsProcessor::instance();
    M3LocalLocationsProcessor& locations = M3LocalUserModule::instance().locationProcessor();
    for (const Value& record : levels.getLevels().items()) {
        const int level = record["level"].asInt();
        const auto location = match3::LocationManager::getInstance().getLocationFromLevel(level, true);
        if (!location || location->isEvent) {
            continue;
        }
        locations.createLocation(location->location);
        if (level == location->levelEnd() && record["completed"].asInt() != 0) {
            locations.completeLocation(location->location);
        }
    }
    LocalUserProcessor::instance().setStars(levels.getTotalStars());
}

/// A new player, who takes over the levels if only their file is left of an earlier one. The farm does the same.
Value createUserFromTemplate() {
    Value user = newPlayer();
    UserLocalTimestamp::updateLivesRestored(user);
    UserLocalTimestamp::updateAllLocationsAdded(user);
    UserLocalTimestamp::updateAllLevelsAdded(user);
    const Value saved = savedReplies().getSavedResponse(M3LocalLevelsProcessor::STORE_KEY, "levels");
    Value agreed = Value::map();
    if (LocalSyncProcessor::instance().isMarkLost()) {
        agreed.set(LocalSyncProcessor::MADE_HERE, std::to_string(toInt64(TimeUtil::instance().serverTimeMs())));
    } else {  // the mark comes with a server, which has an older player
        user.edit("response").edit("builder").set(LocalUserProcessor::MAKESHIFT, true);
    }
    user.edit("response").set(LocalSyncProcessor::AGREED, agreed);
    LocalGameManager& player = LocalGameManager::getInstance();
    if (saved.isNull()) {
        player.loadFromResponse(user, true);
        return user;
    }
    user.edit("response").set("levels", saved["levels"]);
    player.loadFromResponse(user, false);
    deduceFromLevels();
    player.flush(true);
    return player.loadFromLocalData();
}

/// Adds the device's wins to the player that the server has sent, and goes on with that one.
void takeServersPlayer(Value& reply) {
    Value user = reply.edit("response");
    const Value known = savedProgress();
    const bool lacksWins = keepWins(known, user);
    LocalGameManager& player = LocalGameManager::getInstance();
    LocalSyncProcessor& sync = LocalSyncProcessor::instance();
    const bool isOfOtherAccounts = sync.isOfOtherAccounts(known);
    const Value farm = user["builder"].clone();
    sync.enterAccount(user);
    if (!user.has(LocalSyncProcessor::ACCOUNT) && known.has(LocalSyncProcessor::ACCOUNT)) {
        // A start that gets its connection late goes on in its last login's account.
        user.set(LocalSyncProcessor::ACCOUNT, known[LocalSyncProcessor::ACCOUNT]);
    }
    player.loadFromResponse(reply, false);
    if (isOfOtherAccounts) {
        player.updateFromResponse(Value::map({{"response", Value::map({{"builder", farm}})}}));
        sync.setAllChanged(false);
    }
    if (lacksWins) {
        deduceFromLevels();
        for (const char* key : {"locations", "currency"}) {
            user.set(key, LocalUserProcessor::instance().getUser()[key].clone());
        }
    }
    player.flush(true);
    sync.setLocalChanged(lacksWins);
}

}  // namespace

// mobile.login

MethodMobileLogin::MethodMobileLogin()
    : Method("mobile.login",
             {{"deviceId", engine::Engine::current().device().id()},
              {"installDateUTC", installDateUTC()},
              {"lang", getDefaultLanguage()},
              {"adId", engine::Engine::current().device().advertisingId},
              {"pushToken", services::NativeAppHelper::getPushToken()},
              {"userToken", SocialApi::getInstance().accessToken()}},
             {.customResponse = true, .updateLocalData = false, .versionCheck = false}) {
    Cc::logch(method(), "Ad id is:", _params["adId"]);
}

std::string MethodMobileLogin::getDefaultLanguage() {
    services::LocalData& preferences = services::LocalData::getInstance();
    if (preferences.getString("language").empty()) {
        preferences.setString("language", services::NativeAppHelper::getDeviceLang());
    }
    return preferences.getString("language");
}

Value MethodMobileLogin::emulateServerResponse() {
    if (isOnline()) {
        return {};
    }
    // The start parameters are the saved login, as the start has checked it and pointed it at its server.
    Value parameters = shell::ApplicationConfig::getInstance().config().clone();
    parameters.set("lang", _params["lang"]);
    return Value::map({{"response", parameters}});
}

bool MethodMobileLogin::isValidReply(const Value& reply) const {
    return isUsableLogin(reply["response"]);
}

void MethodMobileLogin::checkServerResponse(Value& reply) {
    Value saved = DictionaryUtils::clone(reply);
    saved.set(PACKED,
              savedReplies().forceGetResponse(SAVED_LOGIN, services::LocalDataUtil::Copy::Embedded)["response"]);
    savedReplies().updateSavedResponse(SAVED_LOGIN, saved);
    const Value& account = reply["response"]["userId"];  // a text or a number
    LocalSyncProcessor::instance().noteLogin(account.isNull() ? "" : account.toText());
}

// user.sync

MethodUserSync::MethodUserSync(bool forceSync, bool waitForServer, net::ReplyCallback onServerReply)
    : Method("user.sync", {{"data", NOT_SHOWN}}, {.customResponse = true, .versionCheck = false}),
      _forceSync(forceSync),
      _waitForServer(waitForServer),
      _onServerReply(std::move(onServerReply)) {}

void MethodUserSync::prepareData() {
    _dataToSync = LocalGameManager::getInstance().loadFromLocalDataForSync()["response"];
    _localChangeCount = api().localChangeCount();
    _diffCount = LocalSyncProcessor::instance().diffCount();
}

void MethodUserSync::addParamsIntoDictionary(Value& vars) {
    if (_dataToSync.isNull()) {
        prepareData();
    }
    vars.set("data", _dataToSync);
}

Value MethodUserSync::emulateServerResponse() {
    if (_dataToSync.isNull() && (_forceSync || LocalSyncProcessor::instance().needSync())) {
        prepareData();
    }
    if (_dataToSync.isNull()) {
        skipRequest();
        return makeResponse(Value::map());
    }
    if (!isOnline()) {
        return makeResponse(net::ApiConnector::makeNoInternetResponse());
    }
    return _waitForServer ? Value() : makeResponse(Value::map());
}

bool MethodUserSync::isValidReply(const Value& reply) const {
    return reply.has("response") && isWellFormedUserData(reply["response"]) &&
           isWellFormedDiff(reply["response"]["diff"]);
}

void MethodUserSync::checkServerResponse(Value& reply) {
    if (User::instance().loaded()) {  // else "user.get" follows
        putLaterChangesOnTop(reply.edit("response").edit("diff"));
        LocalSyncProcessor::instance().enterAccount(LocalUserProcessor::instance().editUser());
        LocalUserProcessor::instance().userChanged();
    }
    if (!_waitForServer) {
        _onServerReply(reply);
    }
    if (api().localChangeCount() == _localChangeCount) {  // else there are changes that this upload lacks
        LocalSyncProcessor::instance().makeSynced();
    }
}

/// The answer is that to the upload, and would take back what the player has bought since. If another answer has come
/// since, what it has brought is no change of the player's, and would count twice.
void MethodUserSync::putLaterChangesOnTop(Value diff) const {
    if (!diff.isMap() || LocalSyncProcessor::instance().diffCount() != _diffCount) {
        return;
    }
    const Value stored = LocalGameManager::getInstance().loadFromLocalData();
    const Value& now = stored["response"];
    for (const std::string_view key : LocalUserProcessor::instance().getUserUpdateField()) {
        const auto only = [key](const Value& record) { return Value::map({{key, record[key]}}); };
        if (diff.has(key) && now.has(key)) {
            diff.set(key, withChanges(only(diff), only(_dataToSync), only(now))[key]);
        }
    }
}

// sync.time

MethodSyncTime::MethodSyncTime(double time)
    : Method("sync.time", {{"time", toInt64(time)}},
             {.maxTries = 5, .customResponse = true, .updateLocalData = false, .versionCheck = false}) {}

Value MethodSyncTime::emulateServerResponse() {
    const Value& time = _params["time"];
    return answerWhenOffline(Value::map({{"clientTime", time}, {"serverTime", time}, {"offset", 0}}));
}

/// A clock that is centuries off would end or hold up all that takes time, also in later starts.
bool MethodSyncTime::isValidReply(const Value& reply) const {
    constexpr double YEAR_2001 = 1e12;
    constexpr double YEAR_2286 = 1e13;
    const Value& serverTime = reply["response"]["serverTime"];
    return serverTime.isNumber() && serverTime.asDouble() > YEAR_2001 && serverTime.asDouble() < YEAR_2286;
}

// config.game

Value MethodConfigGame::emulateServerResponse() {
    if (isOnline()) {
        return {};
    }
    Value saved = requiredReply(method(), "config.game response");
    const bool isOutdated = saved[PACKED] != packedDigest(method()) &&
                            savedReplies().readResponse(method(), services::LocalDataUtil::Copy::Saved).has_value();
    return isValidReply(saved) && !isOutdated
               ? saved
               : savedReplies().forceGetResponse(method(), services::LocalDataUtil::Copy::Embedded);
}

bool MethodConfigGame::isValidReply(const Value& reply) const {
    return isUsableConfiguration(reply["response"]);
}

void MethodConfigGame::checkServerResponse(Value& reply) {
    Value saved = DictionaryUtils::clone(reply);
    saved.set(PACKED, packedDigest(method()));
    savedReplies().updateSavedResponse(method(), saved);
}

// user.get

Value MethodUserGet::emulateServerResponse() {
    if (isOnline()) {
        Cc::logch("UserGet", "Game is online, load from network");
        return {};
    }
    Value stored = loadStoredUser();
    Cc::logch("UserGet",
              stored.isNull() ? "Game is offline, create from template" : "Game is offline, load from local storage");
    return stored.isNull() ? createUserFromTemplate() : stored;
}

bool MethodUserGet::isValidReply(const Value& reply) const {
    return isWholeUserRecord(reply["response"]);
}

void MethodUserGet::checkServerResponse(Value& reply) {
    const Value device = LocalGameManager::getInstance().loadFromLocalData();
    const Value& known = device["response"];
    const Value presents = unseenPresents(known, reply["response"]);
    LocalSyncProcessor& sync = LocalSyncProcessor::instance();
    const bool isLostThere = lacksPlayer(reply["response"], known);
    if (isLostThere) {
        sync.setAllChanged(true);
    }
    const bool hasUnsent = sync.needSync() && known.has("levels") && !sync.isForeign(known);
    const Value stored = isLostThere || hasUnsent ? loadStoredUser() : Value();
    const bool isServersBetter = stored.isNull();
    if (!isServersBetter) {
        Cc::logch("UserGet", "The stored player has changes that the server lacks, and stays");
        reply.set("response", stored["response"].clone());
        sync.enterAccount(LocalUserProcessor::instance().editUser());
        LocalGameManager::getInstance().flush(true);
    }
    if (presents.size() > 0) {
        reply.edit("response").set(PRESENTS, presents);
        LocalUserProcessor::instance().updateParam(PRESENTS, presents);
    }
    if (isServersBetter) {
        takeServersPlayer(reply);
    }
    if (sync.needSync()) {
        api().addUrgentCommand(make<MethodUserSync>(false, false, &applySyncReply));
    }
}

}  // namespace game::player
