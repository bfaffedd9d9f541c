// Plays levels with the hint-following player and prints how hard they are. With --write it also sets their moves and
// star marks. docs/levels.md tells how to use it.

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>
#include <fstream>
#include <ranges>
#include <regex>

#include "platform/base/Json.h"
#include "tests/match3/LevelPlayer.h"
#include "tests/support/LogLines.h"
#include "tools/makeLibraries/levels/compileLevel.h"

namespace game::tools {

namespace {

namespace fs = std::filesystem;
using match3::DataSources;
using match3::StarsDataSource;

/// The moves that a level has while those that it needs are measured. No level is given more.
constexpr int PLENTY_OF_MOVES = 60;

struct Win {
    /// The fewest moves that would have been enough.
    int moves;
    int score;
};

/// The games that are won among those with the seeds from firstSeed on.
std::vector<Win> play(const std::string& body, int moves, int firstSeed, int games) {
    std::vector<Win> wins;
    for (int seed = firstSeed; seed < firstSeed + games; ++seed) {
        DataSources data;
        data.parseData(body);
        match3::TestLevel level(data, seed);
        const auto player = make<match3::LevelPlayer>(level, match3::LevelPlayer::Style::HINTED, seed);
        match3::LevelCounter& counter = *level.field().getCounter();
        player->start();
        counter.setCounterValue("has_moves", moves);
        int spareMoves = 0;
        while (player->movesMade < 10 * PLENTY_OF_MOVES && player->waitForTurn()) {
            spareMoves = counter.getValue("has_moves") - counter.getValue("move_count") - 1;
            player->move();
        }
        if (player->outcome() == match3::M3GameEvent::LEVEL_COMPLETE) {
            wins.push_back({moves - spareMoves, counter.getValue("scores")});
        }
    }
    return wins;
}

constexpr int LAST_EASY_LEVEL = 10;

/// The share of games that the player should win.
double wantedWinRate(int number, const DataSources& data) {
    constexpr int LAST_TEACHING_LEVEL = 15;
    if (data.levelDifficulty > 0) {
        return data.levelDifficulty == 1 ? 0.36 : 0.28;
    }
    return number <= LAST_EASY_LEVEL ? 0.98 : number <= LAST_TEACHING_LEVEL ? 0.8 : 0.68;
}

/// The number of moves with which the share of wins comes closest to the wanted one.
int suggestMoves(const std::string& body, double winRate, int games) {
    const std::vector<Win> wins = play(body, PLENTY_OF_MOVES, 1, games);
    return std::ranges::min(std::views::iota(1, PLENTY_OF_MOVES + 1), {}, [&](int moves) {
        const auto won = std::ranges::count_if(wins, [&](const Win& win) { return win.moves <= moves; });
        return std::abs(static_cast<double>(won) / games - winRate);
    });
}

/// Every win earns a star, about two wins in three a second one, and one in eight the third.
StarsDataSource suggestStars(std::vector<Win> wins) {
    if (wins.empty()) {
        return {};
    }
    std::ranges::sort(wins, {}, &Win::score);
    const auto scoreAt = [&](double share) { return wins[static_cast<size_t>(share * std::ssize(wins))].score; };
    const auto rounded = [](int score) { return score / 500 * 500; };
    return {rounded(scoreAt(0) * 2 / 3), rounded(scoreAt(0.35)), rounded(scoreAt(0.88))};
}

void rewrite(const fs::path& source, int moves, const StarsDataSource& stars) {
    std::ifstream input(source);
    std::string text{std::istreambuf_iterator<char>(input), {}};
    text = std::regex_replace(text, std::regex("\nmoves .*"), fmt::format("\nmoves {}", moves));
    text = std::regex_replace(text, std::regex("\nstars .*"),
                              fmt::format("\nstars {} {} {}", stars.bronze, stars.silver, stars.gold));
    if (!(std::ofstream(source) << text << std::flush)) {
        throw std::runtime_error(fmt::format("{} can't be written", source.string()));
    }
}

void tune(const fs::path& source, int games, bool write) {
    test::LogLines log;
    const std::string body = writeJson(compileLevel(source));
    DataSources data;
    data.parseData(body);
    const match3::FieldBuilderDO level(data);
    if (!level.getRequirementByType("moves")) {
        throw std::runtime_error(fmt::format("{} has no moves", source.string()));
    }
    const int number = levelNumber(source);
    const double wanted = wantedWinRate(number, data);
    const int enough = suggestMoves(body, wanted, games);
    // A beginner doesn't wait for hints, and plays much worse than they do.
    const int suggested = number <= LAST_EASY_LEVEL ? enough * 5 / 4 : enough;
    const int moves = write ? suggested : level.getRequirementByType("moves")->getCount();

    // Other boards than those which the suggestion was made for.
    const std::vector<Win> wins = play(body, moves, games + 1, games);
    const StarsDataSource marks = suggestStars(wins);
    if (write) {
        rewrite(source, moves, marks);
    }
    const StarsDataSource& stars = write ? marks : data.starsData;
    const auto percentWith = [&](int mark) {
        const auto reached = std::ranges::count_if(wins, [&](const Win& win) { return win.score >= mark; });
        return 100 * reached / std::max<ptrdiff_t>(1, std::ssize(wins));
    };
    fmt::print(
        "{:<30} moves {:2}  won {:3}% (wanted {:2.0f}%)  stars {:3}% {:3}% {:3}%  suggested: moves {}, stars {} {} "
        "{}\n{}",
        source.stem().string(), moves, 100 * std::ssize(wins) / games, 100 * wanted, percentWith(stars.bronze),
        percentWith(stars.silver), percentWith(stars.gold), suggested, marks.bronze, marks.silver, marks.gold,
        log.takeErrors());
    std::fflush(stdout);
}

}  // namespace

}  // namespace game::tools

int main(int argc, char** argv) {
    std::vector<std::string> sources(argv + 1, argv + argc);
    const bool write = std::erase(sources, "--write") > 0;
    const char* wantedGames = std::getenv("GAMES");
    const int games = wantedGames ? std::atoi(wantedGames) : 200;
    if (sources.empty() || games < 1) {
        fmt::print(stderr, "usage: [GAMES=200] tuneLevels [--write] FILE.level...\n");
        return 2;
    }
    try {
        for (const std::string& source : sources) {
            game::tools::tune(source, games, write);
        }
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 1;
    }
}
