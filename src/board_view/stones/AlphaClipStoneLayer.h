#pragma once

#include "board_view/field/ClipLayers.h"
#include "display/tree/BaseLayer.h"

namespace game::board_view {

class StoneLayer;

/// For stones that lie over the board's masks, and so have to fade by themselves at the edge of what the camera shows.
class AlphaClipStoneLayer : public display::BaseLayer, public IAlphaClipLayer {
public:
    AlphaClipStoneLayer(std::string_view name, const StoneLayer& stones) : BaseLayer(name), _stones(stones) {}

    void updateAlphaClipping(int posX, int posY, bool visible, float alpha) override;
    bool hasAnyClipAlphaItem() const override { return numChildren() > 0; }

private:
    const StoneLayer& _stones;
};

}  // namespace game::board_view
