/*
 * Checks how rewards fly from a start object to their panels, and what the effects layer holds on
 * to meanwhile: frozen counts, the wait screen and the dialog queue. The fixture counts icons that
 * land and shows that complete, and most checks compare these two counters with the state of the
 * panels. The tests also cover the short messages beside the flights, the panels that dialogs ask
 * for, and the farm's items.
 */
#include <gmock/gmock.h>

#include "display/drawing/Quad.h"
#include "flow/tutorial/TutorialView.h"
#include "flow/views/DovizudivCloudsAnimation.h"
#include "player/M3Repository.h"
#include "player/dialogs/settingsDialogs.h"
#include "player/rewards/RewardData.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "shell/layout/ApplicationLayers.h"
#include "shell/states/StateIds.h"
#include "tests/game/EmptyGame.h"
#include "tests/player/HeadlessPlayer.h"
#include "tests/ui/inspectScreen.h"
#include "widgets/farm/UIMessage.h"
#include "widgets/panels/CoinsPanel.h"
#include "widgets/rewards/RewardEffectsLayer.h"
#include "widgets/rewards/rewardMessage.h"

namespace game::widgets {
namespace {

using player::User;

// Members are built in the order of their declaration, so the game exists before the layer and the
// source are made, and the constructor's body can use all three.
struct RewardLayer : testing::Test {
    RewardLayer() {
        game.show(source, {600, 400});
        // These totals already include the rewards: a show of 12 coins starts its panel at 488 and
        // ends at 500.
        User::instance().updateData(test::json(R"({"currency": {"coins": 500}, "boosters": {"wand": 5}})"));
    }

    // Replaces any onComplete in the given options, so a test can't pass one of its own through
    // here.
    RewardShowOptions counted(RewardShowOptions options = {}) {
        options.onComplete = Delegate<void()>::closure(source.get(), [this] { ++completions; });
        return options;
    }
    // The callback runs for each icon, not for each reward: three wands add 3 to landings.
    widgets::RewardAnimationData reward(const std::string& name, int count) {
        return {.name = name,
                .count = count,
                .startDisplayObject = source,
                .completeCallback = Delegate<void()>::closure(source.get(), [this] { ++landings; })};
    }
    // Returns at once if an earlier show has already completed, so a test with a second show has
    // to wait in another way.
    void waitForTheEnd() {
        game.waitUntil("the show has ended", [&] { return completions > 0; });
    }
    void expectAllReleased() {
        EXPECT_EQ(layer.parent(), nullptr);
        // The layer may have no coins panel at this point, which also counts as released.
        EXPECT_FALSE(layer.coinsPanel() && layer.coinsPanel()->isFreezed());
        EXPECT_FALSE(game.dialogs().isWaitViewVisible());
        EXPECT_TRUE(game.dialogs().isDialogCreatableFromQueue());
    }

