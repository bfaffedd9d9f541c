#include "player/M3Repository.h"
#include "player/UIEvent.h"
#include "player/billing/BillingApi.h"
#include "player/billing/BillingItemManager.h"
#include "player/social/gifts/GiftHelper.h"
#include "player/social/posts/Postings.h"
#include "player/social/posts/StoryUtils.h"
#include "player/social/tops/LevelTopHelper.h"
#include "player/user/User.h"
#include "services/storage/LocalData.h"
#include "tests/player/social/SocialPlayer.h"

namespace game::player {
namespace {

using test::SocialPlayer;
using testing::ElementsAre;
using testing::IsEmpty;

struct ListDialog : IFriendsListDialog {
    void onListSelectedEmpty() override { ++timesReleased; }
    void addSentUsersIds(const std::vector<std::string>& ids) override { sent = ids; }
    int getCacheListLength() const override { return 100; }
    void spliceUser(const Ref<shell::SocialUser>& /*user*/) override {}
    void close() override {}

    int timesReleased = 0;
    std::vector<std::string> sent;
};

struct Requester : Object {
    SocialRequest::Callback callback() { return {this, &Requester::onResult}; }
    void onResult(const Ref<SocialRequest>& request) {
        heard.push_back(request->succeeded() ? request->sendedUsers.at(0)->userId : "fail");
    }

    std::vector<std::string> heard;
};

struct Giver : SocialPlayer {
    explicit Giver(const std::string& network = "FB") : SocialPlayer(network) {}

    static GiftHelper& gifts() { return GiftHelper::getInstance(); }
    /// Gives a life to the friends who play, from a friends list that is returned.
    static Ref<ListDialog> giveLives() {
        const auto params = make<FriendsListParams>();
        params->giftId = "Life";
        const auto dialog = std::make_shared<ListDialog>();
        gifts().clickedToSendRequestsFromDialog(social().getAppFriendsInfo(), params, dialog);
        return dialog;
    }
    void request(const char* friendId) {
        gifts().requestToFriend({friendId, "Hi", "key", "send", true, requester->callback()});
    }

    Ref<Requester> requester = make<Requester>();
};

/// The parameter is the network's code.
struct GiftsAndPostsTest : testing::TestWithParam<const char*>, Giver {
    GiftsAndPostsTest() : Giver(GetParam()) { logIn(); }

