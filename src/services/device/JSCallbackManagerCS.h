#pragma once

#include "services/storage/LocalData.h"

namespace game::services {

/// The bridge to a web page that hosts the game. There is no such page here, so only the calls that have an answer or
/// an effect without one exist; banners, pixels and offer walls of the page are not called at all.
struct JSCallbackManagerCS {
    JSCallbackManagerCS() = delete;

    static bool supportBrowser() { return true; }
    static int getLoadTime() { return 1; }
    /// Removes all preferences.
    static void sendDeleteCookies() { LocalData::getInstance().clear(); }
};

}  // namespace game::services
