/*
 * Tracks which items of one collection are missing and sends its completion through the connector.
 * The constructor registers a checker for each item that creation requires, update() compares the
 * missing amounts before and after a new check, and complete() makes the call. The reply's content
 * is used only for a repeated completion at the highest level, whose lootbox is kept and announced
 * through FarmUser.
 */
#include "farm/model/user/Collection.h"

#include "farm/model/FarmGameEvent.h"
#include "farm/model/commands/FarmUserCommands.h"
#include "farm/model/user/FarmUser.h"
#include "net/ApiConnector.h"
#include "platform/base/Hold.h"
#include "player/rewards/RewardManager.h"
#include "player/tasks/GlobalChecker.h"

namespace game::farm {

Collection::Collection(const CollectionData& data) : collectionData(data) {
    for (const player::RewardItem& item : data.reward.items(FarmAction::CREATE)) {
        player::parseEntry(data.name, [&] {
            _checkParams->addRequiredItem(item,
                                          player::RewardManager::getInstance().getRewardItemChecker(item.itemName));
        });
    }
}

bool Collection::update() {
    const Items required = allRequirements();
    std::vector<int> missingBefore;
    for (const player::RewardItem& item : required) {
        // Must be read before check() renews the amounts. The first time, 0 stands in, so items
        // missing from the start aren't taken for finds. Later, going from 3 missing to 2 marks
        // the item.
        missingBefore.push_back(_isChecked ? getMissingAmount(item) : 0);
    }
    _missingItems = _checkParams->check();
    _isChecked = true;

    bool hasFoundAny = false;
    for (size_t index = 0; index < required.size(); ++index) {
        if (getMissingAmount(required[index]) < missingBefore[index]) {
            _alertItems.insert(required[index].itemName);
            hasFoundAny = true;
        }
    }
    return hasFoundAny;
}

bool Collection::locked() {
    return FarmUser::instance().collection().isMaxOpenCollections();
}

bool Collection::checkRequirement() const {
    return player::GlobalChecker::instance().check(collectionData.requirements);
}

void Collection::complete() {
    // The exchange tests and sets the lock in one step, so a second click sends nothing.
    if (!std::exchange(_lockedClick, true)) {
        // The Hold also ends when the connector drops the callback unanswered.
        const auto pending = std::make_shared<Hold>(this, [this] { _lockedClick = false; });
        // Whether this is a repeat is fixed before the call, because completed may change while
        // the reply is on its way.
        const auto onReply = [this, pending, isRepeated = completed](const Value& reply) {
            pending->release();
            if (isRepeated) {
                completeCollectionCallback(reply);
            }
        };
        net::ApiConnector::getInstance().call(make<MethodCollectionComplete>(collectionData.name),
                                              net::ReplyCallback::closure(this, onReply));
    }
}

void Collection::completeCollectionCallback(const Value& reply) {
    if (reply["response"].isMap() && maimum) {
        dropData = reply["response"]["rewardsList"];
        FarmUser::instance().dispatchEvent(FarmGameEvent(FarmGameEvent::COLLECTION_LOOTBOX, refTo(this)));
    }
}

}  // namespace game::farm
