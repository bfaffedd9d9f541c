#pragma once

#include "platform/base/Value.h"

namespace game::player {

/// One game's share in the synchronisation of offline changes; see LocalSyncProcessor.
class ISyncModule {
public:
    virtual ~ISyncModule() = default;

    /// The server has taken the changes that were waiting.
    virtual void makeSynced() = 0;
    /// Merges the module's part of the server's diff. Returns the LocalSyncProcessor::DIFF_ bits of what it found.
    virtual int applyDiff(const Value& diff) = 0;
};

}  // namespace game::player
