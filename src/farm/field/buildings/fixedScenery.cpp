/*
 * Furnishes a farm from two fixed tables, one of objects and one of road cells. Each object record
 * is matched by name with the game's configuration, turned into an object on a fake data record,
 * placed and added to the field. The road table then becomes links in the graph of the field's
 * road layer. The chickens can be added before the roads exist, because their first walk starts
 * only after a delay.
 */
#include "farm/field/buildings/fixedScenery.h"

#include "farm/field/BuilderState.h"
#include "farm/field/buildings/DiderRoad.h"
#include "farm/field/buildings/walkers.h"
#include "farm/model/config/FarmGameConfig.h"

namespace game::farm {

namespace {

struct FakeObjectData {
    const char* name;
    float x;
    float y;
    float z = 0;
    bool rotated = false;
};

// The coordinates are iso positions in tiles. Fields left out take their defaults, so a rotated
// piece has to spell out its height of 0 to reach the last field.
constexpr FakeObjectData FAKE_OBJECTS[]{
    {"fence_1", 25, 23},          {"fence_1", 25, 21},          {"fence_1", 25, 19},      {"fence_1", 23, 25, 0, true},
    {"fence_1", 21, 25, 0, true}, {"fence_1", 19, 25, 0, true}, {"fence_corner", 25, 25}, {"well_bridge", 23, 16},
    {"well_river", 22, 14, -2},   {"chicken", 16, 20},          {"chicken", 16, 22},      {"chicken", 16, 24},
    {"chicken", 18, 24},          {"character_dider", 18, 18},
};

struct FakeRoadCell {
    Point place;
    /// Indices into the same list. Each link is listed at one of its two cells.
    std::vector<size_t> links;
};

// The number after a line is the index of the last cell on that line. Links use these indices, so
// a cell inserted in the middle shifts all later ones and their links must be renumbered;
// appending is simpler. For example, cell 1 at (7, 20.1) links to cells 2 and 3, while cell 2 has
// an empty list because cell 1 already names that link.
std::vector<FakeRoadCell> getFakePathPoints() {
    return {
        {{4, 20.1F}, {1}},  // 0
        {{7, 20.1F}, {2, 3}},    {{7, 22}, {}},
        {{8.5F, 20.1F}, {4}},    {{11, 22}, {5}},
        {{16, 24}, {6, 17}},  // 5
        {{16, 18}, {7}},         {{17.5F, 17.5F}, {8}},
        {{18, 16}, {9, 11}},     {{17, 9}, {10}},
        {{19, 9}, {}},  // 10
        {{23, 16}, {12}},        {{23.5F, 15.5F}, {13}},
        {{24, 16}, {14}},        {{27, 16.5F}, {15}},
        {{26, 12}, {16}},  // 15
        {{28.5F, 10.5F}, {}},    {{17, 26.5F}, {18}},
        {{19, 28}, {19, 20}},    {{17, 28}, {}},
        {{25, 29}, {21}},  // 20
        {{28.5F, 28.5F}, {22}},  {{28.5F, 28.5F}, {23, 35}},
        {{31.4F, 31.6F}, {24}},  {{31.7F, 33}, {25}},
        {{33, 35}, {26}},  // 25
        {{34, 38}, {27}},        {{34, 42}, {28, 29}},
        {{39, 44.5F}, {}},       {{29, 40.1F}, {30}},
        {{26.5F, 39}, {31}},  // 30
        {{24.6F, 39.2F}, {32}},  {{24.5F, 40.5F}, {33}},
        {{26, 44}, {34}},        {{27.5F, 45}, {}},
        {{28.5F, 26.5F}, {36}},  // 35
        {{31, 26.5F}, {37, 40}}, {{32, 28}, {38}},
        {{35, 28}, {39, 41}},    {{34.5F, 24.5F}, {40}},
        {{31, 24}, {}},  // 40
        {{39, 31.5F}, {42}},     {{43, 32}, {43, 46}},
        {{43, 34}, {44}},        {{44, 34.7F}, {45}},
        {{47, 35}, {}},  // 45
        {{42, 27}, {47}},        {{39.5F, 24}, {48}},
        {{39, 22}, {49}},        {{40.5F, 22}, {50}},
        {{39, 20}, {}},  // 50
    };
}

// Chickens and roads need their own classes around the fake record; other types are left to the
// factory, which picks the object itself.
Ref<BuilderObjectBase> createScenery(BuildingsFactory& factory, const BuildingDO& info) {
    if (info.type == EntityType::TYPE_CHICKEN) {
        return make<TestChicken>(factory.createFakeData(info));
    }
    if (info.type == EntityType::TYPE_ROAD) {
        return make<DiderRoad>(factory.createFakeData(info));
    }
    return factory.createFakeObject(info);
}

}  // namespace

void addFixedScenery(BuilderField& field) {
    for (const FakeObjectData& record : FAKE_OBJECTS) {
        if (const BuildingDO* const info = FarmGameConfig::instance().buildingInfo.getByName(record.name)) {
            const Ref<BuilderObjectBase> object = createScenery(field.state().factory(), *info);
            // Place and rotation are set before the object joins the field, so it never stands
            // there at a default position.
            object->setIsoPosition(record.x, record.y, record.z);
            object->setRotated(record.rotated);
            object->clickable = false;
            field.addObject(object);
        }
    }
    const std::vector<FakeRoadCell> cells = getFakePathPoints();
    for (const FakeRoadCell& cell : cells) {
        for (const size_t link : cell.links) {
            // The graph takes places, not indices, so the link is resolved here. The subscript
            // isn't checked: every link must be smaller than the number of cells.
            field.getRoadLayer().graph().addBuildPathLine(cell.place, cells[link].place);
        }
    }
}

}  // namespace game::farm
