// Puts extreme and ill-typed values into every place of the user record.
#include <gmock/gmock.h>

#include "player/M3Repository.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/M3LocalLevelsProcessor.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/user/DailyBonusHelper.h"
#include "player/user/LivesRestorer.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "tests/player/HeadlessPlayer.h"
#include "tests/support/spoilEachPlace.h"

namespace game::player {
namespace {

using test::json;
using test::spoilEachPlace;

// Runs the same calls on two routes for each spoiled record: loaded in place of the user, then
// merged as a diff into a sound one. The callback takes no argument and reads `record` by
// reference, so the trace shows the record as it is in that round.
TEST(HostileValuesTest, noValueInTheUserRecordOrInADiffBreaksTheRules) {
    test::HeadlessPlayer game({.user = R"({"lives": {"lives": 2, "maxLives": 5, "livesRestored": 0, "livesReserved": 1,
                                                     "unlimitedLifeExpirationTime": 0}})"});
    const Hold unsaved = LocalGameManager::getInstance().holdFlushes();
    DailyBonusHelper::onUserSynced();
    // Cloned, so that what play() does to the live user cannot reach the copy that every second
    // round starts from.
    const Value sound = LocalUserProcessor::instance().getUser().clone();
    Value record = sound.clone();
    record.set("levels", json(R"([{"level": 1, "star": 1, "scores": 1, "completed": 0}, {"level": 2, "star": 3}])"));

    const auto play = [] {
        LivesRestorer::onTimerTick();
        DailyBonusHelper::getInstance().isAvailable();
        M3LocalUserModule::instance().checkReservedLives(true);
        M3LocalUserModule::instance().useBooster("paw", 1);
        LocalUserProcessor::instance().applyRewards(
            Rewards{{"coins", 1}, {"Life", 1}, {"paw", 1}, {"unlimitedLives", 1}});
        M3LocalLevelsProcessor::instance().createLevel(1);
        M3LocalLevelsProcessor::instance().updateLevelParams(1, false, 1, 1, 0, 0);
        // Holds whatever became of "levels", because createLevel(1) has run just before; the two
        // calls must keep this order.
        EXPECT_EQ(M3LocalLevelsProcessor::instance().findLevel(1)["level"], 1);
        M3LocalLevelsProcessor::instance().getTotalStars();
        M3User::instance().starsCount();
        M3User::instance().avgScore();
        EXPECT_GE(M3Repository::getInstance().nextLocationId(), 1);
    };
    spoilEachPlace(record, [&] {
        SCOPED_TRACE(record.toText());
        // Each consumer gets a clone of its own. Changes made during play() would otherwise get
        // into the record that is being spoiled.
        LocalGameManager::getInstance().loadFromResponse(Value::map({{"response", record.clone()}}), false);
        M3Repository::getInstance().setUser(record.clone());
        EXPECT_NO_THROW(play());

        // Back to the sound user first, so that the diff meets good data and not what the first
        // round left behind.
        LocalUserProcessor::instance().setUser(sound.clone());
        EXPECT_NO_THROW(LocalSyncProcessor::instance().applyDiff(record.clone()));
        EXPECT_NO_THROW(User::instance().updateData(record.clone()));
        EXPECT_NO_THROW(play());
    });
}

}  // namespace
}  // namespace game::player
