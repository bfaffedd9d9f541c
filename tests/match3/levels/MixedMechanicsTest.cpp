#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <set>

#include "match3/board/DropData.h"
#include "tests/match3/TestLevel.h"
#include "tests/match3/sampleLevels.h"
#include "tests/support/LogLines.h"

namespace game::match3 {

namespace {

/// Tells whether a mechanic is in a level, judging by its file and its first board.
using MechanicProbe = std::function<bool(const DataSources&, const TestLevel&)>;

template <class Predicate>
MechanicProbe someCell(Predicate predicate) {
    return [predicate](const DataSources&, const TestLevel& level) {
        bool isFound = false;
        level.table().walk(SelectType::ALL_FIELD, nullptr, [&](const GameCell* cell) {
            isFound = !cell->isNull && static_cast<bool>(std::invoke(predicate, cell));
            return !isFound;
        });
        return isFound;
    };
}

template <class Predicate>
MechanicProbe someStone(Predicate predicate) {
    return someCell(
        [predicate](const GameCell* cell) { return cell->getStone() && std::invoke(predicate, cell->getStone()); });
}

MechanicProbe someStoneOf(const StoneType* kind) {
    return someStone([kind](const GameStone* stone) { return stone->countsAs() == kind; });
}

MechanicProbe someGoal(const char* type) {
    return [type](const DataSources& data, const TestLevel&) { return data.hasRequirement(type); };
}

bool showsStones(const GameCell* cell) {
    return cell->dropData && !cell->dropData->getSpecialDropStones().empty();
}

std::vector<std::pair<std::string, MechanicProbe>> mechanicProbes() {
    return {
        {"chests", someStoneOf(StoneType::CHEST)},
        {"climbers", someCell(&GameCell::isClimb)},
        {"coloured cells", someCell(&GameCell::cellColor)},
        {"flowers", someStoneOf(StoneType::FLOWER)},
        {"water", someStoneOf(StoneType::WATER)},
        {"wolves", someStoneOf(StoneType::WOLF)},
        {"swipes", someStoneOf(StoneType::SWIPE)},
        {"plates", someStoneOf(StoneType::PLATE)},
        {"gnomes", someStoneOf(StoneType::GNOME)},
        {"fish", someStoneOf(StoneType::FISH)},
        {"locks", someStoneOf(StoneType::LOCK)},
        {"crates", someStoneOf(StoneType::CRAFT)},
        {"swirls", someStoneOf(StoneType::SWIRL)},
        {"friends", someStoneOf(StoneType::MILK)},
        {"honey", someStone(&GameStone::isAmber)},
        {"nets", someStone(&GameStone::isNet)},
        {"marks", someStone(&GameStone::mark)},
        {"ghosts", someCell(&GameCell::isGhostSpawn)},
        {"glass", someStoneOf(StoneType::GLASS)},
        {"sand", someStone(&GameStone::isSand)},
        {"ink", someCell(&GameCell::hasInk)},
        {"inkwells", someStoneOf(StoneType::INKWELL)},
        {"horns", someStoneOf(StoneType::HORN)},
        {"roads", someCell(&GameCell::isMotion)},
        {"posters", someCell(&GameCell::activePoster)},
        {"runes", someCell(&GameCell::isRuneEscape)},
        {"mirrors", someCell(&GameCell::isMirror)},
        {"conveyors", someCell(&GameCell::conveyorDirections)},
        {"platforms", someCell(&GameCell::platformUnion)},
        {"buttons", someStoneOf(StoneType::PLATFORM_BTN)},
        {"levers", someStoneOf(StoneType::PLATFORM_LEVER)},
        {"swap blocks", someCell(&GameCell::hasSwapblocks)},
        {"columns", someCell(&GameCell::workColumn)},
        {"walls", someCell(&GameCell::isClinch)},
        {"springs that show their stones", someCell(showsStones)},
        {"teleports", someCell(&GameCell::isTeleportIn)},
        {"cameras", [](const DataSources& data, const TestLevel&) { return data.cameras.list.size() > 1; }},
        {"a boss fight", someGoal("boss_fight")},
        {"a boss who takes turns", someGoal("boss_ai")},
    };
}

}  // namespace

// The tests that play every sample level can only find a clash of two mechanics that share a level.
TEST(SampleLevels, mixEachMechanicWithEachOther) {
    const test::LogLines log;
    const auto probes = mechanicProbes();
    const auto forEachPair = [](const std::vector<std::string>& names, const auto& visit) {
        for (auto first = names.begin(); first != names.end(); ++first) {
            std::for_each(first + 1, names.end(), [&](const std::string& second) { visit(*first + " + " + second); });
        }
    };
    std::vector<std::string> all;
    std::ranges::transform(probes, std::back_inserter(all), [](const auto& probe) { return probe.first; });
    std::set<std::string> unmixed;
    forEachPair(all, [&](const std::string& pair) { unmixed.insert(pair); });

    for (const auto& file : sampleLevels()) {
        const DataSources data = readLevel(file);
        const TestLevel level(data);
        std::vector<std::string> present;
        for (const auto& [name, isIn] : probes) {
            if (isIn(data, level)) {
                present.push_back(name);
            }
        }
        forEachPair(present, [&](const std::string& pair) { unmixed.erase(pair); });
    }
    EXPECT_EQ(unmixed, std::set<std::string>{"a boss fight + a boss who takes turns"}) << "a level has one boss";
}

}  // namespace game::match3
