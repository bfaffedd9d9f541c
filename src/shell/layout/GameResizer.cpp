#include "shell/layout/GameResizer.h"

#include <cmath>

#include "platform/util/Cc.h"

namespace game::shell {

namespace {

constexpr int SMALLEST_SIDE = 32;

int roundUp(double value) {
    return static_cast<int>(std::ceil(value));
}

int roundDown(double value) {
    return static_cast<int>(std::floor(value));
}

}  // namespace

void GameResizer::resize(int width, int height, const std::optional<Rectangle>& safeArea) {
    if (safeArea) {
        _lastSafeArea = safeArea;
    }
    width = std::max(width, SMALLEST_SIDE);
    height = std::max(height, SMALLEST_SIDE);
    Cc::logch("Resize", fmt::format("Resize screen to {}x{}", width, height));

    const double scale = static_cast<double>(width) / _designWidth;
    _scaleStage = static_cast<float>(scale);
    _stageWidth = roundUp(width / scale);
    _stageHeight = roundUp(height / scale);

    Rectangle safe = _lastSafeArea.value_or(Rectangle());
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

    dispatchEvent(events::Event(GAME_RESIZE));
    dispatchEvent(events::Event(GAME_RESIZE_FINISH));
}

}  // namespace game::shell
