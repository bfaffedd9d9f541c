/*
 * Plays boss level view actions on a real level with fake panels and checks what flies: blockers
 * from the hero's hand, balls from bonuses and posters. A test calls open() first, since level is
 * empty until then; play() hands an action to the views, and player.seconds() moves time on. The
 * fakes write arrivals into their told lists, which are read together with the child counts of the
 * hand and of the flying layer.
 */
#include "board_view/effects/EffectKit.h"
#include "board_view/effects/boosterEffects.h"
#include "board_view/panels/AccrualsEffect.h"
#include "board_view/panels/BossFlights.h"
#include "board_view/panels/flyObjects.h"
#include "match3/ai/BossBlockerDataParams.h"
#include "match3/board/M3GameEvent.h"
#include "match3/board/Poster.h"
#include "match3/timeline/ViewActions.h"
#include "tests/board_view/panels/PanelsTest.h"

namespace game::board_view {
namespace {

using match3::HeroState;
using match3::LevelRequirement;
using match3::StoneType;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

// Hero container and combo panel are this object itself, so a combo lands in the told list
// inherited from FakePanels. The two boss panels are separate objects, which lets a test see which
// of them was called.
struct BossPanels : FakePanels, IHeroContainer, IComboPointPanel {
    // One override answers for both boss interfaces, so fight and duel can share this type while
    // each keeps its own list.
    struct Counters : IRequirementsPanelBossFight, IRequirementsPanelBossAI {
        void decreaseCounter(const LevelRequirement& goal) override { told.push_back("one " + goal.getKey()); }
        std::vector<std::string> told;
    };

    IHeroContainer& heroContainer() override { return *this; }
    IComboPointPanel& comboPoint() override { return *this; }
    IRequirementsPanelBossFight& bossPanel() override { return fight; }
    IRequirementsPanelBossAI& bossAIPanel() override { return duel; }

    display::DisplayObjectContainer* stonesContainer() override { return hand.get(); }
    // Only the protagonist gets a point here. The bonus test relies on this: a ball for the other
    // side has no place to go.
    std::optional<Point> getProtagonistPoint() const override { return GOAL; }
    void playProtagonistComboAnimation() override { told.emplace_back("combo"); }

    Ref<display::Sprite> hand = make<display::Sprite>();
    Counters fight;
    Counters duel;
};

struct Fighter : match3::BossFightController {
    bool isBossLevel() const override { return true; }
};

// The sides ask for different goals, so the key that is noted tells whose counter went down.
struct Duellist : match3::BossAIController {
    bool isBossLevel() const override { return true; }
    match3::LevelRequirements userReq() const override { return goalOf("ice"); }
    match3::LevelRequirements bossReq() const override { return goalOf("fish"); }

    // Builds a list with a single goal that has nothing but a type; its key is then that type, as
    // in "one ice".
    static match3::LevelRequirements goalOf(std::string_view type) {
        return {std::make_shared<LevelRequirement>(Value::map({{"type", type}}))};
    }
};

struct BossFlightsTest : BoardViewTest {
    // The mappings go into the level while it is built, so a test can put its own controller in
    // place before anything asks for one.
    void open(const match3::TestBoard::Mappings& mappings = {}) {
        level = std::make_unique<match3::TestLevel>(data, 1, mappings);
        show(level->get<context::Injector>(), panels);
        scenery->root()->addChild(panels.layer);
        // Throws away the sounds so far, so that a test hears only its own.
        heard();
    }
    template <class Shown>
    void play(const Shown& action) {
        level->get<match3::BoardViews>().show(action);
    }
    void prepare() { play(match3::PlayHeroAnimationAction{HeroState::PREPARE_SPAWN_BLOCKER}); }
    // The poster is a local, so the pointer in the action is good only while play() runs, although
    // the flight goes on for seconds afterwards.
    void collectPoster() {
        const match3::Poster poster(level->field().getCell(2, 2), level->field().getCell(2, 3));
        play(match3::PosterFlyAction{&poster});
    }

