#include <gtest/gtest.h>

#include "platform/context/AppContext.h"
#include "player/support/SupportUtil.h"
#include "services/text/T.h"

namespace game::player {

TEST(SupportUtilTest, namesTheGameInTheSubject) {
    const context::AppContext game;
    services::T::init(R"({"ver": "0.8", "id": "tr", "translations": {
                          "common_game_name": "Çiftlik", "support_subject": "İstek: %Game_Name%, %game_name%!"}})",
                      "tr");
    EXPECT_EQ(SupportUtil::createSubject(), "İstek: Çiftlik, Çiftlik!");
}

}  // namespace game::player
