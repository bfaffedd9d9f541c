/*
 * Follows explosions through Exploder: matches become trees, trees become timed actions, and a hit
 * changes the stone, the counters and the list of goals that something flies to. The fixture maps
 * a recording timeline, so that queued actions can be read back with their delays, and a
 * controller that has a goal for any name. Board and counters last for one test, so hits within it
 * add up, and several tests build on that.
 */
#include <gmock/gmock.h>

#include "match3/board/StartEffect.h"
#include "match3/explosions/Exploder.h"
#include "match3/timeline/ExplodeAction.h"
#include "match3/timeline/FallStonesSetLockAction.h"
#include "tests/match3/RecordingTimeline.h"
#include "tests/match3/TestBoard.h"

namespace game::match3 {

namespace {

using testing::ElementsAre;

/// Has a goal for everything. Only the one for marks is complete.
class Goals : public LevelCompleteController {
public:
    // Doesn't return null, so a missing goal can't be the reason when nothing flies.
    LevelRequirement* getRequirmentByType(std::string_view requirementType, bool) const override {
        return requirementType == "mark" ? &marks : &anything;
    }
    // Compares addresses, so it recognises the goal for marks only by the very object that the
    // lookup above returned.
    bool isRequirementComplete(const LevelRequirement& requirement) const override { return &requirement == &marks; }

    // Mutable because the const lookup hands out non-const pointers.
    mutable LevelRequirement anything{Value::map()};
    mutable LevelRequirement marks{Value::map()};
};

void map(context::Injector& injector) {
    RecordingTimeline::map(injector);
    injector.map<LevelCompleteController>().toSingleton<Goals>();
}

class ExploderTest : public testing::Test {
protected:
    // Makes a new explosion for each call, so two hits on a stone leave separate records, while
    // the stone keeps its damage.
    Explosion* hit(GameStone* stone, const ExplosionEffect* effect = nullptr) {
        Explosion* explosion = exploder.createExplosion(stone, effect);
        exploder.explodeStone(explosion, false);
        return explosion;
    }

    int counted(std::string_view key) { return board.get<LevelCounter>().getValue(key); }

    /// The goals to whose panels something flies, in this order.
    static std::vector<std::string> flying(const Explosion* explosion) {
        std::vector<std::string> goals;
        for (const FlyToPanelData& item : explosion->flyEffects) {
            goals.push_back(item.requirementType);
        }
        return goals;
    }

