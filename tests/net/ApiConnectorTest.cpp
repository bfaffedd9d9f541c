/*
 * Drives a real ApiConnector through whole conversations without a network or a real clock. A test
 * calls commands, run() moves the time so that the connector sends, and the FakeTransport shows
 * the request and takes the answer that the test makes up. The outcome is read from heard, which
 * the callbacks fill, from the lists and flags of FakeHost, and from the connector's mode. Time
 * moves only in run(), so the tests run before they look for a new request, while an answer takes
 * effect within the call that gives it.
 */
#include <gmock/gmock.h>

#include "net/ApiConnector.h"
#include "net/SignatureUtil.h"
#include "platform/util/Console.h"
#include "platform/util/Md5Extension.h"
#include "services/device/InternetExtension.h"
#include "tests/net/FakeTransport.h"
#include "tests/support/LogLines.h"
#include "tests/support/Player.h"
#include "tests/support/matchValue.h"

namespace game::net {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using Mode = ApiConnector::Mode;

// Notes what the connector asks of its host. Dialogs, messages, log requests and reconnections all
// go to the one list told, which keeps their order across kinds.
struct FakeHost : IApiHost {
    ClientInfo clientInfo() const override { return client; }
    double serverTimeMs() const override { return now; }
    // Lets a test send a reply that is sound JSON, correctly signed and still refused.
    bool isWellFormed(const Value& reply) const override { return !reply["response"].has("junk"); }
    void processResponse(const Value& reply, bool customResponse) override {
        // A custom response leaves no trace here, so merged lists just the ordinary ones, local
        // answers and server replies alike.
        if (!customResponse) {
            merged.push_back(reply["response"]);
        }
    }
    void updateLocalData(Value reply) override { stored.push_back(reply["response"]); }
    void flushLocalData() override { isSaving = true; }
    void waitForLocalData() override { isSaving = false; }
    Hold holdLocalData() override { return {}; }
    void markLocalChanged() override { localChanged = true; }
    void setUnconfirmedChanges(bool value) override { unconfirmed = value; }
    void onConnectionAppear() override { told.emplace_back("appear"); }
    // Keeps both delegates for the test to call later, as a player's choice would, even when
    // hasDialogs makes the result false.
    bool showConnectDialog(Delegate<void()> onRetry, Delegate<void()> onCancel) override {
        told.emplace_back("dialog");
        retry = onRetry;
        cancel = onCancel;
        return hasDialogs;
    }
    void openError(const std::string& message) override { told.push_back(message); }
    bool openSoftUpdate(std::string_view type) override { return told.emplace_back(type), true; }
    void sendLogs() override { told.emplace_back("logs"); }

    ClientInfo client{.platform = "GP", .version = "7", .staticVersion = "8"};
    double now = 1'700'000'000'000;
    ValueList merged, stored;
    std::vector<std::string> told;
    bool hasDialogs = true, isSaving = false, localChanged = false, unconfirmed = false;
    Delegate<void()> retry, cancel;
};

/// A command whose local answer is its own name.
struct Turbo : Method {
    using Method::Method;
    Value emulateServerResponse() override { return makeResponse(method()); }
};

Value replyOf(Value response) {
    return Value::map({{"response", std::move(response)}});
}

struct ApiConnectorTest : testing::Test {
    ApiConnectorTest() {
        probe->manualMode = true;
        connector->configure("SECRET", "http://host/m3api/");
        connector->setup();
    }

    // The callback adds one value to heard: the error code if the reply has an error, else the
    // response. One list thus shows who was answered, with what and in which order.
    template <class Command = Method>
    void call(const std::string& name, MethodFlags flags = {}, Method::Params params = {}) {
        connector->call(make<Command>(name, params, flags),
                        ReplyCallback::closure(connector.get(), [this](const Value& reply) {
                            heard.push_back(reply.has("error") ? reply["error"]["code"] : reply["response"]);
                        }));
    }
    // Advances in frames of 10 ms, the host's clock before the connector. A command called at
    // 1700000000000 therefore leaves in the first frame with the time 1700000000010.
    void run(double seconds = 0.1) {
        for (int frame = 0; frame < seconds * 100; ++frame) {
            host.now += 10;
            connector->advanceTime(0.01F);
        }
    }

