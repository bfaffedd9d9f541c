/*
 * Brings a server's sync diff into the offline record and rebuilds the model's player from what
 * local storage then holds.
 */
#include "player/session/applySyncDiff.h"

#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/user/M3User.h"
#include "player/user/User.h"

namespace game::player {

int applySyncDiff(const Value& diff) {
    if (!diff.isMap()) {
        return 0;
    }
    Cc::log("onUserSyncCompeted :: applying diff...");
    User::instance().updateUserIfNeed();  // else what a reply has put off would be lost with the player's old record
    const int mask = LocalSyncProcessor::instance().applyDiff(diff);
    LocalGameManager::getInstance().flush(true);
    // Read back only after the flush, so that the record already contains the merge; with nothing
    // stored, the model keeps its player.
    if (const Value stored = LocalGameManager::getInstance().loadFromLocalData(); !stored.isNull()) {
        // The hold lasts to the end of this block and so covers setUser().
        const Hold offers = M3User::instance().keepOffers();
        M3Repository::getInstance().setUser(stored["response"]);
    }
    if (diff.has("chests")) {
        M3User::instance().chests().parse(diff["chests"]);
    }
    return mask;
}

void applySyncReply(const Value& reply) {
    if (User::instance().loaded()) {
        applySyncDiff(reply["response"]["diff"]);
    }
}

}  // namespace game::player
