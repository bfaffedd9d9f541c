/*
 * Peels a cell's blockers off one level per hit, saves and restores its state under named reasons,
 * and answers questions that depend on the attached column, motion and swapblock data. The
 * snapshots form a stack searched from the newest, so nested changes with different reasons can be
 * undone separately.
 */
#include "match3/board/GameCell.h"

#include <algorithm>

#include "match3/board/ColumnData.h"
#include "match3/board/MotionData.h"
#include "match3/board/SwapblockData.h"
#include "match3/explosions/ConcreteEffect.h"

namespace game::match3 {

void GameCell::setPosition(int posX, int posY) {
    _posX = posX;
    _posY = posY;
}

// Only the topmost layer loses a level. With ink 1 and ice 2, three calls return INK, ICE and
// ICE_DESTROYED.
const ConcreteEffect* GameCell::explode() {
    if (inkLevel >= 1) {
        if (--inkLevel == 0) {
            inkCounter = 0;
        }
        return ConcreteEffect::INK;
    }
    if (puddleLevel >= 1) {
        --puddleLevel;
        return ConcreteEffect::PUDDLE;
    }
    if (iceLevel >= 1) {
        return --iceLevel == 0 ? ConcreteEffect::ICE_DESTROYED : ConcreteEffect::ICE;
    }
    if (motionData && motionData->keyCount >= 1) {
        --motionData->keyCount;
        return ConcreteEffect::PORTAL_IN;
    }
    return nullptr;
}

// The returned reference lasts only until the stash changes, since a further push may move the
// vector's elements.
const CellSnapshot& GameCell::snapshotStashPush(std::string reasonName) {
    return _snapshotStash.emplace_back(*this, std::move(reasonName));
}

bool GameCell::snapshotStashPop(std::string_view reasonName) {
    const size_t index = findSnapshot(reasonName);
    if (index == _snapshotStash.size()) {
        return false;
    }
    // Taken out before the erase, which would otherwise destroy the state that is about to be
    // applied.
    const CellSnapshot snapshot = std::move(_snapshotStash[index]);
    _snapshotStash.erase(_snapshotStash.begin() + static_cast<std::ptrdiff_t>(index));
    snapshot.applyToCell(this);
    return true;
}

bool GameCell::isSnapshotStashExist(std::string_view reasonName) const {
    return findSnapshot(reasonName) != _snapshotStash.size();
}

size_t GameCell::findSnapshot(std::string_view reasonName) const {
    // The test comes before the decrement, so the unsigned index stops at 0 without wrapping. The
    // stash size serves as "not found".
    for (size_t index = _snapshotStash.size(); index-- > 0;) {
        if (reasonName.empty() || _snapshotStash[index].reasonName() == reasonName) {
            return index;
        }
    }
    return _snapshotStash.size();
}

// Needs column data; workColumn() checks for it first.
bool GameCell::isColumnStanding() const {
    return !columnData->desroyed;
}

bool GameCell::hasSwapblocks() const {
    return swapblocks && swapblocks->hasSwapblocks();
}

bool GameCell::swapBlocked(const Direction* direction) const {
    return hasSwapblocks() && swapblocks->swapBlocked(direction);
}

bool GameCell::isAvailableForGhost() const {
    using T = StoneType;
    static const StoneTypeSet unfit = {T::EMPTY,  T::LOCK,   T::HORN, T::EMPTY_NET,    T::PLATE,         T::GNOME,
                                       T::WATER,  T::MILK,   T::FISH, T::SWIRL,        T::CHEST,         T::INKWELL,
                                       T::MOTION, T::FLOWER, T::WOLF, T::PLATFORM_BTN, T::PLATFORM_LEVER};
    if (!isGhostSpawn() || workColumn()) {
        return false;
    }
    // A cell without a stone qualifies at once.
    return !_stone || (!unfit.contains(_stone->countsAs()) && !_stone->countsAs()->rune && !_stone->isNet() &&
                       !_stone->isSand() && !_stone->isAmber() && !_stone->isInkElement());
}

bool GameCell::isMotionLocked() const {
    return motionData->locked;
}

// Negative levels count as 0: ice -1, ink 2 and puddle 1 give 3.
int GameCell::getBlokersLevel() const {
    return std::max(iceLevel, 0) + std::max(inkLevel, 0) + std::max(puddleLevel, 0);
}

}  // namespace game::match3
