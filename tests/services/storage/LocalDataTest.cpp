/*
 * Checks that values are stored under a prefix plus their name, that a Cookie with the same prefix
 * sees the same values, and that clearing reaches beyond the prefix.
 */
#include <gtest/gtest.h>

#include "platform/engine/Preferences.h"
#include "services/storage/LocalData.h"
#include "tests/support/Player.h"

namespace game::services {

TEST(LocalData, keepsTheGamesValuesUnderItsOwnKeys) {
    test::Player player;
    const engine::Preferences& preferences = player.game().preferences();
    LocalData::init("abc");
    LocalData& data = LocalData::getInstance();
    data.setInt("rated", 1);
    // A 32-bit float couldn't hold this number with its half.
    data.setFloat("time", 1700000000123.5);
    EXPECT_EQ(preferences.getInt("abcrated"), 1);
    EXPECT_EQ(data.getFloat("time"), 1700000000123.5);
    EXPECT_EQ(data.getFloat("missing"), 0);

    Cookie("abc").setFloat("time", 2.5);
    Cookie("sync").setBool("localChanged", true);
    EXPECT_EQ(data.getFloat("time"), 2.5);

    // Changes the prefix to "configurator", also for the reference taken earlier, so "abcrated" is
    // out of sight but not deleted.
    LocalData::init({});
    EXPECT_FALSE(data.has("rated"));
    data.setString("a", "b");
    EXPECT_TRUE(preferences.has("configuratora"));
    data.clear();
    EXPECT_FALSE(preferences.has("synclocalChanged"));
}

}  // namespace game::services
