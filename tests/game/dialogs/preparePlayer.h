// What several rows need before their dialog opens.
#pragma once

#include <functional>
#include <initializer_list>

#include "assets/libraries/AssetManager.h"
#include "assets/libraries/AssetsLibrary.h"
#include "farm/model/commands/FarmUserCommands.h"
#include "net/ApiConnector.h"
#include "tests/game/EmptyGame.h"

namespace game::test {

/// Loads a library that the game has only on the board or on the farm, and waits for it.
inline void loadArt(EmptyGame& game, const char* library, const std::function<void()>& load) {
    if (!assets::AssetManager::getByName(library)) {
        load();
    }
    game.waitUntil(library, [library] {
        const Ref<assets::AssetsLibrary> art = assets::AssetManager::getByName(library);
        return art && art->isReallyReady();
    });
}

inline void giveItems(EmptyGame& game, std::initializer_list<const char*> items, int count) {
    for (const char* const item : items) {
        net::ApiConnector::getInstance().call(make<farm::MethodUserAddResources>(item, count));
    }
    game.player().seconds(0.2);
}

}  // namespace game::test
