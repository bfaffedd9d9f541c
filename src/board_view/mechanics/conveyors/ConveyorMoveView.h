/*
 * Keeps the state that a belt move needs between its start and its end. The injected pointers are
 * filled in before initialise() registers the two handlers, and the containers made by the first
 * handler are used up by the second.
 */
#pragma once

#include <vector>

#include "board_view/mechanics/conveyors/ConveyorAnimator.h"
#include "match3/mechanics/conveyors/ConveyorViewActions.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {
class BoardViews;
}

namespace game::board_view {

class CellsLayer;
class ConveyorLayer;
class FieldWrapper;
class PostersLayer;
class SpecialDropLayer;

/// Shows the moves of belts: runs their tiles, and carries each cell's views with a ConveyorAnimator.
class ConveyorMoveView : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

private:
    /// The animators of one belt, which share one progress.
    class ContainerConveyorAnimator : public Object {
    public:
        float progress() const { return _progress; }
        void setProgress(float value);

        // Not owned. The belt has to stay valid until complete(), which reads it for the mirrors.
        const match3::Conveyor* conveyor = nullptr;
        // One for each cell, in the order of the belt's unionCells.
        std::vector<ConveyorAnimator> animators;

    private:
        float _progress = 0;
    };

    void initialise();
    void preDestroy();
    void move(const match3::ConveyorMoveViewAction& action);
    void moveConveyor(const match3::Conveyor& conveyor);
    std::vector<BaseCellLayer*> movedLayers(const match3::Conveyor& conveyor, size_t index) const;
    void complete(const match3::ConveyorMoveViewAction::End& end);
    void copyMirrors(const match3::Conveyor& conveyor);

    match3::BoardViews* _views = nullptr;
    FieldWrapper* _fieldWrapper = nullptr;
    CellsLayer* _cells = nullptr;
    ConveyorLayer* _conveyorLayer = nullptr;
    StoneLayer* _stoneLayer = nullptr;
    SpecialDropLayer* _specialDropLayer = nullptr;
    PostersLayer* _posters = nullptr;

    // Filled by moveConveyor(), one entry for each moved belt, and emptied by complete().
    // preDestroy() finds the running tweens through it.
    std::vector<Ref<ContainerConveyorAnimator>> _containers;
};

}  // namespace game::board_view
