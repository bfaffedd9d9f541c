#pragma once

#include <span>
#include <string>

#include "display/tree/DisplayObject.h"
#include "platform/base/Delegate.h"
#include "player/rewards/Reward.h"

namespace game::widgets {

/// One reward whose icons fly from where it was won to the panel that counts it.
struct RewardAnimationData {
    /// The list as text for the log.
    static std::string debugStringArrray(std::span<const RewardAnimationData> list);

    bool isBooster() const { return player::Reward::isBoosterByName(name); }
    void onComplete() const { completeCallback(); }

    std::string name;
    int count = 0;
    Ref<display::DisplayObject> startDisplayObject = nullptr;
    Ref<display::DisplayObject> endDisplayObject = nullptr;
    std::string gfxName = "common";  ///< the library that holds the icons
    double nextRewardDelay = 0.6;    ///< seconds until the next reward of a list starts to fly
    Delegate<void()> completeCallback = nullptr;
    bool negative = false;  ///< the flight shows spending, not a gain
    float startSize = 0;
};

}  // namespace game::widgets
