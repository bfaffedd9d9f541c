// Whole visits of the farm, as a player makes them.

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <gmock/gmock.h>

#include <algorithm>
#include <set>

#include "farm/field/overlays/DiderBuildingUI.h"
#include "farm/field/panels/MetagameBuildStylesMenu.h"
#include "farm/field/panels/MetagameMenu.h"
#include "farm/model/market/MarketManager.h"
#include "shell/layout/ApplicationLayers.h"
#include "tests/game/CommandDiary.h"
#include "tests/game/farm/FarmGame.h"

namespace game::test {
namespace {

using testing::ElementsAre;

// The helpers build on one another: startUpgrade taps through tapBubble, which first brings the
// object into view with panTo. They need the farm to be entered, while the game starts outside, so
// each test prepares its farm and then calls enter.
class FarmVisit : public testing::Test {
protected:
    // Measured against the stage, so the point can go straight to tapAt or dragAlong.
    static Point middle(display::DisplayObject& object) { return object.getBounds(object.stage()).center(); }

    /// Drags the ground until the object is near the middle of the screen.
    void panTo(std::string_view tag) {
        // Read once, before the ground moves, so that every drag aims at the same spot of the
        // stage.
        const Point center = FarmGame::onStage(FarmGame::field().getCenterIsoPoint());
        for (int drags = 0; drags < 20; ++drags) {
            const Point way = center - FarmGame::onStage(tag);
            // With the center at (400, 300), an object less than 200 to the side and less than 150
            // above or below is near enough.
            if (std::abs(way.x) < center.x / 2 && std::abs(way.y) < center.y / 2) {
                return;
            }
            // A drag that begins on a bubble moves nothing, so each begins elsewhere.
            const Point from = center + Point{0, static_cast<float>(drags % 3) * 100};
            // A long way takes several drags: (600, -50) becomes a step of (250, -50), and the
            // next round measures what is left. The finger begins up to 200 below the center and
            // goes down by at most 100, so it ends at most 300 below it.
            const Point step{std::clamp(way.x, -250.0F, 250.0F), std::clamp(way.y, -200.0F, 100.0F)};
            // The finger slows down and rests before it lifts. Ground that flies on takes no tap.
            std::vector<Point> path{from, from + step * 0.5F, from + step * 0.99F};
            // Adds nine points at the end of the path to the three above, which is the rest.
            path.resize(12, from + step);
            game.dragAlong(path);
        }
        // FAIL returns from this function alone. The test is marked as failed, but its caller goes
        // on.
        FAIL() << tag << " can't be brought into view";
    }

    /// Taps the button over the object, once it has the one of this name.
    void tapBubble(std::string_view tag, std::string_view name) {
        panTo(tag);
        display::DisplayObject* bubble = nullptr;
        // The overlay is looked up anew at each check, because the building may change it
        // meanwhile. When the wait ends, bubble points to the button that matched, so it has to be
        // tapped at once.
        game.waitUntil(fmt::format("{} offers '{}'", tag, name), [&] {
            const auto* const overlay = dynamic_cast<farm::DiderBuildingUI*>(FarmGame::object(tag)->getUI());
            bubble = overlay ? overlay->getCurrentUI() : nullptr;
            return bubble && bubble->name() == name;
        });
        game.tapAt(middle(*bubble));
    }

    /// Reads speeches to their end and closes what announces tasks and levels, until the farm has been quiet for a
    /// second.
    void sitThroughAll() {
        // The condition below also does the work: each check makes at most one kind of tap,
        // speeches first, and then looks whether the farm is quiet.
        int quietFrames = 0;
        game.waitUntil("the farm is quiet", [&] {
            if (game.tapIfPossible("MetaSpeak.ButtonNext")) {
                ++speechTaps;
            } else if (game.find("MetaFarmLevelUp")) {
                game.tapAt({5, 5});
            } else if (!game.tapIfPossible("MetaFarmLevelReward.ButtonGo")) {
                game.tapIfPossible("MetaMain.ButtonClose");
            }
            const bool isQuiet = FarmGame::state().animations().isEmptyScenario() &&
                                 game.dialogs().checkDialogsEmpty() && !game.dialogs().isWaitViewVisible();
            // One busy check starts the count again, so a dialog that opens shortly after another
            // has closed is still caught.
            quietFrames = isQuiet ? quietFrames + 1 : 0;
            return quietFrames > 60;
        });
    }

