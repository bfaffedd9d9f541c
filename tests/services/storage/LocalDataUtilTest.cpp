/*
 * Tests the store that keeps the player's records as files, each with a backup, and has to bring
 * them through damage, cut-off saves and vanished folders. A record goes into the store's memory
 * and on to disk through .next files and a commit file, so that records saved together change
 * together. The tests spoil the folder between saves and then read it with a second store, which
 * knows nothing but the files. finishWriting() has to come before such a look at the disk, as the
 * first store may still be writing.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include <functional>

#include "platform/engine/Files.h"
#include "services/storage/LocalDataUtil.h"
#include "tests/support/LogLines.h"
#include "tests/support/OrdinaryRights.h"
#include "tests/support/Player.h"
#include "tests/support/matchValue.h"

namespace game::services {
namespace {

using Copy = LocalDataUtil::Copy;
using testing::ElementsAre;

struct LocalDataUtilTest : testing::Test {
    std::vector<std::string> savedFiles() { return player.game().files().list("localData/commands"); }

    test::Player player;
    test::LogLines log;
    LocalDataUtil store;
};

TEST_F(LocalDataUtilTest, filesAreNamedByTheEnvironment) {
    struct Case {
        std::string mode, file;
    };
    for (const auto& [mode, file] :
         {Case{"qa", "config.game"}, Case{"dev", "devconfig.game"}, Case{"rc", "c534227e5c9f573795a13cab8d79ec03"},
          Case{"", "f57af323ae3165d1b73d9825cdfb41ed"}}) {
        store.mode = mode;
        store.updateSavedResponse("config.game", Value::map({{"response", 1}}));
        EXPECT_THAT(savedFiles(), ElementsAre(file, file + ".back"));
        EXPECT_EQ(store.getSavedResponse("config.game")["response"], 1);
        // Has to remove the files as well, since the next case expects just its own two in the
        // folder.
        store.resetCache();
    }
}

TEST_F(LocalDataUtilTest, whatWasChangedFromOutsideIsOnlyReadByForce) {
    store.mode = "qa";
    store.updateSavedResponse("user.get", Value::map({{"coins", 5}}));
    const std::string path = "localData/commands/user.get";
    // With the backup in place the store would read that instead of the changed file.
    player.game().files().remove(path + ".back");
    std::string file = player.game().files().readText(path);
    // Replaces the digit behind the colon, so the key at the start of the file no longer fits the
    // JSON.
    file.replace(file.find(":5") + 1, 1, "9999");
    player.game().files().write(path, file);

    EXPECT_TRUE(store.getSavedResponse("user.get").isNull());
    // Reading by force takes the JSON without comparing the key.
    EXPECT_EQ(store.forceGetResponse("user.get", Copy::Saved)["coins"], 9999);
    // Nothing at all, less than a key, and 32 characters in the key's place before JSON that
    // breaks off.
    for (const std::string_view damaged : {"", "short", "0123456789abcdef0123456789abcdef{\"a\""}) {
        player.game().files().write(path, damaged);
        EXPECT_TRUE(store.forceGetResponse("user.get", Copy::Saved).isNull()) << damaged;
    }
}

TEST_F(LocalDataUtilTest, aFailedSaveKeepsTheFormerCopy) {
    store.updateSavedResponse("user.get", Value::map({{"coins", 5}}));
    // Lists nested a thousand deep make the save fail, and the record must then keep its former
    // value.
    Value endless = Value::list();
    for (int depth = 0; depth < 1000; ++depth) {
        endless = Value::list({endless});
    }
    store.updateSavedResponse("user.get", endless);
    EXPECT_EQ(store.getSavedResponse("user.get")["coins"], 5);
}

// Uses the mode in which a file is named like its record, so the tests can reach the files by the
// records' names.
struct SavedPlayerTest : LocalDataUtilTest {
    SavedPlayerTest() { store.mode = "qa"; }

    void save(int number) {
        // Both records go into one save, so a reader must find the same number in both.
        store.writeTogether([&] {
            store.updateSavedResponse("data", Value::map({{"n", number}}));
            store.updateSavedResponse("levels", Value::map({{"n", number}}));
        });
    }
    /// Reads the saved records as the next run would.
    std::vector<Value> readAnew() {
        store.finishWriting();
        LocalDataUtil next;
        next.mode = "qa";
        return {Value(next.getSavedResponse("data")["n"]), Value(next.getSavedResponse("levels")["n"])};
    }
    void put(const std::string& name, const std::string& content) {
        files.write("localData/commands/" + name, content);
    }
    // The content of a file that passes the check: the key of the JSON, then the JSON itself.
    static std::string intact(const std::string& json) { return LocalDataUtil::calcKey(json) + json; }

    engine::Files& files = player.game().files();
};

TEST_F(SavedPlayerTest, savesInQuickSuccessionEndWithTheLastOne) {
    for (int number = 1; number <= 10; ++number) {
        save(number);
    }
    EXPECT_EQ(store.getSavedResponse("levels")["n"], 10);
    // Ten saves leave no .next or commit file behind.
    EXPECT_THAT(savedFiles(), ElementsAre("data", "data.back", "levels", "levels.back"));
}

TEST_F(SavedPlayerTest, whatCouldNotBeSavedGoesWithTheNextSave) {
    save(1);
    store.finishWriting();
    files.rename("localData", "elsewhere");
    // A file of this name keeps the store from making its folder anew.
    files.write("localData", "a file in the folder's place");
    const auto listener = make<Object>();
    int failures = 0;
    store.onWriteFailed = Delegate<void()>::closure(listener.get(), [&] { ++failures; });
    save(2);
    store.finishWriting();
    // The save had two records, but its failure is reported once.
    EXPECT_EQ(failures, 1);
    EXPECT_EQ(store.getSavedResponse("levels")["n"], 2) << "An upload needs what is new.";

    files.remove("localData");
    files.rename("elsewhere", "localData");
    // Touches "data" alone. "levels" is 2 afterwards because the failed save was remembered;
    // otherwise the old folder would still say 1.
    store.writeTogether([&] { store.updateSavedResponse("data", Value::map({{"n", 3}})); });
    EXPECT_THAT(readAnew(), ElementsAre(3, 2));
}

TEST_F(SavedPlayerTest, whoeverMovesOrDeletesTheFolderLeavesTheNextSaveWhole) {
    const auto saveData = [&](int number) {
        store.writeTogether([&] { store.updateSavedResponse("data", Value::map({{"n", number}})); });
    };
    save(1);
    store.finishWriting();
    files.remove("localData");
    files.makeFolder("localData/commands");
    // Changes one record, but the folder is empty, so the store must also write the other one from
    // memory.
    saveData(2);
    EXPECT_THAT(readAnew(), ElementsAre(2, 1)) << "deleted";

    files.rename("localData", "elsewhere");
    // Even a save without changes must notice that the files are gone and write them all.
    store.writeTogether([] {});
    EXPECT_THAT(readAnew(), ElementsAre(2, 1)) << "moved, and nothing has changed since";
    save(3);
    store.finishWriting();

    files.remove("localData");
    files.rename("elsewhere", "localData");
    saveData(4);
    // The folder that came back holds 2 and 1. "levels" must become 3, the value in memory, though
    // this save didn't change it.
    EXPECT_THAT(readAnew(), ElementsAre(4, 3)) << "back in its place";
}

TEST_F(SavedPlayerTest, aSaveThatWasCutOffIsUndoneOrFinishedAsAWhole) {
    save(1);
    store.finishWriting();
    // A .next file without a commit file belongs to a save that never became valid, so the old
    // records count.
    put("data.next", intact(R"({"n":2})"));
    EXPECT_THAT(readAnew(), ElementsAre(1, 1)) << "before the commit";

    // The state in the middle of finishing a save: "data" is already in place, the old "levels"
    // has become the backup, the new one still waits as .next, and the commit file says that the
    // save is valid. The reader has to complete it.
    put("data", intact(R"({"n":3})"));
    put("levels.next", intact(R"({"n":3})"));
    files.rename("localData/commands/levels", "localData/commands/levels.back");
    put("commit", "");
    EXPECT_THAT(readAnew(), ElementsAre(3, 3)) << "between two renames";
}

TEST_F(SavedPlayerTest, aDamagedOrMissingFileIsReplacedByItsBackupAndKept) {
    save(1);
    store.finishWriting();
    put("data", "damaged");
    files.remove("localData/commands/levels");

    EXPECT_THAT(readAnew(), ElementsAre(1, 1));
    // The backup takes over, but the damaged content is put aside and not lost.
    EXPECT_EQ(files.readText("localData/commands/data.damaged"), "damaged");
    save(2);
    store.finishWriting();
    // The backup holds the latest save, not the one before it.
    EXPECT_EQ(files.readText("localData/commands/data.back"), intact(R"({"n":2})"));
}

TEST_F(SavedPlayerTest, aFolderInTheWayIsKeptAndStopsNoSave) {
    save(1);
    store.finishWriting();
    // Puts a folder under names that the store uses for its files. One copy of each record stays
    // readable: the backup of "data" and the main file of "levels".
    for (const std::string name : {"data", "levels.back", "data.damaged", "commit", "levels.next"}) {
        files.remove("localData/commands/" + name);
        put(name + "/content", "of what can't be read as a file");
    }
    EXPECT_THAT(readAnew(), ElementsAre(1, 1));
    EXPECT_TRUE(files.exists("localData/commands/data.damaged/content"));
    save(2);
    EXPECT_THAT(readAnew(), ElementsAre(2, 2));
    // The save has cleared the folder away from the backup's place.
    EXPECT_FALSE(files.isFolder("localData/commands/levels.back"));
}

TEST_F(SavedPlayerTest, whateverOneFileDoesThePlayerIsReadAndSavedInTheSameRun) {
    // Taking away a file's rights denies nothing to root, so this test needs an ordinary user's
    // rights.
    const test::OrdinaryRights rights;
    const std::pair<const char*, std::function<void(const std::string&)>> faults[] = {
        {"missing", [&](const std::string& file) { files.remove(file); }},
        {"garbled", [&](const std::string& file) { files.write(file, "garbled"); }},
        {"a folder", [&](const std::string& file) { files.remove(file), files.write(file + "/content", ""); }},
        {"no rights", [&](const std::string& file) { std::filesystem::permissions(files.folder() / file, {}); }}};
    // Four files with four faults each make 16 rounds. One copy of each record stays intact, and
    // that must be enough to read it.
    for (const char* const name : {"data", "data.back", "levels", "levels.back"}) {
        for (const auto& [fault, spoil] : faults) {
            SCOPED_TRACE(fmt::format("{}: {}", name, fault));
            // Begins each round without what the last one left behind.
            store.resetCache();
            save(1);
            store.finishWriting();
            spoil(fmt::format("localData/commands/{}", name));

            LocalDataUtil next;
            next.mode = "qa";
            for (const char* const record : {"data", "levels"}) {
                EXPECT_EQ(next.getSavedResponse(record)["n"], 1);
                // Saved by the store that has just read around the fault, with no restart in
                // between. A third store then reads the result.
                next.updateSavedResponse(record, Value::map({{"n", 2}}));
            }
            EXPECT_THAT(readAnew(), ElementsAre(2, 2));
            log.takeErrors();
        }
    }
}

TEST_F(SavedPlayerTest, aFileIsWithoutAccessUnlessItsCopyStandsInForIt) {
    const test::OrdinaryRights rights;
    const auto deny = [&](const char* name) {
        std::filesystem::permissions(files.folder() / "localData/commands" / name, {});
    };
    save(1);
    store.finishWriting();
    // A record that doesn't exist isn't one without access.
    EXPECT_FALSE(store.isWithoutAccess("data") || store.isWithoutAccess("levels") || store.isWithoutAccess("none"));
    deny("data");
    deny("levels.back");
    // Each record still has one readable copy, be it the backup or the main file.
    EXPECT_FALSE(store.isWithoutAccess("data") || store.isWithoutAccess("levels"));
    deny("data.back");
    // A damaged file can't stand in for a denied backup, so this record counts as without access
    // too.
    put("levels", "damaged");
    EXPECT_TRUE(store.isWithoutAccess("data") && store.isWithoutAccess("levels"));
}

TEST_F(SavedPlayerTest, aPlayerWhoAppearsAfterTheStartIsNotReplaced) {
    save(1);
    store.finishWriting();
    for (const bool savesMeanwhile : {false, true}) {
        // The folder is away while the store first reads, as if its disk weren't mounted yet. The
        // store takes the player for a new one.
        files.rename("localData", "notMounted");
        LocalDataUtil late;
        late.mode = "qa";
        for (const char* const record : {"data", "levels"}) {
            EXPECT_TRUE(late.getSavedResponse(record).isNull());
        }
        if (savesMeanwhile) {
            late.updateSavedResponse("data", Value::map({{"n", 2}}));
            // Frees the name, so that the old folder can return to its place.
            files.rename("localData", "underTheMount");
        }
        files.rename("notMounted", "localData");
        EXPECT_TRUE(late.getSavedResponse("win").isNull());  // what the player lacks says nothing of the other files
        for (const char* const record : {"levels", "data"}) {
            // The files of another player have appeared since the first read. Writing would
            // replace a real player by a new one, so the store must refuse and log an error.
            late.updateSavedResponse(record, Value::map({{"n", 3}}));
        }
        EXPECT_THAT(readAnew(), ElementsAre(1, 1)) << savesMeanwhile;
        EXPECT_THAT(log.takeErrors(), testing::HasSubstr("is not replaced"));
    }
}

}  // namespace
}  // namespace game::services
