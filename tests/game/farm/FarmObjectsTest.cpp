// Each kind of object on the farm through its life: what it shows, and what a tap on it does.

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "farm/field/buildings/DiderCowshed.h"
#include "farm/field/buildings/DiderCrop.h"
#include "farm/field/buildings/DiderDecor.h"
#include "farm/field/buildings/walkers.h"
#include "farm/field/farmDialogs.h"
#include "farm/field/overlays/DiderFactoryUI.h"
#include "farm/field/panels/MetagameMenu.h"
#include "farm/field/scaffolds/DiderScaffoldExtraBuilding.h"
#include "farm/field/scenes/upgradeScenes.h"
#include "farm/field/views/DiderCropView.h"
#include "farm/field/views/ICharacterView.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/commands/BuildingCommands.h"
#include "farm/model/market/MarketManager.h"
#include "platform/engine/Engine.h"
#include "platform/util/StringUtils.h"
#include "player/M3Repository.h"
#include "player/dialogs/openDialog.h"
#include "player/notifications/NotificationsManager.h"
#include "player/time/TimeUtil.h"
#include "shell/dialogs/DialogEvent.h"
#include "tests/game/farm/FarmGame.h"
#include "tests/ui/inspectScreen.h"

namespace game::farm {
namespace {

using test::FarmGame;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

std::string animationOf(const BuildingBase& object) {
    const auto& clip = dynamic_cast<AnimationClipObjectView&>(*object.view()).clip();
    return clip ? clip->getCurrentState() : "no clip";
}

std::string animationOf(std::string_view tag) {
    return animationOf(*FarmGame::object(tag));
}

display::DisplayObject* bubbleOver(std::string_view tag) {
    const auto* const overlay = dynamic_cast<DiderBuildingUI*>(FarmGame::object(tag)->getUI());
    return overlay ? overlay->getCurrentUI() : nullptr;
}

std::string bubbleName(std::string_view tag) {
    return bubbleOver(tag) ? bubbleOver(tag)->name() : "";
}

std::vector<Ref<BuilderObjectBase>> scaffoldPieces() {
    return FarmGame::field().selectObjects(
        [](const BuilderObjectBase& object) { return dynamic_cast<const DiderScaffoldExtraBuilding*>(&object); });
}

std::vector<std::string> armaturesOf(const std::vector<Ref<BuilderObjectBase>>& objects) {
    std::vector<std::string> names;
    for (const Ref<BuilderObjectBase>& object : objects) {
        names.push_back(object->info().arm);
    }
    return names;
}

void startContract(FarmGame& game, std::string_view tag, std::string_view contract) {
    game.call(make<MethodContractStart>(FarmGame::user().getFarmBuildingByTag(tag)->id, contract, true));
}

void pictureOf(FarmGame& game, std::string_view tag, std::string_view name) {
    game.lookAt(tag);
    game.picture(name);
}

int stock(std::string_view item) {
    return FarmGame::user().inventory().getCountName(item);
}

TEST(FarmObjects, aCropsStageFollowsItsProgress) {
    for (const auto& [secondsLeft, stage] : {std::pair{100, 1}, {67, 1}, {66, 2}, {34, 2}, {33, 3}, {1, 3}, {0, 4}}) {
        EXPECT_EQ(DiderCropView::selectStage(secondsLeft, 100), stage) << secondsLeft;
    }
}

TEST(FarmObjects, aBuildingRisesBehindItsScaffold) {
    FarmGame game;
    game.give("farmStars", 2);
    game.player().seconds(0.6);
    EXPECT_EQ(bubbleName("barn"), "upgrade");

    game.object("barn")->startBuild();
    game.waitUntil("the work begins", [] { return bubbleName("barn") == "timer"; });
    EXPECT_EQ(animationOf(static_cast<BuildingBase&>(*scaffoldPieces().back())), "empty") << "they pop up in turn";
    game.player().seconds(4);
    EXPECT_THAT(armaturesOf(scaffoldPieces()),
                UnorderedElementsAre("scaffoldRTL", "scaffoldHalfRTL", "scaffoldBTT", "scaffoldHalfBTT", "scaffoldLTR",
                                     "scaffoldHalfLTR", "scaffoldBTT", "scaffoldHalfBTT",
                                     testing::StartsWith("scaffold_dust"), "scaffold_saw", "scaffold_hammer"));
    const auto& timer = dynamic_cast<ui::UIElement&>(*bubbleOver("barn"));
    EXPECT_NEAR(timer.getElement("TimerProgressBar")->width(), 70, 15) << "a third of the 15 seconds has passed";
    pictureOf(game, "barn", "objects-scaffold");

    game.skipTime(15);
    game.player().seconds(1);
    EXPECT_EQ(game.object("barn")->alpha(), 0);
    EXPECT_THAT(armaturesOf(scaffoldPieces()), testing::IsSupersetOf({"scaffold_cloth2x2", "scaffold_cloth2x1",
                                                                      "scaffold_cloth1x2", "scaffold_cloth1x1"}));
    game.picture("objects-covered");

    game.tap("finish");
    game.player().seconds(0.5);
    EXPECT_EQ(game.object("barn")->info().level, 1);
    EXPECT_THAT(scaffoldPieces(), testing::Not(IsEmpty())) << "the scaffold outlives the object that it stood around";
    game.player().seconds(3);
    EXPECT_THAT(scaffoldPieces(), IsEmpty());
    EXPECT_EQ(animationOf("barn"), "barn_level1");
}

TEST(FarmObjects, everyFinishedUpgradeEndsWithATap) {
    FarmGame game(FarmGame::Outside);
    std::vector<std::string> tags;
    for (const BuildingDO* const last : FarmGame::config().buildingInfo.all()) {
        if (last->parentDO && !last->upgradeDO && last->level > 1 && last->availableStyles.empty()) {
            game.build(last->tag, last->level - 1);
            game.startBuilding(last->tag);
            tags.push_back(last->tag);
        }
    }
    game.skipTime(24 * 60 * 60);
    game.enter();
    for (const std::string& tag : tags) {
        const Ref<BuildingBase> building = game.object(tag);
        ASSERT_TRUE(building->isJobFinished()) << tag;
        if (bubbleName(tag) == "finish") {
            building->getUI()->onBuildingClicked();
        } else {
            building->onClicked();
        }
        EXPECT_TRUE(building->isLocked()) << "A tap doesn't finish " << tag;
    }
    EXPECT_THAT(tags, Contains("carriage"));
}

TEST(FarmObjects, theCameraCanZoomInWhereAConstructionBegins) {
    FarmGame game;
    UpgradeSceneTiming::instance().zoomInFactor = 1.2F;
    const ui::UIScrollZoomController& camera = game.state().scroll();
    const float zoom = camera.contentScale();
    game.give("farmStars", 2);
    game.object("barn")->startBuild();
    game.player().seconds(1.5);
    EXPECT_FLOAT_EQ(camera.contentScale(), zoom * 1.2F);
    EXPECT_TRUE(camera.manualInputEnable());
    EXPECT_FALSE(game.object("barn")->isUpgrading());
    game.player().seconds(3);
    EXPECT_FLOAT_EQ(camera.contentScale(), zoom);
    EXPECT_TRUE(game.object("barn")->isUpgrading());
}

TEST(FarmObjects, theTasksButtonHidesNothingOfTheOrchardThatTheCameraShows) {
    FarmGame game(FarmGame::OnTheFarm, {}, {.width = 1280, .height = 800});
    game.state().animations().add(make<UpgradeFinishScanario>(game.object("fountain")));
    game.player().seconds(1);
    display::DisplayObject& button = MetagameMenu::instance()->getButtonMain();
    const Rectangle covered = button.getBounds(button.stage());
    for (const char* const tag : {"fountain", "gtree1", "gtree2", "gtree3", "gtree4", "gtree5", "gtree6"}) {
        EXPECT_FALSE(game.object(tag)->getBounds(button.stage()).intersects(covered)) << tag;
    }
}

TEST(FarmObjects, aFinishIsSentOnceOnLeavingAndCanBeRepeatedAfterARefusal) {
    FarmGame game(FarmGame::Outside);
    game.startBuilding("barn");
    game.skipTime(20);
    game.enter();
    const int room = FarmGame::user().inventorySize();
    ASSERT_EQ(game.object("barn")->alpha(), 0);
    const size_t pieces = scaffoldPieces().size();

    std::string& id = game.object("barn")->data().id.id;
    const std::string realId = std::exchange(id, "999");
    game.object("barn")->finishBuild();
    game.player().seconds(2);
    id = realId;
    game.log.takeErrors();
    EXPECT_EQ(bubbleName("barn"), "finish");
    EXPECT_EQ(scaffoldPieces().size(), pieces);

    game.object("barn")->finishBuild();
    game.player().seconds(0.1);
    ASSERT_EQ(game.object("barn")->info().level, 0);
    FarmGame::field().dispose();  // sooner than a change of state would
    game.leave();
    game.player().seconds(2);
    EXPECT_EQ(FarmGame::user().getFarmBuildingByTag("barn")->info->level, 1);
    EXPECT_EQ(FarmGame::user().inventorySize(), room + 20);
}

TEST(FarmObjects, everyConstructionHasItsPieces) {
    FarmGame game(FarmGame::Outside);
    for (const char* tag : {"main_house", "crop1", "gtree1", "field1", "well", "fountain", "fallen_tree"}) {
        game.startBuilding(tag);
    }
    game.enter();
    for (const Ref<BuilderObjectBase>& piece : scaffoldPieces()) {
        EXPECT_THAT(animationOf(static_cast<BuildingBase&>(*piece)), testing::AnyOf("idle", "finish", "finishIdle"))
            << piece->info().arm;
    }
    EXPECT_EQ(game.object("main_house")->alpha(), 0) << "grey cloths stand in its place from the start";
    pictureOf(game, "scarecrow", "objects-constructions");

    const auto places = [](const std::vector<ExtraItem>& items, BuildPhase phase) {
        std::vector<std::string> all;
        for (const ExtraItem& item : items) {
            if (item.phase == phase) {
                all.push_back(fmt::format("{} {:.2f} {:.2f}", item.info->name.substr(9), item.x, item.y));
            }
        }
        return all;
    };
    const BuildingDO& barn = game.object("barn")->info();
    EXPECT_THAT(places(createExtraItems(barn, 3, 3), BuildPhase::Finish),
                ElementsAre("cloth2x2 1.01 1.01", "cloth2x1 1.01 0.01", "cloth1x2 0.01 1.01", "cloth1x1 0.01 0.01",
                            "clothBow 2.02 2.02"));
    EXPECT_THAT(places(createExtraItems(barn, 2, 1), BuildPhase::Start),
                ElementsAre("saw 0.50 0.75", "hammer 1.50 0.25"));
    EXPECT_THAT(places(createExtraItems(barn, 1, 1), BuildPhase::Start), Contains("dust4 1.00 1.00"));
    EXPECT_THAT(places(game.object("gtree1")->getUpgradeExtraItems(), BuildPhase::Start),
                ElementsAre("can 0.50 0.50", "shovel -3.50 -1.50", "can -1.50 -3.50", "shovel 1.50 -3.50",
                            "can 3.50 -0.50", "shovel 0.50 3.50"));
}

TEST(FarmObjects, aBedGrowsAndAsksForItsPanels) {
    FarmGame game(FarmGame::Outside);
    game.build("crop1", 2);
    game.enter();
    const auto bed = game.object<DiderCrop>("crop1");
    std::vector<std::string> heard;
    std::vector<Hold> listeners;
    for (const char* type : {FarmGameEvent::FIELD_MENU_SHOW, FarmGameEvent::HARVEST_MENU_SHOW,
                             FarmGameEvent::SHOW_TIMER_CONTRACT, FarmGameEvent::FIELD_MENU_HILIGHT}) {
        listeners.push_back(FarmGame::field().events().listen(
            type,
            Delegate<void(events::Event&)>::closure(bed.get(), [&, type](events::Event&) { heard.push_back(type); })));
    }

    game.object("crop4")->onClicked();
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("fieldMenuShow"))
        << "a bed that can't be dug yet hands the tap on";
    FarmGame::field().setSelected(nullptr);

