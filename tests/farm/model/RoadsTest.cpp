/*
 * Builds a small road graph from lettered places and checks the search for paths and for cells.
 * The fixture turns a path into a string of letters, which leaves out the start and tells an empty
 * path from none at all.
 */
#include <gtest/gtest.h>

#include <string>

#include "farm/model/roads/Pathfinder.h"

namespace game::farm {
namespace {

///     A - B - E - F    G - H
///     |   |
///     C - D
struct Roads : testing::Test {
    Roads() {
        // BA repeats AB the other way round and must not add a second neighbour.
        for (const char* link : {"AB", "AC", "BD", "CD", "BE", "EF", "GH", "BA"}) {
            roads.addBuildPathLine(places.at(link[0]), places.at(link[1]));
        }
    }

    RoadCell& cell(char name) { return roads.getOrCreateRoadCell(places.at(name)); }

    std::string path(char from, char to) {
        const auto cells = Pathfinder::getPath(cell(from), cell(to));
        std::string names = cells ? "" : "none";
        for (const RoadCell* const step : cells.value_or(std::vector<const RoadCell*>())) {
            for (const auto& [name, place] : places) {
                names += step == &cell(name) ? std::string(1, name) : "";
            }
        }
        return names;
    }

    const std::map<char, Point> places{{'A', {0, 0}}, {'B', {1, 0}}, {'C', {0, 1}}, {'D', {1, 1}},
                                       {'E', {2, 0}}, {'F', {3, 0}}, {'G', {5, 0}}, {'H', {6, 0}}};
    RoadGraph roads;
};

TEST_F(Roads, aPathLeadsRoundBlockedCellsAndEndsBesideABlockedTarget) {
    EXPECT_EQ(cell('A').neighbours.size(), 2);
    EXPECT_EQ(path('A', 'D'), "BD");
    EXPECT_EQ(path('C', 'F'), "ABEF");  // B is first reached from D; A takes it over at the same cost
    EXPECT_EQ(path('A', 'A'), "none");
    EXPECT_EQ(path('A', 'H'), "none");

    // A weight of 0 blocks the cell: paths go round it, and a path to it stops at the cell before.
    cell('B').weight = 0;
    EXPECT_EQ(path('A', 'D'), "CD");
    EXPECT_EQ(path('F', 'B'), "E");
    EXPECT_EQ(path('A', 'B'), "");
    EXPECT_EQ(path('A', 'F'), "none");
}

TEST_F(Roads, findsTheNearestCellOnTheScreenAndARandomOneOutOfTheFog) {
    const auto stretched = [](Point place) { return Point(place.x * 10, place.y); };
    // Both points are stretched before measuring: 39 is 9 from F at 30 and 11 from G at 50, so a
    // limit of 5 finds nothing.
    EXPECT_EQ(roads.getRoadCell({3.9F, 0}, stretched), &cell('F'));
    EXPECT_EQ(roads.getRoadCell({3.9F, 0}, stretched, 5), nullptr);
    // G lies at exactly 5, so H is the sole candidate and the random choice is certain.
    EXPECT_EQ(roads.getRandomRoadCell([](Point place) { return place.x > 5; }), &cell('H'));
    EXPECT_EQ(roads.getRandomRoadCell([](Point) { return false; }), nullptr);
    // x gives 12 tenths, dropping the rest, and y gives 25: 12 * 10000 + 25.
    EXPECT_EQ(RoadGraph::getKey(1.25F, 2.5F), 120025);
}

}  // namespace
}  // namespace game::farm
