/*
 * Tests the two trackers that send events as HTTP posts, with a local server as the receiving
 * side. A login helper points one tracker at that server, whose callback parses each request and
 * adds it to a list. postsAfter() lets time pass, waits until the web is idle and takes the list,
 * so a call sees just the posts since the one before. Restarts and failing answers then show which
 * events are kept, and for whom.
 */
#include <gmock/gmock.h>

#include <mutex>
#include <sstream>

#include "platform/engine/Web.h"
#include "player/analytics/Trackers.h"
#include "player/analytics/session/SessionManager.h"
#include "services/storage/Cookie.h"
#include "shell/config/ApplicationConfig.h"
#include "tests/player/analytics/TrackedPlayer.h"
#include "tests/support/LoopbackServer.h"

namespace game::player {

namespace {

using test::json;
using test::Lines;
using test::LoopbackServer;
using test::ShopServer;

/// The fields of a posted form, and its address as "path".
Value readPost(const std::string& request) {
    // Skips the five characters of "POST " and stops at the next blank, so "POST /c/7?uuid=1
    // HTTP/1.1" gives "/c/7?uuid=1".
    Value post = Value::map({{"path", request.substr(5, request.find(' ', 5) - 5)}});
    std::istringstream body(request.substr(request.find("\r\n\r\n") + 4));
    for (std::string name, encoded; std::getline(body, name, '=') && std::getline(body, encoded, '&');) {
        std::string text;
        // An escape takes three characters: "%7B" is read as hexadecimal 7B, gives "{" and moves
        // the position on by three.
        for (size_t at = 0; at < encoded.size(); at += encoded[at] == '%' ? 3 : 1) {
            text +=
                encoded[at] == '%' ? static_cast<char>(std::stoi(encoded.substr(at + 1, 2), nullptr, 16)) : encoded[at];
        }
        post.set(name, text);
    }
    return post;
}

class PostingTrackersTest : public testing::Test {
protected:
    /// Lets the time pass, and returns what has been posted since the last call.
    ValueList postsAfter(double seconds) {
        test::Player& frames = player.game.player();
        frames.seconds(seconds);
        // Without this wait, an empty result could also mean that a post is still on its way.
        EXPECT_TRUE(frames.waitFor([&] { return !frames.game().web().isBusy(); }));
        const std::lock_guard lock(_mutex);
        return std::exchange(_posts, {});
    }

    /// For each record of the list that the field holds, the values of these keys.
    static Lines summary(const Value& post, const char* field, std::initializer_list<const char*> keys) {
        Lines lines;
        const Value records = json(post[field].asString());
        for (const Value& record : records.items()) {
            std::string& line = lines.emplace_back();
            for (const char* key : keys) {
                line += (line.empty() ? "" : " ") + record[key].toText();
            }
        }
        return lines;
    }

    /// A login that switches on one of the two trackers.
    void useAmplitude(const Value& userId) {
        Trackers::getInstance().updateUserIdFrovServerVars(
            Value::map({{"amplitudeUserId", userId}, {"analyticsAmplitudeHost", _collector.url("")}}));
    }
    void useCollector(const char* userId) {
        Trackers::getInstance().updateUserIdFrovServerVars(Value::map({{"allowSendingKelvoraAnalyticsEvents", true},
                                                                       {"analyticsKelvoraApiUrl", _collector.url("c")},
                                                                       {"analyticsKelvoraEvents", "identify,A,B,C"},
                                                                       {"userId", userId},
                                                                       {"token", std::string("token-of-") + userId}}));
    }

