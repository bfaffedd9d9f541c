/*
 * Checks what the game asks of the device it runs on: an id that survives restarts, opening web
 * addresses, and notifications. The tests replace the device's browser and notifier with lambdas
 * that record their calls, and move the clock by hand, so nothing is opened or shown and no time
 * has to pass. The last test uses the real desktop notifier, but with a bus address that leads
 * nowhere.
 */
#include <gmock/gmock.h>

#include <cstdlib>

#include "platform/engine/Clock.h"
#include "platform/engine/DesktopNotifier.h"
#include "platform/engine/Device.h"
#include "platform/engine/Files.h"
#include "platform/engine/Preferences.h"
#include "tests/support/FreshFolder.h"
#include "tests/support/LogLines.h"
#include "tests/support/OrdinaryRights.h"

namespace game::engine {
namespace {

using testing::ElementsAre;
using testing::Field;
using testing::HasSubstr;
using testing::SizeIs;

class DeviceTest : public testing::Test {
protected:
    // The order of these members matters: files needs the folder's path and preferences needs
    // files, so each is built after what it uses and destroyed before it.
    test::FreshFolder folder;
    Files files{folder.path()};
    Preferences preferences{files};
    Clock clock;
    test::LogLines log;
};

TEST_F(DeviceTest, keepsItsId) {
    // Fresh preferences and a fresh device over the same files stand for a restart of the game, so
    // only what was stored can carry the id over.
    const auto idOfARun = [&] {
        Preferences preferences(files);
        return Device(files, preferences, clock).id();
    };
    const std::string id = idOfARun();
    EXPECT_THAT(id, SizeIs(32));
    EXPECT_EQ(idOfARun(), id);

    // The second text has the right length of 32 and is still refused, so length alone doesn't
    // make an id valid. The id then comes from the preferences.
    for (const std::string& damaged : {std::string("damaged"), std::string(32, 'a')}) {
        files.write("device-id", damaged);
        EXPECT_EQ(idOfARun(), id);
    }
    files.remove("device-id");
    files.makeFolder("device-id/in/the/way");
    EXPECT_EQ(idOfARun(), id);
    // Without the preferences only device-id can supply the id, so the run before must have put
    // the file back where the folder was.
    files.remove("preferences.json");
    EXPECT_EQ(idOfARun(), id);
    EXPECT_EQ(idOfARun(), id) << "The copy is renewed.";
    files.remove("device-id");
    EXPECT_EQ(idOfARun(), id);

    // Permission bits don't hold back root, so the file is unreadable only to a process with
    // ordinary rights.
    const test::OrdinaryRights rights;
    files.remove("preferences.json");
    std::filesystem::permissions(folder.path() / "device-id", std::filesystem::perms::none);
    EXPECT_NE(idOfARun(), id);
    std::filesystem::permissions(folder.path() / "device-id", std::filesystem::perms::owner_read);
    // The old id returns once the file can be read, so the run that couldn't read it left it as it
    // was.
    EXPECT_EQ(idOfARun(), id);
}

TEST_F(DeviceTest, hasAnIdWhereItCantBeKept) {
    // A plain file where the folder should be makes every path below it fail. The device still
    // gets an id and logs one line.
    files.write("file", "");
    const Files blocked(folder.path() / "file");
    EXPECT_THAT(Device(blocked, preferences, clock).id(), SizeIs(32));
    EXPECT_THAT(log.lines, SizeIs(1));
}

TEST_F(DeviceTest, opensOnlyWebAddresses) {
    Device device(files, preferences, clock);
    std::vector<std::string> opened;
    device.browser = [&](const std::string& url) {
        opened.push_back(url);
        return true;
    };
    EXPECT_TRUE(device.openAddress("https://example.org/?a=1&b=2#c"));
    for (const char* url : {"file:///etc/passwd", "javascript:alert(1)", "--help", "", "http://a b", "http://a\nb"}) {
        EXPECT_FALSE(device.openAddress(url)) << url;
    }
    EXPECT_THAT(opened, ElementsAre("https://example.org/?a=1&b=2#c"));
}

TEST_F(DeviceTest, notificationsReplaceThoseWithTheirId) {
    Device device(files, preferences, clock);
    device.schedule({.id = 1, .delaySeconds = 60});
    device.schedule({.id = 100, .delaySeconds = 60});
    device.schedule({.id = 1, .delaySeconds = 120});
    // The second notification with id 1 replaces the first and goes to the end of the list, behind
    // 100.
    EXPECT_THAT(device.notifications(),
                ElementsAre(Field(&Notification::id, 100), Field(&Notification::delaySeconds, 120)));
    device.cancelNotifications({1, 2, 100});
    EXPECT_THAT(device.notifications(), SizeIs(0));
}

TEST_F(DeviceTest, showsWhatFallsDueWhileTheGameIsNotInFront) {
    clock.setUtcMilliseconds(1'000'000);
    Device device(files, preferences, clock);
    std::vector<std::string> shown;
    device.notifier = [&](const Notification& due) { shown.push_back(due.title); };
    device.schedule({.id = 1, .delaySeconds = 60, .title = "seen anyway"});
    device.schedule({.id = 2, .delaySeconds = 120, .title = "once"});
    device.schedule({.id = 3, .delaySeconds = 120, .title = "again", .repeatSeconds = 60});
    // Notification 1 falls due at 60 s with the game in front and is dropped unshown, for it
    // doesn't turn up in the next round. At 120 s "once" and "again" are due, and "again" repeats
    // at 180 s and 240 s.
    for (const bool isGameInFront : {true, false, false, false}) {
        device.showDueNotifications(isGameInFront);
        clock.advance(60);
        device.showDueNotifications(isGameInFront);
    }
    EXPECT_THAT(shown, ElementsAre("once", "again", "again", "again"));
}

TEST_F(DeviceTest, aDesktopWithoutABusShowsNoNotifications) {
    const char* const address = std::getenv("DBUS_SESSION_BUS_ADDRESS");
    // Copied because setenv may invalidate the text that getenv returned. Afterwards the pointer
    // only tells whether the variable was set.
    const std::string kept = address ? address : "";
    setenv("DBUS_SESSION_BUS_ADDRESS", "unix:path=/nowhere", 1);
    DesktopNotifier notifier("Farm");
    notifier.show("title", "text");
    notifier.step();
    EXPECT_THAT(log.lines, ElementsAre(HasSubstr("the desktop shows no notification")));
    address ? setenv("DBUS_SESSION_BUS_ADDRESS", kept.c_str(), 1) : unsetenv("DBUS_SESSION_BUS_ADDRESS");
}

}  // namespace
}  // namespace game::engine
