#include <gmock/gmock.h>
#include <zlib.h>

#include "assets/sources/NativeNetworkLoaderCS.h"
#include "assets/sources/NetworkLoadingItem.h"
#include "tests/assets/AssetsTest.h"

namespace game::assets {
namespace {

using test::LoopbackServer;
using testing::AllOf;
using testing::HasSubstr;
using testing::Not;

std::string gzip(std::string_view text) {
    z_stream stream{};
    deflateInit2(&stream, 9, Z_DEFLATED, MAX_WBITS + 16, 8, Z_DEFAULT_STRATEGY);
    std::string packed(1000, ' ');
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(text.data()));
    stream.avail_in = static_cast<uInt>(text.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = static_cast<uInt>(packed.size());
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

class NetworkLoadingItemTest : public testing::Test {
protected:
    /// What the item says in the end: its text, or its error.
    std::string load(RequestData request, const std::string& answer) {
        const LoopbackServer server([&](const std::string& heard) {
            asked = heard;
            return answer;
        });
        request.url = server.url(request.url);
        item = make<NetworkLoadingItem>(request);
        const auto ear = make<Ear>();
        item->addEventListener("error", {ear.get(), &Ear::hear});
        item->load();
        if (answer.empty()) {
            player.seconds(NetworkLoadingItem::REQUEST_TIMEOUT + 1);
        }
        EXPECT_TRUE(player.waitFor([&] { return item->isLoaded(); }));
        return ear->error + item->content().asString();
    }

    struct Ear : Object {
        void hear(events::Event& event) { error = event.data().asString(); }
        std::string error;
    };

    test::LogLines log;
    test::Player player;
    Ref<TestConfig> config = player.context().add<TestConfig, ResourcesConfig>(Value::map());
    Ref<NetworkLoadingItem> item;
    std::string asked;
};

TEST_F(NetworkLoadingItemTest, anArchiveStaysOneBehindAQuestionMark) {
    load({.url = "?from=here/a.zip?v=1", .localUrl = "a.zip"}, LoopbackServer::reply("PK"));
    EXPECT_TRUE(item->content().asObject<LoadedBytes>());
}

TEST_F(NetworkLoadingItemTest, getsAndPosts) {
    const std::string answer = LoopbackServer::reply("fine", "X-Cached: 1\r\n");
    EXPECT_EQ(load({.url = "a", .requestHeaders = {{"X-Own", "1"}}}, answer), "fine");
    EXPECT_EQ(item->getResponseHeader("x-cached"), "1");
    EXPECT_THAT(asked, AllOf(HasSubstr("GET /a "), Not(HasSubstr("X-Own")), Not(HasSubstr("X-M3ServerVersion"))));

    RequestData post{.url = "a", .data = "{}"};
    post.addHeader("X-M3ServerVersion", "5");
    EXPECT_EQ(load(post, answer), "fine");
    EXPECT_THAT(asked, AllOf(HasSubstr("POST /a "), HasSubstr("Accept-Encoding: gzip"), Not(HasSubstr("unknown")),
                             HasSubstr("X-M3ServerVersion: 5")));

    EXPECT_EQ(load({.url = "a", .data = engine::WebForm{{"log", Bytes(3)}}}, answer), "fine");
    EXPECT_THAT(asked, AllOf(HasSubstr("log.zip"), Not(HasSubstr("X-M3ServerVersion"))));
}

TEST_F(NetworkLoadingItemTest, unpacksWhatTheServerPackedForTheWay) {
    const std::string header = "Content-Encoding: gzip\r\n";
    EXPECT_EQ(load({.url = "a"}, LoopbackServer::reply(gzip("text"), header)), "text");
    EXPECT_EQ(asText(item->rawContent()->value), "text");
    EXPECT_EQ(load({.url = "a"}, LoopbackServer::reply("plain", header)), "plain");
}

TEST_F(NetworkLoadingItemTest, saysWhatWentWrong) {
    EXPECT_EQ(load({.url = "a"}, LoopbackServer::reply("")), "Content is empty");
    EXPECT_THAT(load({.url = "a"}, LoopbackServer::reply("no", "", "404 Not Found")), HasSubstr("404"));
    EXPECT_THAT(load({.url = "a.png"}, LoopbackServer::reply("no picture")), HasSubstr("no picture"));
    EXPECT_THAT(load({.url = "?a=b/a.png", .localUrl = "a.png"}, LoopbackServer::reply("text")), Not("text"));
    const std::string cut = gzip("text").substr(0, 12);
    EXPECT_THAT(load({.url = "a"}, LoopbackServer::reply(cut, "Content-Encoding: gzip\r\n")), HasSubstr("damaged"));
}

TEST_F(NetworkLoadingItemTest, givesUpWithoutProgressAndKeepsSecrets) {
    EXPECT_THAT(load({.url = "a?token=secret"}, ""), AllOf(HasSubstr("[NETWORK] : Timeout error for http"),
                                                           HasSubstr("/a?token="), Not(HasSubstr("secret"))));
    EXPECT_THAT(log.lines, Not(testing::Contains(HasSubstr("secret"))));
}

TEST_F(NetworkLoadingItemTest, loadsAFewAtATimeAndThoseThatAreAskedForAtOnce) {
    const LoopbackServer server([](const std::string&) { return LoopbackServer::reply("fine"); });
    const auto loader = make<NativeNetworkLoaderCS>();
    std::vector<Ref<ILoadingItem>> items;
    for (int i = 0; i < 4; ++i) {
        items.push_back(loader->addLoadItem({.url = server.url("")}));
        items.back()->id = std::to_string(i);
    }
    const auto loading = [&] {
        return std::ranges::count_if(items, &ILoadingItem::isLoading, &Ref<ILoadingItem>::operator*);
    };
    EXPECT_EQ(loading(), 0);
    loader->loadNow("3");
    EXPECT_EQ(loading(), 1);
    loader->start(2);
    EXPECT_EQ(loading(), 2);
    EXPECT_TRUE(player.waitFor([&] { return loader->isAllFinished(); }));
    EXPECT_EQ(loader->getProgress(), 1);

    // Removed items dispatch nothing more, and no other download starts.
    struct Counter : Object {
        void hear(events::Event&) { ++count; }
        int count = 0;
    };
    const auto counter = make<Counter>();
    loader->addLoadItem({.url = server.url("")});
    loader->addEventListener("complete", {counter.get(), &Counter::hear});
    loader->removeAll();
    player.seconds(1);
    EXPECT_EQ(counter->count, 0);
}

}  // namespace
}  // namespace game::assets
