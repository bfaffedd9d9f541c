#include "widgets/rewards/RewardEffectsLayer.h"

#include "platform/base/Log.h"

namespace game::widgets {

RewardEffectsLayer& RewardEffectsLayer::getInstance() {
    return context::AppContext::getOrAdd<RewardEffectsLayer>();
}

void RewardEffectsLayer::showRewards(const Rewards& /*rewards*/, const RewardShowOptions& options) {
    notBuiltYet("the flights of rewards");
    options.onComplete();
    complete();
}

void RewardEffectsLayer::complete() {
    dispatchEventWith(COMPLETE_REWARD);
}

void RewardEffectsLayer::forceComplete() {
    complete();
}

Hold RewardEffectsLayer::showCoinsAndLifes(RewardPanelsOptions /*options*/) {
    notBuiltYet("the panels of the reward layer");
    return {};
}

}  // namespace game::widgets
