/*
 * Declares a listener for a single kind of view action, which spreads each explosion over the
 * effects, the cover layers and the motion layer. It keeps no state between actions.
 */
#pragma once

#include "platform/base/ClassInfo.h"

namespace game::match3 {
class BoardViews;
class ConcreteEffect;
class FieldTable;
struct ExplodeCellsViewAction;
}  // namespace game::match3

namespace game::board_view {

class BottomLayerBase;
class EffectsLayer;
class FieldWrapper;
class IceLayer;
class InkLayer;
class MotionLayer;
class PuddleLayer;

/// Shows an explosion taking ice, ink or a puddle off a cell.
class CellExploderView : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

private:
    void initialise();
    void explodeCell(const match3::ExplodeCellsViewAction& action);
    // Null for an effect that belongs to none of the cover layers.
    BottomLayerBase* layerOf(const match3::ConcreteEffect* effect) const;

    // These pointers are filled by injection before initialise runs, and the class doesn't own
    // what they point to.
    match3::BoardViews* _views = nullptr;
    match3::FieldTable* _table = nullptr;
    FieldWrapper* _wrapper = nullptr;
    EffectsLayer* _effects = nullptr;
    IceLayer* _ice = nullptr;
    InkLayer* _ink = nullptr;
    PuddleLayer* _puddles = nullptr;
    MotionLayer* _motion = nullptr;
};

}  // namespace game::board_view
