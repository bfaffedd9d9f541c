/*
 * Passes each operation on the offline player record to the processors, which own its parts, and
 * decides when they write. Replies and rewards change the processors' state; flush() brings it to
 * the store, at once or when the last hold is released. Loading goes the other way: the saved
 * "user.get#data" is read and the processors add the parts that they store separately. Loading for
 * synchronisation then lets them reduce the record to what the server still lacks.
 */
#include "player/offline/LocalGameManager.h"

#include "platform/context/AppContext.h"
#include "platform/tween/Delayed.h"
#include "player/offline/LocalSyncProcessor.h"
#include "shell/Repository.h"

namespace game::player {

namespace {

services::LocalDataUtil& replyStore() {
    return shell::Repository::getInstance()->localDataUtil();
}

}  // namespace

LocalGameManager& LocalGameManager::getInstance() {
    return context::AppContext::get<LocalGameManager>();
}

void LocalGameManager::flush(bool immidiately) {
    if (_holds > 0) {
        // Several requests merge into one, and one that asks for everything wins: flush(),
        // flush(true), flush() under a hold end in a single write(true).
        _postponedFlush = immidiately || _postponedFlush.value_or(false);
    } else {
        write(immidiately);
    }
}

void LocalGameManager::write(bool immidiately) {
    replyStore().writeTogether([this, immidiately] {
        forEachModule([immidiately](ILocalProcessor& processor) { processor.processorFlush(immidiately); });
    });
}

void LocalGameManager::flushAndWait() {
    // Calls write() directly, so it takes effect even under a hold. A postponed flush stays due.
    write(false);
    replyStore().finishWriting();
}

Hold LocalGameManager::holdFlushes() {
    ++_holds;
    return Hold(this, [this] {
        // Holds may overlap: with two, the first release only lowers the count to 1, and the
        // second writes. Nothing is written if no flush was asked for meanwhile.
        if (--_holds == 0 && _postponedFlush) {
            write(*std::exchange(_postponedFlush, std::nullopt));
        }
    });
}

void LocalGameManager::clearLocalUser() {
    replyStore().resetCache();
    forEachModule([](ILocalProcessor& processor) { processor.reset(); });
}

void LocalGameManager::loadFromResponse(Value data, bool updateLocalData) {
    Value response = data.edit("response");
    if (!response.isMap()) {
        return;
    }
    forEachModule([&](ILocalProcessor& processor) { processor.loadFromResponse(response); });
    // Passes true so that the processors also write parts that they don't regard as changed.
    if (updateLocalData) {
        flush(true);
    }
}

void LocalGameManager::updateFromResponse(Value data) {
    Value response = data.edit("response");
    if (response.isMap()) {
        // The mere presence of "local" marks a reply made on the device; its value isn't read.
        forEachModule([&](ILocalProcessor& processor) { processor.updateFromResponse(response, data.has("local")); });
    }
}

void LocalGameManager::applyRewardsDrop(const std::vector<RewardResult>& rewardDrop) {
    constexpr double SECONDS_TO_SAVE = 0.3;
    forEachModule([&](ILocalProcessor& processor) { processor.applyRewardsDrop(rewardDrop); });
    // The first drop starts the timer and later ones don't restart it: drops at 0, 0.1 and 0.2
    // seconds share one save at 0.3.
    if (!std::exchange(_hasUnsavedRewards, true)) {
        tween::Delayed::call(SECONDS_TO_SAVE, this, &LocalGameManager::saveRewards);
    }
}

void LocalGameManager::saveRewards() {
    // Cleared before the flush, so that a drop from then on starts a timer of its own.
    _hasUnsavedRewards = false;
    flush();
}

void LocalGameManager::addCommonDataToEmulatedResponse(Value& response) {
    forEachModule([&](ILocalProcessor& processor) { processor.addCommonDataToEmulatedResponse(response); });
}

Value LocalGameManager::loadFromLocalData() {
    // The record is read back from the store, so unsaved changes have to get there first, even
    // under a hold.
    write(false);
    Value user = replyStore().getSavedResponse("user.get#data", "currency");
    if (!user.isMap()) {
        return {};
    }
    forEachModule([&](ILocalProcessor& processor) { processor.updateSavedUser(user); });
    return Value::map({{"response", user}});
}

Value LocalGameManager::loadFromLocalDataForSync() {
    Value stored = loadFromLocalData();
    // A foreign record yields an empty Value, and the processors aren't asked to prepare it for
    // sending.
    if (LocalSyncProcessor::instance().isForeign(stored["response"])) {
        return {};
    }
    if (Value response = stored.edit("response"); response.isMap()) {
        forEachModule([&](ILocalProcessor& processor) { processor.addDataForSync(response); });
    }
    return stored;
}

Value LocalGameManager::cloneDictionatyItem(const Value& item) {
    Value copy = Value::map();
    for (const auto& [key, value] : item.entries()) {
        // Left out at the top level only; a "needSync" inside a nested value stays.
        if (key != "needSync") {
            copy.set(key, value);
        }
    }
    return copy;
}

}  // namespace game::player
