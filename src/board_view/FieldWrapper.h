// The board of a running level, as it is seen and played.
#pragma once

#include "board_view/InteractiveStoneLayer.h"
#include "board_view/cells/BackgroundLayer.h"
#include "board_view/cells/CellsBackLayer.h"
#include "board_view/cells/CellsLayer.h"
#include "board_view/stones/StoneLayer.h"

namespace game::board_view {

/// Put over a level from outside, which plays the same without it. It must end before the level.
class FieldWrapper : public display::Sprite {
public:
    /// There must be StoneAssets. The picture lies behind the board.
    FieldWrapper(match3::GameField& field, const Ref<display::SceneryTexture>& background,
                 services::SoundManager& sounds, InteractiveStoneLayer::Drag drag);
    void construct() override;
    void dispose() override;

    /// Fits the board into a place on a stage of that size, both in the parent's coordinates.
    void resize(const Rectangle& place, Point stageSize);

    StoneLayer& stones() { return *_stones; }

    /// After cells and stones changed, came or went.
    void updateField();
    void updateCell(const match3::GameCell& cell);

private:
    Rectangle shownArea() const;

    match3::GameField& _field;
    const Ref<BackgroundLayer> _backLayer;
    const Ref<CellsBackLayer> _cellsBack;
    const std::vector<Ref<CellsLayer>> _cellLayers;  // from below
    const Ref<StoneLayer> _stones = make<StoneLayer>();
    const Ref<InteractiveStoneLayer> _input;
};

}  // namespace game::board_view
