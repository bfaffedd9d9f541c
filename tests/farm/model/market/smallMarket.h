// A farm with a small market, for the market's tests.
#pragma once

namespace game::test {

/// The board is discovered at farm level 5. Milk opens at level 3, bread at level 10.
inline constexpr const char* SMALL_MARKET = R"({
    "farmLevel": [{"farmLevel": 1, "xp": 0}],
    "contracts": [
        {"name": "milking", "reward": {"finish": [{"items": [{"item": "xp", "q": 10}, {"item": "milk", "q": 4}]}]}}],
    "buildEntities": [
        {"name": "wheat", "type": "resource", "params": {"size": 1, "basePrice": 10}, "reward": {
            "barnSell": [{"items": [{"item": "farmMoney", "q": 3, "m": 1}]}],
            "buyIn": [{"items": [{"item": "coins", "q": -2, "m": 1}]}]}},
        {"name": "corn", "type": "resource", "params": {"size": 2, "basePrice": 20}, "reward": {
            "buyIn": [{"items": [{"item": "coins", "q": -5, "m": 1}]}]}},
        {"name": "milk", "type": "resource", "params": {"craft": 1, "basePrice": 25}, "reward": {
            "create": [{"items": [{"item": "farmLevel", "q": -3}]}]}},
        {"name": "bread", "type": "resource", "params": {"craft": 1, "basePrice": 50}, "reward": {
            "create": [{"items": [{"item": "farmLevel", "q": -10}]}]}},
        {"name": "market_site", "tag": "market", "level": 0, "params": {"construct": 1}},
        {"name": "market_1", "tag": "market", "level": 1, "params": {"maxSlots": 2}},
        {"name": "market_2", "tag": "market", "level": 2, "params": {"maxSlots": 6}},
        {"name": "board", "tag": "board", "level": 1, "reward": {"create": [{"items": [{"item": "farmLevel", "q": -5}]}]}}],
    "marketBalance": {
        "buyUpdateTimeSeconds": 1000, "sellUpdateTimeSeconds": 300,
        "sellResourcePriceData": [{"farmMoney": 10, "coins": 1}, {"farmMoney": 110, "coins": 11}],
        "sellResourceExpData": [{"farmLevel": 5, "expFactor": 1, "moneyFactor": 1},
                                {"farmLevel": 15, "expFactor": 3, "moneyFactor": 2}],
        "rewards": {"purchaseBuySlot": [{"items": [{"item": "coins", "q": -20}]}],
                    "refreshBuySlot": [{"items": [{"item": "coins", "q": -8}]}],
                    "refreshCancelledSellSlot": [{"items": [{"item": "coins", "q": -5}]}]}},
    "market": [
        {"type": "resource", "uniqueId": 1, "resourceTypes": ["wheat"], "countFrom": 2, "countTo": 6,
         "farmLevelFrom": 1, "farmLevelTo": 99, "randomWeight": 1},
        {"type": "resource", "uniqueId": 2, "resourceTypes": ["corn"], "countFrom": 3, "countTo": 3,
         "farmLevelFrom": 1, "farmLevelTo": 99, "randomWeight": 1},
        {"type": "resource", "uniqueId": 3, "resourceTypes": ["milk"], "countFrom": 2, "countTo": 5,
         "farmLevelFrom": 3, "farmLevelTo": 99, "randomWeight": 1},
        {"type": "resource", "uniqueId": 4, "resourceTypes": ["bread"], "countFrom": 1, "countTo": 1,
         "farmLevelFrom": 10, "farmLevelTo": 99, "randomWeight": 1},
        {"type": "pack", "uniqueId": 11, "name": "crops", "resourceTypes": ["lot"],
         "farmLevelFrom": 1, "farmLevelTo": 9, "randomWeight": 1},
        {"type": "pack", "uniqueId": 12, "name": "mixed", "resourceTypes": ["lot", "new"],
         "farmLevelFrom": 10, "farmLevelTo": 99, "randomWeight": 1},
        {"type": "boosters", "uniqueId": 21, "name": "tools", "farmLevelFrom": 1, "farmLevelTo": 99, "randomWeight": 1,
         "resourceTypes": {"discount": 30, "price": 70, "items": [{"name": "wand", "count": [2, 5]}]}}]})";

}  // namespace game::test
