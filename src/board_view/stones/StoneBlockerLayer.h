#pragma once

#include <unordered_map>

#include "board_view/cells/BaseCellLayer.h"

namespace game::match3 {
class GameStone;
}

namespace game::board_view {

class StoneBlockerGfx;

/// The views of one kind of stone cover. They lie here and not in the wrappers, so that a stone which passes by goes
/// under them.
class StoneBlockerLayer : public BaseCellLayer {
public:
    using BaseCellLayer::BaseCellLayer;

    void addBlocker(const match3::GameStone& stone, const Ref<StoneBlockerGfx>& view);
    /// Disposes of the stone's view, wherever the stone has moved since.
    void removeBlocker(const match3::GameStone& stone);
    /// Call after stones have moved, so that getView() finds their views at the new positions.
    void synkTable();

    display::DisplayObject* getView(int posX, int posY) const override;
    Ref<display::DisplayObject> getClone(display::DisplayObject& view) const override;
    bool getRevert() const override { return false; }

private:
    struct Item {
        Ref<StoneBlockerGfx> view;
        int posX;
        int posY;
    };

    std::unordered_map<const match3::GameStone*, Item> _blockers;
};

}  // namespace game::board_view