    FakeHost host;
    ValueList heard;
    test::Player player;
    test::LogLines log;
    Ref<services::InternetExtension> probe = player.context().add<services::InternetExtension>();
    Ref<test::FakeTransport> wire = make<test::FakeTransport>();
    Ref<ApiConnector> connector = player.context().add<ApiConnector>(host, wire);
};

constexpr MethodFlags ALONE_AND_ONLINE{.wrapInCommand = false, .allowOffline = false};

TEST_F(ApiConnectorTest, aCommandTravelsAsASignedBatchAndItsReplyReachesStoreUserAndCallback) {
    connector->randGeneratorSynced().setSeed(5);
    call("user.get", {}, {{"flag", true}});
    run();

    const std::string commands = R"([{"time":1700000000010,"randomSeed":5,"flag":true,"command":"user.get"}])";
    EXPECT_EQ(wire->requests.at(0).url, "http://host/m3api/api/commands?commands=user.get&token=SECRET");
    EXPECT_EQ(wire->field("commands"), commands);
    // The signature covers the token, the exact text of the batch and the salt, in this order, so
    // even another order of the JSON keys would alter it.
    EXPECT_EQ(wire->field("sig"), Md5Extension::encode("SECRET" + commands + Md5Extension::integritySalt));
    EXPECT_THAT(wire->requests[0].requestHeaders,
                testing::IsSupersetOf({testing::Key("X-M3RequestId"), testing::Key("X-M3ClientBundleVersion")}));

    wire->answerBatch({replyOf(1)});
    EXPECT_THAT(heard, ElementsAre(1));
    EXPECT_THAT(host.stored, ElementsAre(1));
    EXPECT_THAT(host.merged, ElementsAre(1));
    EXPECT_TRUE(connector->isIdle());
}

TEST_F(ApiConnectorTest, formsVersionsAndJsonBodiesFollowTheWireFormat) {
    host.client.isMobile = false;
    connector->updateToken("");
    // A form holds text alone: true becomes True, null an empty field. The apiDomain takes the
    // place of "api" in the path.
    call("a.b", {.wrapInCommand = false, .apiDomain = "billing"}, {{"flag", true}, {"none", nullptr}, {"half", 0.5}});
    run();
    EXPECT_EQ(wire->requests.back().url, "http://host/m3api/billing/a.b");
    using Field = engine::WebForm::value_type;
    EXPECT_EQ(std::get<engine::WebForm>(wire->requests.back().data),
              (engine::WebForm{Field{"token", ""}, Field{"time", "1700000000010"}, Field{"fl_ver", "7"},
                               Field{"st_ver", "8"}, Field{"flag", "True"}, Field{"none", ""}, Field{"half", "0.5"}}));

    connector->clear();
    connector->configure("SECRET", "", {.jsonRequest = true, .networkPrefix = "vk."});
    call("a.b", {.versionCheck = false, .wrapInCommand = false});
    run();
    EXPECT_EQ(wire->requests.back().url, "http://host/m3api/api/vk.a.b");
    // With versionCheck off, both version fields are gone. The time ends in 110 because the first
    // run() took 100 ms and this command leaves in the next frame.
    EXPECT_EQ(std::get<std::string>(wire->requests.back().data), R"({"time":1700000000110})");
}

// The callbacks wait for no server, but the commands do wait, to share a request: none is sent
// after 3.9 seconds, and both are after 4.1, as the flush comes at 4.
TEST_F(ApiConnectorTest, localAnswersAreHeardAtOnceAndLeaveTogetherAtTheFlush) {
    call<Turbo>("one");
    call<Turbo>("two");
    run(3.9);
    EXPECT_THAT(heard, ElementsAre("one", "two"));
    EXPECT_THAT(wire->requests, IsEmpty());
    EXPECT_TRUE(host.unconfirmed);

    run(0.2);
    EXPECT_THAT(wire->commandNames(), ElementsAre("one", "two"));
    EXPECT_EQ(wire->commands()[0]["ago"], 4);
    EXPECT_FALSE(host.isSaving) << "the changes are on the disk before the server has them";
    wire->answerBatch({replyOf(1), replyOf(2)});
    run();
    // The server's 1 and 2 answer commands that were already heard, so no callback is called twice
    // and nothing is stored.
    EXPECT_THAT(heard, ElementsAre("one", "two"));
    EXPECT_THAT(host.stored, IsEmpty());
    EXPECT_FALSE(host.unconfirmed || host.localChanged);
}

TEST_F(ApiConnectorTest, aCommandThatGoesAloneFollowsThoseThatWait) {
    call<Turbo>("one");
    // A delayed command starts no request by itself. The call of "alone" ends the wait: both
    // waiting commands leave first in one batch, whose path takes the host "farm" from this one.
    call("delayed", {.delayed = true, .host = "farm"});
    run();
    call("alone", {.wrapInCommand = false});
    run();
    EXPECT_EQ(wire->requests.back().url, "http://host/farm/m3api/api/commands?commands=one,delayed&token=SECRET");
    wire->answerBatch({replyOf(1), replyOf(2)});
    run();
    EXPECT_EQ(wire->requests.back().url, "http://host/m3api/api/alone?token=SECRET");
}

TEST_F(ApiConnectorTest, noLocalAnswerOvertakesAReplyThatWouldOverwriteIt) {
    call<Turbo>("early");
    run(4.1);
    call("asks");
    // Merged at once, this answer would be overwritten by the reply 2 to "asks", so it is held
    // back until that reply is in. The server's 1 for "early" is not merged at all, as its local
    // answer was.
    call<Turbo>("late");
    run();
    wire->answerBatch({replyOf(1)});
    run();
    wire->answerBatch({replyOf(2)});
    run();
    EXPECT_THAT(host.merged, ElementsAre("early", 2, "late"));
}

TEST_F(ApiConnectorTest, offlineEveryCallbackIsAnsweredAndNothingIsSent) {
    call<Turbo>("dropped");
    run();
    probe->manualAvaliable = false;
    run();
    EXPECT_TRUE(host.localChanged) << "an answered command was dropped from the send queue";

    call<Turbo>("local");
    call("asks");
    // Longer than the 4 seconds to a flush, so a command left in the queue would show up as a
    // request.
    run(5);
    EXPECT_THAT(heard, ElementsAre("dropped", "local", ApiErrorCodes::OFFLINE));
    EXPECT_THAT(wire->requests, IsEmpty());
}

TEST_F(ApiConnectorTest, aFailedRequestChangesNothingAndKeepsAPhoneOfflineForSixSeconds) {
    const std::string good = R"({"response":[{"response":1}]})";
    const auto signedText = [](const std::string& text) {
        return TransportReply{.content = text, .signature = SignatureUtil::make({"SECRET", text})};
    };
    // The first three bring no valid signature for their text and count as network errors. The
    // others are signed correctly and fail later: on the JSON, on an error for the whole request,
    // on a response that is no list of objects, on a number of replies other than the one command
    // sent, or on the host's check.
    const std::pair<TransportReply, Mode> cases[] = {
        {{.error = "timeout"}, Mode::OfflineNetworkError},
        {{.content = good}, Mode::OfflineNetworkError},
        {{.content = good + " ", .signature = signedText(good).signature}, Mode::OfflineNetworkError},
        {signedText(""), Mode::OfflineServerError},
        {signedText(good.substr(0, 20)), Mode::OfflineServerError},
        {signedText(R"({"error":{"code":7,"message":"no"}})"), Mode::OfflineServerError},
        {signedText(R"({"response":5})"), Mode::OfflineServerError},
        {signedText(R"({"response":[5]})"), Mode::OfflineServerError},
        {signedText(R"({"response":[]})"), Mode::OfflineServerError},
        {signedText(R"({"response":[{"response":1},{"response":2}]})"), Mode::OfflineServerError},
        {signedText(R"({"response":[{"response":{"junk":1}}]})"), Mode::OfflineServerError}};
    for (const auto& [reply, mode] : cases) {
        SCOPED_TRACE(reply.content);
        heard.clear();
        host.told.clear();
        call("asks");
        run();
        wire->finish(reply);
        EXPECT_THAT(heard, ElementsAre(testing::AnyOf(ApiErrorCodes::OFFLINE, ApiErrorCodes::NO_REPLY)));
        // The failure is 5.9 seconds old here and the mode still stands. After 0.2 more the 6
        // seconds are over, and the connector is online again for the next case.
        run(5.9);
        EXPECT_EQ(connector->mode(), mode);
        run(0.2);
        EXPECT_THAT(host.told, ElementsAre("appear"));
    }
    // Even the answer with one reply too many leaves nothing behind, though its first reply is
    // sound: a batch counts as a whole or not at all.
    EXPECT_THAT(host.merged, IsEmpty());
    EXPECT_THAT(host.stored, IsEmpty());
}

TEST_F(ApiConnectorTest, anOnlineOnlyCommandWaitsBehindTheDialogUntilRetriedOrCancelled) {
    call<Turbo>("rider");
    call("order", {.allowOffline = false, .canCancel = true});
    run();
    wire->finish({.error = "timeout"});
    EXPECT_TRUE(host.cancel) << "the rider hinders nobody";
    run(6.1);
    // The 6 seconds alone do not settle an online-only command; the dialog does. The retry sends
    // both commands again at once, hence two replies, though "rider" was heard long ago.
    host.retry();
    wire->answerBatch({replyOf(1), replyOf(2)});

    probe->manualAvaliable = false;
    call("order", {.allowOffline = false, .canCancel = true});
    run();
    host.cancel();
    // With no dialog to wait behind, the next command is answered with OFFLINE instead of staying
    // open.
    host.hasDialogs = false;
    call("receipt", ALONE_AND_ONLINE);
    run();
    EXPECT_THAT(heard, ElementsAre("rider", 2, ApiErrorCodes::CANCELED, ApiErrorCodes::OFFLINE));
    EXPECT_TRUE(connector->isIdle());
}

// For these commands a refusal is an answer like any other, whether it is the whole reply or one
// entry of a batch: no message is shown and the connector stays online.
TEST_F(ApiConnectorTest, theServersRefusalOfAnOnlineOnlyCommandGoesToItsCallback) {
    const Value refusal = ApiConnector::makeErrorResponse(704, "bad receipt");
    call("receipt", ALONE_AND_ONLINE);
    run();
    wire->answer(refusal.toText());
    call("order", {.allowOffline = false});
    run();
    wire->answerBatch({Value(refusal)});
    EXPECT_THAT(heard, ElementsAre(704, 704));
    EXPECT_THAT(host.told, IsEmpty());
    EXPECT_TRUE(connector->online());
}

TEST_F(ApiConnectorTest, outsidePhonesFailuresOpenTheConnectDialogOrEndTheGame) {
    host.client.isMobile = false;
    call("asks");
    run();
    wire->finish({.error = "timeout"});
    host.retry();
    wire->answer(ApiConnector::makeErrorResponse(7, "no").toText());
    EXPECT_THAT(host.told, ElementsAre("dialog", testing::EndsWith(" => 7: no")));
    EXPECT_TRUE(connector->online());
}

TEST_F(ApiConnectorTest, repliesOfABatchCanFailAskForLogsAndDemandAReload) {
    for (const char* name : {"a", "b", "c"}) {
        call(name, {.delayed = true});
    }
    call("d");
    run();
    // The replies come under "commands" here, not as a plain list. The key alone demands a reload,
    // as its value is 0 both times, and it counts beside the response as well as inside it. After
    // static_reload the command "b" is still heard; after flash_reload neither "c" nor "d" is.
    wire->answer(R"({"response":{"commands":[{"command":"a","error":{"code":3,"message":"m"}},
                     {"response":2,"forceLogs":true,"static_reload":0},{"response":{"flash_reload":0}},{"response":4}]}})");
    EXPECT_THAT(host.told, ElementsAre("static_reload", "logs", "flash_reload"));
    EXPECT_THAT(heard, ElementsAre(3, 2));
}

