#pragma once

#include "platform/base/Hold.h"
#include "platform/context/ModuleContainer.h"
#include "player/offline/ILocalProcessor.h"

namespace game::player {

/// The offline player record, as the sum of its processors.
class LocalGameManager : public context::ModuleContainer<ILocalProcessor> {
public:
    static LocalGameManager& getInstance();

    /// Has the processors write what has changed, or everything. The files of one flush are saved together or not at
    /// all, on another thread.
    void flush(bool immidiately = false);
    /// Flushes, and returns when the files are on the disk. For what must not be lost, such as a paid purchase.
    void flushAndWait();
    /// Postpones flushes until the hold ends, so that a change made in several steps is never saved half done.
    Hold holdFlushes();

    /// Deletes all saved replies, the player included.
    void clearLocalUser();

    /// Takes the whole reply of "user.get", or the template.
    void loadFromResponse(Value data, bool updateLocalData);
    /// Merges a whole reply.
    void updateFromResponse(Value data);
    /// The player sees the reward soon, so it is saved soon; several in a row cost one save.
    void applyRewardsDrop(const std::vector<RewardResult>& rewardDrop);
    void addCommonDataToEmulatedResponse(Value& response);

    /// A fresh reading of the stored player as {"response": user}; null when none is stored.
    Value loadFromLocalData();
    /// The same, reduced to what "user.sync" uploads; null for a player who is foreign to the account.
    Value loadFromLocalDataForSync();

    /// A shallow copy of a record without its "needSync".
    static Value cloneDictionatyItem(const Value& item);

private:
    void write(bool immidiately);
    void saveRewards();

    bool _hasUnsavedRewards = false;
    int _holds = 0;
    std::optional<bool> _postponedFlush;  // whether it was a forced one
};

}  // namespace game::player
