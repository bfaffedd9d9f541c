/*
 * Carries the install referrer of a returning player from setReturnRefParams() to sendReturnRef(),
 * which adds the player's own data and reports everything as "InstallRefChange". Both have to work
 * on the shared instance, because the referrer waits in a member between the two calls.
 */
#include "player/analytics/vocabulary/CategoryCommon.h"

#include "platform/context/AppContext.h"
#include "player/analytics/Trackers.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "player/user/User.h"

namespace game::player {

CategoryCommon& CategoryCommon::getInstance() {
    return context::AppContext::getOrAdd<CategoryCommon>();
}

void CategoryCommon::setReturnRefParams(const Value& mobileRef, const Value& mobileCampaign, const Value& installDate) {
    _sendReturnRefParams =
        Value::map({{"NewInstallRef", mobileRef}, {"NewCampaign", mobileCampaign}, {"NewInstallDate", installDate}});
}

void CategoryCommon::sendReturnRef() {
    // The exchange empties the member before anything is sent, so a repeated call finds null and
    // returns.
    Value params = std::exchange(_sendReturnRefParams, {});
    if (params.isNull()) {
        return;
    }
    const User& user = User::instance();
    if (user.lastLogin > 0) {
        // Counted from the server's midnight, not from the present moment: a login 172800 seconds
        // before it gives 2 days.
        const double secondsAway = static_cast<double>(TimeUtil::instance().getServerMidnightTime() - user.lastLogin);
        params.set("Inactive", secondsAway / TimeUtil::SECONDS_IN_DAY);
    }
    params.set("ProfileGroup", user.profileGroup());
    params.set("LevelsBefore", M3User::instance().findLastLevel());
    Trackers::trackAmplitude("InstallRefChange", params);
}

}  // namespace game::player
