/*
 * Plays one sample level twice, once without views and once by dragged touches, and demands equal
 * rows before each move. The unseen level leads: the largest combination is looked for there,
 * dragged on the seen board, and then queued as a swap on the unseen timeline. Both levels have a
 * player of the same style and seed.
 */
#include "board_view/FieldWrapper.h"
#include "match3/board/InteractionController.h"
#include "tests/board_view/BoardViewTest.h"
#include "tests/match3/LevelPlayer.h"
#include "tests/match3/SampleLevels.h"

namespace game::board_view {
namespace {

using match3::Combination;
using match3::LevelPlayer;
using match3::TestLevel;

struct FieldWrapperTest : BoardViewTest {
    /// A level that is seen, with a player who drags.
    struct Seen {
        Seen(test::Player& itsPlayer, services::SoundManager& sounds, const match3::DataSources& data)
            : player(itsPlayer), level(data) {

            view = make<FieldWrapper>(level.get<context::Injector>(), page(), "mini", sounds);
            display::Scenery::current->root()->addChild(view);
            view->resize({0, 0, 950, 640}, {950, 640});
        }
        // The body of a destructor runs before the members go, so the view leaves the shared stage
        // while its level still exists.
        ~Seen() { view->removeFromParent(true); }

        void drag(match3::Position from, const match3::Direction* direction) {
            // Both ends are middles of cells in stage coordinates. From (1, 0) towards BOTTOM the
            // drag ends in the middle of (1, 1).
            const Point start = view->localToGlobal(CellsLayer::getPoint(from.x, from.y));
            const Point end = view->localToGlobal(CellsLayer::getPoint(from.x + direction->x, from.y + direction->y));
            player.drag({start.x, start.y}, {end.x, end.y});
        }

        test::Player& player;
        TestLevel level;
        Ref<FieldWrapper> view;
    };
};

TEST_F(FieldWrapperTest, aLevelPlaysTheSameWhetherItIsSeenOrNot) {
    const auto files = match3::sampleLevels();
    const match3::DataSources data = match3::readLevel(files.front());
    TestLevel unseen(data);
    const auto unseenPlayer = make<LevelPlayer>(unseen, LevelPlayer::Style::GREEDY, 1U);
    Seen seen(player, sounds, data);
    const auto seenPlayer = make<LevelPlayer>(seen.level, LevelPlayer::Style::GREEDY, 1U);
    unseenPlayer->start();
    seenPlayer->start();
    for (int move = 0; move < 12 && unseenPlayer->waitForTurn(); ++move) {
        // The seen level advances with the player's frames, so it needs time to come to rest. Rows
        // compared in the middle of a cycle would differ for no other reason than timing.
        ASSERT_TRUE(player.waitFor(
            [&] { return seen.level.field().active && !seen.level.get<match3::GameTimeline>().cycleStarted(); }));
        ASSERT_EQ(unseen.rows(), seen.level.rows()) << "before move " << move;
        const std::vector<Combination*> moves = unseen.field().findPossibleCombination(match3::RULE_EQUAL_TYPE);
        ASSERT_FALSE(moves.empty());
        // The first of several equally large combinations wins. The list must not be empty,
        // because the result is dereferenced at once.
        const Combination* const best =
            *std::ranges::max_element(moves, {}, [](const Combination* each) { return each->stones().size(); });
        const match3::Position from{best->stone()->posX(), best->stone()->posY()};
        seen.drag(from, best->direction());
        unseen.get<match3::GameTimeline>().addAction(make<match3::SwapAction>(best->stone(), best->direction()), 0);
    }
}

}  // namespace
}  // namespace game::board_view
