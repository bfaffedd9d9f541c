/*
 * Runs the connection check against a loopback server or an address without one, and reads the
 * verdict through a static query. The fixture sets the address first and then starts the check
 * with a delegate that counts its calls. Tests wait by running the player until a condition holds,
 * so requests and timeouts go on meanwhile.
 */
#include <gtest/gtest.h>

#include <atomic>

#include "platform/engine/Web.h"
#include "services/device/InternetExtension.h"
#include "tests/support/LoopbackServer.h"
#include "tests/support/Player.h"

namespace game::services {

class InternetExtensionTest : public testing::Test {
protected:
    struct Start : Object {
        void onFirstCheck() { ++checked; }
        int checked = 0;
    };

    void startAt(const std::string& address) {
        internet->PING_URL = address;
        internet->StartCheck({start.get(), &Start::onFirstCheck});
    }

    bool waitForFirstCheck() {
        // The extra second leaves room for the callback of a request that runs into its timeout.
        return player.waitFor([this] { return start->checked > 0; }, InternetExtension::REQUEST_TIMEOUT + 1);
    }

    test::Player player;
    Ref<InternetExtension> internet = player.context().add<InternetExtension>();
    Ref<Start> start = make<Start>();
};

TEST_F(InternetExtensionTest, forgivesOneLostAnswer) {
    // The server's answer to each request: ok, wrong text, or a broken connection.
    const std::string answers = "owobbo";
    std::atomic<size_t> asked = 0;
    test::LoopbackServer server([&](const std::string& request) {
        EXPECT_EQ(request.find("GET /ping?rand=0."), 0u);
        // The old count is the index, so request 1 gets answers[0]. Requests after the sixth stay
        // on the last letter instead of reading past the string.
        switch (answers[std::min<size_t>(asked++, answers.size() - 1)]) {
            case 'o':
                return test::LoopbackServer::reply(R"(<p>{"status": "ok"}</p>)");
            case 'w':
                // Differs from the good text by the missing space after the colon, while the good
                // one passes even inside markup.
                return test::LoopbackServer::reply(R"({"status":"ok"})");
            default:
                return test::LoopbackServer::reply(R"({"status": "ok"})", "", "500 Internal Server Error");
        }
    });
    EXPECT_FALSE(InternetExtension::isConnectionAvaliable());
    startAt(server.url("ping"));
    std::string verdicts;
    for (size_t i = 1; i <= answers.size(); ++i) {
        ASSERT_TRUE(player.waitFor([&] { return asked == i; }, 60));
        // The request is counted before its reply is sent, so the verdict is read after the client
        // has finished with it.
        ASSERT_TRUE(player.waitFor([&] { return !player.game().web().isBusy(); }, 60));
        verdicts += InternetExtension::isConnectionAvaliable() ? 'y' : 'n';
    }
    // The single w and the first b are forgiven, the second b in a row gives n, and one o is
    // enough for y again.
    EXPECT_EQ(verdicts, "yyyyny");
    EXPECT_EQ(start->checked, 1);
}

TEST_F(InternetExtensionTest, endsTheFirstCheckWithoutANetwork) {
    for (const char* address : {"", "http://127.0.0.1:1/ping", "http://nowhere.invalid/ping"}) {
        // A new extension for each address makes its first check a first one again.
        internet = player.context().add<InternetExtension>();
        start->checked = 0;
        startAt(address);
        EXPECT_TRUE(waitForFirstCheck()) << address;
        EXPECT_FALSE(InternetExtension::isConnectionAvaliable());
    }
}

TEST_F(InternetExtensionTest, looksAtOnceWhenAsked) {
    startAt("");
    ASSERT_TRUE(waitForFirstCheck());
    test::LoopbackServer server([](const std::string&) { return test::LoopbackServer::reply(R"({"status": "ok"})"); });
    internet->PING_URL = server.url("ping");
    internet->checkNow({start.get(), &Start::onFirstCheck});
    // The failed first check left the count at 1, so 2 means that checkNow reported to its own
    // callback.
    EXPECT_TRUE(player.waitFor([this] { return start->checked == 2; }, 3)) << "earlier than by itself";
    EXPECT_TRUE(InternetExtension::isConnectionAvaliable());
}

TEST_F(InternetExtensionTest, givesASilentServerSixSeconds) {
    test::LoopbackServer server([](const std::string&) { return ""; });
    startAt(server.url("ping"));
    player.seconds(5.5);
    // At 5.5 seconds the request must still be waiting; the end of the first check may come after
    // that.
    EXPECT_EQ(start->checked, 0);
    EXPECT_TRUE(waitForFirstCheck());
}

TEST_F(InternetExtensionTest, canBeToldWhatToSay) {
    internet->manualMode = true;
    // No check was started, so the answer comes from the manual values alone, which begin as
    // available.
    EXPECT_TRUE(InternetExtension::isConnectionAvaliable());
    internet->manualAvaliable = false;
    EXPECT_FALSE(InternetExtension::isConnectionAvaliable());
}

}  // namespace game::services