    std::atomic<bool> isFailing = false;
    test::TrackedPlayer player{{.startParameters = R"({"analyticsAmplitude": "key"})"}};

private:
    std::mutex _mutex;
    ValueList _posts;
    // Declared last, so that it is destroyed first: its callback uses the flag, the mutex and the
    // list above, which must outlive it.
    LoopbackServer _collector{[this](const std::string& request) {
        const std::lock_guard lock(_mutex);
        _posts.push_back(readPost(request));
        return LoopbackServer::reply("", "", isFailing ? "500 Error" : "200 OK");
    }};
};

TEST_F(PostingTrackersTest, AmplitudeKeepsImportantEventsUntilTheirPostSucceeds) {
    ShopServer::disconnect(player.game);
    Trackers::trackAmplitude("LevelStart", json(R"({"Level": 1})"));
    Trackers::trackAmplitude("Comix");
    useAmplitude("ann");
    Trackers::trackAmplitude("LevelEnd");
    player.restart();

    Trackers::trackAmplitude("Comix");
    EXPECT_EQ(postsAfter(0).size(), 0) << "no user id is known";
    useAmplitude("bob");
    // Both rounds expect the same single post, because the events stay after the answer 500 and
    // are sent again. LevelStart was tracked before a user id was known and goes out under bob's,
    // while LevelEnd keeps ann's. Comix is in neither post.
    for (const bool fails : {true, false}) {
        isFailing = fails;
        Trackers::trackAmplitude("Comix");
        Trackers::trackAmplitude("Comix");
        const ValueList posts = postsAfter(0);
        ASSERT_EQ(posts.size(), 1);
        EXPECT_TRUE(posts[0]["path"] == "/httpapi" && posts[0]["api_key"] == "key") << posts[0].toText();
        EXPECT_EQ(summary(posts[0], "event", {"user_id", "event_type", "event_properties"}),
                  (Lines{R"(bob LevelStart {"Level":1,"offline":true})", R"(ann LevelEnd {"offline":true})"}));
    }
    player.restart();
    useAmplitude("bob");
    Trackers::trackAmplitude("Comix");
    EXPECT_EQ(postsAfter(0).size(), 0);
}

TEST_F(PostingTrackersTest, KeepsTheLatestHundredEventsAndSurvivesADamagedList) {
    services::Cookie("amplitude_cookie").setString("events", R"([1, "x", null])");
    services::Cookie("amplitude_cookie").setString("extra", R"({"LevelEnd": 5})");
    services::Cookie::flushNow();
    // Restarts the game alone, without the login that player.restart() adds, so the new run begins
    // with the damaged cookie and the events pile up in it.
    player.game.restart();
    // These are 101 events, one more than the list holds, so the oldest with n = 0 drops out and n
    // = 1 comes first. The three damaged entries are gone too.
    for (int number = 0; number <= 100; ++number) {
        Trackers::trackAmplitude("LevelEnd", Value::map({{"n", number}}));
    }
    player.game.player().seconds(5.1);
    const Value stored = json(services::Cookie("amplitude_cookie").getString("events"));
    EXPECT_EQ(stored.size(), 100);
    EXPECT_EQ(stored[0]["event_properties"]["n"], 1);
}

TEST_F(PostingTrackersTest, TheCollectorGetsABurstAsOneBatch) {
    useCollector("7");
    Trackers::setUserProperty("Group", 2);
    // The events come two seconds apart, and no post follows in the 4.5 seconds after B, although
    // A is 8.5 seconds old by then. The wait counts from the latest event and ends between 4.5 and
    // 5.5 seconds after B.
    for (const char* event : {"A", "Unlisted", "B"}) {
        EXPECT_EQ(postsAfter(2).size(), 0);
        Trackers::trackAmplitude(event, json(R"({"x": 1})"));
    }
    EXPECT_EQ(postsAfter(4.5).size(), 0);
    ValueList posts = postsAfter(1);
    ASSERT_EQ(posts.size(), 1);
    EXPECT_EQ(posts[0]["path"], "/c/7?uuid=" + posts[0]["eventId"].asString());
    EXPECT_TRUE(posts[0]["userId"] == "7" && posts[0]["userToken"] == "token-of-7");
    // User properties ride on the first event after their change, so B has none. Unlisted is
    // missing because the login does not name it among the allowed events.
    EXPECT_EQ(summary(posts[0], "events", {"eventType", "eventProperties", "userProperties", "userId"}),
              (Lines{R"(A {"x":1} {"userId":"7","Group":2} null)", R"(B {"x":1} {} null)"}));

    // With no other event to ride on, the change goes out in an identify event.
    Trackers::setUserProperty("Group", 3);
    posts = postsAfter(10.5);
    ASSERT_EQ(posts.size(), 1);
    EXPECT_EQ(summary(posts[0], "events", {"eventType", "userProperties"}), Lines{R"(identify {"Group":3})"});
}

TEST_F(PostingTrackersTest, TheCollectorsEventsOutliveFailuresAndRestartsAndStayWithTheirPlayer) {
    const auto batchOf = [&](const char* event) {
        Trackers::trackAmplitude(event);
        return summary(postsAfter(5.5).at(0), "events", {"eventType", "eventProperties"});
    };
    useCollector("7");
    isFailing = true;
    EXPECT_EQ(batchOf("A"), Lines{"A {}"});
    isFailing = false;
    Trackers::trackAmplitude("B");
    player.restart();

    useCollector("8");
    EXPECT_EQ(batchOf("C"), Lines{"C {}"});
    useCollector("7");
    // A was refused and B was still waiting at the restart. Both stayed away from player 8, and
    // now follow player 7's new event, marked as offline.
    EXPECT_EQ(batchOf("C"), (Lines{"C {}", R"(A {"offline":true})", R"(B {"offline":true})"}));
    EXPECT_EQ(batchOf("C"), Lines{"C {}"});
}

TEST(ShippedSettingsTest, NoTrackerAsksTheNetwork) {
    ShopServer server;
    test::HeadlessPlayer game(server.serving({.startParameters = R"({"userId": "7", "amplitudeUserId": "7"})"}));
    SessionManager::getInstance().startSession();  // stored, as there is no connection yet
    ShopServer::connect(game);
    Trackers::getInstance().updateUserIdFrovServerVars(shell::ApplicationConfig::getInstance().config());
    SessionManager::getInstance().endSession(false);
    const engine::Web& web = game.player().game().web();
    // Here the wait has to run out: the test passes if the web does not become busy within the
    // limit.
    EXPECT_FALSE(game.player().waitFor([&] { return web.isBusy(); }, 11));
}

}  // namespace

}  // namespace game::player
