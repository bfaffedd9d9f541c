#include "player/offline/paidRewardIds.h"

#include "player/offline/LocalUserProcessor.h"

namespace game::player {

void notePaidReward(const std::string& id) {
    LocalUserProcessor& user = LocalUserProcessor::instance();
    ValueList ids = user.getUser()[PAID_REWARD_IDS_KEY].items();
    ids.emplace_back(id);
    user.updateParam(PAID_REWARD_IDS_KEY, Value::list(std::move(ids)));
}

}  // namespace game::player
