#pragma once

#include "display/drawing/Image.h"
#include "display/textures/TextureAtlas.h"
#include "display/tree/DisplayObjectContainer.h"

namespace game::flow {

/// The animated parts of the loading screen: the sky, the mill, and a hen in the corner of the screen. Its origin is
/// the middle of the picture.
class DovizudivPreloaderAnimation : public display::DisplayObjectContainer {
public:
    static constexpr std::string_view HORIZONTAL = "PreloaderHorizontal";
    static constexpr std::string_view VERTICAL = "PreloaderVertical";

    /// Throws std::runtime_error when its pictures are missing.
    void construct() override;
    void dispose() override;

    /// Plays the animation for wide screens, or the one for tall screens, which show more sky.
    void play(std::string_view animName);

    /// Moves the hen to the given corner position of the screen.
    void alignHen(float x, float y);

private:
    struct Cloud {
        Ref<display::Image> image;
        float wideY;  // on wide screens, and on tall ones
        float tallY;
    };

    /// Adds a picture centred at the position. Pictures are drawn in twice the size that they are shown in.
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

}  // namespace game::flow
