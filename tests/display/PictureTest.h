// A display list that is really drawn, for tests of what players see.
#pragma once

#include "platform/engine/Graphics.h"
#include "platform/engine/Picture.h"
#include "tests/display/SceneryTest.h"

namespace game::display {

class PictureTest : public SceneryTest {
protected:
    PictureTest() : SceneryTest({.width = WIDTH, .height = HEIGHT, .offscreen = true}) {
        engine.mainCamera.position = {WIDTH / 2, -HEIGHT / 2};
        engine.mainCamera.halfHeight = HEIGHT / 2;
    }

    /// Draws a frame.
    void look() {
        frame();
        engine.mainCamera.render();
        picture = engine.graphics().read(nullptr);
    }

    /// The colour of a pixel in the last frame, as 0xRRGGBB. The point is in the stage's coordinates.
    uint32_t colorAt(int x, int y) const {
        const size_t first = (static_cast<size_t>(HEIGHT - 1 - y) * WIDTH + static_cast<size_t>(x)) * 4;
        const auto channel = [&](size_t i) { return std::to_integer<uint32_t>(picture.pixels[first + i]); };
        return channel(0) << 16 | channel(1) << 8 | channel(2);
    }

    engine::Picture picture;
};

}  // namespace game::display
