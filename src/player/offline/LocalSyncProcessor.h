#pragma once

#include <string>

#include "platform/context/ModuleContainer.h"
#include "player/offline/ILocalProcessor.h"
#include "player/offline/ISyncModule.h"
#include "services/storage/Cookie.h"

namespace game::player {

/// Remembers, over restarts, that changes made offline still have to reach the server, and merges the server's answer
/// to their upload ("user.sync") back into the offline records. It owns no part of the stored record itself.
///
/// The mark speaks of one account on one server. A device may also log in to another server, or to one that has lost
/// its players, and must not give or take the wrong player there. So the user record names the accounts that its player
/// has been in.
class LocalSyncProcessor : public context::ModuleContainer<ISyncModule>, public ILocalProcessor {
public:
    // The bits of applyDiff()'s result.
    static constexpr int DIFF_LOCATIONS = 1;
    static constexpr int DIFF_LEVELS = 2;
    static constexpr int DIFF_USER = 4;

    /// The key of the user record for the accounts that the player has been in. Each has the number of the state that
    /// it and this device last had in common: the server takes from an upload what has changed since. 0 stands for
    /// none.
    static constexpr const char* AGREED = "agreed";
    /// Stands among them, with a text of its own, for a player whom the device has made and nobody else knows yet.
    static constexpr const char* MADE_HERE = "madeHere";
    /// The key of the account that the player is in, or was in last.
    static constexpr const char* ACCOUNT = "account";

    static LocalSyncProcessor& instance();

    LocalSyncProcessor();

    /// Also true while the mark is lost, as with the preferences' file.
    bool needSync() const { return _localChanged; }
    /// Whether nobody knows what the server has: then the upload must hold everything.
    bool isMarkLost() const { return _localChanged && !_syncCookie.has(LOCAL_CHANGED); }
    /// A new value is on the disk when this returns.
    void setLocalChanged(bool value);
    /// The server has taken the upload.
    void makeSynced();
    void reset() override;
    /// Adds the accounts to a record of the last version, which has kept them in the preferences.
    void updateSavedUser(Value& user) override;

    /// To be called after a login, with the account's id. If the player has been in others since, everything goes up.
    void noteLogin(const std::string& id);
    /// Whether the player of this record has never been in the account that the device is logged in to. Nothing is
    /// uploaded then, until "user.get" has told which player goes on: this one, or one that the server knows.
    bool isForeign(const Value& user) const;
    /// The same for a player who has been in others, and was not made anew after a loss.
    bool isOfOtherAccounts(const Value& user) const { return isForeign(user) && user[AGREED].size() > 0; }
    /// Names the account in the record of a player who goes on there.
    void enterAccount(Value user) const;
    /// Sets the mark so that the next uploads hold everything, and replace the server's farm; or ends all that.
    void setAllChanged(bool value);

    /// Whether the next upload holds all levels, and not only the changed ones.
    bool uploadsEverything() const;
    /// Whether the next upload of the farm replaces the server's.
    bool replacesFarm() const { return _syncCookie.getInt(WHOLE_FARM) == 1; }
    void onFarmReplaced();

    /// Merges maps entry by entry and replaces everything else; at the root only the keys of
    /// LocalUserProcessor::getUserUpdateField() count. Nothing is marked for saving, so the caller forces a flush.
    int applyDiff(const Value& diff);
    /// How many diffs this run has merged.
    int diffCount() const { return _diffCount; }

private:
    static constexpr const char* LOCAL_CHANGED = "localChanged";
    static constexpr const char* WHOLE_PLAYER = "wholePlayer";
    static constexpr const char* WHOLE_FARM = "wholeFarm";
    static constexpr const char* ACCOUNTS = "accounts";  // of the last version: a list, the latest one last

    void storeFlag(bool value);

    services::Cookie _syncCookie{"sync"};
    bool _localChanged;
    int _diffCount = 0;
    std::string _account;  // that of this run's login; empty before it
};

}  // namespace game::player
