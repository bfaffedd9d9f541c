#include <gmock/gmock.h>

#include "platform/engine/Files.h"
#include "player/config/RemoteConfigController.h"
#include "player/config/StandInRemoteConfig.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "shell/MainThreadHelper.h"
#include "tests/player/HeadlessPlayer.h"

namespace game::player {
namespace {

using test::json;

struct RemoteConfigControllerTest : testing::Test {
    static StandInRemoteConfig& service() { return context::AppContext::get<StandInRemoteConfig>(); }

    void fetch() {
        RemoteConfigController::getInstance().initialize();
        game.player().frames(2);
        shell::MainThreadHelper::execute();
        game.player().frames(5);
    }

    test::HeadlessPlayer game{{.config = R"({"testAB": 2})"}};
};

TEST_F(RemoteConfigControllerTest, eachFlagIsDecidedOncePerPlayerAlsoWhenTheAnswerIsNo) {
    service().published = {{"easy_levels", 2}, {"will_spend", 1}};
    fetch();
    EXPECT_EQ(User::instance().analyticsFlags(), json(R"({"FirebaseWillChurn": true, "FirebaseWillPayer": false})"));
    for (int win = 0; M3User::instance().m3ChurnBonus().active(); ++win) {
        ASSERT_LT(win, 11);
        M3User::instance().m3ChurnBonus().useBonus();
    }

    game.restart();
    service().published = {{"easy_levels", 0}, {"will_spend", 0}, {"video_ads", 0}};
    fetch();
    EXPECT_EQ(User::instance().analyticsFlags(),
              json(R"({"FirebaseWillChurn": true, "FirebaseWillPayer": false, "FirebaseNonPayer": true})"));
    EXPECT_FALSE(M3User::instance().m3ChurnBonus().active());
}

TEST_F(RemoteConfigControllerTest, aFailedFetchDecidesNothingAndTheNextOneMay) {
    game.player().game().files().write(StandInRemoteConfig::FILE_NAME, R"({"easy_levels": 0})");
    service().unreachable = true;
    fetch();
    EXPECT_EQ(User::instance().analyticsFlags(), json("{}"));

    service().unreachable = false;
    fetch();
    EXPECT_TRUE(M3User::instance().m3ChurnBonus().active());
}

}  // namespace
}  // namespace game::player
