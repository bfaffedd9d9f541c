#pragma once

#include <vector>

#include "display/tree/Sprite.h"
#include "farm/field/ground/MetaBackTile.h"
#include "platform/tween/IAnimatable.h"
#include "ui/scroll/UIScrollController.h"

namespace game::farm {

/// The picture of the farm's ground, in square tiles. Only the tiles that the camera sees are shown.
class MetaBackHD : public display::Sprite, public tween::IAnimatable {
public:
    static constexpr float BACK_TILE_SIZE = 1024;

    /// The library must be loaded, and have the whole ground in a low resolution.
    MetaBackHD(int columns, int rows, std::string_view lowLibName);
    void dispose() override;

    /// Follows the camera's view from now on.
    void setScroll(const Ref<ui::UIScrollController>& scroll);
    void advanceTime(float /*time*/) override { update(); }

private:
    void update();
    void scrollCompleteHandler(display::Event& /*event*/) { update(); }

    std::vector<Ref<MetaBackTile>> _tiles;
    Weak<ui::UIScrollController> _scroll;
    std::vector<Hold> _hearingScroll;
    Rectangle _lastRegion;
};

}  // namespace game::farm