    bool isFacebook() const { return std::string_view(GetParam()) == "FB"; }
    const char* requestCall() const { return isFacebook() ? "appRequest" : "sdk.appSuggest"; }
};
INSTANTIATE_TEST_SUITE_P(, GiftsAndPostsTest, testing::Values("FB", "OK"), [](const auto& row) { return row.param; });

TEST_P(GiftsAndPostsTest, AGiftIsRecordedExactlyWhenTheNetworkHasSentIt) {
    for (const test::ServiceOutcome& outcome : test::fiveOutcomes()) {
        SCOPED_TRACE(outcome.name);
        const int before = server.count("mail.sendGift");
        script().next(requestCall(), outcome.answer);
        const Ref<ListDialog> dialog = giveLives();
        game.player().waitFor([&] { return dialog->timesReleased > 0; }, 200);
        settle();
        EXPECT_EQ(dialog->timesReleased, 1);
        EXPECT_EQ(dialog->sent.size(), outcome.succeeds ? 4U : 0U);
        EXPECT_EQ(server.count("mail.sendGift") - before, outcome.succeeds ? 1 : 0);
    }
    EXPECT_EQ(server.lastParams("mail.sendGift")["friend"], "Rosa,Tom,Vera,Ilya,");
    EXPECT_EQ(game.log.takeErrors(), "");
}

TEST_P(GiftsAndPostsTest, AGiftIsRecordedAlthoughItsDialogHasClosed) {
    const Ref<ListDialog> dialog = giveLives();
    gifts().currentDialogDisposed(dialog.get());
    settle();
    EXPECT_EQ(server.count("mail.sendGift"), 1);
    EXPECT_EQ(dialog->timesReleased, 0);
}

TEST_P(GiftsAndPostsTest, TwoOpenRequestsKeepTheirOwnAnswers) {
    script().next(requestCall(), {.delay = 0.5});
    request("Rosa");
    request("Tom");
    settle();
    EXPECT_THAT(requester->heard, ElementsAre("Tom", "Rosa"));
}

TEST_P(GiftsAndPostsTest, ARestartInTheMiddleOfAGiftLeavesNothingBehind) {
    script().next(requestCall(), {.delay = 1});
    giveLives();
    game.restart();
    server.connect(game);
    logIn();
    giveLives();
    settle(2);
    EXPECT_EQ(server.count("mail.sendGift"), 1);
}

TEST_P(GiftsAndPostsTest, APostEndsWithTheWaitScreenDownWhateverTheNetworkAnswers) {
    const std::string key = LevelTopHelper::lastPostingKey("Tom");
    for (const test::ServiceOutcome& outcome : test::fiveOutcomes()) {
        SCOPED_TRACE(outcome.name);
        services::LocalData::getInstance().deleteKey(key);
        script().next(isFacebook() ? "feedShare" : "sdk.appSuggest", outcome.answer);
        bool hasEnded = false;
        LevelTopHelper::getInstance().postWall(3, 880, 1000, *social().getFriendInfo("Tom"),
                                               Delegate<void()>::closure(requester.get(), [&] { hasEnded = true; }));
        EXPECT_EQ(game.dialogs.waitScreenHolds, 1);
        EXPECT_TRUE(game.player().waitFor([&] { return hasEnded; }, 200));
        EXPECT_EQ(game.dialogs.waitScreenHolds, 0);
        EXPECT_EQ(services::LocalData::getInstance().has(key), outcome.succeeds);
    }
    if (isFacebook()) {
        EXPECT_THAT(script().calls("feedShare").back()["link"].asString(),
                    testing::AllOf(testing::HasSubstr("&desc=socialTexts_myResultBetter(3)(120)&"),
                                   testing::HasSubstr("misc%2Fposts%2Fbest_result.jpg"),
                                   testing::EndsWith("&ref=post_beatF_1042&social_id=1042&explicitly=true")));
    }
}

TEST_P(GiftsAndPostsTest, ASwitchOfTheNetworkEndsAPostThatWaits) {
    std::vector<bool> outcomes;
    script().next(isFacebook() ? "feedShare" : "openPublishDialog", {.outcome = Outcome::Never});
    Postings::getInstance().post(
        Postings::getQuestPosting(), "post_quest", "",
        Delegate<void(bool)>::closure(requester.get(), [&](bool published) { outcomes.push_back(published); }));
    social().switchNetwork(isFacebook() ? "OK" : "FB");
    settle();
    EXPECT_THAT(outcomes, ElementsAre(false));
}

struct FacebookGiftsTest : testing::Test, Giver {};

TEST_F(FacebookGiftsTest, ReadsTheAnswerOfTheRequestBox) {
    logIn();
    std::vector<std::pair<std::string, const char*>> cases = {{R"({"did_complete": true})", "Rosa"},
                                                              {R"({"request": 1, "to": "x,Tom"})", "Tom"},
                                                              {R"({"to": ["Rosa"]})", "fail"},
                                                              {"", "fail"}};
    for (const std::string& shape : test::oddShapes()) {
        cases.emplace_back(shape, "fail");
    }
    for (const auto& [reply, expected] : cases) {
        script().next("appRequest", {.text = reply});
        request("Rosa");
        settle(0.1);
        EXPECT_THAT(std::exchange(requester->heard, {}), ElementsAre(expected)) << reply;
    }
    gifts().randomRequest("a\"b", "Hi", {});
    EXPECT_EQ(script().calls("appRequest").back()["data"], R"({"fb_ref":"a\"b", "social_id":"1042"})");
}

TEST_F(FacebookGiftsTest, OneRequestGoesToFiftyFriendsAtMost) {
    for (int number = 0; number < 60; ++number) {
        facebook().account.friends.push_back({std::to_string(number), "", "", true});
    }
    logIn();
    const Ref<ListDialog> dialog = giveLives();
    settle();
    EXPECT_EQ(dialog->sent.size(), 50U);
    EXPECT_EQ(std::ranges::count(server.lastParams("mail.sendGift")["friend"].toText(), ','), 50);
}

TEST_F(FacebookGiftsTest, ANetworkWithoutGroupRequestsIsAskedFriendByFriendUntilOneFails) {
    struct OneByOne : DevApi {
        using DevApi::DevApi;
        bool isAllowedMultiUserRequests() const override { return false; }
        void showRequestBox(const Ref<SocialRequest>& request) override {
            request->showRequestBoxVkCallback(request->to == "Vera" ? "" : "sent");
        }
    };
    logIn();
    social().useClient(make<OneByOne>("VK"));
    const Ref<ListDialog> dialog = giveLives();
    settle();
    EXPECT_EQ(server.count("mail.sendGift"), 2);
    EXPECT_EQ(server.lastParams("mail.sendGift")["friend"], "Tom");
    EXPECT_EQ(dialog->timesReleased, 1);
}

TEST_F(FacebookGiftsTest, ARequestThroughTheListReportsWhetherItsFriendWasReached) {
    logIn();
    gifts().requestToFriend({.friends = "Tom", .message = "Hi", .callback = requester->callback()});
    const auto params = std::dynamic_pointer_cast<FriendsListParams>(game.dialogs.lastParams);
    gifts().clickedToSendRequestsFromDialog(params->select, params, std::make_shared<ListDialog>());
    settle();
    params->callback();
    params->callback();
    EXPECT_THAT(requester->heard, ElementsAre("Tom"));
}

TEST_F(FacebookGiftsTest, OfflineEveryRequestFailsAtOnce) {
    logIn();
    server.disconnect(game);
    request("Rosa");
    gifts().randomRequest("moves", "Hi", requester->callback());
    EXPECT_THAT(requester->heard, ElementsAre("fail", "fail"));
    EXPECT_THAT(game.dialogs.opened, ElementsAre("ConnectDialog"));
    EXPECT_THAT(script().calls("appRequest"), IsEmpty());
}

TEST_F(FacebookGiftsTest, AStoryCarriesItsLink) {
    logIn();
    test::HeardEvents heard(social(), {"postSuccess", "postSuccessStatistic", "postCanceled"});
    script().next("graphPost", {.text = R"({"didComplete": true})"});
    for (int post = 0; post < 2; ++post) {
        social().postStory({"games.celebrate", "level", "Level 5", "Hi", "a.jpg", "st_level", true});
        settle(0.1);
    }
    EXPECT_THAT(heard.take(), ElementsAre("postCanceled", "postSuccess", "postSuccessStatistic"));
    EXPECT_EQ(script().calls("graphPost").back()["form"]["victory"],
              "?title=Level%205&desc=Hi&img=a.jpg&ref=st_level_1042&explicitly=true&storyType=games.celebrate");
    EXPECT_EQ(StoryUtils::getTitle("unlock", "booster", "hammer"), "story_title_unlock_booster_hammer");
    EXPECT_EQ(StoryUtils::getMessage("unlock", "booster"), "story_unlock_booster");
    EXPECT_EQ(StoryUtils::addDelimiterToNumber(-123456), "-123 456");
    EXPECT_EQ(StoryUtils::addDelimiterToNumber(1234567), "1 234 567");
}

struct StorePaymentTest : testing::Test, SocialPlayer {
    static int coins() { return User::instance().currency().coins; }

