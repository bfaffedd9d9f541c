#pragma once

#include <vector>

#include "board_view/cells/BaseCellLayer.h"

namespace game::board_view {

/// A layer of effects that knows which cell each belongs to, for the mechanics that carry cells over the board.
class EffectMovedLayer : public BaseCellLayer {
public:
    static constexpr int ON_TOP = -1;
    static constexpr int BENEATH = 0;

    using BaseCellLayer::BaseCellLayer;

    /// The cell is null for a place beyond the board.
    void addView(const match3::GameCell* cell, const Ref<display::DisplayObject>& view, int layer = ON_TOP,
                 bool removeView = false);
    /// The cell's effects that are still showing, in the order in which they were added.
    std::vector<EffectData> getListView(const match3::GameCell& cell) const override;
    display::DisplayObject* getView(int /*posX*/, int /*posY*/) const override { return nullptr; }
    bool getRevert() const override { return false; }

private:
    bool isHere(const EffectData& data) const;

    std::vector<EffectData> _effectsData;
};

}  // namespace game::board_view
