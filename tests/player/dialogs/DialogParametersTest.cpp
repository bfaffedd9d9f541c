#include <gtest/gtest.h>

#include "player/dialogs/FriendsListParams.h"
#include "player/dialogs/levelDialogs.h"
#include "player/dialogs/mapDialogs.h"
#include "player/dialogs/rewardDialogs.h"

namespace game::player {
namespace {

TEST(NoStarsWindowParams, tellsTheProgressAlsoWhenNoStarsOrFewerAreNeeded) {
    NoStarsWindowParams params;
    EXPECT_EQ(params.sizeProgress(), 1);
    EXPECT_EQ(params.starsProgressEmpty(), "0/0");

    params.curStars = 15;
    params.needStars = 10;
    EXPECT_EQ(params.sizeProgress(), 1.5F);
    EXPECT_EQ(params.starsProgress(), "15/10");
    EXPECT_EQ(params.starsRemain(), -5);
}

TEST(FriendsListParams, joinsTheSelectedIdsWithSemicolons) {
    FriendsListParams params;
    EXPECT_EQ(params.convertSelectUsersToCommaSeparatedString(), "");
    for (const char* id : {"7", "12"}) {
        params.select.push_back(std::make_shared<shell::SocialUser>(shell::SocialUser{id, "Friend"}));
    }
    EXPECT_EQ(params.convertSelectUsersToCommaSeparatedString(), "7;12");
}

}  // namespace
}  // namespace game::player
