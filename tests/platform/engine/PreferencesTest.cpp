/*
 * Checks when preferences reach their file and what becomes of a file that can't be used. A
 * Preferences object reads the file when it is made and saves open changes when it is destroyed,
 * so the tests use blocks and temporaries to stand for separate runs. While it lives, flush() only
 * asks for a write: endFrame() starts it and finishFlush() completes it. Tests that look at the
 * log create their LogLines before anything can be reported.
 */
#include <gmock/gmock.h>

#include "platform/engine/Files.h"
#include "platform/engine/Preferences.h"
#include "tests/support/FreshFolder.h"
#include "tests/support/LogLines.h"
#include "tests/support/OrdinaryRights.h"

namespace game::engine {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class PreferencesTest : public testing::Test {
protected:
    // Has to stand before files, which is built from its path; members are initialised in the
    // order of declaration.
    test::FreshFolder folder;
    Files files{folder.path()};
};

TEST_F(PreferencesTest, outliveTheRun) {
    {
        Preferences preferences(files);
        preferences.setInt("count", -7);
        preferences.setFloat("volume", 0.1F);
        preferences.setString("name", "Зоя \"Z\"\n");
        preferences.setInt("gone", 1);
        preferences.remove("gone");
    }
    const Preferences preferences(files);
    EXPECT_EQ(preferences.getInt("count"), -7);
    // Compared exactly: the float has to come back from the text as the very same value.
    EXPECT_EQ(preferences.getFloat("volume"), 0.1F);
    EXPECT_EQ(preferences.getString("name"), "Зоя \"Z\"\n");
    EXPECT_FALSE(preferences.has("gone"));
    EXPECT_EQ(preferences.getInt("gone"), 0);
    EXPECT_EQ(preferences.getString("gone"), "");
}

TEST_F(PreferencesTest, areWrittenAfterTheFrameThatAsksForIt) {
    Preferences preferences(files);
    preferences.setInt("count", 1);
    // A frame that ends without a flush() before it writes nothing, and flush() alone doesn't
    // either.
    preferences.endFrame();
    EXPECT_THAT(files.list(), ElementsAre());
    preferences.flush();
    EXPECT_THAT(files.list(), ElementsAre());
    preferences.endFrame();
    // This change comes after the frame that started the write, so the file must hold 1. It is
    // read while preferences still lives, before its destructor could save the 2.
    preferences.setInt("count", 2);
    preferences.finishFlush();
    EXPECT_EQ(Preferences(files).getInt("count"), 1) << "Nobody has asked for the second change";
}

TEST_F(PreferencesTest, aDamagedFileIsKeptAside) {
    const test::LogLines log;
    // The closing brace is missing. The text must be kept unchanged under the other name, while
    // the run goes on with defaults and saves a new file.
    files.write("preferences.json", "{\"count\": 5,");
    {
        Preferences preferences(files);
        EXPECT_EQ(preferences.getInt("count"), 0);
        preferences.setInt("count", 6);
    }
    EXPECT_THAT(log.lines, ElementsAre(HasSubstr("kept as preferences.damaged.json")));
    EXPECT_EQ(files.readText("preferences.damaged.json"), "{\"count\": 5,");
    EXPECT_EQ(Preferences(files).getInt("count"), 6);
}

TEST_F(PreferencesTest, aFileWithoutAccessIsKeptAsideOnceThereIsSomethingToSave) {
    const test::OrdinaryRights rights;
    const test::LogLines log;
    files.write("preferences.json", R"({"count": 5})");
    std::filesystem::permissions(folder.path() / "preferences.json", std::filesystem::perms::none);
    // This object has nothing to save, so it leaves the unreadable file where it is. The one with
    // a change below moves it aside before writing.
    EXPECT_EQ(Preferences(files).getInt("count"), 0);
    EXPECT_THAT(files.list(), ElementsAre("preferences.json"));
    Preferences(files).setInt("count", 6);
    EXPECT_THAT(files.list(), ElementsAre("preferences.damaged.json", "preferences.json"));
    EXPECT_EQ(Preferences(files).getInt("count"), 6);
}

TEST_F(PreferencesTest, oneChangedDigitIsNoticed) {
    const test::LogLines log;
    {
        Preferences preferences(files);
        preferences.setInt("synclocalChanged", 1);
        preferences.setFloat("volume", 0.1F);
    }
    std::string text = files.readText("preferences.json");
    // The digit stands two places after the colon. With 0 for 1 the text is still valid JSON, so
    // only the checksum can tell.
    text.replace(text.find(": 1") + 2, 1, "0");
    files.write("preferences.json", text);
    EXPECT_FALSE(Preferences(files).has("synclocalChanged"));
    EXPECT_THAT(log.lines, ElementsAre(HasSubstr("the checksum doesn't match")));
}

TEST_F(PreferencesTest, thoseThatAppearAfterTheStartAreNotReplaced) {
    const test::LogLines log;
    {
        Preferences late(files);
        // There was no file when late was made, so it knows nothing of this one and must not
        // overwrite it when the block ends. A file without a checksum is read all the same.
        files.write("preferences.json", R"({"count": 5})");
        late.setInt("count", 6);
    }
    EXPECT_EQ(Preferences(files).getInt("count"), 5);
    EXPECT_THAT(log.lines, ElementsAre(HasSubstr("is not replaced")));
}

TEST_F(PreferencesTest, areSavedAgainWhenTheirFolderWasDeleted) {
    Preferences preferences(files);
    preferences.setInt("count", 1);
    for (const bool isDeleted : {false, true}) {
        if (isDeleted) {
            std::filesystem::remove_all(files.folder());
            // Creates the folder anew without the preferences in it. The second round changes no
            // value, yet flush() must notice that the file is gone and write it again.
            files.append("log", "the folder is there again");
        }
        preferences.flush();
        preferences.finishFlush();
        EXPECT_EQ(Preferences(files).getInt("count"), 1);
    }
}

TEST_F(PreferencesTest, aFailedWriteIsReportedAndTriedAgain) {
    const test::LogLines log;
    files.write("preferences.json/folder", "in the way");
    {
        Preferences preferences(files);
        // A folder stands where the file should go, so the write fails.
        files.makeFolder("preferences.json/in/the/way");
        preferences.setInt("count", 1);
        preferences.flush();
        preferences.finishFlush();
        EXPECT_THAT(log.lines, testing::Contains(HasSubstr("not saved: can't write")));
        // With the way clear, the destructor tries again: the failed write must not have marked
        // the change as saved.
        files.remove("preferences.json");
    }
    EXPECT_EQ(Preferences(files).getInt("count"), 1);
}

}  // namespace
}  // namespace game::engine
