#include <gmock/gmock.h>

#include "display/drawing/Quad.h"
#include "display/tree/Scenery.h"
#include "farm/field/fog/FogSprite.h"
#include "farm/field/iso/IsoClickZone.h"
#include "farm/field/iso/IsoField.h"
#include "tests/display/SceneryTest.h"

namespace game::farm {

namespace {

struct IsoFieldTest : display::SceneryTest {
    IsoFieldTest() {
        layer->setX(200);
        layer->setY(150);
        scenery->root()->addChild(layer);
        frame();
    }

    /// Two tiles on each side, with a picture that is 100 pixels higher than its footprint.
    Ref<IsoSprite> addHouse(float x, float y) {
        const auto house = make<IsoSprite>();
        const Ref<display::DisplayObject> picture = house->addChild(make<display::Quad>(300.0F, 200.0F));
        picture->setX(-150);
        picture->setY(-100);
        house->isoWidth = house->isoLength = 2;
        house->setIsoPosition(x, y, 0);
        layer->addIsoSprite(house);
        return house;
    }
    bool isDrawnOver(const Ref<IsoSprite>& front, const Ref<IsoSprite>& back) {
        frame();
        return layer->getChildIndex(front.get()) > layer->getChildIndex(back.get());
    }

    Ref<IsoField> layer = make<IsoField>(nullptr);
};

TEST_F(IsoFieldTest, drawsFromBackToFrontAlsoAfterAMove) {
    EXPECT_EQ(IsoField::isoToLocal({2, 1}), (Point{75, 75}));
    EXPECT_EQ(IsoField::localToIso({75, 75}), (Point{2, 1}));
    const Ref<IsoSprite> second = addHouse(2, 0);
    const Ref<IsoSprite> first = addHouse(0, 0);
    EXPECT_TRUE(isDrawnOver(second, first));

    layer->moveIsoSprite(*second, -2, 0, 0);
    layer->forceResortSingleSprite(*second);
    EXPECT_TRUE(isDrawnOver(first, second));

    layer->moveIsoSprite(*second, -1, 0, 0);  // into the other
    second->sortPriority = 1;
    layer->forceResortSingleSprite(*second);
    EXPECT_TRUE(isDrawnOver(second, first));
    EXPECT_EQ(layer->getObjectClick({0.5F, 1}), second.get());
    second->clickable = false;
    EXPECT_EQ(layer->getObjectClick({0.5F, 1}), first.get());
    EXPECT_EQ(layer->getObject({0.5F, 1}), second.get());

    EXPECT_THROW(layer->addIsoSprite(first), std::logic_error);
    layer->removeIsoSprite(*second);
    EXPECT_THROW(layer->removeIsoSprite(*second), std::logic_error);
    EXPECT_EQ(layer->getObject({-0.5F, 1}), nullptr);
}

TEST_F(IsoFieldTest, hidesWhatIsOutOfViewAndSortsItWhenItComesIn) {
    const Ref<IsoSprite> front = addHouse(40, 0);
    const Ref<IsoSprite> back = addHouse(0, 0);
    frame();
    layer->moveIsoSprite(*back, 38, 0, 0);
    layer->forceResortSingleSprite(*back);
    EXPECT_FALSE(front->visible() || back->visible());

    layer->setX(-2750);
    layer->setY(-850);
    EXPECT_TRUE(isDrawnOver(front, back));
    EXPECT_TRUE(front->visible() && back->visible());
}

TEST_F(IsoFieldTest, sortsOnlyWhatIsAddedWhileSortingIsOn) {
    layer->setZSortEnabled(false);
    const Ref<IsoSprite> front = addHouse(1, 0);
    const Ref<IsoSprite> back = addHouse(0, 0);
    EXPECT_TRUE(isDrawnOver(back, front));
    EXPECT_EQ(layer->getObjectAtClickPointByScreenBounds(IsoField::isoToLocal({1, 1})), front.get());
    EXPECT_EQ(layer->getObjectAtClickPointByScreenBounds({500, 0}), nullptr);
}

TEST_F(IsoFieldTest, aClickZoneReachesBackAsFarAsTheHeightAndThePictureDo) {
    const Ref<IsoSprite> house = addHouse(0, 0);
    const IsoClickZone zone(*house);
    EXPECT_TRUE(zone.check({-0.5F, -0.5F}));
    EXPECT_FALSE(zone.check({-1.5F, -1.5F}));
    house->isoHeight = 5;
    EXPECT_TRUE(zone.check({-1.5F, -1.5F}));
    EXPECT_FALSE(zone.check({-2.5F, -2.5F}));
}

TEST_F(IsoFieldTest, fogClearsInSoftDiscsAndNeverThickens) {
    const auto fog = make<FogSprite>(256, 192);
    fog->reveal({50, 50}, 10, 4);
    fog->reveal({70, 50}, 2, 4);
    fog->reveal({-3, 500}, 10, 4);
    for (const auto& [column, density] : {std::pair{50, 0}, {58, 63}, {62, 191}, {64, 255}, {70, 63}}) {
        EXPECT_EQ(fog->densityAt(column, 50), density) << column;
    }
}

}  // namespace

}  // namespace game::farm
