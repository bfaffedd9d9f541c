#include <fmt/format.h>

#include <filesystem>
#include <iostream>
#include <span>
#include <stdexcept>

#include "display/tree/Scenery.h"
#include "platform/base/Numbers.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Files.h"
#include "platform/engine/Graphics.h"
#include "platform/engine/Picture.h"
#include "platform/engine/Screen.h"
#include "sample/FarmScreen.h"

using namespace game;
using sample::FarmScreen;

namespace {

constexpr std::string_view HELP =
    "Opens the game in a window.\n"
    "\n"
    "  --picture FILE   draw without a window, and save what there is to see as a PNG\n"
    "  --after SECONDS  when that is: 5 seconds after the start if not given\n"
    "  --help           show this\n";

struct Options {
    bool help = false;
    std::string picture;
    double after = 5;
};

Options parse(std::span<char*> arguments) {
    Options options;
    for (size_t i = 0; i < arguments.size(); ++i) {
        const std::string_view name = arguments[i];
        const auto value = [&]() -> std::string_view {
            if (++i == arguments.size()) {
                throw std::invalid_argument(fmt::format("{} needs a value", name));
            }
            return arguments[i];
        };
        if (name == "--help") {
            options.help = true;
        } else if (name == "--picture") {
            options.picture = value();
        } else if (name == "--after") {
            options.after = parseNumber(value()).value_or(0);
        } else {
            throw std::invalid_argument(fmt::format("there is no option {}; --help lists them", name));
        }
    }
    return options;
}

std::unique_ptr<engine::Engine> openEngine(bool offscreen) {
    try {
        return std::make_unique<engine::Engine>(engine::Engine::Settings{.offscreen = offscreen});
    } catch (const std::runtime_error& error) {
        throw std::runtime_error(fmt::format("{}, or use --picture FILE", error.what()));
    }
}

/// Keeps the stage as large as the window, and the screen in the middle of it.
void fit(FarmScreen& screen) {
    display::Stage& stage = *display::Stage::globalStage;
    const engine::Screen& window = engine::Engine::current().screen();
    if (stage.stageWidth == window.width() && stage.stageHeight == window.height()) {
        return;
    }
    stage.stageWidth = window.width();
    stage.stageHeight = window.height();
    const float width = static_cast<float>(window.width());
    const float height = static_cast<float>(window.height());
    engine::Camera& camera = engine::Engine::current().mainCamera;
    camera.position = {width / 2, -height / 2};
    camera.halfHeight = height / 2;

    const float scale = std::min(width / FarmScreen::WIDTH, height / FarmScreen::HEIGHT);
    screen.setScale(scale);
    screen.setX((width - FarmScreen::WIDTH * scale) / 2);
    screen.setY((height - FarmScreen::HEIGHT * scale) / 2);
}

void savePicture(engine::Engine& engine, const Options& options) {
    constexpr double FRAME = 1.0 / 60;
    for (double time = 0; time < options.after; time += FRAME) {
        engine.runFrame(FRAME);
    }
    engine.mainCamera.render();
    const std::filesystem::path file = std::filesystem::absolute(options.picture);
    engine::Files(file.parent_path()).write(file.filename().string(), engine.graphics().read(nullptr).toPng());
}

void play(const Options& options) {
    const std::unique_ptr<engine::Engine> engine = openEngine(!options.picture.empty());
    const auto scenery = make<display::Scenery>(make<display::Sprite>());
    const auto screen = make<FarmScreen>();
    scenery->root()->addChild(screen);
    fit(*screen);
    scenery->stage()->onEnterFrameDelegate = Delegate<void()>::closure(screen.get(), [&] { fit(*screen); });
    if (options.picture.empty()) {
        engine->run();
    } else {
        savePicture(*engine, options);
    }
}

}  // namespace

int main(int count, char** arguments) {
    try {
        const Options options = parse(std::span(arguments, static_cast<size_t>(count)).subspan(1));
        if (options.help) {
            std::cout << HELP;
        } else {
            play(options);
        }
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
