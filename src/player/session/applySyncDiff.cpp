#include "player/session/applySyncDiff.h"

#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalSyncProcessor.h"

namespace game::player {

int applySyncDiff(const Value& diff) {
    if (!diff.isMap()) {
        return 0;
    }
    Cc::log("onUserSyncCompeted :: applying diff...");
    const int mask = LocalSyncProcessor::instance().applyDiff(diff);
    LocalGameManager::getInstance().flush(true);
    if (const Value stored = LocalGameManager::getInstance().loadFromLocalData(); !stored.isNull()) {
        M3Repository::getInstance().setUser(stored["response"]);
    }
    return mask;
}

}  // namespace game::player
