/*
 * Follows log calls and console commands from Cc to where they end: the memory log, the console's
 * lines and the engine's log. The console and the file log are shared instances, so the tests look
 * at the end of what they hold.
 */
#include <gmock/gmock.h>

#include "platform/util/Cc.h"
#include "services/logs/FileLogExtension.h"
#include "tests/support/LogLines.h"

namespace game::services {

using testing::ElementsAre;
using testing::EndsWith;

TEST(Cc, writesAllValuesInALine) {
    const test::LogLines quiet;
    const FileLogExtension& file = FileLogExtension::instance();
    Cc::errorch("Api", "click", 3, 0.5, true, nullptr, Value::list({1, "a"}));
    EXPECT_THAT(file.memoryLog(), EndsWith("[Api]click 3 0.5 true null [1,\"a\"] \n"));
    const Console::Line& line = Console::instance().lines().back();
    EXPECT_EQ(line.channel, "Api");
    EXPECT_EQ(line.level, Console::Level::Error);

    Cc::log();
    Cc::log("url?token=abc");
    // The first line break ends the former line and the second is the empty log() call. The
    // token's value is masked.
    EXPECT_THAT(file.memoryLog(), EndsWith("\n\nurl?token=*** \n"));
}

TEST(Cc, tellsTheEngineWhatIsForDebugging) {
    const test::LogLines engine;
    Cc::debug("a", 1);
    EXPECT_THAT(engine.lines, ElementsAre("a 1 "));
}

TEST(Cc, runsCommands) {
    std::vector<std::string> heard;
    Cc::addCmd("setLevel", [&](const std::string& arguments) { heard.push_back("old " + arguments); });
    // Names are compared without regard to case, so this replaces the former command.
    Cc::addCmd("SETLEVEL", [&](const std::string& arguments) { heard.push_back(arguments); });
    Console::instance().run("setlevel 3  4");
    Console::instance().run("setLevel");
    Console::instance().run("setLevels 3");
    // Arguments keep their inner spaces, and a command without arguments gets an empty text.
    EXPECT_THAT(heard, ElementsAre("3  4", ""));
    EXPECT_EQ(Console::instance().lines().back().text, "Command doesn't exists: setlevels ");
}

}  // namespace game::services
