/*
 * Checks flights from the board to the panels: collected pieces, posters, stars and the text for
 * new moves. An action starts a flight, time is moved on by hand, and the fake panels note "one"
 * for a counted piece and "all" for a goal set to its full count. Several tests stop shortly
 * before and after an arrival, so they depend on the durations of the flights.
 */
#include "board_view/panels/AccrualsEffect.h"
#include "board_view/panels/PanelFlights.h"
#include "board_view/panels/flyObjects.h"
#include "display/text/TextField.h"
#include "match3/board/M3GameEvent.h"
#include "match3/board/Poster.h"
#include "match3/explosions/Explosion.h"
#include "platform/base/Json.h"
#include "tests/board_view/panels/PanelsTest.h"

namespace game::board_view {
namespace {

using match3::Explosion;
using match3::LevelRequirement;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

struct PanelFlightsTest : PanelsTest {
    /// Collects several red stones at once, far from the panel.
    void collect(int count) {
        // The explosion is created in the level's arena, so nothing here deletes it. All pieces
        // share one stone and one goal.
        match3::GameStone* const stone = level->field().getStone(2, 3);
        auto* const explosion = level->field().arena().create<Explosion>(stone, match3::ExplosionEffect::NONE);
        LevelRequirement* const goal = level->get<match3::FieldBuilderDO>().getRequirementByType("stone");
        explosion->flyEffects.assign(static_cast<size_t>(count), {stone, goal});
        play(match3::ShowFlyToPanelAction{explosion});
    }
    // Places are compared in global coordinates, since a piece and the thing it left can have
    // different parents.
    static Point placeOf(const display::DisplayObject* object) { return object->localToGlobal({}); }
};

TEST_F(PanelFlightsTest, aPieceFliesToItsGoalBlinksAndIsCountedWhenItHasFaded) {
    heard();
    collect(1);
    ASSERT_EQ(panels.flying().numChildren(), 1);
    // The reference keeps the piece alive after it leaves the layer, so that it can still be asked
    // whether it was disposed.
    const Ref<display::DisplayObject> piece = refTo(panels.flying().getChildAt(0));
    EXPECT_LT(Point::distance(placeOf(piece.get()), view.lock()->cellToGlobal(2, 3)), 0.1);

    // About 1.88 seconds: the piece has reached the goal but still has to fade, so nothing is
    // counted yet.
    player.seconds(1.6 / 0.9 + 0.1);
    EXPECT_THAT(heard(), Contains("target_fly"));
    EXPECT_LT(Point::distance(placeOf(piece.get()), FakePanels::GOAL), 0.1);
    // The piece itself and the blink beside it.
    EXPECT_EQ(panels.flying().numChildren(), 2);
    EXPECT_THAT(panels.told, IsEmpty());

    player.seconds(0.25);
    EXPECT_THAT(panels.told, ElementsAre("one red", "all red"));
    EXPECT_TRUE(piece->disposed());
    EXPECT_TRUE(player.waitFor([&] { return panels.flying().numChildren() == 0; }));
}

TEST_F(PanelFlightsTest, aGoalIsSetToWhatTheRulesCountOnlyAfterItsLastPiece) {
    collect(3);
    // The cascade ends while three pieces are in the air. Setting the goal now would show the full
    // count too early, so "all red" must wait for the third piece.
    level->get<events::EventDispatcher>().dispatchEvent(events::Event(match3::M3GameEvent::CASCADE_COMPLETE));
    // The end of the cascade also updates the moves, which don't matter here.
    std::erase(panels.told, "all moves");
    player.seconds(3);
    EXPECT_THAT(panels.told, ElementsAre("one red", "one red", "one red", "all red"));
}

TEST_F(PanelFlightsTest, nothingFliesToAGoalThatIsNotShown) {
    // The fake panel now gives no point for this goal.
    panels.hidden = "red";
    collect(2);
    EXPECT_EQ(panels.flying().numChildren(), 0);
    player.seconds(3);
    EXPECT_THAT(panels.told, IsEmpty());
}

TEST_F(PanelFlightsTest, whatIsKilledNeverArrivesAndIsGivenBackOnce) {
    PanelFlights& flights = level->get<PanelFlights>();
    collect(8);
    player.seconds(0.1);
    flights.killAllEffects();
    EXPECT_EQ(panels.flying().numChildren(), 0);

    // Takes an effect of the same kind after the flights gave theirs back. If they still held on
    // to it, the second kill would empty an effect that someone else now uses; its one child shows
    // that they don't.
    const Ref<AccrualsEffect> nextUser = AccrualsEffect::getEffect("red");
    scenery->root()->addChild(nextUser);
    flights.killAllEffects();
    // Longer than a whole flight, so a tween that was left running would have noted an arrival.
    player.seconds(4);
    EXPECT_EQ(nextUser->numChildren(), 1);
    EXPECT_EQ(panels.flying().numChildren(), 0);
    EXPECT_THAT(panels.told, IsEmpty());

    collect(8);
    player.seconds(0.1);
    level.reset();
    player.seconds(4);
    // Asks the layer itself, because flying() needs a first child and the level has taken its
    // layers away.
    EXPECT_EQ(panels.layer->numChildren(), 0);
    EXPECT_THAT(panels.told, IsEmpty());
}

TEST_F(PanelFlightsTest, aStarTakesItsTimeByItsWayAndSpeed) {
    // A longer way takes more time and a higher speed less: 900 at speed 2 takes 0.8 seconds, less
    // than 300 at speed 1.
    EXPECT_FLOAT_EQ(PanelFlights::getDuration(100, 1), 1);
    EXPECT_FLOAT_EQ(PanelFlights::getDuration(300, 1), 1.2F);
    EXPECT_FLOAT_EQ(PanelFlights::getDuration(900, 2), 0.8F);

    bool hasLanded = false;
    // This way is about 1082 long, yet the star lands between 0.75 and 0.85 seconds, around the
    // 0.8 given above for 900.
    level->get<PanelFlights>().createStarTween(
        {0, 0}, {900, 600}, {.speed = 2, .landed = tween::Callback::closure(sounds.get(), [&] { hasLanded = true; })});
    player.seconds(0.75);
    EXPECT_FALSE(hasLanded);
    player.seconds(0.1);
    EXPECT_TRUE(hasLanded);
    EXPECT_EQ(panels.flying().numChildren(), 0);
}

TEST_F(PanelFlightsTest, somethingFromElsewhereFliesOnFromWhereItIsSeen) {
    const auto holder = scenery->root()->addChild(make<display::Sprite>());
    holder->setX(100);
    const Ref<AccrualsEffect> star = AccrualsEffect::getEffect("star");
    star->setX(20);
    static_cast<display::Sprite&>(*holder).addChild(star);
    std::optional<Point> arrival;
    level->get<PanelFlights>().createEffectTweenToPanel(
        star, FakePanels::GOAL, tween::Callback::closure(sounds.get(), [&] { arrival = placeOf(star.get()); }));
    // The star sat at 20 inside a holder at 100. It must still be seen at 120 when its flight
    // begins, or it would jump.
    EXPECT_EQ(placeOf(star.get()), (Point{120, 0}));
    player.seconds(0.55);
    EXPECT_EQ(arrival, FakePanels::GOAL);
    EXPECT_TRUE(star->disposed());
}

TEST_F(PanelFlightsTest, aPosterWaitsASecondAndThenGoesToItsGoal) {
    // The old level goes first. Assigning alone would build the new level while the old one still
    // had its views in the panels' layer.
    level.reset();
    level = std::make_unique<match3::TestLevel>(
        match3::readLevel(match3::sampleLevels().front().parent_path() / "20-posters.json"));
    show(level->get<context::Injector>(), panels);
    // The poster reaches from cell (2, 2) to (2, 4), so its middle, where it waits, is cell (2,
    // 3).
    const match3::Poster poster(level->field().getCell(2, 2), level->field().getCell(2, 4));
    play(match3::PosterFlyAction{&poster});
    player.seconds(0.9);
    EXPECT_THAT(heard(), Contains("poster_collect"));
    EXPECT_LT(Point::distance(placeOf(panels.flying().getChildAt(0)), view.lock()->cellToGlobal(2, 3)), 0.1);
    // 2.1 seconds in all: not counted yet. The next 0.1 brings the arrival.
    player.seconds(1.2);
    EXPECT_THAT(panels.told, IsEmpty());
    player.seconds(0.1);
    EXPECT_THAT(panels.told, ElementsAre("one poster", "all poster"));
}

TEST_F(PanelFlightsTest, eachKindOfGoalHasItsFigure) {
    // The goal as JSON, the counter that the piece goes to and the figure expected for both
    // together.
    const struct {
        const char* goal;
        const char* counted;
        const char* name;
    } cases[] = {
        {R"({"type": "stone", "stone": "red"})", "red", "red"},
        {R"({"type": "stone", "stone": "gnome"})", "gnome", "gnome_fly"},
        {R"({"type": "rune", "stone": "rune_paw"})", "rune_paw", "rune_paw_accruals"},
        {R"({"type": "blocker", "subType": "destroyAmber"})", "destroyAmber", "iceCubeLvl2"},
        {R"({"type": "blocker", "subType": "destroySand"})", "destroySand", "sandLvl1"},
        {R"({"type": "ink_element"})", "ink_element", "inkElementLvl2"},
        {R"({"type": "bonus", "subType": "line"})", "effect_vertical", "red_effect_vertical"},
        {R"({"type": "bonus", "subType": "climb"})", "effect_climb", "red_effect_climb_fly"},
        {R"({"type": "bonus", "subType": "iceCream"})", "", "ice_cream"},
        {R"({"type": "column"})", "", "star"},
    };
    for (const auto& each : cases) {
        LevelRequirement goal(*readJson(each.goal));
        EXPECT_EQ(getFlyName({level->field().getStone(2, 3), &goal, nullptr, each.counted}), each.name);
        EXPECT_TRUE(AccrualsEffect::getEffect(each.name)) << each.name;
    }
    // Shows that a missing effect is noticed, without which the check in the loop would prove
    // nothing.
    EXPECT_FALSE(AccrualsEffect::getEffect("unknownLvl2"));
}

TEST_F(PanelFlightsTest, newMovesRiseFromTheirCounter) {
    play(match3::ShowMovesChangeAction{5});
    player.seconds(0.9);
    // The second child of the layer holds the texts; the first holds the flights.
    const auto& texts = static_cast<display::DisplayObjectContainer&>(*panels.layer->getChildAt(1));
    const auto& text = dynamic_cast<display::TextField&>(*texts.getChildAt(0));
    // y grows downwards, so a rising text ends with a smaller y.
    const float start = text.y();
    player.seconds(1.2);
    EXPECT_EQ(text.text(), "+5");
    EXPECT_LT(text.y(), start - 20);
    player.seconds(0.5);
    EXPECT_EQ(texts.numChildren(), 0);
}

TEST_F(PanelFlightsTest, aCounterThatChangesByItselfIsFoundByItsGoalsType) {
    // No goal of this level has the type "water", so nothing is noted. "stone" finds the goal
    // whose key is "red".
    play(match3::UpdateCounterAction{"water", 1});
    play(match3::UpdateCounterAction{"stone"});
    EXPECT_THAT(panels.told, ElementsAre("all red"));
}

}  // namespace
}  // namespace game::board_view
