#pragma once

#include "platform/context/ModuleContainer.h"
#include "player/offline/ILocalProcessor.h"
#include "player/offline/ISyncModule.h"
#include "services/storage/Cookie.h"

namespace game::player {

/// Remembers, over restarts, that changes made offline still have to reach the server, and merges the server's answer
/// to their upload ("user.sync") back into the offline records. It owns no part of the stored record itself.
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

    /// Merges maps entry by entry and replaces everything else; at the root only the keys of
    /// LocalUserProcessor::getUserUpdateField() count. Nothing is marked for saving, so the caller forces a flush.
    int applyDiff(const Value& diff);

private:
    static constexpr const char* LOCAL_CHANGED = "localChanged";

    void storeFlag(bool value);

    services::Cookie _syncCookie{"sync"};
    bool _localChanged;
};

}  // namespace game::player
