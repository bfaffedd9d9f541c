/*
 * Remembers where a booster purchase began and which booster it is for, and composes event names
 * from that. The place and the name have to be set before buyBoosterEvent() and cleared
 * afterwards, or the next purchase inherits them.
 */
#include "player/analytics/vocabulary/CategoryBooster.h"

#include <fmt/format.h>

#include "platform/context/AppContext.h"

namespace game::player {

CategoryBooster& CategoryBooster::getInstance() {
    return context::AppContext::getOrAdd<CategoryBooster>();
}

void CategoryBooster::buyBoosterClear() {
    _boosterPlace = Place::Unknown;
    _boosterName = UNKNOWN_BOOSTER;
    area.reset();
    isLife = false;
}

std::string CategoryBooster::buyBoosterEvent() const {
    // The reported names, in the order of the enum Place.
    constexpr std::string_view PLACES[] = {"UNKNOWN",       "Map",           "WhilePlaying",    "LoseDialog",
                                           "FortuneDialog", "BestBuyDialog", "ShopCoinsDialog", "ReqPanel"};
    // The enum's value is the index: Level is 2 and gives "WhilePlaying". A new Place needs a name
    // at the same position, or the access leaves the array.
    return fmt::format("Boost:PlaceOfPurchase:{}:{}", PLACES[static_cast<size_t>(_boosterPlace)], _boosterName);
}

std::string CategoryBooster::boostFree(std::string_view source, std::string_view type) {
    // For coins the type drops out of the name and only the source remains.
    return type == "coins" ? fmt::format("Purchases:GetCoins:{}", source)
                           : fmt::format("Boost:Free:{}:{}", source, type);
}

}  // namespace game::player
