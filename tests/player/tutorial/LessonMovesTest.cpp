#include <fmt/format.h>
#include <gmock/gmock.h>

#include <algorithm>

#include "match3/matching/Combination.h"
#include "player/tutorial/TutorialConfig.h"
#include "tests/match3/LevelPlayer.h"
#include "tests/match3/TestLevel.h"
#include "tests/match3/shippedLevels.h"

namespace game::player {
namespace {

using match3::Direction;
using match3::Position;

/// The swap that a lesson shows with its hand, and the stones that it shows beside the two that change places.
struct ShownMove {
    Position from;
    const Direction* direction;
    std::vector<Position> others;
};

std::optional<ShownMove> shownMove(const TutorialActionsData& action) {
    constexpr std::string_view SWIPE = "swipe_";
    std::vector<Position> cells;
    std::optional<ShownMove> move;
    for (const TutorialCellData& cell : action.tutorialPoints) {
        cells.push_back({cell.x, cell.y});
        if (cell.hand.starts_with(SWIPE)) {
            const std::string_view side = std::string_view(cell.hand).substr(SWIPE.size());
            move = {{cell.x, cell.y},
                    side == "up"     ? Direction::TOP
                    : side == "down" ? Direction::BOTTOM
                    : side == "left" ? Direction::LEFT
                                     : Direction::RIGHT,
                    {}};
        }
    }
    if (move) {
        const Position to = move->from + Position{move->direction->x, move->direction->y};
        std::ranges::copy_if(cells, std::back_inserter(move->others),
                             [&](Position cell) { return cell != move->from && cell != to; });
    }
    return move;
}

/// What explodes with each of the two stones that change places, as "stone: others"; "swap" for two that need no match.
std::vector<std::string> effectsOf(const ShownMove& shown, match3::GameField& field) {
    const Position to = shown.from + Position{shown.direction->x, shown.direction->y};
    std::vector<std::string> effects;
    for (const match3::Combination* move : field.findPossibleCombination(match3::RULE_EQUAL_TYPE)) {
        const Position stone{move->stone()->posX(), move->stone()->posY()};
        if (!(stone == shown.from && move->direction() == shown.direction) &&
            !(stone == to && move->direction() == Direction::invert(shown.direction))) {
            continue;
        }
        std::vector<std::string> cells;
        for (const match3::GameStone* other : move->stones()) {
            cells.push_back(Position{other->posX(), other->posY()}.toString());
        }
        std::ranges::sort(cells);
        effects.push_back(move->isSuper ? "swap" : fmt::format("{}: {}", stone.toString(), fmt::join(cells, " ")));
    }
    std::ranges::sort(effects);
    effects.erase(std::ranges::unique(effects).begin(), effects.end());
    return effects;
}

std::string wantedEffectOf(const ShownMove& shown) {
    std::vector<std::string> cells;
    std::ranges::transform(shown.others, std::back_inserter(cells), &Position::toString);
    std::ranges::sort(cells);
    return cells.empty() ? "swap" : fmt::format("{}: {}", shown.from.toString(), fmt::join(cells, " "));
}

void expectItsMatchOnEveryBoard(const ShownMove& shown, const std::filesystem::path& source) {
    constexpr int BOARDS = 150;
    const match3::DataSources data = match3::readShippedLevel(source);
    for (int seed = 1; seed <= BOARDS; ++seed) {
        ASSERT_THAT(effectsOf(shown, match3::TestLevel(data, seed).field()),
                    testing::ElementsAre(wantedEffectOf(shown)))
            << source.filename().string() << ", seed " << seed;
    }
}

/// The lesson's level gives these stones their colours, and each neighbour that could make another match of it.
TEST(ShippedLessons, aShownMoveMakesExactlyTheShownMatchOnEveryBoard) {
    TutorialConfig lessons;
    lessons.parse(match3::readShippedConfig("levelLessons.json", "tutorialConfig"));
    int moves = 0;
    for (const std::filesystem::path& source : match3::shippedLevels()) {
        for (const auto& lesson : lessons.listData()) {
            const auto shown = shownMove(lesson->stepData.actions.front());
            if (shown && lesson->level == tools::levelNumber(source)) {
                ++moves;
                expectItsMatchOnEveryBoard(*shown, source);
            }
        }
    }
    EXPECT_GT(moves, 0);
}

/// The free swap is worth having when the two stones that the hand taps line up with others that are lit.
TEST(ShippedLessons, theFreeSwapMakesTheShownMatchOnEveryBoard) {
    constexpr int LEVEL = 19;
    constexpr int BOARDS = 50;
    TutorialConfig lessons;
    lessons.parse(match3::readShippedConfig("levelLessons.json", "tutorialConfig"));
    const auto lesson = std::ranges::find(lessons.listData(), LEVEL, [](const auto& each) { return each->level; });
    ASSERT_NE(lesson, lessons.listData().end());
    const std::vector<TutorialCellData>& points = (*lesson)->stepData.actions.back().tutorialPoints;
    ASSERT_GT(points.size(), 3);
    const std::vector<std::filesystem::path> sources = match3::shippedLevels();
    const match3::DataSources data = match3::readShippedLevel(*std::ranges::find(sources, LEVEL, &tools::levelNumber));
    for (int seed = 1; seed <= BOARDS; ++seed) {
        const match3::TestLevel level(data, seed);
        const auto stoneAt = [&](size_t i) { return level.table().getCell(points[i].x, points[i].y)->getStone(); };
        level.field().swap(stoneAt(0), stoneAt(1));
        const auto matches = level.field().findCombinations(std::vector{stoneAt(0), stoneAt(1)});
        ASSERT_EQ(matches.size(), 1) << "seed " << seed;
        EXPECT_THAT(matches.front()->stones(), testing::UnorderedElementsAre(stoneAt(2), stoneAt(3)));
    }
}

/// The first level lets stones fall in that offer a second match, so that the player finds one without a hand.
TEST(ShippedLessons, theFirstMatchIsFollowedByASecondOne) {
    constexpr int BOARDS = 40;
    const match3::DataSources data = match3::readShippedLevel(match3::shippedLevels().front());
    for (int seed = 1; seed <= BOARDS; ++seed) {
        match3::TestLevel level(data, seed);
        const auto player = make<match3::LevelPlayer>(level, match3::LevelPlayer::Style::GREEDY, 1);
        player->start();
        ASSERT_TRUE(player->waitForTurn());
        match3::GameStone* const shown = level.table().getCell(3, 4)->getStone();
        level.get<match3::GameTimeline>().addAction(make<match3::SwapAction>(shown, Direction::TOP), 0);
        level.get<match3::GameTimeline>().advanceTime(0.1F);
        ASSERT_TRUE(player->waitForTurn());
        const ShownMove second{{3, 1}, Direction::TOP, {{2, 0}, {4, 0}}};
        EXPECT_THAT(effectsOf(second, level.field()), testing::Contains(wantedEffectOf(second))) << "seed " << seed;
    }
}

}  // namespace
}  // namespace game::player
