/*
 * Decides from stored preferences, a session flag and the connection whether to show the rating
 * dialog, and records how it ended. Closing the dialog stores the date that needToShowDialog()
 * later compares with today.
 */
#include "player/support/AppRating.h"

#include <fmt/format.h>

#include "net/ApiConnector.h"
#include "platform/base/clampedSum.h"
#include "platform/util/Cc.h"
#include "player/time/localDate.h"
#include "player/user/User.h"
#include "services/storage/LocalData.h"

namespace game::player {

bool AppRating::needToShowDialog() const {
    constexpr const char* LOG_CHANNEL = "RateDialog";
    const services::LocalData& preferences = services::LocalData::getInstance();
    const int rated = preferences.getInt(RATED);
    const bool isEnabled = User::instance().rateDialogEnabled();
    const std::string lastShown = preferences.getString(SHOWN_DATE);
    Cc::logch(LOG_CHANNEL, fmt::format("rated = {}, rateDialogEnabled = {}", rated, isEnabled));
    Cc::logch(LOG_CHANNEL, fmt::format("lastShowedDate = {}, todayDate = {}", lastShown, todayOnDevice()));
    Cc::logch(LOG_CHANNEL, fmt::format("isShownedThisSession = {}", isShownedThisSession));
    // The session flag still holds when midnight passes during a run, while the stored date still
    // holds after a restart on the same day.
    return isEnabled && net::ApiConnector::getInstance().online() && rated < 1 && !isShownedThisSession &&
           lastShown != todayOnDevice();
}

void AppRating::setRated() {
    services::LocalData::getInstance().setInt(RATED, 1);
}

bool AppRating::increaseDialogCloseCounter() {
    services::LocalData& preferences = services::LocalData::getInstance();
    const int count = clampedSum(preferences.getInt(SHOWN_COUNTER), 1);
    preferences.setString(SHOWN_DATE, todayOnDevice());
    preferences.setInt(SHOWN_COUNTER, count);
    Cc::log(fmt::format("RateDialog :: increaseDialogCloseCounter, shownCounter := {}", count));
    // The count includes this closing: a stored 2 becomes 3 and gives false, a stored 3 becomes 4
    // and gives true.
    return count > 3;
}

}  // namespace game::player
