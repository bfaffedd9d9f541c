#include "player/user/LivesRestorer.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/base/Numbers.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/billing/BillingItemManager.h"
#include "player/config/M3GameConfig.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "player/user/UserEvent.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

namespace {

void announceLifeTime(double secondsLeft) {
    M3Repository::getInstance().dispatchEvent(UserEvent(UserEvent::USER_LIFE_TIME_CHANGED, Value::list({secondsLeft})));
}

void advanceUnlimitedLife(UserLives& lives, double now) {
    const double secondsLeft = (lives.unlimitedLifeTimeMs() - now) / 1000;
    if (secondsLeft > 0) {
        announceLifeTime(secondsLeft);
        return;
    }
    lives.removeUnlimitedLife();
    M3LocalUserModule::instance().endUnlimitedLives();
    M3Repository::getInstance().dispatchUserUpdate();
    // The player is only told of the end when the shop offers more unlimited lives.
    const int testAB = shell::ApplicationConfig::getInstance().testAB();
    if (BillingItemManager::getInstance().getUnlimitedLivesOffer(testAB, User::instance().shopProfileGroup())) {
        lives.showUnlimitedExpired = true;
        M3Repository::getInstance().dispatchEvent(UserEvent(UserEvent::UNLIMITED_LIVES_EXPIRED));
    }
}

void resumeUnlimitedLife(UserLives& lives) {
    if (const double end = M3LocalUserModule::instance().resumeUnlimitedLives(); end > 0) {
        lives.setUnlimitedLifeTimeMs(end);
        lives.showUnlimitedExpired = false;
        M3Repository::getInstance().dispatchUserUpdate();
    }
}

void restoreDueLives(UserLives& lives, double now, int64_t period) {
    if (lives.livesRestored() > now + 1000.0 * static_cast<double>(period)) {  // the device's clock was ahead then
        lives.setLivesRestored(now);
        M3LocalUserModule::instance().setLivesRestored(now);
    }
    const double lastStamp = lives.livesRestored();
    const int64_t elapsed = toInt64((now - lastStamp) / 1000);
    const int64_t intoPeriod = elapsed % period;
    const int64_t restored = std::min(int64_t{lives.maxLives()} - lives.lives(), elapsed / period);
    announceLifeTime(intoPeriod == 0 ? 0 : static_cast<double>(period - intoPeriod));
    // A listener may have run this step again and so have granted the lives already.
    if (restored < 1 || lives.livesRestored() != lastStamp) {
        return;
    }
    // The stamp moves by whole periods, so the part of a period that has passed counts towards the next life.
    const double newStamp = now - 1000 * static_cast<double>(intoPeriod);
    Cc::debugch("LivesRestorer", fmt::format("restored life:{}time:{}", restored, elapsed),
                "lastTimeMs:" + numberToText(lastStamp), "serverTimeMs:" + numberToText(now),
                "newRestorationMs:" + numberToText(newStamp));
    const int count = toInt(static_cast<double>(restored));
    lives.addLives(count, newStamp);
    M3LocalUserModule::instance().addRestoredLives(count, newStamp);
    M3Repository::getInstance().dispatchUserUpdate();
}

}  // namespace

void LivesRestorer::onTimerTick(float /*ignored*/) {
    UserLives& lives = M3User::instance().lives();
    const double now = TimeUtil::instance().serverTimeMs();
    const int period = M3GameConfig::instance().restoreDelaySec;
    if (!lives.hasUnlimitedLife()) {
        resumeUnlimitedLife(lives);
    }
    if (lives.hasUnlimitedLife()) {
        if (const double end = M3LocalUserModule::instance().endOfUnlimitedLives(); end > 0) {
            lives.setUnlimitedLifeTimeMs(end);
        }
        advanceUnlimitedLife(lives, now);
    } else if (lives.lives() < lives.maxLives() && period > 0) {
        restoreDueLives(lives, now, period);
    }
}

}  // namespace game::player
