#include <fmt/format.h>

#include "tests/assets/AssetsTest.h"

namespace game::assets {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class CoreResourceLoaderTest : public AssetsTest {
protected:
    void save(std::string_view libId, std::string_view content, std::string_view version) {
        config->localResources.saveOrUpdateFile(libId, asBytes(content), version,
                                                config->embedResources.getVersion(libId));
    }
};

struct Choice {
    SourceFlag flag;
    bool isOnline;
    std::string_view embedVersion;  // none when empty
    std::string_view localVersion;
    std::string_view expected;
};

TEST_F(CoreResourceLoaderTest, takesTheRightCopy) {
    constexpr std::string_view CURRENT = "2";
    const Choice choices[] = {
        {SourceFlag::Auto, true, "2", "2", "local"},
        {SourceFlag::Auto, true, "2", "1", "packed"},
        {SourceFlag::Auto, true, "1", "1", "packed"},
        {SourceFlag::Auto, false, "1", "1", "local"},
        {SourceFlag::Auto, true, "", "1", "server"},
        {SourceFlag::NetworkCheckVersion, true, "2", "2", "packed"},
        {SourceFlag::NetworkCheckVersion, true, "1", "2", "local"},
        {SourceFlag::NetworkCheckVersion, true, "1", "3", "server"},
        {SourceFlag::NetworkCheckVersion, false, "1", "3", "local"},
        {SourceFlag::ForceNetwork, true, "2", "2", "server"},
        {SourceFlag::ForceNetwork, false, "2", "1", "packed"},
        {SourceFlag::ForceEmbed, true, "1", "2", "packed"},
        {SourceFlag::ForceEmbed, true, "", "2", "local"},
        {SourceFlag::ForceLocal, true, "2", "1", "local"},
    };
    for (size_t i = 0; i < std::size(choices); ++i) {
        if (!choices[i].embedVersion.empty()) {
            pack(fmt::format("{}.txt", i), "packed", choices[i].embedVersion);
        }
        server.files[fmt::format("{}.txt?v=2", i)] = "server";
    }
    start();
    for (size_t i = 0; i < std::size(choices); ++i) {
        const std::string path = fmt::format("{}.txt", i);
        SCOPED_TRACE(path);
        internet->manualAvaliable = choices[i].isOnline;
        setCurrentVersions({{path, CURRENT}});
        if (!choices[i].localVersion.empty()) {
            save(path, "local", choices[i].localVersion);
        }
        loader->addLib(path, "x", decoder, choices[i].flag);
        EXPECT_TRUE(waitForLoader());
        EXPECT_THAT(std::exchange(decoder->decoded, {}), ElementsAre(fmt::format("x={}", choices[i].expected)));
        EXPECT_EQ(server.takeRequests().size(), choices[i].expected == "server" ? 1U : 0U);
    }
}

TEST_F(CoreResourceLoaderTest, keepsWhatItDownloadsForTheNextRun) {
    server.files["a/x.txt?v=2"] = "new";
    start();
    setCurrentVersions({{"a/x.txt", "2"}});
    const auto other = make<TestDecoder>();
    loader->addLib("a/x.txt", "x", decoder);
    loader->addLib("a/x.txt", "x", other);
    EXPECT_TRUE(waitForLoader());
    EXPECT_THAT(decoder->decoded, ElementsAre("x=new"));
    EXPECT_THAT(other->decoded, ElementsAre("x=new"));
    EXPECT_THAT(server.takeRequests(), ElementsAre("a/x.txt?v=2"));

    start();
    setCurrentVersions({{"a/x.txt", "2"}});
    loader->addLib("a/x.txt", "x", decoder);
    EXPECT_TRUE(waitForLoader());
    EXPECT_THAT(decoder->decoded, ElementsAre("x=new", "x=new"));
    EXPECT_THAT(server.takeRequests(), IsEmpty());

    // A version that the server doesn't have leaves the old one in use.
    setCurrentVersions({{"a/x.txt", "3"}});
    loader->addLib("a/x.txt", "x", decoder, SourceFlag::NetworkCheckVersion);
    EXPECT_TRUE(waitForLoader());
    EXPECT_THAT(decoder->decoded.back(), "x=new");
    EXPECT_THAT(server.takeRequests(), ElementsAre("a/x.txt?v=3"));
}

TEST_F(CoreResourceLoaderTest, takesThePackedCopyOfAnUpdatedGameUntilTheServerHasANewerOne) {
    const auto startAndLoad = [&](std::string_view listed, bool isOnline) {
        start();
        setCurrentVersions({{"x.txt", listed}});
        internet->manualAvaliable = isOnline;
        loader->addLib("x.txt", "x", decoder, SourceFlag::NetworkCheckVersion);
        EXPECT_TRUE(waitForLoader());
        return std::exchange(decoder->decoded, {});
    };
    pack("x.txt", "packed", "d41d8cd9");
    server.files["x.txt?v=b1946ac9"] = "downloaded";
    EXPECT_THAT(startAndLoad("b1946ac9", true), ElementsAre("x=downloaded"));
    EXPECT_THAT(startAndLoad("b1946ac9", false), ElementsAre("x=downloaded")) << "the game wasn't updated";

    pack("x.txt", "update", "0cc175b9");
    for (const char* listed : {"b1946ac9", "b1946ac9", "92eb5ffe"}) {
        EXPECT_THAT(startAndLoad(listed, false), ElementsAre("x=update")) << listed;
    }
    EXPECT_THAT(startAndLoad("92eb5ffe", true), ElementsAre("x failed", "x=update")) << "the download fails";

    pack("x.txt", "useless", "4a8a08f0");
    EXPECT_THAT(startAndLoad("b1946ac9", false), ElementsAre("x failed", "x=downloaded"));

    server.files["x.txt?v=92eb5ffe"] = "new";
    EXPECT_THAT(startAndLoad("92eb5ffe", true), ElementsAre("x=new"));
    EXPECT_THAT(startAndLoad("92eb5ffe", false), ElementsAre("x=new"));

    pack("x.txt", "older than that", "8277e091");
    server.files.clear();
    EXPECT_THAT(startAndLoad("92eb5ffe", true), ElementsAre("x=new")) << "the server's list was just read";
}

TEST_F(CoreResourceLoaderTest, doesNotTakeAnotherLibraryForTheOneItWants) {
    const std::string wanted = zipOf({{"level_1.xml", "1"}, {"level_2.xml", "2"}});
    const std::string other = zipOf({{"en.json", "{}"}});
    pack("saved.zip", wanted, "1");
    pack("download.zip", wanted, "1");
    server.files["download.zip?v=2"] = other;
    start();
    setCurrentVersions({{"saved.zip", "2"}, {"download.zip", "2"}});
    save("saved.zip", other, "2");
    for (const char* library : {"saved.zip", "download.zip"}) {
        loader->addLib(library, "x", decoder, SourceFlag::NetworkCheckVersion);
        EXPECT_TRUE(waitForLoader());
        EXPECT_THAT(std::exchange(decoder->decoded, {}), ElementsAre("x failed", "x=")) << library;
        EXPECT_FALSE(config->localResources.hasFile(library));
    }
}

TEST_F(CoreResourceLoaderTest, replacesACopyOfNoUse) {
    pack("download.txt", "packed", "1");
    pack("saved.txt", "packed", "1");
    pack("packed.txt", "useless", "2");
    server.files["download.txt?v=2"] = "useless";
    server.files["packed.txt?v=2"] = "server";
    start();
    setCurrentVersions({{"download.txt", "2"}, {"saved.txt", "2"}, {"packed.txt", "2"}});

    loader->addLib("download.txt", "a", decoder, SourceFlag::ForceNetwork);
    EXPECT_TRUE(waitForLoader());
    EXPECT_THAT(decoder->decoded, ElementsAre("a failed", "a=packed"));
    EXPECT_FALSE(config->localResources.hasFile("download.txt"));

    decoder->decoded.clear();
    save("saved.txt", "useless", "2");
    loader->addLib("saved.txt", "b", decoder);
    EXPECT_TRUE(waitForLoader());
    EXPECT_THAT(decoder->decoded, ElementsAre("b failed", "b=packed"));
    EXPECT_FALSE(config->localResources.hasFile("saved.txt"));

    decoder->decoded.clear();
    loader->addLib("packed.txt", "c", decoder);
    EXPECT_TRUE(waitForLoader());
    EXPECT_THAT(decoder->decoded, ElementsAre("c failed", "c=server"));
    EXPECT_TRUE(config->localResources.hasFile("packed.txt"));
}

class Dialogs : public Object {
public:
    void ask(const ResourceLoaders::Answer& onRetry, const ResourceLoaders::Answer& onCancel) {
        retry = onRetry;
        cancel = onCancel;
    }
    void showFatalError(const std::string& text) { fatalError = text; }

