#pragma once

#include <string_view>

#include "platform/base/Object.h"
#include "player/analytics/Area.h"

namespace game::player {

/// Where the running purchase of a booster began, for the report of its payment; and the names of the design events
/// for free items.
class CategoryBooster : public Object {
public:
    enum class Place { Unknown, Map, Level, LoseDialog, FortuneDialog, BestBuyDialog, ShopCoinsDialog, ReqPanel };

    static CategoryBooster& getInstance();

    void setBoosterNameForBuy(std::string_view booster) { _boosterName = booster; }
    void buyBoosterSetPlace(Place place) { _boosterPlace = place; }
    void buyBoosterClear();
    /// "Boost:PlaceOfPurchase:WhilePlaying:wand".
    std::string buyBoosterEvent() const;

    // "Purchases:GetCoins:Daily" for the type "coins", else "Boost:Free:Daily:" and the type; and so on.
    static std::string boostFreeBonus(std::string_view type) { return boostFree("Bonus", type); }
    static std::string boostFreeFortune(std::string_view type) { return boostFree("Fortune", type); }
    static std::string boostFreeStars(std::string_view type) { return boostFree("Stars", type); }
    static std::string boostFreeDaily(std::string_view type) { return boostFree("Daily", type); }
    static std::string boostFreeMail(std::string_view type) { return boostFree("Mail", type); }
    static std::string boostFreeGift(std::string_view type) { return boostFree("Gift", type); }

    /// The running purchase is one of lives, whose place isn't reported.
    bool isLife = false;
    Area area;

private:
    static constexpr const char* UNKNOWN_BOOSTER = "UnknownBooster";

    static std::string boostFree(std::string_view source, std::string_view type);

    Place _boosterPlace = Place::Unknown;
    std::string _boosterName = UNKNOWN_BOOSTER;
};

}  // namespace game::player