    TestBoard board{{"RRRG", "GBGB"}, map};
    Exploder& exploder = board.get<Exploder>();
};

using Goal = std::vector<std::string>;

}  // namespace

TEST_F(ExploderTest, aMatchBecomesATree) {
    GameStone* centre = board.stone(1, 0);
    GameStone* gone = board.stone(2, 0);
    // With level 0 the stone counts as gone and gets no explosion of its own.
    gone->setLevel(0);
    Combination match(centre, Direction::LEFT, Combination::Stones{board.stone(0, 0), centre, gone}, {},
                      ExplosionEffect::SUPER, "boom");
    match.isSuper = true;
    match.subType = "superSuper";
    match.barrierExploderFlag = 8;
    match.addStartEffectStones(board.stone(0, 0), StartEffect::SUPER_CHILD);
    // The centre becomes the root and (0, 0) its child. Sound and barrier flag of the match are
    // handed down to the child, while isSuper stays at the root.
    const auto roots = exploder.explodeCombinations(std::vector{&match});

    ASSERT_EQ(roots.size(), 1u);
    ASSERT_EQ(roots[0]->explosions.size(), 1u) << "neither the centre again nor what is gone";
    const Explosion& child = *roots[0]->explosions[0];
    EXPECT_EQ(child.stone(), board.stone(0, 0));
    EXPECT_EQ(child.parentEffect(), ExplosionEffect::SUPER);
    EXPECT_EQ(child.startEffect, StartEffect::SUPER_CHILD);
    EXPECT_EQ(child.soundToPlay, "boom");
    EXPECT_EQ(child.barrierExploderFlag, 8);
    EXPECT_TRUE(roots[0]->isSuper && !child.isSuper);
    EXPECT_EQ(roots[0]->subType, "superSuper");
}

TEST_F(ExploderTest, delaysAddUpAlongTheTree) {
    Explosion* root = exploder.createExplosion(board.stone(0, 0));
    Explosion* child = exploder.createExplosion(board.stone(1, 0));
    Explosion* grandchild = exploder.createExplosion(board.stone(2, 0));
    root->explosions = {child};
    child->explosions = {grandchild};
    root->startEffect = StartEffect::WOLF_CHILD;       // 1.5 s
    grandchild->startEffect = StartEffect::KEY_CHILD;  // 1.3 s
    root->addDelaySec(0.4f);
    child->addDelaySec(0.1f);
    grandchild->addDelaySec(0.05f);

    // A start effect holds back the children, not the explosion itself. The root goes off at 0.4,
    // the child at 0.4 + 1.5 + 0.1 = 2 and the grandchild at 2 + 0.05 = 2.05. The result includes
    // the last start effect: 2.05 + 1.3 = 3.35.
    EXPECT_FLOAT_EQ(exploder.createExplodeActionsRecurcive({root}, 0), 3.35f);
    std::vector<std::pair<Explosion*, float>> queued;
    for (const auto& [action, delay] : recorded<ExplodeAction>(board.get<GameTimeline>())) {
        queued.emplace_back(action->explosion(), delay);
    }
    // Actions are queued from the leaf upwards, so here the order in the queue is the reverse of
    // the order in time.
    EXPECT_THAT(queued, ElementsAre(testing::Pair(grandchild, testing::FloatEq(2.05f)),
                                    testing::Pair(child, testing::FloatEq(2)), testing::Pair(root, 0.4f)));
}

TEST_F(ExploderTest, nothingFallsUntilTheLastExplosionOfSomeTrees) {
    Explosion* root = exploder.createExplosion(board.stone(0, 0), ExplosionEffect::ICE_CREAM_SUPER);
    root->addDelaySec(0.5f);
    exploder.createExplodeActionsRecurcive({root}, 0);
    // The first action locks at 0, the second unlocks at 0.5, when the root goes off. Without the
    // second one, falling would stay locked.
    const auto locks = recorded<FallStonesSetLockAction>(board.get<GameTimeline>());
    ASSERT_EQ(locks.size(), 2u);
    EXPECT_TRUE(locks[0].first->lock() && !locks[1].first->lock());
    EXPECT_FLOAT_EQ(locks[0].second, 0);
    EXPECT_FLOAT_EQ(locks[1].second, 0.5f);
}

TEST_F(ExploderTest, aHitTakesOneLayerAndCountsItsLast) {
    const struct {
        int GameStone::* layer;
        const PrepareEffect* effect;
        const char* counter;
        const char* goal;
    } cases[] = {
        {&GameStone::amberLevel, PrepareEffect::AMBER, "destroyAmber", "destroyAmber"},
        {&GameStone::inkElementLevel, PrepareEffect::INK_ELEMENT, "ink_element_destroy", "ink_element"},
        {&GameStone::netLevel, PrepareEffect::NET, "destroyNet", "destroyNet"},
        {&GameStone::sandLevel, PrepareEffect::SAND, "destroySand_destroy", "destroySand"},
    };
    GameStone* stone = board.stone(0, 0);
    for (const auto& layer : cases) {
        // Two levels tell a hit that merely weakens a layer from the one that removes it.
        stone->*layer.layer = 2;
    }
    // The layers are hit from the outermost one inwards.
    for (const auto& [layer, effect, counter, goal] : cases) {
        // Refilled for each layer, to show that a hit on ink empties this counter and a hit on
        // another layer leaves it alone.
        board.cell(0, 0)->inkCounter = 3;
        const Explosion* first = hit(stone);
        EXPECT_EQ(board.cell(0, 0)->inkCounter, effect == PrepareEffect::INK_ELEMENT ? 0 : 3);
        EXPECT_EQ(counted(counter), 0);
        EXPECT_THAT(flying(first), ElementsAre());
        const Explosion* last = hit(stone);
        ASSERT_EQ(last->prepareEffects->size(), 1u);
        EXPECT_EQ(last->prepareEffects->front().effect, effect);
        // Reports the level before the hit, which took the layer from 1 to 0.
        EXPECT_EQ(last->prepareEffects->front().level, 1);
        EXPECT_EQ(counted(counter), 1);
        EXPECT_THAT(flying(last), ElementsAre(goal));
    }
    // Eight hits have removed four layers of two levels. The 1 that is left is the stone's own
    // level, which took no damage while it was covered.
    EXPECT_EQ(stone->getTotalLevel(), 1);
}

TEST_F(ExploderTest, whatADestroyedStoneCountsFor) {
    const struct {
        const StoneType* kind;
        // Water moves two counters in opposite directions. Milk is counted but flies nowhere,
        // although there is a goal for it.
        std::vector<std::pair<const char*, int>> counters;
        Goal goals;
    } cases[] = {
        {StoneType::RED, {{"red", 1}}, {"red"}},
        {StoneType::MILK, {{"milk", 1}}, {}},
        {StoneType::WATER, {{"water_destroy", 1}, {"water", -1}}, {"water"}},
        {StoneType::GHOST, {{"ghost", 1}, {"ghosts_level_count", 1}}, {"ghost"}},
    };
    // Is both the column of the next stone and the number of stones destroyed so far.
    int stones = 0;
    for (const auto& [kind, counters, goals] : cases) {
        GameStone* stone = board.stone(stones, 1);
        stone->setStoneType(kind);
        // The hit happens inside this check, so it has to come before the counters are read.
        EXPECT_EQ(flying(hit(stone)), goals) << kind->name;
        for (const auto& [key, value] : counters) {
            EXPECT_EQ(counted(key), value) << key;
        }
        EXPECT_EQ(counted("stone_count"), -++stones);
    }
}

TEST_F(ExploderTest, marksBonusesAndPairsCountToo) {
    GameStone* stone = board.stone(0, 0);
    stone->mark = true;
    stone->setEffect(StoneEffect::KEY);
    stone->saveCounterEffect();
    Explosion* explosion = exploder.createExplosion(stone);
    explosion->subType = "lineBomb";
    exploder.explodeStone(explosion, false);
    // The mark is missing here but is counted below: a completed goal stops the flight, not the
    // counter.
    EXPECT_EQ(flying(explosion), Goal({"effect_key", "red", "lineBomb"})) << "there are marks enough";
    for (const char* key : {"effect_key", "red", "mark", "lineBomb"}) {
        EXPECT_EQ(counted(key), 1) << key;
    }
    // A duplicate only stands for a place, so it isn't counted.
    GameStone* duplicate = board.table().createStone(StoneType::GREEN, 0, 0);
    duplicate->duplicate = true;
    hit(duplicate);
    EXPECT_EQ(counted("green"), 0);
}

TEST_F(ExploderTest, aBombIsLeftWithWhatSetItOff) {
    GameStone* bomb = board.stone(0, 0);
    bomb->setEffect(StoneEffect::BOMB);
    Explosion* parent = exploder.createExplosion(board.stone(1, 0));
    Explosion* explosion = exploder.createExplosion(bomb);
    explosion->parentExplosion = parent;
    exploder.explodeStone(explosion, false);
    // The hit doesn't destroy the bomb. It is marked as delayed and keeps the explosion that
    // reached it, and its colour isn't counted yet.
    EXPECT_TRUE(bomb->isDelayedExplosion());
    EXPECT_EQ(bomb->parentExplosion, parent);
    EXPECT_EQ(counted("red"), 0);
}

TEST_F(ExploderTest, hitsOfOneStoneAreHalfASecondApart) {
    std::vector<Explosion*> hits;
    for (int count = 0; count < 3; ++count) {
        hits.push_back(exploder.createExplosion(board.stone(0, 0)));
    }
    // The hit on another stone in between doesn't change the spacing of the repeated ones.
    hits[0]->explosions = {hits[1], exploder.createExplosion(board.stone(1, 0)), hits[2]};
    Exploder::Delays delays;
    Exploder::addDelays(hits[0], delays);
    EXPECT_FLOAT_EQ(hits[0]->delay(), 0);
    EXPECT_FLOAT_EQ(hits[1]->delay(), 0.5f);
    EXPECT_FLOAT_EQ(hits[2]->delay(), 1);
}

TEST(Exploder, aLineEarnsForEachStoneThatItHits) {
    TestBoard board(std::vector<std::string_view>(8, "RGBYRGBY"), RecordingTimeline::map);
    GameStone* line = board.stone(3, 4);
    line->setEffect(StoneEffect::HORIZONTAL);
    Explosion* root = board.get<Exploder>().createExplosion(line);
    // Has to run before explodeStone, because the score counts the children that this call adds to
    // the root.
    EXPECT_EQ(board.get<BonusProcessor>().explodeProcess(root).size(), 7u);
    board.get<Exploder>().explodeStone(root, true);
    // The line earns 120 and its seven hits 60 each, 540 together.
    EXPECT_EQ(board.get<ScoreController>().getScores(), 120 + 7 * 60);
}

}  // namespace game::match3
