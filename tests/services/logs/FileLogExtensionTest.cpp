/*
 * Tests the log that is written both to a file and to memory. init() opens the file and moves the
 * former run's log aside, while lines handled before it, or after a failure to open the file, are
 * still kept in memory. Lines in the file begin with a time, those in memory don't.
 */
#include <gmock/gmock.h>

#include "platform/engine/Files.h"
#include "platform/util/Cc.h"
#include "services/logs/FileLogExtension.h"
#include "tests/support/LogLines.h"
#include "tests/support/Player.h"

namespace game::services {

using testing::EndsWith;
using testing::HasSubstr;
using testing::MatchesRegex;
using testing::Not;

class FileLogExtensionTest : public testing::Test {
protected:
    test::Player player;
    const engine::Files& files = player.game().files();
};

TEST_F(FileLogExtensionTest, keepsThisRunAndTheLast) {
    {
        // The block ends the first log before the second one opens the same files.
        FileLogExtension first;
        first.init();
        first.handleCcLog("[Sound]click ");
        // A repeated init() must not move the file aside again, or "click" would be missing from
        // the content below.
        first.init();
        first.handleCcLog("end ");
        EXPECT_THAT(first.getLogContent(), MatchesRegex("[0-9]+\\.[0-9] \\[Sound\\]click \n[0-9]+\\.[0-9] end \n"));
    }
    FileLogExtension second;
    second.init();
    EXPECT_EQ(second.getLogContent(), "");
    second.handleCcLog("again ");
    EXPECT_THAT(files.readText(FileLogExtension::OLD_LOG), EndsWith(" end \n"));
    EXPECT_THAT(files.readText(FileLogExtension::LOG), EndsWith(" again \n"));
    EXPECT_EQ(second.fullLogPath(), files.folder() / "logs/log.txt");
}

TEST_F(FileLogExtensionTest, showsWhereErrorsCameFrom) {
    FileLogExtension log;
    log.init();
    log.handleLog("plain", "a\nb", log::Kind::Warning);
    log.handleLog("broken", "a\nb", log::Kind::Exception);
    // A warning leaves its message alone. An exception adds the message once more with its stack,
    // whose lines after the first are indented.
    EXPECT_THAT(log.getLogContent(), MatchesRegex("[0-9.]+ plain\n[0-9.]+ broken\nbroken\na\n    b\n"));
    EXPECT_EQ(log.memoryLog(), "plainbrokenbroken\na\n    b\n");
}

TEST_F(FileLogExtensionTest, livesOnInMemoryWhereItCannotWrite) {
    const test::LogLines quiet;
    // A file in the folder's place makes it impossible to create the log there.
    files.write("logs", "no folder");
    FileLogExtension log;
    log.handleCcLog("before ");
    log.init();
    log.handleCcLog("after ");
    EXPECT_TRUE(log.fileLogError());
    EXPECT_EQ(log.getLogContent(), "");
    // The line in the middle is the report of the failure itself.
    EXPECT_THAT(log.memoryLog(), MatchesRegex("before \n.*logs.*\nafter \n"));
}

TEST_F(FileLogExtensionTest, forgetsOldLinesInMemory) {
    FileLogExtension log;
    log.handleCcLog("first ");
    const std::string line(1 << 16, 'x');
    // 100 lines of 64 KiB are 6.25 MiB, more than the 5 MiB checked below, so old lines have to
    // go.
    for (int i = 0; i < 100; ++i) {
        log.handleCcLog(line);
    }
    EXPECT_THAT(log.memoryLog(), Not(HasSubstr("first")));
    EXPECT_LT(log.memoryLog().size(), size_t{5} << 20);
}

}  // namespace game::services
