#include <gmock/gmock.h>

#include "platform/engine/Device.h"
#include "platform/engine/Files.h"
#include "platform/engine/Preferences.h"
#include "tests/support/FreshFolder.h"
#include "tests/support/LogLines.h"

namespace game::engine {
namespace {

using testing::ElementsAre;
using testing::Field;
using testing::SizeIs;

class DeviceTest : public testing::Test {
protected:
    test::FreshFolder folder;
    Files files{folder.path()};
    Preferences preferences{files};
    test::LogLines log;
};

TEST_F(DeviceTest, keepsItsId) {
    const auto idOfARun = [&] {
        Preferences preferences(files);
        return Device(files, preferences).id();
    };
    const std::string id = idOfARun();
    EXPECT_THAT(id, SizeIs(32));
    EXPECT_EQ(idOfARun(), id);

    for (const std::string& damaged : {std::string("damaged"), std::string(32, 'a')}) {
        files.write("device-id", damaged);
        EXPECT_EQ(idOfARun(), id);
    }
    files.remove("device-id");
    files.makeFolder("device-id/in/the/way");
    EXPECT_EQ(idOfARun(), id);
    files.remove("preferences.json");
    EXPECT_EQ(idOfARun(), id);
    EXPECT_EQ(idOfARun(), id) << "The copy is renewed.";
    files.remove("device-id");
    EXPECT_EQ(idOfARun(), id);
}

TEST_F(DeviceTest, hasAnIdWhereItCantBeKept) {
    files.write("file", "");
    const Files blocked(folder.path() / "file");
    EXPECT_THAT(Device(blocked, preferences).id(), SizeIs(32));
    EXPECT_THAT(log.lines, SizeIs(1));
}

TEST_F(DeviceTest, opensOnlyWebAddresses) {
    Device device(files, preferences);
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
    Device device(files, preferences);
    device.schedule({.id = 1, .delaySeconds = 60});
    device.schedule({.id = 100, .delaySeconds = 60});
    device.schedule({.id = 1, .delaySeconds = 120});
    EXPECT_THAT(device.notifications(),
                ElementsAre(Field(&Notification::id, 100), Field(&Notification::delaySeconds, 120)));
    device.cancelNotifications({1, 2, 100});
    EXPECT_THAT(device.notifications(), SizeIs(0));
}

}  // namespace
}  // namespace game::engine
