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
/// its players, and must not give or take the wrong player there. So the processor remembers in which accounts the
/// stored player has been.
class LocalSyncProcessor : public context::ModuleContainer<ISyncModule>, public ILocalProcessor {
public:
    // The bits of applyDiff()'s result.
    static constexpr int DIFF_LOCATIONS = 1;
    static constexpr int DIFF_LEVELS = 2;
    static constexpr int DIFF_USER = 4;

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

    /// To be called after a login, with the account's id. If the player has been in others since, everything goes up.
    void noteLogin(const std::string& id);
    /// Whether the stored player has never been in the account that the device is logged in to. Nothing is uploaded
    /// then, until "user.get" has told which player goes on: this one, or one that the server knows.
    bool isForeign() const;
    /// The stored player goes on in this account: the next uploads replace all that the server has, also the farm.
    void replaceServersPlayer();
    /// To be called when the server's player has replaced the stored one.
    void forgetOtherAccounts();

    /// Whether the next upload holds all levels, and not only the changed ones.
    bool uploadsEverything() const;
    /// Whether the next upload of the farm replaces the server's.
    bool replacesFarm() const { return _syncCookie.getInt(WHOLE_FARM) == 1; }
    void onFarmReplaced();

    /// Merges maps entry by entry and replaces everything else; at the root only the keys of
    /// LocalUserProcessor::getUserUpdateField() count. Nothing is marked for saving, so the caller forces a flush.
    int applyDiff(const Value& diff);

private:
    static constexpr const char* LOCAL_CHANGED = "localChanged";
    static constexpr const char* WHOLE_PLAYER = "wholePlayer";
    static constexpr const char* WHOLE_FARM = "wholeFarm";
    static constexpr const char* ACCOUNTS = "accounts";  // the latest one last

    void storeFlag(bool value);
    ValueList accounts() const;
    void storeAccounts(ValueList accounts);

    services::Cookie _syncCookie{"sync"};
    bool _localChanged;
    std::string _account;  // that of this run's login; empty before it
};

}  // namespace game::player