    Ref<test::Buyer> buyer = make<test::Buyer>();
    const int pack = BillingItemManager::getInstance().getItemById("c_coins_1")->getRewardCount("coins");
};

TEST_F(StorePaymentTest, EndsWithTheWaitScreenDownWhateverTheStoreAnswers) {
    for (const test::ServiceOutcome& outcome : test::fiveOutcomes()) {
        SCOPED_TRACE(outcome.name);
        const int before = server.coins = coins();
        test::standInStore().script.next("purchase", outcome.answer);
        buyer->buy("c_coins_1");
        game.player().waitFor([&] { return !buyer->heard.empty(); }, 200);
        settle();
        EXPECT_THAT(std::exchange(buyer->heard, {}), ElementsAre(outcome.succeeds ? "success" : "cancel"));
        EXPECT_EQ(coins() - before, outcome.succeeds ? pack : 0);
        EXPECT_EQ(game.dialogs.waitScreenHolds, 0);
    }
    EXPECT_EQ(script().calls("logPurchase").size(), 2U);
}

TEST_F(StorePaymentTest, APaymentThatArrivesAfterTheTimeoutIsStillCredited) {
    const int before = coins();
    test::standInStore().script.next("purchase", {.delay = 185});
    buyer->buy("c_coins_1");
    outwaitServices();
    EXPECT_THAT(buyer->heard, ElementsAre("cancel"));
    EXPECT_EQ(coins() - before, pack);
    EXPECT_EQ(StandInStore::pendingPurchases().size(), 0U);
}

TEST_F(StorePaymentTest, AVerdictOfAnyShapeLeavesThePaymentPending) {
    const int before = coins();
    for (const std::string& shape : test::oddShapes()) {
        SCOPED_TRACE(shape);
        respond("verifyPurchase", shape);
        buyer->buy("c_coins_1");
        settle();
        EXPECT_EQ(std::exchange(buyer->heard, {}).size(), 1U);
        EXPECT_EQ(coins(), before);
        EXPECT_EQ(StandInStore::pendingPurchases().size(), 1U);
        EXPECT_EQ(game.dialogs.waitScreenHolds, 0);
    }
    respond("verifyPurchase", R"({"completed": false, "reason": {"code": 705}})");
    buyer->buy("c_coins_1");
    settle();
    EXPECT_THAT(buyer->heard, ElementsAre("success"));
    EXPECT_THAT(script().calls("logPurchase"), IsEmpty());
}

TEST(OpenInvitationTest, ThePlayerHearsWhetherItWasSent) {
    test::SocialPlayer player;
    player.logIn();
    const auto listener = make<Object>();
    std::vector<bool> answers;
    M3Repository::getInstance().eventDispatcher().addEventListener(
        UIEvent::FRIENDS_MESSAGE_ANSWERED, events::Listener::closure(listener.get(), [&](events::Event& event) {
            answers.push_back(event.data().asBool());
        }));
    for (const Outcome outcome : {Outcome::Success, Outcome::Cancel}) {
        player.script().next("appRequest", {outcome});
        M3Repository::getInstance().showInviteDialog();
        player.settle();
    }
    EXPECT_THAT(answers, ElementsAre(true, false));
}

}  // namespace
}  // namespace game::player