    test::EmptyGame game;
    RewardEffectsLayer& layer = RewardEffectsLayer::getInstance();
    Ref<display::Quad> source = make<display::Quad>(100.0F, 100.0F, 0xFFFFFF);
    int completions = 0;
    int landings = 0;
};

TEST_F(RewardLayer, panelsKeepTheOldCountsUntilTheirIconsLand) {
    layer.showRewards({reward("coins", 12), reward("wand", 3), reward("unlimitedLives", 3600)}, counted());
    // Long enough for the panels and the message to be up, but too short for a coin or a wand to
    // land: 500 - 12 = 488 and 5 - 3 = 2.
    game.player().seconds(0.7);
    game.picture("reward-flight");
    EXPECT_EQ(game.textAt("PanelAddCoins.tfCoinsCount"), "488");
    EXPECT_EQ(game.textAt("ContainerBooster_1.tfCount"), "2");
    EXPECT_EQ(game.textAt("UIMessage.tfLabel"), "+12 coins");
    EXPECT_TRUE(game.dialogs().isWaitViewVisible());
    EXPECT_FALSE(game.dialogs().isDialogCreatableFromQueue());

    // Eight of the nine icons are down, and the coins and wands already show their full counts, so
    // the last one belongs to the lives.
    game.waitUntil("all but the last icon have landed", [&] { return landings == 8; });
    EXPECT_EQ(game.textAt("PanelAddCoins.tfCoinsCount"), "500");
    EXPECT_EQ(game.textAt("ContainerBooster_1.tfCount"), "5");
    waitForTheEnd();
    // The 12 coins fly as 5 icons, the wands as 3 and the hour of lives as 1.
    EXPECT_EQ(landings, 5 + 3 + 1);
    EXPECT_EQ(completions, 1);
    expectAllReleased();
}

TEST_F(RewardLayer, messagesNameTheBoosterBehindItsCount) {
    // The pattern allows only small letters and spaces and needs a plural s, so a raw name such as
    // makeSuper would fail.
    for (const char* booster : {"wand", "paw", "move", "lollipop", "makeSuper", "makeIceCream", "explodeSquare"}) {
        EXPECT_THAT(rewardMessage(reward(booster, 2)), testing::MatchesRegex("\\+2 [a-z ]+s")) << booster;
    }
    EXPECT_EQ(rewardMessage(reward("farmStars", 1)), "+1 star");
    // Russian has three forms: 1 takes the singular, 22 the form for a few, and 11 the form for
    // many although it ends in 1.
    ui::switchLanguage(game.player(), "ru");
    EXPECT_EQ(rewardMessage(reward("wand", 1)), "+1 палочка");
    EXPECT_EQ(rewardMessage(reward("wand", 22)), "+22 палочки");
    EXPECT_EQ(rewardMessage(reward("coins", 11)), "+11 монет");
}

TEST_F(RewardLayer, messagesInOnePlaceStandBelowEachOther) {
    constexpr float LINE = 25;
    std::vector<float> lines;
    const Ref<display::DisplayObjectContainer> layer = shell::ApplicationLayers::getInstance()->cursorLayer;
    // All four start within 15 units of each other, closer than one line, so each later message
    // has to be moved.
    for (const float y : {200.0F, 205.0F, 190.0F, 200.0F}) {
        UIMessage::show("Carrot: +2", {300, y});
        // The newest message is the last child. Its place is read right after show, before any
        // frame is played.
        lines.push_back(layer->getChildAt(layer->numChildren() - 1)->y());
    }
    // A message may be placed above or below the others, so neighbours are compared by height and
    // not by the order of the calls.
    std::ranges::sort(lines);
    for (size_t i = 1; i < lines.size(); ++i) {
        EXPECT_GE(lines[i] - lines[i - 1], LINE);
    }
}

TEST_F(RewardLayer, messagesGiveWayToADialog) {
    UIMessage::showInTheMiddle("+50 coins");
    // Without this wait the check below would also pass if the message had never appeared.
    game.waitFor("UIMessage");
    game.dialogs().createWindow(player::SETTINGS_DIALOG);
    game.waitUntilGone("UIMessage", 0.5);
}

TEST_F(RewardLayer, messagesGiveWayToALessonsCharacter) {
    UIMessage::showInTheMiddle("+50 coins");
    game.waitFor("UIMessage");
    flow::TutorialView::getInstance().showDialog("Look!", {}, source);
    game.waitUntilGone("UIMessage", 0.5);
}

TEST_F(RewardLayer, messagesGiveWayToTheCloudsOfTheNextState) {
    UIMessage::showInTheMiddle("+50 coins");
    shell::Repository::getInstance()->stateManager->manualStateRequest(shell::StateIds::MAIN_MENU, {});
    game.waitUntil("the clouds are there", &flow::DovizudivCloudsAnimation::isShown);
    game.waitUntilGone("UIMessage", 0.2);
    // While the clouds cover the screen a new message isn't put up at all.
    UIMessage::showInTheMiddle("+50 coins");
    EXPECT_EQ(game.find("UIMessage"), nullptr);
}

TEST_F(RewardLayer, aResizeCutsTheFlightsShortAndReleasesEverything) {
    layer.showRewards({reward("coins", 5), reward("paw", 1)}, counted());
    game.player().seconds(0.3);
    game.resize(360, 640);
    // Completion comes with the resize itself, with no further time played by the test.
    EXPECT_EQ(completions, 1);
    expectAllReleased();
    // Time enough for stray icons to arrive: none may land, and the show must not complete again.
    game.player().seconds(4);
    EXPECT_EQ(landings, 0);
    EXPECT_EQ(completions, 1);
}

TEST_F(RewardLayer, aSecondShowTakesOverTheEndOfTheFirst) {
    layer.showRewards({reward("coins", 1)}, counted());
    game.player().seconds(0.5);
    // The first coin is still in the air. Its landing counts too, so 1 + 5 = 6, and both
    // completions come by the time the wait ends.
    layer.showRewards({reward("coins", 5)}, counted());
    waitForTheEnd();
    EXPECT_EQ(landings, 6);
    EXPECT_EQ(completions, 2);
    expectAllReleased();
}

TEST_F(RewardLayer, aShowLeavesTheWaitScreenOfOthersAlone) {
    layer.showRewards({}, counted());
    waitForTheEnd();
    // The test holds this wait screen itself until its scope ends, so a show that ends must not
    // hide it.
    const Hold waiting = game.dialogs().showWaitScreen(shell::WaitScreen::WithLoader);
    layer.showRewards({}, counted({.blockUI = false}));
    // waitForTheEnd would return at once here, as the first show has already raised completions to
    // 1.
    game.player().frames(2);
    EXPECT_EQ(completions, 2);
    EXPECT_TRUE(game.dialogs().isWaitViewVisible());
}

TEST_F(RewardLayer, aStartWithoutHeightFliesAtItsOwnScale) {
    // A sprite without children has no height from which a starting scale could be worked out.
    const auto point = make<display::Sprite>();
    game.show(point, {300, 300});
    layer.showRewards({{"coins", 1, point}}, counted());
    game.player().seconds(0.3);
    EXPECT_EQ(game.find("RewardIcon")->scaleX(), 1);
    waitForTheEnd();
}

TEST_F(RewardLayer, boostersTakeTheirSlots) {
    // The order of the rewards matters: a lollipop after a wand takes the fourth slot, but a wand
    // after a lollipop ends up alone.
    const std::pair<std::vector<std::string>, std::vector<std::string>> cases[] = {
        {{"wand", "paw"}, {"wand", "paw", "", ""}},
        {{"wand", "lollipop"}, {"wand", "", "", "lollipop"}},
        {{"lollipop", "wand"}, {"wand", "", "", ""}},
        {{"makeSuper", "makeIceCream"}, {"makeSuper", "makeIceCream", "", ""}},
    };
    for (const auto& [boosters, expected] : cases) {
        layer.showRewards({reward(boosters[0], 1), reward(boosters[1], 1)});
        std::vector<std::string> slots;
        for (int i = 1; i <= 4; ++i) {
            const auto& slot = *layer.getContainer("BoostersBlock.ContainerBooster_" + std::to_string(i));
            slots.push_back(slot.numChildren() > 0 ? slot.getChildAt(0)->name() : "");
        }
        EXPECT_EQ(slots, expected);
        // Ends the flights before the next case, whose slots would otherwise be read with these
        // still under way.
        layer.forceComplete();
    }
}

TEST_F(RewardLayer, theLatestRequestDecidesWhichPanelsStandOverTheDialogs) {
    Hold both = layer.showCoinsAndLifes({.hideAddButtons = true});
    EXPECT_EQ(game.find("PanelAddLifes.ButtonAdd"), nullptr);
    // The newer request wins while it is held, and it asks for coins only.
    Hold coinsOnly = layer.showCoinsAndLifes({.lifes = false, .place = "BoosterShopTemplate"});
    EXPECT_EQ(layer.currentTemplate()->name(), "templateResourcesCoins_landscape.json");
    EXPECT_EQ(game.find("PanelAddLifes"), nullptr);
    // Releasing the newer request brings the older one back into force, with both panels, and this
    // has to survive the resize.
    coinsOnly.release();
    game.resize(360, 640);
    EXPECT_NE(game.find("PanelAddLifes"), nullptr);

    layer.showRewards({reward("coins", 1)}, counted());
    // The last request goes while a coin is in flight. The layer has to stay until that coin
    // lands, and only then let go of everything.
    both.release();
    waitForTheEnd();
    EXPECT_EQ(landings, 1) << "The flight outlasts the dialog";
    expectAllReleased();
}

TEST_F(RewardLayer, theDialogsOfALostLevelHaveBothPanels) {
    for (const char* const place : {"GameLoseTemplate", "RetryDialog", "PopupEventLevelsLoose"}) {
        const Hold panels = layer.showCoinsAndLifes({.place = place});
        // At a height of 640 these widths give one landscape and one portrait layout.
        for (const int width : {950, 360}) {
            game.resize(width, 640);
            EXPECT_TRUE(game.find("PanelAddLifes") && game.find("PanelAddCoins")) << place << ", " << width;
        }
    }
}

// Stands in for both farm interfaces and offers itself as the panel of any item. The journal
// records the order of the calls.
struct SampleStorage : display::Quad, IStorageRewardPanel, IFarmRewardPanels {
    SampleStorage() : Quad(80.0F, 80.0F, 0) {}
    void showInstatly(int /*placesTaken*/) override { journal += "show "; }
    void uiUpdateProgressBar(bool /*animated*/) override { journal += "fill "; }
    DisplayObject* getPanel(std::string_view /*itemName*/) override { return this; }
    void hideAll() override { journal += "hide"; }

