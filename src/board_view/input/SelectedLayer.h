#pragma once

#include "display/tree/BaseLayer.h"
#include "platform/base/ClassInfo.h"
#include "platform/events/Event.h"

namespace game::match3 {
class GameCell;
class InteractiveStoneMouseEvent;
}  // namespace game::match3

namespace game::board_view {

class EffectAnimation;
class InteractiveStoneLayer;

/// Marks the stone that the player has chosen, or the cell at which a booster is aimed.
class SelectedLayer : public display::BaseLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    enum class Selecter { Stone, BoosterAim };

    SelectedLayer() : BaseLayer("layer_field_selected") {}

    /// Creates the marker, hidden, replacing the previous one.
    void createSelecter(Selecter type);
    void updatePosition(const match3::GameCell& cell);
    void hideSelection();

    /// These start and stop the marker following the finger.
    void startFollow();
    void stopFollow();

private:
    void initialise();
    void onMoveOverStone(match3::InteractiveStoneMouseEvent& event);
    void onMoveOutStone(events::Event& event);

    InteractiveStoneLayer* _stoneLayer = nullptr;
    Ref<EffectAnimation> _selecter;
};

}  // namespace game::board_view
