/*
 * Exercises the web client against loopback servers that give canned answers, byte for byte. The
 * fixture's `ask` starts one transfer, steps the client until it is done and keeps what the server
 * heard, so tests can check both directions. The tests without the fixture drive `Web` themselves,
 * because they are about when replies are told: in which step, in which order, and what happens to
 * transfers that are disposed of or outlive their client.
 */
#include <gmock/gmock.h>

#include <thread>

#include "platform/engine/Web.h"
#include "tests/support/LoopbackServer.h"

namespace game::engine {
namespace {

using test::LoopbackServer;
using testing::HasSubstr;
using testing::Not;

class WebTest : public testing::Test {
protected:
    /// Sends a request to a server that gives this answer. Returns the reply; `asked` has what the server received.
    WebReply ask(const WebRequest& request, std::string answer, const WebLimits& limits = {}) {
        LoopbackServer server([&](const std::string& heard) {
            asked = heard;
            return answer;
        });
        server.millisecondsPerByte = millisecondsPerByte;
        WebRequest sent = request;
        sent.url = server.url(sent.url);
        Web web(limits);
        const Ref<WebTransfer> transfer = web.start(sent);
        // Transfers advance while `step` is called, so the loop has to keep calling it; the short
        // sleep keeps it from spinning.
        while (!transfer->isDone()) {
            web.step();
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return transfer->reply();
    }

    // Overwritten by each request, so it has to be checked before the next `ask`.
    std::string asked;
    int millisecondsPerByte = 0;
};

TEST_F(WebTest, getsBytesAsTheServerPackedThem) {
    // The body is one chunk of 4 bytes that begins like gzip but doesn't unpack. It must arrive as
    // it is: the chunk framing is removed, the packing is not.
    const WebReply reply = ask({.url = "levels?a=1", .headers = {{"Accept-Encoding", "gzip"}}},
                               "HTTP/1.1 200 OK\r\nX-Signature:  abc \r\nContent-Encoding: gzip\r\nTransfer-Encoding: "
                               "chunked\r\n\r\n4\r\n\x1f\x8b\xff\x01\r\n0\r\n\r\n");
    EXPECT_EQ(reply.error, "");
    EXPECT_EQ(asText(reply.body), "\x1f\x8b\xff\x01");
    EXPECT_EQ(reply.header("x-signature"), "abc");
    EXPECT_EQ(reply.header("missing"), std::nullopt);
    EXPECT_THAT(asked, HasSubstr("GET /levels?a=1 HTTP/1.1\r\n"));
    EXPECT_THAT(asked, HasSubstr("\r\nAccept-Encoding: gzip\r\n"));
}

TEST_F(WebTest, postsTextAndForms) {
    const std::string answer = LoopbackServer::reply("ok");
    ask({.url = "", .headers = {{"X-Own", "1"}}, .body = "{\"a\": 1}"}, answer);
    EXPECT_THAT(asked, HasSubstr("POST / HTTP/1.1\r\n"));
    EXPECT_THAT(asked, HasSubstr("X-Own: 1\r\n"));
    EXPECT_THAT(asked, testing::EndsWith("\r\n\r\n{\"a\": 1}"));

    // Text fields alone go out URL-encoded and in the order given, "z" before "a". A space becomes
    // %20, not a plus.
    ask({.url = "", .body = WebForm{{"z", "1 & 2"}, {"a", "ж"}}}, answer);
    EXPECT_THAT(asked, HasSubstr("application/x-www-form-urlencoded"));
    EXPECT_THAT(asked, testing::EndsWith("\r\n\r\nz=1%20%26%202&a=%D0%B6"));

    // One field of bytes turns the whole form into multipart, with a file name made from the
    // field's name.
    ask({.url = "", .body = WebForm{{"type", "log"}, {"data", Bytes{std::byte{0}, std::byte{'Z'}}}}}, answer);
    EXPECT_THAT(asked, HasSubstr("multipart/form-data"));
    EXPECT_THAT(asked, HasSubstr("name=\"data\"; filename=\"data.zip\""));
    // The length is given because the text holds a zero byte, where a plain literal would end: 4
    // for the blank line, 2 for the data, 2 for the line break.
    EXPECT_THAT(asked, HasSubstr(std::string("\r\n\r\n\0Z\r\n", 8)));
    EXPECT_LT(asked.find("\"type\""), asked.find("\"data\""));
}

TEST_F(WebTest, saysWhatWentWrong) {
    const auto errorOf = [this](const std::string& answer, const WebLimits& limits = {}) {
        return ask({.url = ""}, answer, limits).error;
    };
    EXPECT_THAT(errorOf(LoopbackServer::reply("no", "", "404 Not Found")), HasSubstr("404"));
    EXPECT_THAT(errorOf(LoopbackServer::reply("", "Location: file:///etc/passwd\r\n", "302 Found")), Not(""));
    EXPECT_THAT(errorOf(LoopbackServer::reply("12345"), {.replyBytes = 4}), HasSubstr("too long"));
    EXPECT_THAT(errorOf("", {.secondsWithoutProgress = 1}), Not(""));
    // A line break inside a value would start a header of its own, so the request ends in an
    // error.
    EXPECT_THAT(ask({.url = "", .headers = {{"X", "1\r\nHost: evil"}}}, "").error, HasSubstr("header"));
    // Set last, so the requests above run at full speed. At 20 ms a byte the 1000 bytes would take
    // 20 s. Bytes keep trickling in, yet that is too slow to count as progress.
    millisecondsPerByte = 20;
    EXPECT_THAT(errorOf(LoopbackServer::reply(std::string(1000, '.')), {.secondsWithoutProgress = 1}),
                HasSubstr("Timeout"));
}

// Collects the error of each reply it is told of, in order; a reply without an error adds an empty
// string.
class ReplyEar : public Object {
public:
    void hear(const WebReply& reply) { errors.push_back(reply.error); }

