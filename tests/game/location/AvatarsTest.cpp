#include "player/M3Repository.h"
#include "player/dialogs/FriendsListParams.h"
#include "player/social/SocialNetworkConnectManager.h"
#include "screens/map/location/AvatarsLayer.h"
#include "shell/layout/ApplicationLayers.h"
#include "tests/game/location/LocationFixture.h"
#include "tests/game/online/OnlineGame.h"
#include "tests/game/online/StandInProcess.h"
#include "tests/shell/RecordingDialogs.h"
#include "ui/templates/BitmapFontsManager.h"
#include "widgets/social/AvatarController.h"

namespace game::screens {
namespace {

using MapAvatarsLayer = LocationFixture;

TEST_F(MapAvatarsLayer, keepsOneHolderForEachPerson) {
    setLevels(1, {3, 1, 0});
    show(1);
    scrollTo(2);
    const auto layer = make<AvatarsLayer>();
    container->scrollContainer().addChild(layer);
    const auto moveTo = [&](widgets::AvatarHolder& holder, int level) {
        holder.moveTo(location->findHolder(level)->x(), location->findHolder(level)->y(), 0.5, done->callback());
    };
    widgets::AvatarHolder& own = layer->addAvatar(shell::SocialUser::PLACEHOLDER_ID, "");
    moveTo(own, 1);
    moveTo(own, 3);
    moveTo(layer->addFriendAvatar("nina", ""), 2);
    wait(1);
    game.picture("avatars");
    EXPECT_EQ(done->calls, 2);
    EXPECT_EQ(own.x(), location->findHolder(3)->x());

    EXPECT_EQ(&layer->addAvatar("loggedIn", ""), &own);
    EXPECT_EQ(layer->getAvatar("loggedIn"), &own);
    EXPECT_TRUE(layer->addFriendAvatar("nina", "", false).canSendLife() && !own.canSendLife());
    layer->clearFriends();
    EXPECT_EQ(layer->numChildren(), 1);
}

TEST_F(MapAvatarsLayer, theScoreBarKeepsEqualFriendsApartAndDropsThoseOvertaken) {
    const auto bar = make<widgets::AvatarController>(0, 200);
    bar->setMaxScores(1000);
    bar->setTopList({{"a", "", 5000}, {"b", "", 500}, {"c", "", 500}});
    const auto heights = [&] {
        return std::array{bar->getChildAt(0)->y(), bar->getChildAt(1)->y(), bar->getChildAt(2)->y()};
    };
    EXPECT_THAT(heights(), testing::ElementsAre(0, 100, 105));
    bar->dropAvatars(600);
    wait(1.1);
    EXPECT_THAT(heights(), testing::ElementsAre(0, 200, 200));
    EXPECT_EQ(bar->getChildAt(1)->alpha(), 0);
}

TEST(FriendsOnTheMap, eachTapsAnswerConcernsItsOwnFriend) {
    test::StandInProcess server;
    test::RecordingDialogs dialogs;
    test::OnlineGame game{server.url(), {}};
    game.waitUntil("the fonts are there", [] { return ui::BitmapFontsManager::getInstance().isReady(); });
    game.settle();
    player::M3Repository::getInstance().dialogManager = &dialogs;
    player::SocialNetworkConnectManager::getInstance().logInOutAndShowDialog(true, false);
    game.waitUntil("the login is complete", [] {
        return player::M3Repository::getInstance().socNetStatus == shell::SocNetStatus::SyncComplete;
    });
    game.settle();

    const auto layer = make<AvatarsLayer>();
    shell::ApplicationLayers::getInstance()->uiLayer->addChild(layer);
    std::vector<Ref<player::FriendsListParams>> lists;
    for (const std::string id : {"nina", "tom"}) {
        widgets::AvatarHolder& holder = layer->addFriendAvatar(id, "");
        holder.setName(id);
        holder.setX(200.0F * layer->numChildren());
        holder.setY(200);
        game.tap(id);
        lists.push_back(std::dynamic_pointer_cast<player::FriendsListParams>(dialogs.lastParams));
        ASSERT_TRUE(lists.back());
    }

    const auto sent = make<player::SocialRequest>();
    sent->to = "nina";
    sent->result = player::SocialResult::SUCCESS;
    sent->sendedUsers = {std::make_shared<shell::SocialUser>(shell::SocialUser{.userId = "nina", .firstName = ""})};
    lists[0]->sendedRequests.push_back(sent);
    lists[0]->callback();
    lists[1]->callback();
    EXPECT_FALSE(layer->getAvatar("nina")->canSendLife());
    EXPECT_TRUE(layer->getAvatar("tom")->canSendLife());

    dialogs.opened.clear();
    game.tap("nina");
    EXPECT_THAT(dialogs.opened, testing::IsEmpty());
}

}  // namespace
}  // namespace game::screens
