// The limits of the rewarded-video offers. The game configuration holds each as a JSON text; a missing number is 0.
#pragma once

#include "platform/base/Json.h"

namespace game::player {

/// Videos for coins come in blocks, with a pause between two blocks.
struct VideoCoinsOfferConfig {
    explicit VideoCoinsOfferConfig(const Value& text = {}) {
        const Value data = readJson(text.asString()).value_or(Value());
        level = data["level"].asInt();
        blockAdsNumber = data["blockAdsNumber"].asInt();
        betweenBlockCdTime = data["betweenBlockCdTime"].asInt();
        blocks = data["blocks"].asInt();
    }

    int level;               ///< from which the offer is made
    int blockAdsNumber;      ///< videos in one block
    int betweenBlockCdTime;  ///< seconds
    int blocks;              ///< a day
};

/// Videos a day for start boosters, by payer type. The server applies these limits.
struct VideoStartBoosterOfferConfig {
    explicit VideoStartBoosterOfferConfig(const Value& text = {}) {
        const Value data = readJson(text.asString()).value_or(Value());
        notPayedProfileLimitPerDay = data["notPayedProfileLimitPerDay"].asInt();
        payedProfileLimitPerDay = data["payedProfileLimitPerDay"].asInt();
        newUseProfileLimitPerDay = data["newUseProfileLimitPerDay"].asInt();
    }

    int notPayedProfileLimitPerDay;
    int payedProfileLimitPerDay;
    int newUseProfileLimitPerDay;
};

}  // namespace game::player