    void startUpgrade(std::string_view tag) {
        tapBubble(tag, "upgrade");
        game.tap("PopupBuildBuy.ButtonBuild");
        sitThroughAll();
        ASSERT_TRUE(FarmGame::object(tag)->isUpgrading()) << tag;
    }

    // The tile's position is read after the extra second, since the tap goes to a point and not to
    // the tile. An index beyond the offered styles throws.
    void chooseStyle(size_t index) {
        game.waitFor("PanelBuildings");
        game.player().seconds(1);
        game.tapAt(middle(*farm::MetagameBuildStylesMenu::instance()->getTutorItems(true).at(index)));
        game.tap("MetagameBuildStylesMenu.ButtonDone");
        game.waitUntilGone("MetagameBuildStylesMenu");
        sitThroughAll();
    }

    void sow(std::string_view tag, std::string_view seed) {
        panTo(tag);
        game.tapAt(FarmGame::onStage(tag));
        game.waitFor("FieldMenu");
        game.player().seconds(0.6);
        // Both ends of the drag are read after the menu has opened, so they are right even if it
        // has moved the ground.
        game.dragAlong(
            {middle(*farm::MetagameMenu::instance()->getFieldPanel().getContractTile(seed)), FarmGame::onStage(tag)});
        game.player().frames(2);
    }

    // Describes the farm as sorted lines, so two descriptions are equal even if items or objects
    // come in another order. Fake objects are left out, and the end time counts just for busy
    // ones.
    static std::string describeFarm() {
        const farm::FarmUser& user = FarmGame::user();
        std::set<std::string> facts{
            fmt::format("{} xp, {} money, {} stars", user.xp(), user.farmMoney(), user.farmStars())};
        for (const farm::FarmInventoryItem& item : user.inventory().allItems()) {
            facts.insert(fmt::format("{} {}", item.q, item.info->name));
        }
        for (const Ref<farm::BuilderObjectBase>& object : FarmGame::field().allObjects()) {
            const auto& params = object->data().params;
            if (!object->isFake()) {
                facts.insert(fmt::format("{}: style {} of {}, {} contracts, ends at {}", object->info().name,
                                         params.style ? params.style->iconName : "none", params.styles.size(),
                                         params.contracts.size(), object->isBusy() ? object->data().endTime : 0));
            }
        }
        return fmt::format("{}", fmt::join(facts, "\n"));
    }

    /// The commands about buildings and orders since the last call.
    std::vector<std::string> takeCommands() {
        // Commands of other kinds are taken out of the diary as well, so no later call sees them.
        std::vector<std::string> commands = _diary.take();
        std::erase_if(commands, [](const std::string& each) {
            return !each.starts_with("build.") && !each.starts_with("contract.") && !each.starts_with("market.");
        });
        return commands;
    }

    // Looks at three places where a lock could remain after the change of state: the dialogs'
    // lock, the waiting view and the layer that blocks clicks.
    void leaveAndExpectNothingLocked() {
        game.leave();
        game.player().seconds(1.5);
        EXPECT_FALSE(game.dialogs().lockedShow());
        EXPECT_FALSE(game.dialogs().isWaitViewVisible());
        EXPECT_EQ(shell::ApplicationLayers::getInstance()->clickBlocker->numChildren(), 0);
    }

