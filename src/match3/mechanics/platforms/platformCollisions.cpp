#include "match3/mechanics/platforms/platformCollisions.h"

#include <algorithm>
#include <ranges>

#include "match3/mechanics/platforms/Platform.h"

namespace game::match3 {

namespace {

using Positions = Platform::Positions;

struct Contender {
    Platform* platform;
    /// The cells that the platform covers after the steps so far.
    Positions cells;
    size_t movedCount = 0;
    int collision = 0;
};

bool includes(const Positions& positions, Position position) {
    return std::ranges::find(positions, position) != positions.end();
}

void replace(Positions& filled, const Positions& left, const Positions& entered) {
    std::erase_if(filled, [&](Position position) { return includes(left, position); });
    filled.insert(filled.end(), entered.begin(), entered.end());
}

/// Lets the platform take its next step, or wait if the way isn't free. Returns false if it has arrived or given up.
bool takeTurn(Contender& contender, Positions& filled) {
    constexpr int MOST_COLLISIONS = 51;
    Platform& platform = *contender.platform;
    if (contender.movedCount == platform.moveCandidates.size()) {
        return false;
    }
    const Positions& next = platform.moveCandidates[contender.movedCount];
    if (std::ranges::none_of(next,
                             [&](Position at) { return !includes(contender.cells, at) && includes(filled, at); })) {
        replace(filled, contender.cells, next);
        contender.cells = next;
        ++contender.movedCount;
    } else if (++contender.collision == MOST_COLLISIONS) {
        replace(filled, contender.cells, platform.positions());
        platform.moveCandidates.clear();
        return false;
    }
    return true;
}

/// The first moving platform whose last position overlaps a platform that stays, or the last position of an earlier
/// one; null if there is none.
Platform* findOverlapping(std::span<Platform* const> platforms) {
    Positions filled;
    for (const Platform* platform : platforms) {
        if (platform->moveCandidates.empty()) {
            replace(filled, {}, platform->positions());
        }
    }
    for (Platform* platform : platforms) {
        if (platform->moveCandidates.empty()) {
            continue;
        }
        const Positions& end = platform->moveCandidates.back();
        if (std::ranges::find_first_of(end, filled) != end.end()) {
            return platform;
        }
        replace(filled, {}, end);
    }
    return nullptr;
}

}  // namespace

void compareMoveCandiadates(std::span<Platform* const> platforms) {
    Positions filled;
    std::vector<Contender> contenders;
    for (Platform* platform : platforms | std::views::reverse) {
        replace(filled, {}, platform->positions());
        if (platform->data.collision && !platform->moveCandidates.empty()) {
            contenders.push_back({platform, platform->positions()});
        }
    }
    while (!contenders.empty()) {
        for (auto contender = contenders.begin(); contender != contenders.end();) {
            contender = takeTurn(*contender, filled) ? contender + 1 : contenders.erase(contender);
        }
    }
}

void cancelOverlappingMoves(std::span<Platform* const> platforms) {
    while (Platform* platform = findOverlapping(platforms)) {
        platform->moveCandidates.clear();
    }
}

}  // namespace game::match3
