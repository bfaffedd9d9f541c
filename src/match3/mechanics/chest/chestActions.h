// The steps of a chest's opening, in their order. What is thrown where is decided by the ChestController.
#pragma once

#include "match3/mechanics/chest/ChestExplostionData.h"
#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class CellColor;

/// Locks a chest that has lost its last level, lets it glow, and starts the attempts to open it.
class ExplodeChestAction : public BaseAction {
public:
    explicit ExplodeChestAction(GameStone* chest) : _chest(chest) {}

    void added() override;
    void execute() override;

private:
    GameStone* _chest;
};

/// Tries to open a chest four times a second, without holding the cycle. When the board has come to rest and still
/// offers too few targets, the chest stops holding up the level and is tried again after each move.
class TryExplodeChestAction : public BaseAction {
public:
    explicit TryExplodeChestAction(GameStone* chest) : _chest(chest) {}

    void execute() override;
    bool lockCycle() const override { return false; }

protected:
    void initComplete() override;

private:
    void wait();
    void startCycle() const;
    void log(const char* outcome) const;

    GameStone* _chest;
    bool _hasWaited = false;
    int _attemptsAtRest = 0;
};

/// The burst: unlocks the chest, and takes it off the board when it is used up.
class SuccesExplodeChestAction : public BaseAction {
public:
    /// Seconds from the successful attempt.
    static constexpr float DELAY = 0.6f;

    explicit SuccesExplodeChestAction(GameStone* stone) : _stone(stone) {}

    void execute() override;

private:
    GameStone* _stone;
};

/// Starts the flight of one item.
class ChestSpawnAction : public BaseAction {
public:
    explicit ChestSpawnAction(const ChestExplostionData& data) : _data(data) {}

    void added() override;
    void execute() override;

private:
    ChestExplostionData _data;
    const GameStone* _targetStone = nullptr;
};

/// Lands one item: colours the target cell, and replaces its stone or a suitable one nearby.
class ChestSpawnEndAction : public BaseAction {
public:
    ChestSpawnEndAction(const ChestExplostionData& data, const GameStone* startTargetStone)
        : _data(data), _startTargetStone(startTargetStone) {}

    void execute() override;

private:
    const CellColor* getCellColor() const;
    void paint(GameStone* stone, const CellColor* color) const;
    /// Null when neither the planned target nor a stone nearby may be replaced any more.
    GameStone* checkAndUpdateTargetStone(GameStone* targetStone) const;
    void replace(GameStone* target) const;

    ChestExplostionData _data;
    const GameStone* _startTargetStone;
};

}  // namespace game::match3
