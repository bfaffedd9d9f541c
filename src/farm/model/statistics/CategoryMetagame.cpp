/*
 * Sends the farm's design events and reports the load time of its first opening. The counters are
 * public fields that other classes raise and read directly.
 */
#include "farm/model/statistics/CategoryMetagame.h"

#include <cmath>

#include "platform/base/Numbers.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/Trackers.h"
#include "player/analytics/vocabulary/CategoryCommon.h"
#include "player/dialogs/openDialog.h"
#include "player/time/TimeUtil.h"

namespace game::farm {

void CategoryMetagame::track(std::string_view btnName, double value) {
    player::Analytics::trackDesign("Meta:" + std::string(btnName), value);
}

void CategoryMetagame::trackDialog(std::string_view btnName, double value) {
    const shell::IDialogManager* const dialogs = player::findDialogManager();
    const std::optional<std::string> key = dialogs ? dialogs->currentAnalyticsKey() : std::nullopt;
    // With the key "Shop", the name "buy" is sent as "Meta:Shop:buy"; with no dialog manager or
    // key, as "Meta:buy".
    track((key ? *key + ":" : "") + std::string(btnName), value);
}

void CategoryMetagame::onMetaOpen() {
    // The exchange comes first, so any first opening uses up the flag, even one without the
    // button, and later openings report nothing.
    if (std::exchange(firstLoad, false) && metagameButtonClicked) {
        const double seconds =
            player::TimeUtil::localTimeSeconds() - player::CategoryCommon::getInstance().loaderStartTime;
        player::Trackers::setUserProperty("MetaFirstOpenLoadTime", toInt(std::ceil(seconds)));
    }
}

}  // namespace game::farm
