// Selects the sample levels for tests that play all of them, so that these stay cheap. With GAMES set, nothing is left
// out.
#pragma once

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <set>
#include <vector>

#include "tests/match3/sampleLevels.h"

namespace game::match3 {

/// The sample levels that one test plays. Starting a test's process costs more than playing a level.
using SampleBatch = std::vector<std::filesystem::path>;

inline bool isLongRun() {
    return std::getenv("GAMES") != nullptr;
}

/// The batches for INSTANTIATE_TEST_SUITE_P. A usual run leaves out the levels that contain nothing new.
inline auto sampleBatches() {
    constexpr size_t BATCHES = 8;
    const std::set<std::filesystem::path> repeats = {"02-two-colours.json", "03-lines.json", "04-ice.xml",
                                                     "05-bombs.json",       "06-heart.json", "08-squares.json"};
    std::vector<SampleBatch> batches(BATCHES);
    size_t next = 0;
    for (const std::filesystem::path& file : sampleLevels()) {
        if (isLongRun() || !repeats.contains(file.filename())) {
            batches[next++ % BATCHES].push_back(file);
        }
    }
    return testing::ValuesIn(batches);
}

/// Plays each level of the batch. A failure names the level.
template <class Play>
void forEachSample(const SampleBatch& batch, Play play) {
    for (const std::filesystem::path& file : batch) {
        SCOPED_TRACE(file.filename().string());
        play(file);
    }
}

/// The boards that mix all mechanics get the long form of each test in every run.
inline bool isPlayedInFull(const std::filesystem::path& file) {
    return isLongRun() || file.stem().string().find("everything") != std::string::npos;
}

/// Every n-th of a test's cases. Which one comes first depends on the sample's number, so the samples take turns.
template <class Case>
std::vector<Case> shareOfCases(const std::filesystem::path& file, size_t n, const std::vector<Case>& all) {
    if (isPlayedInFull(file)) {
        return all;
    }
    std::vector<Case> share;
    for (size_t index = std::stoul(file.filename().string()) % n; index < all.size(); index += n) {
        share.push_back(all[index]);
    }
    return share;
}

}  // namespace game::match3
