#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

#include <random>

#include "assets/sources/LocalResourceManager.h"
#include "platform/engine/Files.h"
#include "tests/support/LogLines.h"
#include "tests/support/Player.h"

namespace game::assets {
namespace {

using testing::ElementsAre;

class LocalResourceManagerTest : public testing::Test {
protected:
    std::string textOf(std::string_view libId) const { return std::string(asText(store.getFile(libId))); }
    bool save(std::string_view libId, std::string_view content, std::string_view version) {
        return store.saveOrUpdateFile(libId, asBytes(content), version, "");
    }

    test::Player player;
    const engine::Files& files = player.game().files();
    LocalResourceManager store{files};
};

TEST_F(LocalResourceManagerTest, keepsLibrariesWithTheirVersions) {
    EXPECT_FALSE(store.hasFile("a/b.zip"));
    EXPECT_TRUE(save("a/b.zip", "first", "1"));
    EXPECT_TRUE(save("a/b.zip", "second", "2"));
    EXPECT_FALSE(save("a/b.zip", "", "3"));
    EXPECT_EQ(textOf("a/b.zip"), "second");

    const LocalResourceManager next(files);
    EXPECT_TRUE(next.hasFile("a/b.zip"));
    EXPECT_EQ(next.getVersion("a/b.zip"), "2");
    EXPECT_EQ(next.getVersion("else"), "");
}

TEST_F(LocalResourceManagerTest, oneFileIsOneLibrary) {
    save("ab/c", "one", "1");
    save("a/bc", "other", "2");
    EXPECT_FALSE(store.hasFile("ab/c"));
    EXPECT_EQ(store.getVersion("ab/c"), "");
    EXPECT_EQ(textOf("a/bc"), "other");
}

TEST_F(LocalResourceManagerTest, namesStayInTheFolder) {
    test::LogLines log;
    for (const char* name : {"", "/", "..", "../x", ".hidden", "versions.json"}) {
        EXPECT_THROW(save(name, "x", "1"), std::invalid_argument) << name;
        EXPECT_FALSE(store.hasFile(name)) << name;
    }
    EXPECT_THAT(files.list(), testing::Not(testing::Contains("x")));
}

TEST_F(LocalResourceManagerTest, aDamagedListOfVersionsCostsOnlyTheVersions) {
    save("a.zip", "content", "1");
    for (const char* text : {"{\"a.zip\":", "[]", ""}) {
        files.write("resources/versions.json", text);
        const LocalResourceManager next(files);
        EXPECT_TRUE(next.hasFile("a.zip"));
        EXPECT_EQ(next.getVersion("a.zip"), "");
    }
}

/// Each library's content is its version, many times over.
std::string contentFor(int version) {
    std::string content = std::to_string(version) + ' ';
    while (content.size() < 300'000) {
        content += content;
    }
    return content;
}

[[noreturn]] void saveForEver(LocalResourceManager& store, int version) {
    for (;; ++version) {
        for (const char* libId : {"a.zip", "b.zip"}) {
            store.saveOrUpdateFile(libId, asBytes(contentFor(version)), std::to_string(version), "");
        }
    }
}

TEST_F(LocalResourceManagerTest, isWholeWhereverTheGameWasKilled) {
    std::minstd_rand random(1);
    for (int run = 0; run < 20; ++run) {
        const pid_t child = fork();
        ASSERT_GE(child, 0);
        if (child == 0) {
            saveForEver(store, 1 + run * 1000);
        }
        // On a busy disk the first files take longer than the pause below.
        for (int waited = 0; !files.exists("resources/b.zip") && waited < 6000; ++waited) {
            usleep(10'000);
        }
        usleep(10'000 + random() % 60'000);
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);

        const LocalResourceManager next(files);
        for (const char* libId : {"a.zip", "b.zip"}) {
            if (!next.hasFile(libId)) {
                continue;
            }
            const Bytes bytes = next.getFile(libId);
            const int version = std::atoi(std::string(asText(bytes).substr(0, 20)).c_str());
            EXPECT_TRUE(asText(bytes) == contentFor(version)) << "a mixture of versions";
            // The list is written after the library, so it may be one behind.
            const int listed = std::atoi(next.getVersion(libId).c_str());
            EXPECT_LE(listed, version);
        }
    }
    const LocalResourceManager afterAll(files);
    EXPECT_THAT(files.list("resources"), ElementsAre("a.zip", "b.zip", "versions.json"));
}

}  // namespace
}  // namespace game::assets
