#pragma once

#include <span>

#include "platform/base/Object.h"

namespace game::match3 {

class GameCell;
class GameStone;

/// Sends stones along their roads.
class MotionController : public Object {
public:
    virtual void setupSource() {}
    /// Notes on each how much it needs energy: the smaller its antiPriority, the more.
    virtual void updateBlokedPriority(std::span<GameStone* const>) {}

    /// The cells that a motion stone has still before it; empty when it isn't on its road.
    static std::span<GameCell* const> getNextCells(const GameStone* stone);
    /// The first of them, or null.
    static GameCell* getNextCell(const GameStone* stone);
};

}  // namespace game::match3
