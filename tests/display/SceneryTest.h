// A display list without a window, for tests of all that lives in one.
#pragma once

#include <gtest/gtest.h>

#include "display/drawing/Color.h"
#include "display/drawing/Quad.h"
#include "display/tree/Scenery.h"
#include "platform/base/Log.h"
#include "platform/engine/Drawn.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Input.h"
#include "tests/support/LogLines.h"

namespace game::display {

class SceneryTest : public testing::Test {
protected:
    static constexpr int WIDTH = 400;
    static constexpr int HEIGHT = 300;

    explicit SceneryTest(engine::Engine::Settings settings = {.recording = true}) : engine(std::move(settings)) {
        scenery->stage()->stageWidth = WIDTH;
        scenery->stage()->stageHeight = HEIGHT;
    }

    void frame(double seconds = 0.016) { engine.runFrame(seconds); }

    /// Adds a quad, by default a square of 10 pixels, to the root or to another container.
    Ref<Quad> addQuad(float x = 0, float y = 0, float width = 10, float height = 10) {
        return addQuad(*scenery->root(), x, y, width, height);
    }
    static Ref<Quad> addQuad(DisplayObjectContainer& parent, float x = 0, float y = 0, float width = 10,
                             float height = 10) {
        const Ref<Quad> quad = make<Quad>(width, height);
        quad->setX(x);
        quad->setY(y);
        parent.addChild(quad);
        return quad;
    }

    int timesLogged(std::string_view text) const {
        return static_cast<int>(std::ranges::count_if(
            logged, [text](const std::string& line) { return line.find(text) != std::string::npos; }));
    }

    engine::Engine engine;
    Ref<Scenery> scenery = make<Scenery>(make<Sprite>());
    test::LogLines logLines;
    std::vector<std::string>& logged = logLines.lines;
};

}  // namespace game::display
