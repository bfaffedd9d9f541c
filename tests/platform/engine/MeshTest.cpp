/*
 * Appends one quad twice to check that the indices of each part are shifted past the vertices
 * already there.
 */
#include <gmock/gmock.h>

#include "platform/engine/Mesh.h"

using namespace game::engine;

TEST(Mesh, growsByAppending) {
    Mesh mesh;
    const std::array<Vertex, 4> quad{{{{0, 0}, {}, {}}, {{1, 0}, {}, {}}, {{0, 1}, {}, {}}, {{1, 1}, {}, {}}}};
    const std::array<Mesh::Index, 6> triangles{2, 3, 1, 2, 1, 0};
    mesh.append(quad, triangles);
    EXPECT_THAT(mesh.indices(), testing::ElementsAreArray(triangles));
    mesh.append(quad, triangles);
    // Four vertices were there before, so 2 becomes 6 and 0 becomes 4.
    EXPECT_THAT(mesh.indices(), testing::ElementsAre(2, 3, 1, 2, 1, 0, 6, 7, 5, 6, 5, 4));
    EXPECT_EQ(mesh.positions()[7], (Vec2{1, 1}));
}
