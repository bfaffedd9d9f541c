/*
 * Keeps the marks in the preferences that offline changes still await an upload, and merges the
 * server's answer into the user record. noteLogin() sets the account that isForeign() and
 * enterAccount() compare with the record's own list, so the later answers depend on it. The marks
 * survive a restart, while the account is known only after this run's login. A finished upload
 * ends in makeSynced(), but the farm's mark has its own end in onFarmReplaced().
 */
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

// Works on the record in place: the handles passed down share its maps. With {"coins": 5, "stars":
// 2} stored, a diff of {"coins": 7} sets the coins and leaves the stars at 2.
void applyDiffEntry(Value userData, std::string_view key, const Value& value, const std::string& parentPath) {
    Value stored = userData.edit(key);
    const std::string path = fmt::format("{}.{}", parentPath, key);
    if (!stored.isMap() || !value.isMap()) {
        Cc::log(fmt::format("applyDiff :: {} : {} -> {}", path, stored.toText(), value.toText()));
        userData.set(key, value);
    } else if (key == "tutorial" || key == LocalSyncProcessor::AGREED) {
        // Replaced whole at whatever depth the key stands, because a merge would keep entries that
        // the diff no longer has.
        Cc::log(fmt::format("applyDiff :: {}", key));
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

// A missing key counts as changed, so a lost mark leads to an upload and not to lost progress.
// _syncCookie has to stay declared before _localChanged, which is computed from it.
LocalSyncProcessor::LocalSyncProcessor()
    : _localChanged(!_syncCookie.has(LOCAL_CHANGED) || _syncCookie.getInt(LOCAL_CHANGED) == 1) {}

// While the mark is lost, _localChanged is already true, so passing true writes nothing and
// isMarkLost() goes on holding.
void LocalSyncProcessor::setLocalChanged(bool value) {
    if (value != _localChanged) {
        storeFlag(value);
    }
}

// The whole-player key is written first, so that the flush in storeFlag() covers it as well. The
// whole-farm key stays, since this upload doesn't settle the farm.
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

void LocalSyncProcessor::noteLogin(const std::string& id) {
    _account = id;
    const Value stored = LocalGameManager::getInstance().loadFromLocalData();
    const Value& user = stored["response"];
    // With agreed {"a": 3, "b": 1} and account "a", a login to "b" marks everything for upload. A
    // login to "c" is foreign and marks nothing.
    if (!id.empty() && user.has(ACCOUNT) && user[ACCOUNT] != id && !isForeign(user)) {
        setAllChanged(true);
    }
}

// A record without the map is not foreign, and neither is one with MADE_HERE. Before a login, one
// known account is enough; an empty map is foreign in either case.
bool LocalSyncProcessor::isForeign(const Value& user) const {
    const Value& agreed = user[AGREED];
    const bool isKnown = _account.empty() ? agreed.size() > 0 : agreed.has(_account);
    return agreed.isMap() && !isKnown && !agreed.has(MADE_HERE);
}

void LocalSyncProcessor::enterAccount(Value user) const {
    if (_account.empty()) {
        return;
    }
    Value agreed = mapAt(user, AGREED);
    agreed.remove(MADE_HERE);
    // An account known from before keeps its number, so that only later changes count as new
    // there.
    if (!agreed.has(_account)) {
        agreed.set(_account, 0);
    }
    user.set(ACCOUNT, _account);
}

void LocalSyncProcessor::updateSavedUser(Value& user) {
    if (user.has(AGREED)) {
        return;
    }
    if (user.remove(LocalUserProcessor::MAKESHIFT)) {  // made anew after a loss, and must not replace the server's
        // The empty map makes the record foreign to each account, while isOfOtherAccounts() stays
        // false for it.
        user.set(AGREED, Value::map());
        return;
    }
    const Value accounts = JsonExtension::jsonToArray(_syncCookie.getString(ACCOUNTS));
    // The last account wins: ["a", "b"] gives agreed {"a": 0, "b": 0} and account "b". An empty
    // list adds no map.
    for (const Value& account : accounts.items()) {
        mapAt(user, AGREED).set(account.asString(), 0);
        user.set(ACCOUNT, account);
    }
}

void LocalSyncProcessor::setAllChanged(bool value) {
    _syncCookie.setBool(WHOLE_PLAYER, value);
    _syncCookie.setBool(WHOLE_FARM, value);
    storeFlag(value);
}

bool LocalSyncProcessor::uploadsEverything() const {
    return isMarkLost() || _syncCookie.getInt(WHOLE_PLAYER) == 1;
}

void LocalSyncProcessor::onFarmReplaced() {
    _syncCookie.setBool(WHOLE_FARM, false);
    services::Cookie::flush();
}

// The user bit is set even when the diff changes nothing; a module that reports DIFF_LOCATIONS
// makes the result 4 | 1 = 5.
int LocalSyncProcessor::applyDiff(const Value& diff) {
    ++_diffCount;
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
