/*
 * Checks which entries a zipped bundle of logs has and what outlives the making of it. A bundle
 * made for an error is stored, and its log appears in the next bundle as old_error.txt, so the
 * order of the calls matters.
 */
#include <gmock/gmock.h>

#include "platform/engine/Files.h"
#include "platform/engine/Screen.h"
#include "platform/engine/ZipReader.h"
#include "services/logs/LogBundle.h"
#include "tests/support/Player.h"

namespace game::services {
namespace {

using testing::ElementsAre;

engine::ZipReader opened(const Bytes& bundle) {
    // The reader shares ownership of its own copy, so it stays usable after a temporary bundle is
    // gone.
    return engine::ZipReader(std::make_shared<Bytes>(bundle));
}

TEST(LogBundle, anErrorsBundleIsKeptAndItsLogGoesWithTheNextBundle) {
    test::Player player;
    const engine::Files& files = player.game().files();
    files.write("logs/log.txt", "at the error");
    const Bytes error = LogBundle::getZippedLogs(/*isError=*/true, false);
    EXPECT_THAT(opened(error).names(), ElementsAre("log.txt"));

    files.rename("logs/log.txt", "logs/old_log.txt");  // and this run's file is missing: its memory copy stands in
    const engine::ZipReader next = opened(LogBundle::getZippedLogs(false, false));
    EXPECT_THAT(next.names(), ElementsAre("log.txt", "old_log.txt", "old_error.txt"));
    EXPECT_EQ(asText(next.read("old_error.txt")), "at the error");
    // The stored bundle is still the error's, byte for byte; the ordinary one made since has not
    // replaced it.
    EXPECT_EQ(LogBundle::getZippedOldLog(), error);
}

TEST(LogBundle, theScreenshotIsAPictureOfTheWholeScreen) {
    test::Player player({.offscreen = true});
    const Bytes file = opened(LogBundle::getZippedLogs(false, /*withScreenshot=*/true)).read("screenshot.jpg");
    // Decoding shows that the entry is a readable picture; of its size only the width is compared.
    EXPECT_EQ(engine::Picture::decode(file).width, player.game().screen().width());
}

}  // namespace
}  // namespace game::services