TEST_F(ApiConnectorTest, anErrorOfOneCommandTakesAPhoneOfflineAndKeepsTheChange) {
    const Value refusal = ApiConnector::makeErrorResponse(3, "no");
    call<Turbo>("win");
    run();
    EXPECT_FALSE(host.localChanged);
    call("asks");
    run();
    // The refusal comes too late for the callback of "win", which has heard the local answer, so
    // localChanged records it instead. "asks" still gets its 2: one failed reply does not void the
    // batch.
    wire->answerBatch({Value(refusal), replyOf(2)});
    EXPECT_TRUE(host.localChanged);
    EXPECT_EQ(connector->mode(), Mode::OfflineServerError);
    EXPECT_THAT(heard, ElementsAre("win", 2));
    EXPECT_THAT(host.told, IsEmpty());

    run(6.1);
    host.client.isMobile = false;
    call("asks");
    run();
    wire->answerBatch({Value(refusal)});
    EXPECT_THAT(host.told, ElementsAre("appear", "asks => 3: no"));
}

TEST_F(ApiConnectorTest, anUnverifiedReplyReachesOnlyItsCallback) {
    call("device.log", {.wrapInCommand = false, .checkSig = false});
    run();
    wire->finish({.content = R"({"response":1,"forceLogs":true,"flash_reload":1})"});
    EXPECT_THAT(heard, ElementsAre(1));
    EXPECT_TRUE(host.merged.empty() && host.stored.empty() && host.told.empty());
}

