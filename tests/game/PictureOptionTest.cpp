/*
 * Runs the built game as a process of its own and checks its option for saving a picture by exit
 * codes, printed messages and the files that are left. Each test has a fresh folder as working
 * directory and data home, so the runs don't see each other's files. What a command writes to
 * standard error lands there in the file "printed", which the tests read afterwards.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <sys/wait.h>

#include <cstdlib>

#include "platform/engine/Files.h"
#include "platform/engine/Picture.h"
#include "tests/support/FreshFolder.h"

namespace game::app {
namespace {

namespace fs = std::filesystem;

/// Runs the real program.
struct PictureOptionTest : testing::Test {
    /// The exit code of a shell command that runs in an empty folder; $BUILD is where the game is.
    int run(std::string_view command) const {
        // $PWD is expanded after the cd, so it names the fresh folder. The parentheses make the
        // redirection cover a whole chain of commands. The game is looked for beside the test's
        // own executable.
        const std::string line =
            fmt::format("cd '{}' && export BUILD='{}' XDG_DATA_HOME=$PWD ASAN_OPTIONS=detect_leaks=0 && ({}) 2>printed",
                        folder.path().string(), fs::read_symlink("/proc/self/exe").parent_path().string(), command);
        const int status = std::system(line.c_str());
        // A wait status is not yet an exit code: on Linux an exit with 1 arrives as 256, and the
        // macro turns it back into 1.
        return WEXITSTATUS(status);
    }

    test::FreshFolder folder;
    // Must stay below the folder, because members are initialized in the order of their
    // declaration.
    engine::Files files{folder.path()};
};

TEST_F(PictureOptionTest, refusesATimeThatIsNoNumberOfSeconds) {
    // No number at all, a number with something after it, a negative one and an infinite one.
    for (const char* time : {"abc", "2x", "-1", "inf"}) {
        EXPECT_EQ(run(fmt::format("$BUILD/game --picture a.png --after {}", time)), 1) << time;
        EXPECT_THAT(files.readText("printed"), testing::HasSubstr("not a number of seconds"));
    }
}

TEST_F(PictureOptionTest, needsAName) {
    EXPECT_EQ(run("$BUILD/game --picture ''"), 1);
    EXPECT_THAT(files.readText("printed"), testing::HasSubstr("needs the name of a file"));
}

TEST_F(PictureOptionTest, writesThroughALinkAndKeepsLoadedFilesOffTheTerminal) {
    // The link's target doesn't exist yet, so the picture can only appear there if the game writes
    // through the link instead of replacing it.
    EXPECT_EQ(run("ln -s target.png link.png && $BUILD/game --picture link.png --after 0.7"), 0);
    EXPECT_TRUE(fs::is_symlink(folder.path() / "link.png"));
    EXPECT_GT(engine::Picture::decode(files.read("target.png")).width, 0);
    EXPECT_THAT(files.readText("printed"), testing::Not(testing::HasSubstr("[EMBED]")));
    // A result of 0 means that grep has found the text, so the lines do reach the log folder.
    EXPECT_EQ(run("grep -rqF '[EMBED]' farm-match3/logs"), 0);
}

TEST_F(PictureOptionTest, endsOnSigterm) {
    // What timeout returns when its SIGTERM after one second was enough. If the game were still
    // there ten seconds later, SIGKILL would follow and the code would be 137.
    constexpr int TERMINATED = 124;  // and not killed
    EXPECT_EQ(run("timeout --kill-after=10 1 $BUILD/game --picture a.png --after 1000000"), TERMINATED);
    EXPECT_FALSE(files.exists("a.png"));
}

TEST_F(PictureOptionTest, leavesADataFolderAloneInWhichAnotherGameSaves) {
    // flock holds the lock for as long as the game runs, which looks to the game like another one
    // at work. The folder must then contain nothing but the lock file.
    EXPECT_EQ(run("mkdir farm-match3 && flock farm-match3/lock $BUILD/game --picture a.png --after 0.1"), 1);
    EXPECT_THAT(files.readText("printed"), testing::HasSubstr("running already"));
    EXPECT_EQ(files.list("farm-match3"), std::vector<std::string>{"lock"});
}

TEST_F(PictureOptionTest, failsWhenTheStartHasFailed) {
    // The program and its libraries are copied because one of their files is removed; the content
    // stays whole, so a link is enough. The picture is expected even though the exit code reports
    // the failure.
    EXPECT_EQ(run("cp -r $BUILD/game $BUILD/libraries . && ln -s $BUILD/content . && "
                  "rm libraries/Embed/embed_resources.json && ./game --picture a.png --after 1"),
              1);
    EXPECT_THAT(files.readText("printed"), testing::HasSubstr("Game resources are damaged"));
    EXPECT_TRUE(files.exists("a.png"));
}

}  // namespace
}  // namespace game::app
