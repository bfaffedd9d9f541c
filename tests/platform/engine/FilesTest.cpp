#include <gmock/gmock.h>
#include <sys/resource.h>
#include <sys/stat.h>

#include <csignal>

#include "platform/engine/Files.h"
#include "tests/support/FreshFolder.h"

namespace game::engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class FilesTest : public testing::Test {
protected:
    test::FreshFolder folder;
    Files files{folder.path()};
};

TEST_F(FilesTest, keepsWhatWasWritten) {
    files.write("saves/one.json", "old");
    files.write("saves/one.json", "new");
    files.append("saves/log", "a");
    files.append("saves/log", "b");
    EXPECT_EQ(files.readText("saves/one.json"), "new");
    EXPECT_EQ(asText(files.read("saves/log")), "ab");
    EXPECT_THAT(files.list("saves"), ElementsAre("log", "one.json"));

    struct stat about{};
    stat((files.folder() / "saves/one.json").c_str(), &about);
    // Only the owner may read and write the file.
    EXPECT_EQ(about.st_mode & 0777, 0600U);

    // The target's folder doesn't exist yet, so renaming has to create it. Removing works on whole
    // folders, and the second time on nothing at all.
    files.rename("saves/log", "logs/old");
    files.remove("saves");
    files.remove("saves");
    EXPECT_FALSE(files.exists("saves"));
    EXPECT_THAT(files.list(), ElementsAre("logs"));
    EXPECT_THAT(files.list("saves"), ElementsAre());
}

TEST_F(FilesTest, namesCantLeaveTheFolder) {
    using Names = std::vector<std::string_view>;
    // Some of these lead outside and others name the folder itself. The last needs its length, as
    // it would otherwise end at the zero character.
    for (const std::string_view name :
         Names{"../x", "a/../../x", "/etc/passwd", "..", "", ".", "a/..", std::string_view("a\0b", 3)}) {
        EXPECT_THROW(files.exists(name), std::invalid_argument) << name;
        EXPECT_THROW(files.write(name, "x"), std::invalid_argument) << name;
        EXPECT_THROW(files.remove(name), std::invalid_argument) << name;
    }
    // Dots are no offence in themselves: this name stays inside and merely doesn't exist.
    EXPECT_FALSE(files.exists("a/../b..c"));
}

TEST_F(FilesTest, whatCantBeReadSaysSoOnce) {
    files.makeFolder("folder");
    try {
        files.read("folder");
        FAIL();
    } catch (const std::system_error& error) {
        EXPECT_THAT(error.what(), HasSubstr("can't read " + (files.folder() / "folder").string() + ": "));
        EXPECT_EQ(error.code(), std::errc::is_a_directory);
        EXPECT_FALSE(Files::isDiskFull(error));
    }
}

TEST_F(FilesTest, aFailedWriteLeavesTheOldContentAndNothingElse) {
    files.write("save", "old");

    // By default this signal ends the process when a file exceeds the limit. Ignored, it lets the
    // write fail with an error instead.
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit allowed{};
    getrlimit(RLIMIT_FSIZE, &allowed);
    // Only the soft limit is lowered, since an ordinary process couldn't raise the hard one again.
    const rlimit tiny{.rlim_cur = 4, .rlim_max = allowed.rlim_max};
    setrlimit(RLIMIT_FSIZE, &tiny);
    EXPECT_THROW(files.write("save", "much more than fits"), std::system_error);
    setrlimit(RLIMIT_FSIZE, &allowed);

    EXPECT_EQ(files.readText("save"), "old");
    // The unfinished new content must not remain under another name either.
    EXPECT_THAT(files.list(), ElementsAre("save"));
}

TEST_F(FilesTest, aFullDiskIsRecognised) {
    // Every write to /dev/full fails as if no space were left, and appending follows the link.
    std::filesystem::create_symlink("/dev/full", files.folder() / "log");
    try {
        files.append("log", "line");
        FAIL();
    } catch (const std::system_error& error) {
        EXPECT_TRUE(Files::isDiskFull(error));
    }
}

}  // namespace
}  // namespace game::engine
