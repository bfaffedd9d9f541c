// Plays levels with the hint-following player and prints how hard they are. With --write it also sets their moves and
// star marks; with --losses it prints what the help after losses changes. docs/levels.md tells how to use it.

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
    constexpr int LUCKY_CLOVER = 2003;  // this location's levels have to be won in a row
    if (number <= LAST_TEACHING_LEVEL) {
        return data.levelDifficulty > 0 ? 0.6 : number <= LAST_EASY_LEVEL ? 0.98 : 0.92;
    }
    if (number / 100 == LUCKY_CLOVER) {
        return 0.9;
    }
    return data.levelDifficulty == 0 ? 0.68 : data.levelDifficulty == 1 ? 0.36 : 0.28;
}

/// The number of moves with which the share of wins comes closest to the wanted one.
int suggestMoves(const std::string& body, double winRate, int games) {
    const std::vector<Win> wins = play(body, PLENTY_OF_MOVES, 1, games);
    return std::ranges::min(std::views::iota(1, PLENTY_OF_MOVES + 1), {}, [&](int moves) {
        const auto won = std::ranges::count_if(wins, [&](const Win& win) { return win.moves <= moves; });
        return std::abs(static_cast<double>(won) / games - winRate);
    });
}

/// The score that this share of the wins doesn't reach.
int scoreAt(std::vector<Win> wins, double share) {
    std::ranges::sort(wins, {}, &Win::score);
    return wins[static_cast<size_t>(share * std::ssize(wins))].score;
}

/// Every win earns a star, and most earn a second one. The third is for quick wins: two in three of those that leave a
/// third of the moves get it, and on levels where many wins leave half of them, nine in ten of those. Where quick wins
/// are rare, it is for the best eighth of all wins.
StarsDataSource suggestStars(const std::vector<Win>& wins, int moves) {
    if (wins.empty()) {
        return {};
    }
    struct Reward {
        double shareOfMovesLeft;
        double leastShareOfWins;
        double shareOfQuickWins;
    };
    int gold = scoreAt(wins, 0.88);
    for (const Reward& each : {Reward{1.0 / 3, 0.05, 0.67}, Reward{0.5, 0.25, 0.9}}) {
        std::vector<Win> quick;
        std::ranges::copy_if(wins, std::back_inserter(quick),
                             [&](const Win& win) { return moves - win.moves >= each.shareOfMovesLeft * moves; });
        if (std::ssize(quick) > each.leastShareOfWins * std::ssize(wins)) {
            gold = std::min(gold, scoreAt(quick, 1 - each.shareOfQuickWins));
        }
    }
    const int silver = std::min(scoreAt(wins, 0.35), gold * 3 / 4);
    const auto rounded = [](int score) { return score / 500 * 500; };
    return {rounded(scoreAt(wins, 0) * 2 / 3), rounded(silver), rounded(gold)};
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
    const int given = level.getRequirementByType("moves")->getCount();
    // A goal for the score keeps a level going to its last move, so that its count decides, and not the moves.
    const match3::LevelRequirement* const wantedScore = level.getRequirementByType("scores");
    const int enough = wantedScore ? given : suggestMoves(body, wanted, games);
    // A beginner doesn't wait for hints, and plays much worse than they do.
    const int suggested = number <= LAST_EASY_LEVEL ? enough * 5 / 4 : enough;
    const int moves = write ? suggested : given;

    // Other boards than those which the suggestion was made for.
    const auto playWith = [&](int limit) { return play(body, limit, games + 1, games); };
    const std::vector<Win> wins = playWith(moves);
    StarsDataSource marks = suggestStars(moves == suggested ? wins : playWith(suggested), suggested);
    if (wantedScore) {
        marks.silver = wantedScore->getCount();
    }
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

int percentWon(const std::string& body, int losses, int games) {
    int won = 0;
    for (int seed = 1; seed <= games; ++seed) {
        DataSources data;
        data.parseData(body);
        const auto attempt = match3::TestLevel::builderFor(data, seed);
        attempt->loseStreak = losses;
        match3::TestLevel level(attempt);
        won += make<match3::LevelPlayer>(level, match3::LevelPlayer::Style::HINTED, seed)->play() ==
               match3::M3GameEvent::LEVEL_COMPLETE;
    }
    return 100 * won / games;
}

/// Prints the share of wins at first, and after each number of losses in a row that brings more help.
void showHelp(const fs::path& source, int games) {
    test::LogLines log;
    const std::string body = writeJson(compileLevel(source));
    DataSources data;
    data.parseData(body);
    fmt::print("{:<30} won {:3}%", source.stem().string(), percentWon(body, 0, games));
    for (const match3::EaseData& ease : data.balanceData.eases) {
        fmt::print("  after {} losses {:3}%", ease.r, percentWon(body, ease.r, games));
    }
    fmt::print("\n{}", log.takeErrors());
    std::fflush(stdout);
}

}  // namespace

}  // namespace game::tools

int main(int argc, char** argv) {
    std::vector<std::string> sources(argv + 1, argv + argc);
    const bool write = std::erase(sources, "--write") > 0;
    const bool afterLosses = std::erase(sources, "--losses") > 0;
    const char* wantedGames = std::getenv("GAMES");
    const int games = wantedGames ? std::atoi(wantedGames) : 200;
    if (sources.empty() || games < 1) {
        fmt::print(stderr, "usage: [GAMES=200] tuneLevels [--write | --losses] FILE.level...\n");
        return 2;
    }
    try {
        for (const std::string& source : sources) {
            if (afterLosses) {
                game::tools::showHelp(source, games);
            } else {
                game::tools::tune(source, games, write);
            }
        }
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 1;
    }
}
