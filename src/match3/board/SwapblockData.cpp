/*
 * Reads the swap blocks of a cell from settings and answers which sides they close. The container
 * creates each block in the arena and keeps only its pointer, so a block can be taken out of one
 * container and added to another. Sides are compared by the address of their Direction.
 */
#include "match3/board/SwapblockData.h"

#include <algorithm>

#include "match3/board/Direction.h"
#include "match3/board/SettingsReader.h"

namespace game::match3 {

SwapblockData::SwapblockData(const Value& settings) {
    if (!settings.isMap()) {
        // Anything but a map leaves the defaults of the header in place.
        return;
    }
    const SettingsReader reader(settings);
    movable = reader.flag("movable");
    typeActivation = reader.integer("typeActivation");
    typeMove = reader.integer("typeMove");
    distance = reader.integer("distance");
    speedTime = reader.integer("speedTime");
    period = reader.period("period");
    backwardPeriod = reader.backwardPeriod("backwardPeriod");
    path = reader.positions("path");
    for (const Value& name : reader.list("conformation")) {
        const Direction* side = Direction::getDirectionByName(name.asString());
        // Skips unknown names and repeated sides, so the list holds neither null nor duplicates.
        if (side && std::ranges::find(conformation, side) == conformation.end()) {
            conformation.push_back(side);
        }
    }
}

std::vector<std::string_view> SwapblockData::getConformationList() const {
    std::vector<std::string_view> names;
    std::ranges::transform(conformation, std::back_inserter(names), &Direction::name);
    return names;
}

SwapblockDataContainer::SwapblockDataContainer(const Value& settings, Arena& arena) {
    if (settings.isNull()) {
        return;
    }
    for (const Value& block : SettingsReader(settings).list("swapblocks")) {
        add(arena.create<SwapblockData>(block));
    }
}

SwapblockData* SwapblockDataContainer::getByMovable(bool value) const {
    const auto found = std::ranges::find(swapblocks, value, &SwapblockData::movable);
    return found != swapblocks.end() ? *found : nullptr;
}

// One block with that side closed is enough; without blocks nothing is closed.
bool SwapblockDataContainer::swapBlocked(const Direction* direction) const {
    return std::ranges::any_of(swapblocks, [&](const SwapblockData* block) {
        return std::ranges::find(block->conformation, direction) != block->conformation.end();
    });
}

// Only unlinks the block, which lives on in the arena. A block that is not here is ignored.
void SwapblockDataContainer::remove(SwapblockData* data) {
    const auto found = std::ranges::find(swapblocks, data);
    if (found != swapblocks.end()) {
        swapblocks.erase(found);
    }
}

}  // namespace game::match3