    std::string journal;
};

TEST_F(RewardLayer, theFarmsItemsFlyToAndFromItsPanels) {
    const auto storage = make<SampleStorage>();
    game.show(storage, {900, 20});
    // Declared after storage, so the hold is released before the object it refers to can go.
    const Hold farm = layer.setFarmPanels(*storage);
    layer.showRewards({reward("farmMoney", 2)}, counted());
    waitForTheEnd();
    // Two units of farm money make two icons, and each landing fills the bar once, between one
    // show and one hide.
    EXPECT_EQ(storage->journal, "show fill fill hide");

    const player::RewardData costs(test::json(
        R"({"start": [{"items": [{"item": "farmMoney", "q": -4}, {"item": "farmLevel", "q": -2}, {"item": "xp", "q": 3}]}]})"));
    // Only the farm money flies: xp is a gain, and farmLevel is left out although its amount is
    // negative.
    EXPECT_EQ(layer.useResourse(costs, "start", source).size(), 1);
    game.player().seconds(0.7);
    EXPECT_EQ(game.textAt("UIMessage.tfLabel"), "Farm money: -4");
}

TEST_F(RewardLayer, onlyGainsThatHaveAStartFly) {
    const player::RewardData gains(test::json(
        R"({"finish": [{"items": [{"item": "coins", "q": 2, "m": 1}, {"item": "xp", "q": 3}, {"item": "wand", "q": -1}]}]})"));
    const auto end = make<display::Quad>(10.0F, 10.0F, 0);
    game.show(end, {100, 100});
    // The coins are doubled by the last argument, 2 * 2 = 4. The xp has no start, and the wand has
    // one but is a loss, so neither of them flies.
    layer.earnResource(gains, "finish", {{"coins", source}, {"wand", source}}, {{"coins", end}}, 2);
    game.player().seconds(0.7);
    EXPECT_EQ(game.textAt("UIMessage.tfLabel"), "+4 coins");
    EXPECT_EQ(game.find("PanelAddCoins"), nullptr) << "the coins have another end";
}

}  // namespace
}  // namespace game::widgets