    std::vector<std::string> errors;
};

TEST(Web, tellsTheEndInAFrameUnlessItWasDisposedOf) {
    Web web;
    const Ref<ReplyEar> ear = make<ReplyEar>();
    const WebRequest request{.url = "file:///etc/passwd"};
    web.start(request, {ear.get(), &ReplyEar::hear});
    web.start(request, {ear.get(), &ReplyEar::hear})->dispose();
    // Even a request that fails without any network is not told of inside `start`, but in a later
    // `step`.
    EXPECT_THAT(ear->errors, testing::IsEmpty());
    while (web.isBusy()) {
        web.step();
    }
    // One entry for two requests: the disposed one stays silent.
    EXPECT_THAT(ear->errors, testing::ElementsAre(Not("")));
}

TEST(Web, givesADrivenGameItsRepliesInTheSameFrameAndOrderEachTime) {
    const LoopbackServer server([](const std::string& request) {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        return request.starts_with("GET /bad") ? "nonsense" : LoopbackServer::reply("good");
    });
    Web web;
    web.setReplyInterval(3);
    const Ref<ReplyEar> ear = make<ReplyEar>();
    web.start({.url = server.url("good")}, {ear.get(), &ReplyEar::hear});
    web.start({.url = server.url("bad")}, {ear.get(), &ReplyEar::hear});
    web.start({.url = "file:///etc/passwd"}, {ear.get(), &ReplyEar::hear});
    // With an interval of 3 the first two steps tell nothing and the third tells all three. The
    // loop doesn't sleep while the server takes 5 ms an answer, so the third step has to wait for
    // them.
    for (const size_t replies : {0, 0, 3}) {
        web.step();
        EXPECT_EQ(ear->errors.size(), replies);
    }
    // The order is that of the `start` calls, although the last request needs no server and could
    // fail first.
    EXPECT_THAT(ear->errors, testing::ElementsAre("", Not(""), HasSubstr("protocol")));
}

TEST(Web, endsWithTransfersOnTheirWay) {
    const LoopbackServer server([](const std::string&) { return ""; });
    Ref<WebTransfer> transfer;
    {
        Web web;
        transfer = web.start({.url = server.url("")});
        web.step();
        // A name lookup may still be running when `web` is destroyed at the end of this block, and
        // must not keep it from ending.
        web.start({.url = "http://a.name.that.is.still.looked.up.invalid"});
        web.step();
    }
    EXPECT_FALSE(transfer->isDone());
}

}  // namespace
}  // namespace game::engine
