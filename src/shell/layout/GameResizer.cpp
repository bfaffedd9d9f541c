#include "shell/layout/GameResizer.h"

#include <fmt/format.h>

#include <cmath>

#include "platform/base/Numbers.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Screen.h"
#include "platform/util/Cc.h"

namespace game::shell {

namespace {

constexpr int SMALLEST_SIDE = 32;

constexpr int SMALLEST_IMITATED_SIDE = 64;

constexpr GameScreenConfig DEVICES[] = {
    {"iphone4", 640, 960, true},
    {"iphone4w", 960, 640, true},
    {"iphone5", 640, 1136, true},
    {"iphone5w", 1136, 640, true},
    {"iphone6", 750, 1334, true},
    {"iphone6w", 1334, 750, true},
    {"iphoneX", 1125, 2436, true, {0, 102, 1125, 2202}},
    {"iphoneXw", 2436, 1125, true, {132, 0, 2172, 1062}},
    {"ipadretina", 1536, 2048, true},
    {"ipadretinaw", 2048, 1536, true},
    {"ipad", 768, 1024, true},
    {"ipadw", 1024, 768, true},
    {"samsungS6", 1440, 2560, true},
    {"samsungS6w", 2560, 1440, true},
    {"androidhd", 720, 1280, true},
    {"androidhdw", 1280, 720, true},
    {"androidfhd", 1080, 1920, true},
    {"androidfhdw", 1920, 1080, true},
    {"social", 850, 640, false},
    {"auto", 0, 0, false},
    {"p", 320, 640, true},
    {"l", 640, 320, true},
};

std::optional<GameScreenConfig> screenOf(std::string_view resolution, bool isMobile) {
    const auto* preset = std::ranges::find(DEVICES, resolution, &GameScreenConfig::name);
    if (preset != std::end(DEVICES)) {
        return *preset;
    }
    if (std::ranges::count(resolution, 'x') != 1) {
        return std::nullopt;
    }
    return GameScreenConfig{"", parseInt(resolution), parseInt(resolution.substr(resolution.find('x') + 1)), isMobile};
}

int roundUp(double value) {
    return static_cast<int>(std::ceil(value));
}

int roundDown(double value) {
    return static_cast<int>(std::floor(value));
}

}  // namespace

void GameResizer::resize(int width, int height, const std::optional<Rectangle>& safeArea) {
    if (!allowAutoResize) {
        dispatchFinishEvents();
        return;
    }
    if (safeArea) {
        _lastSafeArea = safeArea;
    }
    _debugScale = 1;
    resizeInternal(width, height, _lastSafeArea.value_or(Rectangle()));
}

std::span<const GameScreenConfig> GameResizer::getDevices() {
    return DEVICES;
}

void GameResizer::resizeCommand(std::string_view resolution, double scale, bool isMobile) {
    engine::Screen& window = engine::Engine::current().screen();
    allowAutoResize = resolution == "auto";
    std::optional<GameScreenConfig> screen = screenOf(resolution, isMobile);
    if (allowAutoResize) {
        screen->width = window.width();
        screen->height = window.height();
    }
    if (!screen) {
        Cc::warnch("Resize", fmt::format("Wrong parameter: {}", resolution));
    } else if (std::min(screen->width, screen->height) < SMALLEST_IMITATED_SIDE) {
        Cc::warnch("Resize", "Resulution is to low: minimus is 64x64");
    } else if (!(scale >= 0.1)) {
        Cc::warnch("Resize", "Scale is to low, minimum is 0.1");
    } else {
        Cc::logch("Resize", fmt::format("Resize to {}x{}", screen->width, screen->height));
        _isFakeMobile = screen->isMobile;
        _debugScale = static_cast<float>(scale);
        resizeInternal(screen->width, screen->height, screen->safeArea);
        window.setSize(screen->width, screen->height);
    }
}

void GameResizer::resizeInternal(int width, int height, Rectangle safe) {
    width = std::max(width, SMALLEST_SIDE);
    height = std::max(height, SMALLEST_SIDE);
    Cc::logch("Resize", fmt::format("Resize screen to {}x{}", width, height));

    const double scale = static_cast<double>(width) / _designWidth;
    _scaleStage = static_cast<float>(scale);
    _stageWidth = roundUp(width / scale);
    _stageHeight = roundUp(height / scale);

    if (safe.width == 0 || safe.height == 0) {
        safe.width = static_cast<float>(width);
        safe.height = static_cast<float>(height);
    }
    if (_stageWidth > _stageHeight) {
        safe.y = 0;
        safe.height = static_cast<float>(height);
    }
    _uiX = roundDown(safe.x / scale);
    _uiY = roundDown(safe.y / scale);
    _uiWidth = roundUp(safe.width / scale);
    _uiHeight = roundUp(safe.height / scale);
    _scaleUI = safe.width / static_cast<float>(width);

    dispatchFinishEvents();
}

void GameResizer::dispatchFinishEvents() {
    dispatchEvent(events::Event(GAME_RESIZE));
    dispatchEvent(events::Event(GAME_RESIZE_FINISH));
}

}  // namespace game::shell