    FarmGame game{FarmGame::Outside};
    int speechTaps = 0;

private:
    // Declared after the game, so it is created when the game exists and is destroyed before it.
    CommandDiary _diary;
};

TEST_F(FarmVisit, byTouchesAloneIsFoundAgainAfterARestart) {
    game.give("farmStars", 5);
    game.give("farmMoney", 100);
    game.reachLevel(2);
    game.allowSpeeches();
    game.enter();
    sitThroughAll();
    EXPECT_GE(speechTaps, 3) << "the welcome";

    // The bed rises by one level in each round, and each round sends one start and one finish.
    for (int level = 1; level <= 2; ++level) {
        startUpgrade("crop1");
        game.skipTime(5);
        tapBubble("crop1", "finish");
        sitThroughAll();
        ASSERT_EQ(game.object("crop1")->info().level, level);
    }
    EXPECT_THAT(takeCommands(), ElementsAre("build.start", "build.finish", "build.start", "build.finish"));

    sow("crop1", "wheat");
    game.skipTime(31);
    game.tapAt(game.onStage("crop1"));
    game.player().seconds(0.6);
    game.dragAlong({middle(game.waitFor("SickleIcon")), game.onStage("crop1")});
    sitThroughAll();
    // The second sowing is not harvested, so the restart has a running contract to bring back.
    sow("crop1", "wheat");
    EXPECT_THAT(takeCommands(), ElementsAre("contract.start", "contract.finish", "contract.start"));

    game.tapAt(game.onStage({19, 26}));  // bare ground, which closes the seeds' panel
    startUpgrade("bench");
    game.skipTime(31);
    // Nobody taps a finish bubble here; chooseStyle waits for the panel of styles instead. Two
    // styles are chosen in all, yet one build.style is expected.
    chooseStyle(0);
    game.tapAt(game.onStage("bench"));
    chooseStyle(1);
    // The barn stays unfinished, so its end time is part of what must survive the restart.
    startUpgrade("barn");
    EXPECT_THAT(takeCommands(), ElementsAre("build.start", "build.finish", "build.style", "build.start"));

    const std::string left = describeFarm();
    // Without these facts the comparison below would also pass for two descriptions that are
    // equally empty.
    for (const char* fact : {"2 wheat", "0 stars", "style bench_stone of 2", "crop1_2: style none of 0, 1 contracts"}) {
        EXPECT_THAT(left, testing::HasSubstr(fact));
    }
    game.restart();
    EXPECT_EQ(describeFarm(), left);
}

TEST_F(FarmVisit, thatEndsInADeliveryOrUnderAFallingScaffoldLeavesNoLockAndRepeatsNoCommand) {
    game.build("board");
    game.build("carriage");
    game.give("inventorySize", 100);
    game.startBuilding("barn");
    game.startBuilding("well");
    game.skipTime(600);

    // The barn is left while its scaffold still falls, the well by an ordinary departure. In both
    // cases the command has to be sent exactly once.
    for (const auto& [tag, isAtOnce] : {std::pair{"barn", true}, {"well", false}}) {
        SCOPED_TRACE(tag);
        game.enter();
        sitThroughAll();
        takeCommands();
        tapBubble(tag, "finish");
        if (isAtOnce) {
            // The command waits for the scaffold, so nothing has been sent at this moment.
            ASSERT_THAT(takeCommands(), testing::IsEmpty());
            FarmGame::field().dispose();  // a change of state takes longer than the scaffold needs to fall
        }
        leaveAndExpectNothingLocked();
        EXPECT_THAT(takeCommands(), ElementsAre("build.finish"));
        EXPECT_EQ(FarmGame::user().getFarmBuildingByTag(tag)->info->level, 1);
    }

    game.enter();
    sitThroughAll();
    const auto order = farm::MarketManager::instance()->marketDo()->getSellLots(0);
    for (const farm::MarketResourceConfigDO& wanted : order->resources) {
        game.give(wanted.name, wanted.count);
    }
    // Read after the gifts, so that the difference at the end is the price of the order, paid
    // once.
    const int money = FarmGame::user().farmMoney();
    takeCommands();
    game.tapObject("board");
    game.tap("ButtonSend");
    // The lock shows that the delivery is under way, which is the moment to leave.
    game.waitUntil("the carriage is loaded", [&] { return game.dialogs().lockedShow(); });
    leaveAndExpectNothingLocked();
    EXPECT_THAT(takeCommands(), ElementsAre("market.sell"));
    EXPECT_EQ(FarmGame::user().farmMoney(), money + order->price);
}

}  // namespace
}  // namespace game::test