    // Declared before level and so destroyed after it: the level's views refer to these panels.
    BossPanels panels;
    match3::DataSources data = match3::readLevel(match3::sampleLevels().front().parent_path() / "20-posters.json");
    std::unique_ptr<match3::TestLevel> level;
};

TEST_F(BossFlightsTest, heThrowsOneBlockerAtEachStoneButOnlyWithOneInHand) {
    open();
    std::vector<match3::GameCell*> hit;
    const auto landed = BossFlights::Landed::closure(sounds.get(), [&](auto*, auto* cell) { hit.push_back(cell); });
    const std::array stones{level->field().getStone(2, 3), level->field().getStone(4, 4)};
    level->get<BossFlights>().showEffectToStoneFromBoss(stones, landed);
    // With nothing in his hand the request starts no flight.
    EXPECT_EQ(panels.flying().numChildren(), 0);

    prepare();
    level->get<BossFlights>().showEffectToStoneFromBoss(stones, landed);
    // The request has taken the blocker out of the hand; one blocker in hand is enough for two
    // stones.
    EXPECT_EQ(panels.hand->numChildren(), 0);
    play(match3::PlayHeroAnimationAction{HeroState::IDLE});
    EXPECT_EQ(panels.flying().numChildren(), 2);
    player.seconds(0.6);
    // Nothing has landed after 0.6 seconds, and both have after 0.6 + 0.55 = 1.15. The order of
    // the two landings is left open.
    EXPECT_THAT(hit, IsEmpty());
    player.seconds(0.55);
    EXPECT_THAT(hit, testing::UnorderedElementsAre(level->field().getCell(2, 3), level->field().getCell(4, 4)));
    EXPECT_EQ(panels.flying().numChildren(), 0);
}

TEST_F(BossFlightsTest, aBlockerThatIsNotThrownLeavesHisHand) {
    open();
    // Dropping the level has to stay last, because each round begins with prepare(), which needs
    // the level.
    const std::function<void()> reasons[] = {
        [&] { play(match3::PlayHeroAnimationAction{HeroState::IDLE}); },
        [&] { play(match3::PlayHeroAnimationAction{HeroState::ABORT_SPAWN_BLOCKER}); },
        [&] {
            level->get<events::EventDispatcher>().dispatchEvent(
                events::Event(match3::M3GameEvent::REMOVE_IDLE_FOR_BONUS_SPAWN));
        },
        [&] { effectBossAIBonus(level->get<EffectKit>(), match3::Explosion(level->field().getStone(2, 3))); },
        [&] { level.reset(); },
    };
    for (const auto& reason : reasons) {
        prepare();
        // The second preparation must replace the first blocker or leave it, not add another: the
        // hand holds one child.
        prepare();
        EXPECT_EQ(panels.hand->numChildren(), 1);
        reason();
        EXPECT_EQ(panels.hand->numChildren(), 0);
    }
}

TEST_F(BossFlightsTest, eachKindOfBlockerHasItsFigure) {
    // Fields that a case doesn't name keep their defaults. The first case sets both a net and
    // amber, and the net decides the figure.
    const std::pair<match3::BossBlockerDataParams, const char*> cases[] = {
        {{.netLevel = 2, .amberLevel = 1}, "netLvl2"},
        {{.setIceLevel = 3}, "ice_3"},
        {{.inkLevel = 1}, "inkElementLvl1"},
        {{.mark = true}, "boss_effect"},
        {{.stoneType = StoneType::WATER, .level = 1}, "water"},
        {{.stoneType = StoneType::WATER, .level = 2}, "waterIdleLvl2"},
        {{.stoneType = StoneType::SWIRL, .level = 2}, "swirl2"},
        {{.stoneType = StoneType::FLOWER}, "flower_effect_chest"},
        {{.stoneType = StoneType::EMPTY_NET, .level = 2}, "netLvl2"},
    };
    for (const auto& [blocker, name] : cases) {
        EXPECT_EQ(getFlyName(blocker), name);
        // A name alone isn't enough: an effect must exist for it, as getEffect gives nothing for a
        // name it doesn't know.
        EXPECT_TRUE(AccrualsEffect::getEffect(name)) << name;
    }
}

TEST_F(BossFlightsTest, aBonusSendsABallToItsSidesPointIfThereIsOne) {
    open();
    play(match3::BossAIBonusFlyToPanelAction{2, 3, false});
    EXPECT_EQ(panels.flying().numChildren(), 0);
    play(match3::BossAIBonusFlyToPanelAction{2, 3, true});
    // At 0.9 seconds the ball has been thrown but hasn't arrived; at 1.7 the combo has played. The
    // single sound also shows that the first action was silent.
    player.seconds(0.9);
    EXPECT_THAT(heard(), ElementsAre("cake_throw"));
    EXPECT_THAT(panels.told, IsEmpty());
    player.seconds(0.8);
    EXPECT_THAT(panels.told, ElementsAre("combo"));
}

TEST_F(BossFlightsTest, aPosterHurtsABossWhoIsFought) {
    open([](context::Injector& injector) { injector.map<match3::BossFightController>().toSingleton<Fighter>(); });
    collectPoster();
    player.seconds(2.3);
    EXPECT_THAT(panels.fight.told, ElementsAre("one poster"));
    EXPECT_THAT(heard(), Contains("bossfight_damage"));
    // The ordinary panel must not count the poster as well.
    EXPECT_THAT(panels.told, IsEmpty());
}

TEST_F(BossFlightsTest, aPosterCountsForTheSideThatCollectedIt) {
    open([](context::Injector& injector) { injector.map<match3::BossAIController>().toSingleton<Duellist>(); });
    for (const bool isPlayers : {true, false}) {
        // The side has to be taken when the poster sets off. The second round changes it after 0.1
        // seconds, long before the first poster lands; read at landing, both would count as "one
        // fish".
        level->field().player = isPlayers;
        collectPoster();
        player.seconds(0.1);
    }
    player.seconds(2.3);
    EXPECT_THAT(panels.duel.told, ElementsAre("one ice", "one fish"));
}

}  // namespace
}  // namespace game::board_view
