#pragma once

#include <map>
#include <string>

#include "match3/boosters/BoosterEvent.h"
#include "platform/context/AppContext.h"
#include "player/billing/BillingCallbacks.h"

namespace game::player {

/// Buys a booster or an offer of moves, for coins, for real money or for a video, and reports the purchase to the
/// analytics with the place at which it was made. Only one purchase is expected at a time.
class BuyBoostersController : public Object {
public:
    static BuyBoostersController& getInstance() { return context::AppContext::get<BuyBoostersController>(); }

    /// `successBuy` is called when the item's rewards are in the player's stock, `onFail` after any other outcome. A
    /// video that is asked for offline calls neither.
    void buyBooster(const Ref<BillingItem>& item, Delegate<void()> successBuy, Delegate<void()> onFail = {},
                    bool isVideo = false);

    /// What the BoosterEvent that uses a bought item has to know of it.
    static match3::BoughtMoves boughtMovesOf(const BillingItem& item);

    /// For each reward, M3Repository::sesionAttempt at its last purchase in this run.
    std::map<std::string, int> buyedBoosters;
    /// For each start booster, M3Repository::sesionAttempt when it was last put on a board in this run.
    std::map<std::string, int> usedStartBoosters;

private:
    void billingSuccessEventHandler(const BillingApiSuccessData& data);
    void billingEventFailHandler(std::string_view reason);
    void onFailVideo(std::string_view reason);

    Ref<BillingItem> _booster;
    Delegate<void()> _successBuy;
    Delegate<void()> _onFail;
};

}  // namespace game::player
