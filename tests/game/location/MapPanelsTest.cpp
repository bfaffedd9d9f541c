/*
 * Checks small panels and labels of the map, each built on its own without showing a location; the
 * fixture lends the running game, its waits and its text reader. Two tests describe a screen as
 * JSON layers and let the UI constructor bind a widget to a member by its instance name. The
 * widgets are then judged by the text or the bounds they end up with.
 */
#include "farm/model/user/FarmUser.h"
#include "platform/base/Json.h"
#include "player/user/User.h"
#include "screens/map/location/BubbleCatPanel.h"
#include "screens/map/location/commonClips.h"
#include "screens/tree/TileLocationData.h"
#include "shell/Repository.h"
#include "shell/layout/ApplicationLayers.h"
#include "tests/game/location/LocationFixture.h"
#include "ui/templates/UIConstructor.h"
#include "widgets/menu/UILeaderboardLabelButton.h"
#include "widgets/panels/RunesPanel.h"

namespace game::screens {
namespace {

using MapPanels = LocationFixture;

// The smallest screen that can hold the panel. `panel` stays null until buildOrUpdateUI() finds
// the layer named "PanelRunes" and binds it.
struct RunesScreen : ui::UIConstructor {
    static const ClassInfo& info() {
        // Built at the first call and kept, so that classInfo() can hand out a reference.
        static const ClassInfo info =
            ClassInfo::of<RunesScreen, UIConstructor>("RunesScreen").bind(&RunesScreen::panel, "PanelRunes");
        return info;
    }
    const ClassInfo& classInfo() const override { return info(); }

    widgets::RunesPanel* panel = nullptr;
};

TEST_F(MapPanels, theRunesPanelCatchesUpAfterAFreeze) {
    const auto screen = make<RunesScreen>();
    screen->buildOrUpdateUI(std::make_shared<ui::TemplateData>("Runes", *readJson(R"({"layers": [
        {"type": "sprite", "instanceName": "PanelRunes", "layers": [
            {"type": "sprite", "instanceName": "IconRune"},
            {"type": "text", "instanceName": "tfCoinsCount", "width": 100, "height": 40}]}]})")));
    const auto setRunes = [](int count) {
        farm::FarmUser::instance().inventory().parse(Value::map({{"rune", count}}), true);
    };
    setRunes(3);
    EXPECT_EQ(textIn(screen->panel), "3");

    // As long as the hold lives, the panel keeps its old number although the inventory changes.
    Hold freeze = shell::Repository::getInstance()->freezePanels();
    setRunes(8);
    EXPECT_EQ(textIn(screen->panel), "3");
    // Letting go must refresh the panel by itself: no further inventory change comes that could
    // bring the 8.
    freeze.release();
    EXPECT_EQ(textIn(screen->panel), "8");
}

// Works like the screen above. The layer is a plain "button" in the JSON; the type of the bound
// member is what asks for the labelled one.
struct LabelButtonScreen : ui::UIConstructor {
    static const ClassInfo& info() {
        static const ClassInfo info = ClassInfo::of<LabelButtonScreen, UIConstructor>("LabelButtonScreen")
                                          .bind(&LabelButtonScreen::button, "ButtonTop");
        return info;
    }
    const ClassInfo& classInfo() const override { return info(); }

    widgets::UILeaderboardLabelButton* button = nullptr;
};

TEST_F(MapPanels, theLabelledLeaderboardButtonAndTheTreesMarkerShowTheirCaptions) {
    const auto screen = make<LabelButtonScreen>();
    screen->buildOrUpdateUI(std::make_shared<ui::TemplateData>("Top", *readJson(R"({"layers": [
        {"type": "button", "instanceName": "ButtonTop", "layers": [
            {"type": "sprite", "instanceName": "up"},
            {"type": "sprite", "instanceName": "IconRankUp"},
            {"type": "sprite", "instanceName": "IconRankDown"},
            {"type": "text", "instanceName": "tfTitle", "width": 100, "height": 40}]}]})")));
    // The JSON gives "tfTitle" no text, so the caption has to be set by the code.
    EXPECT_EQ(textIn(screen->button), "Top");

    // A level's marker has the bone for the caption, and lacks the others.
    const TileLocationData tile{.movie = createCommonClip<TreeFriendItem>("levelLabelMc")};
    game.show(tile.movie);
    tile.movie->toggleMultiFriendsVisible(false);
    tile.movie->setTextFieldValue("+2");
    // A second value replaces the first: the caption must be "+3", neither "+2" nor both.
    tile.movie->setTextFieldValue("+3");
    EXPECT_EQ(textIn(tile.movie.get()), "+3");
}

TEST_F(MapPanels, theCatsBubbleStandsAboveOrBelowAndClosesAtATouch) {
    const auto bubble = make<BubbleCatPanel>();
    shell::ApplicationLayers::getInstance()->uiLayer->addChild(bubble);
    bubble->update("Miaow", {400, 500, 100, 100}, {400, 500}, 640);
    // The bubble stands on the top edge of the box, 335 + 165 = 500, and is centred on it: 250 +
    // 400 / 2 = 450 = 400 + 100 / 2.
    EXPECT_EQ(bubble->bounds(), (Rectangle{250, 335, 400, 165}));
    bubble->update("Miaow", {400, 100, 100, 100}, {400, 100}, 640);
    // Above this box the bubble would start at 100 - 165 = -65, off the screen, so it goes under
    // the box's lower edge at 100 + 100 = 200.
    EXPECT_EQ(bubble->bounds().y, 200);

    bubble->show();
    wait(0.1);
    // The click is far from the bubble, which starts at x 250, so a touch elsewhere closes it too;
    // closed means taken off its parent.
    game.player().click({20, 20});
    EXPECT_FALSE(bubble->parent());
}

}  // namespace
}  // namespace game::screens
