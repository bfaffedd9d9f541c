// The views that play another animation while their building has something going on.
#pragma once

#include "farm/field/views/AnimationClipObjectView.h"

namespace game::farm {

class BoardBuilding;
class FactoryBase;

/// Plays FRAME_active while a contract runs, if the armature has that.
class DiderFactoryView : public AnimationClipObjectView {
public:
    explicit DiderFactoryView(FactoryBase& factory);
    void tick() override;

private:
    void playIdle() override;

    const FactoryBase& _factory;
    bool _isWorking = false;
};

/// Plays "active" while an order can be fulfilled.
class BoardView : public AnimationClipObjectView {
public:
    explicit BoardView(BoardBuilding& board);
    void tick() override;

private:
    void playIdle() override;

    const BoardBuilding& _board;
    bool _haveSlots = false;
};

}  // namespace game::farm
