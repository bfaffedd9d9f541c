#include "player/offline/LocalSyncProcessor.h"

#include <fmt/format.h>

#include "platform/context/AppContext.h"
#include "platform/util/Cc.h"
#include "platform/util/JsonExtension.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/recordEditing.h"

namespace game::player {

namespace {

void applyDiffEntry(Value userData, std::string_view key, const Value& value, const std::string& parentPath) {
    Value stored = userData.edit(key);
    const std::string path = fmt::format("{}.{}", parentPath, key);
    if (!stored.isMap() || !value.isMap()) {
        Cc::log(fmt::format("applyDiff :: {} : {} -> {}", path, stored.toText(), value.toText()));
        userData.set(key, value);
    } else if (key == "tutorial") {
        Cc::log("applyDiff :: tutorial");
        userData.set(key, value);
    } else {
        for (const auto& [childKey, childValue] : value.entries()) {
            applyDiffEntry(stored, childKey, childValue, path);
        }
    }
}

}  // namespace

LocalSyncProcessor& LocalSyncProcessor::instance() {
    return context::AppContext::get<LocalSyncProcessor>();
}

LocalSyncProcessor::LocalSyncProcessor()
    : _localChanged(!_syncCookie.has(LOCAL_CHANGED) || _syncCookie.getInt(LOCAL_CHANGED) == 1) {}

void LocalSyncProcessor::setLocalChanged(bool value) {
    if (value != _localChanged) {
        storeFlag(value);
    }
}

void LocalSyncProcessor::makeSynced() {
    _syncCookie.setBool(WHOLE_PLAYER, false);
    storeFlag(false);
    forEachModule([](ISyncModule& module) { module.makeSynced(); });
}

void LocalSyncProcessor::storeFlag(bool value) {
    _localChanged = value;
    _syncCookie.setBool(LOCAL_CHANGED, value);
    services::Cookie::flushNow();
}

void LocalSyncProcessor::reset() {
    _account.clear();
    for (const char* key : {ACCOUNTS, WHOLE_PLAYER, WHOLE_FARM}) {
        _syncCookie.deleteKey(key);
    }
    services::Cookie::flushNow();
}

// The accounts.

ValueList LocalSyncProcessor::accounts() const {
    return JsonExtension::jsonToArray(_syncCookie.getString(ACCOUNTS)).items();
}

void LocalSyncProcessor::storeAccounts(ValueList accounts) {
    _syncCookie.setString(ACCOUNTS, Value::list(std::move(accounts)).toText());
    services::Cookie::flushNow();
}

void LocalSyncProcessor::noteLogin(const std::string& id) {
    const ValueList known = accounts();
    _account = id;
    if (id.empty() || isForeign()) {
        return;
    }
    if (known.empty()) {
        storeAccounts({id});
    } else if (known.back() != id) {
        replaceServersPlayer();
    }
}

bool LocalSyncProcessor::isForeign() const {
    const ValueList known = accounts();
    return !_account.empty() && !known.empty() && std::ranges::find(known, Value(_account)) == known.end();
}

void LocalSyncProcessor::replaceServersPlayer() {
    _syncCookie.setBool(WHOLE_PLAYER, true);
    _syncCookie.setBool(WHOLE_FARM, true);
    storeFlag(true);
    if (!_account.empty()) {
        ValueList known = accounts();
        std::erase(known, Value(_account));
        known.emplace_back(_account);
        storeAccounts(std::move(known));
    }
}

void LocalSyncProcessor::forgetOtherAccounts() {
    if (isForeign()) {
        // Else a start after a kill in between would upload the former player to this account.
        LocalGameManager::getInstance().flushAndWait();
        _syncCookie.setBool(WHOLE_PLAYER, false);
        _syncCookie.setBool(WHOLE_FARM, false);
        storeAccounts({_account});
    }
}

bool LocalSyncProcessor::uploadsEverything() const {
    return isMarkLost() || _syncCookie.getInt(WHOLE_PLAYER) == 1;
}

void LocalSyncProcessor::onFarmReplaced() {
    _syncCookie.setBool(WHOLE_FARM, false);
    services::Cookie::flush();
}

int LocalSyncProcessor::applyDiff(const Value& diff) {
    LocalUserProcessor& userProcessor = LocalUserProcessor::instance();
    for (const std::string_view key : userProcessor.getUserUpdateField()) {
        if (hasUsableEntry(diff, key)) {
            applyDiffEntry(userProcessor.editUser(), key, diff[key], "");
        }
    }
    int found = DIFF_USER;
    forEachModule([&](ISyncModule& module) { found |= module.applyDiff(diff); });
    return found;
}

}  // namespace game::player
