#pragma once

#include <map>
#include <string>

#include "farm/field/farmStateDialogs.h"
#include "player/user/User.h"
#include "tests/game/farm/FarmGame.h"

namespace game::test {

/// A farm with a bit of everything, whose player can pay for whatever it offers.
struct WealthyGame : FarmGame {
    WealthyGame() : FarmGame(Outside) {
        reachLevel(6);
        for (const char* const tag :
             {"barn", "well", "board", "market", "windmill", "cowshed", "museum", "wardrobe", "animal1_hen"}) {
            build(tag);
        }
        build("cowshed", 2);
        build("windmill", 3);
        build("crop1", 2);
        startBuilding("kitchen");
        give("inventorySize", 900);
        for (const char* const item : {"coins", "farmMoney"}) {
            give(item, 9000);
        }
        for (const char* const item : {"farmStars", "rune", "wheat", "hen_feed"}) {
            give(item, 20);
        }
        for (const char* const find : {"acorn", "pine_cone", "feather", "antler", "amber"}) {
            give(find, 1);
        }
        openStore();
        enter();
        player().seconds(1);
        dialogs().closeAll();
    }

    static std::map<std::string, int> possessions() {
        std::map<std::string, int> all{{"coins", player::User::instance().currency().coins},
                                       {"farmMoney", user().farmMoney()},
                                       {"farmStars", user().farmStars()},
                                       {"xp", user().xp()},
                                       {"inventorySize", user().inventorySize()}};
        for (const farm::FarmInventoryItem& item : user().inventory().allItems()) {
            all[item.info->name] = item.q;
        }
        return all;
    }
    Point middleOf(std::string_view path) { return waitFor(path).getBounds(waitFor(path).stage()).center(); }
    void openMainDialog(const char* tab) {
        dialogs().createWindow(farm::META_MAIN_DIALOG,
                               make<farm::MetagameMainDialogParams>(tab, farm::MetagameMainTabParams{}));
    }
    void waitUntilOpen(std::string_view id) {
        waitUntil(id, [&] { return dialogs().getWindow(id) && dialogs().getWindow(id)->opened(); });
    }
};

}  // namespace game::test
