// The marks of teleports. Each has a back part under the stones and a front part over them, so that a stone which
// falls in or out passes between the two.
#pragma once

#include <string>

#include "board_view/cells/PlatformMovedCellLayer.h"
#include "board_view/field/ClipLayers.h"

namespace game::board_view {

/// One of the two parts of all entries and exits, each turned to its cell's direction of fall.
class TeleportBaseLayer : public PlatformMovedCellLayer, public IAlphaClipLayer {
public:
    void updateCellGraphics(const match3::GameCell& cell) override;
    bool getRevert() const override { return false; }

    void updateAlphaClipping(int posX, int posY, bool visible, float alpha) override;
    bool hasAnyClipAlphaItem() const override { return numChildren() > 0; }

protected:
    /// `part` is appended to the names of its clips.
    explicit TeleportBaseLayer(std::string part) : _part(std::move(part)) {}

private:
    void populateItems() override;

    std::string _part;
};

class TeleportBottomLayer : public TeleportBaseLayer {
public:
    TeleportBottomLayer() : TeleportBaseLayer("Back") {}
};

class TeleportTopLayer : public TeleportBaseLayer {
public:
    TeleportTopLayer() : TeleportBaseLayer("Front") {}
};

}  // namespace game::board_view