    ResourceLoaders::Answer retry;
    ResourceLoaders::Answer cancel;
    std::string fatalError;
};

TEST_F(CoreResourceLoaderTest, asksThePlayerWhenNothingIsLeft) {
    start();
    const auto dialogs = make<Dialogs>();
    ResourceLoaders::getInstance().askToRetry = {dialogs.get(), &Dialogs::ask};
    loader->addLib("x.txt", "x", decoder);
    loader->addPhoto("photo.png", "photo", decoder);
    EXPECT_TRUE(player.waitFor([&] { return static_cast<bool>(dialogs->retry); }));
    EXPECT_EQ(completed, 0);

    server.files["x.txt?v=0"] = "found";
    dialogs->retry();
    EXPECT_TRUE(waitForLoader());
    EXPECT_THAT(decoder->decoded, testing::UnorderedElementsAre("x failed", "photo failed", "x=found"));

    loader->addLib("y.txt", "y", decoder);
    dialogs->cancel = {};
    EXPECT_TRUE(player.waitFor([&] { return static_cast<bool>(dialogs->cancel); }));
    dialogs->cancel();
    loader->addLib("x.txt", "x", decoder);
    EXPECT_TRUE(waitForLoader());
}

TEST_F(CoreResourceLoaderTest, triesAgainByItselfWhenThereIsNobodyToAsk) {
    start();
    loader->addLib("x.txt", "x", decoder);
    EXPECT_FALSE(waitForLoader(1));
    server.files["x.txt?v=0"] = "found";
    EXPECT_TRUE(waitForLoader(10));
    EXPECT_THAT(decoder->decoded, ElementsAre("x failed", "x=found"));
}

TEST_F(CoreResourceLoaderTest, tellsOfDamagedContentThatCantBeReplaced) {
    pack("x.txt", "useless", "0");
    start();
    const auto dialogs = make<Dialogs>();
    ResourceLoaders::getInstance().onFatalError = {dialogs.get(), &Dialogs::showFatalError};
    loader->addLib("x.txt", "x", decoder);
    EXPECT_FALSE(waitForLoader(1));
    EXPECT_THAT(dialogs->fatalError, HasSubstr("x.txt"));
}

TEST_F(CoreResourceLoaderTest, isKnownByItsNameUntilItEnds) {
    start();
    EXPECT_EQ(CoreResourceLoader::getLoader("TEST_LOADER"), loader);
    EXPECT_THROW(make<CoreResourceLoader>("TEST_LOADER"), std::logic_error);
    EXPECT_TRUE(loader->isFinished());
    EXPECT_EQ(loader->getProgress(), 1);

    loader->addLib("x.txt", "x", decoder);
    EXPECT_FALSE(loader->isFinished());
    loader->destroy();
    EXPECT_EQ(CoreResourceLoader::getLoader("TEST_LOADER"), nullptr);
    EXPECT_FALSE(waitForLoader(0.5));
    EXPECT_THAT(decoder->decoded, IsEmpty());
    make<CoreResourceLoader>("TEST_LOADER");
}

TEST_F(CoreResourceLoaderTest, tellsOfAMissingListOfPackedLibraries) {
    spoilIndex();
    start();
    const auto dialogs = make<Dialogs>();
    ResourceLoaders::getInstance().onFatalError = {dialogs.get(), &Dialogs::showFatalError};
    loader->addLib("x.txt", "x", decoder);
    EXPECT_TRUE(player.waitFor([&] { return !dialogs->fatalError.empty(); }, 1));
}

TEST_F(CoreResourceLoaderTest, waitsForALibraryOfATricklingServerButNotForTheVersionFile) {
    const std::string versions(ResourcesConfig::VERSIONS_PATH);
    pack("x.txt", "packed", "1");
    pack(versions, "packed", "1");
    const std::string download(600, 'd');
    server.files["x.txt?v=0"] = server.files[versions + "?v=7"] = download;
    server.slowDown();
    start();
    for (const std::string& path : {std::string("x.txt"), versions}) {
        loader->addLib(path, path, decoder, SourceFlag::ForceNetwork);
        for (completed = 0; completed == 0;) {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            player.game().runFrame(static_cast<double>(server.takeBytesSent()) / 8);  // eight bytes a second
        }
    }
    EXPECT_THAT(decoder->decoded, ElementsAre("x.txt=" + download, versions + " failed", versions + "=packed"));
}

TEST_F(CoreResourceLoaderTest, doesNotRetryAfterItsEnd) {
    start();
    loader->addLib("x.txt", "x", decoder);
    EXPECT_FALSE(waitForLoader(0.3));
    server.files["x.txt?v=0"] = "found";
    loader->destroy();
    EXPECT_FALSE(waitForLoader(10));
    EXPECT_THAT(decoder->decoded, ElementsAre("x failed"));
}

TEST_F(CoreResourceLoaderTest, leavesTheCallersParametersAsTheyAre) {
    pack("x.txt", "x", "0");
    pack("y.txt", "y", "0");
    start();
    const auto params = std::make_shared<ResourceLoadParams>();
    params->addDecoder(decoder);
    for (const char* path : {"x.txt", "y.txt"}) {
        loader->addLibWithParams(path, params);
        EXPECT_TRUE(waitForLoader());
    }
    EXPECT_THAT(decoder->decoded, ElementsAre("=x", "=y"));
}

}  // namespace
}  // namespace game::assets
