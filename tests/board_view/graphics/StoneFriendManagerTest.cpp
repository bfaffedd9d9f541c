/*
 * Checks the order in which StoneFriendManager deals out faces: first those of friends, each once
 * in a level, then the default ones over and over. A reset starts the dealing afresh, while the
 * faces handed in before stay known.
 */
#include <gmock/gmock.h>

#include "board_view/graphics/StoneFriendManager.h"
#include "display/textures/ConcreteTexture.h"
#include "tests/support/Player.h"

namespace game::board_view {
namespace {

using Faces = std::vector<StoneFriendManager::Face>;
using testing::UnorderedElementsAreArray;

Faces faces(size_t count, const std::function<StoneFriendManager::Face()>& next) {
    Faces result(count);
    std::ranges::generate(result, next);
    return result;
}

TEST(StoneFriendManager, eachFriendIsSeenOnceInALevelAndThenTheGamesOwnFacesInRounds) {
    const test::Player player;
    // Each call makes a new texture of one pixel. The faces look alike and are told apart by
    // identity alone.
    const auto draw = [] { return display::SceneryTexture::fromBitmapDataBytes(std::vector<std::byte>(4), 1, 1); };
    const Faces avatars = faces(12, draw);
    const Faces own = faces(2, draw);
    StoneFriendManager manager;
    const auto generate = [&] { return manager.generateFriend(); };
    EXPECT_EQ(generate(), nullptr);

    manager.initializeDefaultFriends([&](std::string_view name) {
        // Only two names have a picture; the others yield null, which must not turn up among the
        // faces.
        return name == "friendDefault_1" ? own[0] : name == "friendDefault_8" ? own[1] : nullptr;
    });
    manager.initializeGameFriends(avatars);
    manager.initializeGameFriends(own);
    for (int level = 0; level < 2; ++level) {
        manager.reset();
        // Of twelve avatars the first ten are dealt, in any order; after them come rounds of the
        // two default faces.
        EXPECT_THAT(faces(10, generate), UnorderedElementsAreArray(avatars.begin(), avatars.begin() + 10));
        EXPECT_THAT(faces(2, generate), UnorderedElementsAreArray(own));
        EXPECT_THAT(faces(2, generate), UnorderedElementsAreArray(own));
    }
    manager.resetGameFriends();
    manager.reset();
    EXPECT_TRUE(manager.isDefault(generate()));
    EXPECT_FALSE(manager.isDefault(avatars[0]));
}

}  // namespace
}  // namespace game::board_view
