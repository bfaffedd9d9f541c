#pragma once

#include "display/drawing/Image.h"
#include "display/textures/TextureAtlas.h"
#include "display/tree/DisplayObjectContainer.h"

namespace game::app {

/// What moves on the picture of the start: the sky, the mill, and a hen in the corner of the screen. Its origin is the
/// middle of the picture.
class DovizudivPreloaderAnimation : public display::DisplayObjectContainer {
public:
    static constexpr std::string_view HORIZONTAL = "PreloaderHorizontal";
    static constexpr std::string_view VERTICAL = "PreloaderVertical";

    /// Throws std::runtime_error when its pictures are missing.
    void construct() override;
    void dispose() override;

    /// The one for wide screens, or that for tall ones, which have more sky.
    void play(std::string_view animName);

    /// Where the corner of the screen is.
    void alignHen(float x, float y);

private:
    struct Cloud {
        Ref<display::Image> image;
        float wideY;  // on wide screens, and on tall ones
        float tallY;
    };

    /// With its middle there. Pictures are drawn in twice the size that they are shown in.
    Ref<display::Image> add(DisplayObjectContainer& container, std::string_view name, float x, float y,
                            float scale = 1);
    void addSky();
    void addMill();
    void addHen();
    void addButterfly(float x, float y, uint32_t color);

    Ref<display::TextureAtlas> _pictures;
    std::vector<Cloud> _clouds;
    Ref<display::DisplayObjectContainer> _animationHen;
};

}  // namespace game::app
