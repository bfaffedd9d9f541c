/*
 * Checks what the game knows about its build and its runs: version texts read from the content
 * folder, the count of sessions, and the measuring of durations. The version tests put files into
 * a fresh folder and start a player on it. The other two work with static values, so the order of
 * calls within a test matters.
 */
#include <gtest/gtest.h>

#include "platform/engine/Files.h"
#include "platform/util/Console.h"
#include "services/device/VersionExtension.h"
#include "services/logs/TimeMeter.h"
#include "services/storage/SessionsCounter.h"
#include "tests/support/Player.h"

namespace game::services {

TEST(VersionExtension, readsWhatIsPackedWithTheBuild) {
    struct Case {
        const char* text;
        const char* branch;
    };
    // The branch is what follows "Branch: " up to a comma or the end of the text. An empty name
    // counts as unknown, like a text without the mark.
    for (const Case& test : {Case{"1.0 Branch: main, today", "main"}, Case{"Branch: main", "main"},
                             Case{"Branch: , today", "unknown"}, Case{"today", "unknown"}}) {
        const test::FreshFolder content;
        const engine::Files files(content.path());
        files.write("version.txt", test.text);
        files.write("bundleVersion.txt", "12");
        const test::Player player({.recording = true, .contentFolder = content.path()});
        EXPECT_EQ(VersionExtension::buildVersion(), test.text);
        EXPECT_EQ(VersionExtension::clientBuildVersion(), test.branch);
        // The number after the b is from bundleVersion.txt. The rest doesn't depend on
        // version.txt, as the case "today" shows.
        EXPECT_EQ(VersionExtension::versionForLog(), "1.0.0 b12");
    }
}

TEST(VersionExtension, standsInForWhatIsMissing) {
    const test::FreshFolder content;
    const test::Player player({.recording = true, .contentFolder = content.path()});
    EXPECT_EQ(VersionExtension::buildVersion(), "Builded without version");
    EXPECT_EQ(VersionExtension::clientBuildVersion(), "unknown");
    EXPECT_EQ(VersionExtension::bundleVersion(), 1);
    EXPECT_EQ(VersionExtension::forcedLang(), std::nullopt);
}

TEST(SessionsCounter, countsARunOnce) {
    const test::Player player;
    SessionsCounter::value = 0;
    SessionsCounter::appStarted();
    // The value is no longer 0, so this call changes nothing.
    SessionsCounter::appStarted();
    EXPECT_EQ(SessionsCounter::value, 1);
    // The stored count of 1 outlives this reset, so the next start arrives at 2.
    SessionsCounter::value = 0;  // as at the start of the next run
    SessionsCounter::appStarted();
    EXPECT_EQ(SessionsCounter::value, 2);
}

TEST(TimeMeter, countsFromItsStart) {
    test::Player player;
    const auto end = [&player](bool reset) {
        player.game().runFrame(0.2);
        TimeMeter::end("load", reset);
        // Reads the newest console line, so nothing else may be printed after TimeMeter::end.
        return Console::instance().lines().back().text;
    };
    TimeMeter::start("load");
    // A frame of 0.2 seconds is 200 ticks. Without a reset the start stays, so the second call
    // gives 400; that one resets, and the third gives 200 again.
    EXPECT_EQ(end(false), "load took 200 ticks ");
    EXPECT_EQ(end(true), "load took 400 ticks ");
    EXPECT_EQ(end(true), "load took 200 ticks ");
}

}  // namespace game::services
