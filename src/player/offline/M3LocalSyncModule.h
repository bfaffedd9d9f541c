#pragma once

#include "player/offline/ISyncModule.h"

namespace game::player {

/// Merges the level and location records of the server's diff into the offline ones.
class M3LocalSyncModule : public Object, public ISyncModule {
public:
    static M3LocalSyncModule& instance();

    /// Allows the daily bonus to be claimed offline again.
    void makeSynced() override;
    /// A record that is missing is created first; entries that the diff doesn't name stay.
    int applyDiff(const Value& diff) override;

    /// Removes the marks of all records that waited to reach the server.
    void makeLevelsAndLocationsSynced();
};

}  // namespace game::player