TEST_F(ApiConnectorTest, aThrowingCallbackOrLocalAnswerStopsNothingElse) {
    struct Throws : Method {
        using Method::Method;
        Value emulateServerResponse() override { throw std::runtime_error("no level"); }
    };
    probe->manualAvaliable = false;
    connector->call(make<Turbo>("one"), +[](const Value&) { throw std::runtime_error("callback"); });
    // With its local answer lost and no connection, this command falls back to OFFLINE, so its
    // callback is still called.
    call<Throws>("two");
    call<Turbo>("three");
    run();
    EXPECT_THAT(heard, ElementsAre(ApiErrorCodes::OFFLINE, "three"));
    EXPECT_THAT(log.takeErrors(), testing::AllOf(HasSubstr("no level"), HasSubstr("callback")));
}

TEST_F(ApiConnectorTest, aTokenThatTheLogLineWouldCutInTwoIsMasked) {
    call("mobile.login", {}, {{"userToken", "SECRET"}});
    run();
    wire->answerBatch({replyOf(Value::map({{"a", std::string(955, 'x')}, {"token", "SECRETSECRETSECRET"}}))});
    for (const Console::Line& line : Console::instance().lines()) {
        // Looks for three letters and not the whole token, since a token cut short at the end of a
        // line would no longer match in full.
        EXPECT_THAT(line.text, Not(HasSubstr("SEC")));
    }
}

TEST_F(ApiConnectorTest, aLocalAnswerThatDiffersFromTheServersIsReported) {
    struct Buys : Method {
        Buys() : Method("buy") {}
        Value emulateServerResponse() override { return makeResponse(Value::map({{"currency", currency}})); }
        Value currency = Value::map({{"coins", 5}, {"stars", 1}});
    };
    const auto buys = make<Buys>();
    connector->call(buys);
    run(4.1);
    // The server's reply must be compared with what was answered at the time: stars was 1 then,
    // which equals 1.0, so just coins is reported. If the answer shared this map with the command,
    // stars would be reported too.
    buys->currency.set("stars", 2);  // changed by a later command
    wire->answerBatch({replyOf(Value::map({{"currency", Value::map({{"coins", 6}, {"stars", 1.0}})}}))});
    const std::string errors = log.takeErrors();
    EXPECT_THAT(errors, HasSubstr("currency.coins doesn't match for buy (5 != 6)"));
    EXPECT_THAT(errors, Not(HasSubstr("stars")));
}

}  // namespace
}  // namespace game::net