    startContract(game, "crop1", "corn");
    game.player().seconds(2);
    EXPECT_EQ(animationOf("crop1"), "stage1");
    EXPECT_EQ(bubbleName("crop1"), "");
    game.skipTime(30);
    EXPECT_EQ(animationOf("crop1"), "create2");
    game.tapObject("crop1");
    EXPECT_THAT(std::exchange(heard, {}), ElementsAre("showTimerContract"));
    EXPECT_EQ(bubbleName("crop1"), "ctimer");
    game.player().seconds(1);
    pictureOf(game, "crop1", "objects-growing");
    FarmGame::field().setSelected(nullptr);
    EXPECT_EQ(bubbleName("crop1"), "");
    game.tapObject("crop4");
    EXPECT_EQ(bubbleName("crop1"), "ctimer") << "also by a tap that is handed on";
    FarmGame::field().setSelected(nullptr);
    EXPECT_EQ(bubbleName("crop1"), "");
    heard.clear();

    game.skipTime(60);
    game.player().seconds(2);
    EXPECT_EQ(animationOf("crop1"), "stage4");
    bed->highlight("corn");
    bed->onClicked();
    EXPECT_THAT(heard, ElementsAre("harvestMenuShow", "fieldMenuHilight"));
    player::TimeUtil::instance().timeChanged(30'000);  // the clock is set back, but what was ripe stays ripe
    ASSERT_TRUE(bed->finishContract(0));
    game.waitUntil("the bed is empty", [] { return animationOf("crop1") == "crop_level2"; }, 1);
}

TEST(FarmObjects, factoriesTreesAndAnimalsProduce) {
    FarmGame game(FarmGame::Outside);
    game.build("windmill");
    game.build("gtree1", 2);
    game.build("cowshed");
    game.build("animal1_hen");
    game.give("water", 2);
    startContract(game, "windmill", "flour");
    startContract(game, "windmill", "flour");
    startContract(game, "animal1_hen", "egg");
    game.enter();
    const auto hasHeap = [](const char* tag) {
        return dynamic_cast<DiderFactoryUI&>(*FarmGame::object(tag)->getUI()).hasCollectUI();
    };

    EXPECT_EQ(animationOf("windmill"), "windmill_level1_active");
    EXPECT_EQ(bubbleName("cowshed"), "ctimer");
    game.skipTime(22);
    EXPECT_TRUE(hasHeap("windmill"));
    EXPECT_EQ(bubbleName("windmill"), "ctimer") << "the second contract runs";
    game.player().seconds(0.5);
    pictureOf(game, "windmill", "objects-windmill");
    game.tap("collect");
    game.waitUntil("the flour is stored", [] { return stock("flour") == 1; }, 1);
    game.skipTime(90);
    EXPECT_EQ(animationOf("windmill"), "windmill_level1");
    EXPECT_TRUE(hasHeap("cowshed"));

    game.lookAt("gtree1");
    game.object("gtree1")->onClicked();
    game.player().seconds(0.6);
    game.picture("objects-watering");
    game.tap("gtreestart.ButtonWater");
    game.waitUntil("the tree bears", [] { return animationOf("gtree1") == "stage1"; }, 3);
    EXPECT_EQ(bubbleName("gtree1"), "");

    game.startBuilding("cowshed");
    game.player().seconds(0.5);
    const auto isHenSeen = [] { return FarmGame::object("animal1_hen")->view()->getDisplay()->alpha() > 0; };
    EXPECT_FALSE(isHenSeen()) << "it is away during the upgrade";
    game.leave();
    game.enter();
    EXPECT_FALSE(isHenSeen());
}

TEST(FarmObjects, theDeviceAnnouncesTheEndOfAFactorysQueueUnlessThatIsSwitchedOff) {
    FarmGame game(FarmGame::Outside);
    game.build("kitchen", 2);
    game.enter();
    const engine::Device& device = engine::Engine::current().device();
    const auto secondsToNotification = [&] {
        const auto found = std::ranges::find(device.notifications(), StringUtils::idFromString("cherry_jam"),
                                             &engine::Notification::id);
        return found == device.notifications().end()
                   ? 0
                   : (static_cast<double>(found->dueMilliseconds) - player::TimeUtil::localTime()) / 1000;
    };
    const ContractData& jam = *FarmGame::config().listContractsData.getByName("cherry_jam");  // 12 minutes
    for (int i = 0; i < 2; ++i) {
        ASSERT_TRUE(FarmGame::object<FactoryBase>("kitchen")->tryStartContract(jam, true));
        game.player().seconds(0.5);
    }
    EXPECT_NEAR(secondsToNotification(), 24 * 60, 5);
    game.skipTime(13 * 60);
    EXPECT_NEAR(secondsToNotification(), 11 * 60, 5);
    player::NotificationsManager::getInstance().setEnabled(false);
    EXPECT_THAT(device.notifications(), IsEmpty());
}

TEST(FarmObjects, sceneryFollowsItsBuilding) {
    FarmGame game;
    const struct {
        const char* scenery;
        const char* before;
        const char* after;
    } cases[]{{"fence", "fencePart_0", "fencePart_1"},
              {"fence_corner", "fenceCorner_0", "fenceCorner_1"},
              {"well_bridge", "well_bridge_0", "well_bridge_1"},
              {"well_river", "well_river_0", "well_river_1"},
              {"crop2", "crop2_level0", "crop2_level1"},
              {"field3", "field3_level0", "field_level2"},
              {"gtree4", "garden4_level0", "garden4_level1"},
              {"grassland", "grassland_level00", "grassland_level01"},
              {"museum_stairs", "museum_stairs_level0", "museum_stairs_level0_3"}};
    for (const auto& row : cases) {
        EXPECT_EQ(animationOf(row.scenery), row.before);
    }
    for (const char* tag : {"crop1", "well", "gtree1"}) {
        game.build(tag);
    }
    for (const char* tag : {"field1", "cowshed", "museum"}) {
        game.build(tag, 3);
    }
    game.player().seconds(3);
    for (const auto& row : cases) {
        EXPECT_EQ(animationOf(row.scenery), row.after);
    }
    EXPECT_EQ(FarmGame::field().getRoadLayer().graph().roadCells().size(), 50U) << "two of the 51 share a place";
    game.waitUntil("a chicken walks", [] { return animationOf("chicken") == "chickenMove"; }, 60);
}

TEST(FarmObjects, aScenesAnimationStandsInForTheHeroineUntilItIsTakenAway) {
    FarmGame game;
    const auto heroine = game.object<DiderCharacter>("character_dider");
    int ended = 0;
    heroine->addEventListener(
        ICharacterView::SCEN_ANIM_FINISHED,
        Delegate<void(display::Event&)>::closure(heroine.get(), [&](display::Event&) { ++ended; }));

    heroine->playScenarioAnimation("character_dider", "Wave", -1);
    game.waitUntil("she has waved", [&] { return ended == 1; }, 5);
    EXPECT_FALSE(heroine->getClip()->visible());
    heroine->playScenarioAnimation("character_dider", "NoSuchAnimation", 0);
    EXPECT_EQ(ended, 2) << "a scene must not wait for what never plays";
    heroine->playScenarioAnimation("", "", 0);
    EXPECT_EQ(ended, 3);
    EXPECT_TRUE(heroine->getClip()->visible());
    EXPECT_FALSE(heroine->isScenarioAnimationInProgress());
}

TEST(FarmObjects, nobodyWalksThroughTheTreeOrTheBoulderInTheRoad) {
    const FarmGame game;
    for (const char* const tag : {"fallen_tree", "boulder"}) {
        const BuildingDO& place = FarmGame::object(tag)->info();
        const float radius = place.w / 2;
        const Point middle{place.initalX + radius, place.initalY + radius};
        for (const RoadCell& from : FarmGame::field().getRoadLayer().graph().roadCells()) {
            for (const RoadCell* const to : from.neighbours) {
                for (float way = 0; way < 1; way += 0.05F) {
                    const Point feet = Point::interpolate({to->x, to->y}, {from.x, from.y}, way);
                    EXPECT_GT(Point::distance(feet, middle), radius) << tag << ": " << feet.x << ", " << feet.y;
                }
            }
        }
    }
}

TEST(FarmObjects, aLockedPlaceSaysSoWithoutFlickering) {
    FarmGame game;
    const auto tapAndSee = [&](const char* tag) {
        FarmGame::field().lockedToolTip().onTouchBegin();
        game.object(tag)->onClicked();
        return game.find("LockedTooltip") != nullptr;
    };
    EXPECT_TRUE(tapAndSee("scarecrow"));
    EXPECT_TRUE(tapAndSee("scarecrow")) << "a touch at once doesn't close it";
    pictureOf(game, "scarecrow", "objects-locked");
    game.player().seconds(1);
    EXPECT_FALSE(tapAndSee("scarecrow"));
    EXPECT_TRUE(tapAndSee("kitchen"));
    game.player().seconds(1);
    EXPECT_TRUE(tapAndSee("boulder"));
    game.waitUntilGone("LockedTooltip", 3.1);
}

TEST(FarmObjects, theBubbleOfALockedPlaceStaysOnScreenBelowTheMenu) {
    FarmGame game;
    for (const auto& [width, height, language] : {std::tuple{540, 800, "en"}, {540, 800, "ru"}, {1280, 540, "en"}}) {
        game.resize(width, height);
        ui::switchLanguage(game.player(), language);
        const Point size{static_cast<float>(width), static_cast<float>(height)};
        for (const Point part :
             {Point{0.04F, 0.5F}, {0.5F, 0.5F}, {0.96F, 0.5F}, {0.5F, 0.3F}, {0.5F, -0.05F}, {0.5F, 1.05F}}) {
            game.lookAt("kitchen");
            const Point way = FarmGame::onStage("kitchen") - Point{part.x * size.x, part.y * size.y};
            FarmGame::state().scroll().deltaScroll(way * (1 / FarmGame::state().scroll().globalScaleX()));
            game.object("kitchen")->onClicked();
            display::DisplayObject& bubble = game.waitFor("LockedTooltip");
            game.player().frames(2);
            game.picture(fmt::format("objects-locked-{}-{}-{}-{}", width, language, part.x, part.y));
            const Rectangle seen = bubble.getBounds(bubble.stage());
            EXPECT_GE(seen.x, 0) << part.x;
            EXPECT_LE(seen.right(), size.x) << part.x;
            EXPECT_GE(seen.y, 0.12F * size.y) << part.y;
            EXPECT_LE(seen.bottom(), size.y + 1) << part.y;
            game.waitUntilGone("LockedTooltip", 3.1);
            game.player().seconds(3);
        }
    }
}

TEST(FarmObjects, aDecorationAndItsGroupShowTheStyleThatIsTried) {
    FarmGame game(FarmGame::Outside);
    game.startBuilding("lantern");
    game.skipTime(601);
    game.enter();
    const auto lantern = [] { return FarmGame::object<DiderDecor>("lantern"); };
    const auto owned = [&] { return lantern()->data().params.styles; };
    game.waitUntil("the first choice begins", [&] { return lantern()->isStyleChoosing(); }, 1);
    const std::vector<BuildingStyle> styles = lantern()->getAvailableStyles();
    lantern()->forceStyleUpdate(styles[1]);
    game.call(make<MethodBuildBoost>(lantern()->id(), 1, true));  // a reply meanwhile doesn't undo the choice
    lantern()->completeStyleChoosing(false);
    game.player().seconds(3);
    EXPECT_EQ(lantern()->info().level, 1);
    EXPECT_EQ(animationOf("lantern2"), "lantern_iron");
    EXPECT_THAT(owned(), ElementsAre(styles[1].value));

    lantern()->onClicked();
    lantern()->forceStyleUpdate(styles[2]);
    game.player().seconds(2);
    EXPECT_EQ(animationOf("lantern3"), "lantern_firefly");
    EXPECT_LT(game.object("lantern3")->alpha(), 1) << "the group blinks";
    lantern()->completeStyleChoosing(false);
    game.player().seconds(2);
    EXPECT_EQ(animationOf("lantern"), "lantern_iron");
    EXPECT_EQ(animationOf("lantern3"), "lantern_iron");
    EXPECT_EQ(game.object("lantern3")->alpha(), 1);

    // A style that is chosen while another command is under way is sent after that command.
    game.give("coins", 1000);
    game.give("farmMoney", 1000);
    lantern()->onClicked();
    lantern()->forceStyleUpdate(styles[0]);
    lantern()->lockedClick = true;
    lantern()->completeStyleChoosing(true);
    lantern()->lockedClick = false;
    game.player().seconds(2);

    // A style that was only tried is forgotten when the player leaves the farm.
    lantern()->onClicked();
    lantern()->forceStyleUpdate(styles[2]);
    game.leave();
    EXPECT_EQ(FarmGame::user().getFarmBuildingByTag("lantern")->params.style->value, styles[0].value);
    game.restart();
    EXPECT_EQ(animationOf("lantern"), "lantern_paper");
    EXPECT_THAT(owned(), ElementsAre(styles[1].value, styles[0].value));
}

TEST(FarmObjects, aDeliveryHoldsDialogsBackUntilItEndsOrTheFarmIsLeft) {
    FarmGame game(FarmGame::Outside);
    game.build("board");
    game.build("carriage");
    game.enter();
    const auto sell = [&](int slot) {
        events::EventDispatcher& shared = player::M3Repository::getInstance().eventDispatcher();
        Ref<const MarketPackConfigDO> order;
        game.waitUntil("the board has an order", [&] {
            const Ref<const MarketDO> market = MarketManager::instance()->marketDo();
            return market && (order = market->getSellLots(slot)) && !order->resources.empty();
        });
        for (const MarketResourceConfigDO& wanted : order->resources) {
            game.give(wanted.name, wanted.count);
        }
        game.waitUntil("the board lights up", [] { return animationOf("board") == "active"; }, 1);
        MarketManager::instance()->sellPack(*order);
        game.player().frames(2);
        const auto node = std::make_shared<shell::DialogQueueNode>();
        node->windowName = MARKET_SELL_DIALOG.id;
        shared.dispatchEvent(shell::DialogEvent(shell::DialogEvent::CLOSE_DIALOG, node));
    };
    const shell::IDialogManager& dialogs = *player::findDialogManager();

    sell(0);
    EXPECT_EQ(animationOf("carriage"), "filling");
    game.player().seconds(1.25);
    game.picture("objects-delivery");
    game.player().seconds(5);
    EXPECT_TRUE(dialogs.lockedShow());
    game.waitUntil("dialogs may open again", [&] { return !dialogs.lockedShow(); }, 2);
    EXPECT_EQ(animationOf("carriage"), "empty");

    sell(1);
    ASSERT_TRUE(dialogs.lockedShow());
    game.leave();
    EXPECT_FALSE(dialogs.lockedShow());
}

TEST(FarmObjects, theWholeFarmHasItsPictures) {
    FarmGame game(FarmGame::Outside);
    game.buildEverything();
    game.enter();
    for (const Ref<BuilderObjectBase>& object : FarmGame::field().allObjects()) {
        EXPECT_THAT(animationOf(static_cast<BuildingBase&>(*object)), testing::Not(testing::AnyOf("", "no clip")))
            << object->info().name;
    }
    for (const char* const tag : {"main_house", "barn", "well", "board", "carriage", "market", "windmill", "cowshed"}) {
        const Ref<BuildingBase> building = FarmGame::object(tag);
        EXPECT_TRUE(building->clickHitTest(IsoField::localToIso(building->screenBounds.center())))
            << "A tap on the middle of " << tag << " misses it";
    }
    FarmGame::field().fogLayer().setVisible(false);
    FarmGame::state().scrollZoom(0.1F);
    pictureOf(game, "fallen_tree", "objects-all");
}

}  // namespace
}  // namespace game::farm
