#pragma once

#include <optional>
#include <span>
#include <string_view>

#include "platform/events/EventDispatcher.h"
#include "platform/geom/Rectangle.h"

namespace game::shell {

/// A screen that the console can imitate; sizes in pixels.
struct GameScreenConfig {
    std::string_view name;
    int width;
    int height;
    bool isMobile;
    Rectangle safeArea = {};  ///< empty for the whole screen
};

/// Maps pixels to design units: the stage is as many units wide as the design, and its height follows from the screen's
/// shape.
class GameResizer : public events::EventDispatcher {
public:
    // Dispatched after each resize, in this order.
    static constexpr const char* GAME_RESIZE = "game_resize";
    static constexpr const char* GAME_RESIZE_FINISH = "game_resize_finish";

    explicit GameResizer(int designWidth) : _designWidth(designWidth) {}

    /// All in pixels. The safe area is what no notch covers; if it is omitted, the previous one applies, or else the
    /// whole screen.
    void resize(int width, int height, const std::optional<Rectangle>& safeArea = {});

    /// For the console: imitates a preset of getDevices() or a resolution such as "800x600", with an extra scale. From
    /// then on resize() changes nothing, until the preset "auto" is given.
    void resizeCommand(std::string_view resolution, double scale, bool isMobile);
    static std::span<const GameScreenConfig> getDevices();
    bool isFakeMobile() const { return _isFakeMobile; }
    float debugScale() const { return _debugScale; }

    bool allowAutoResize = true;

    float scaleStage() const { return _scaleStage; }  ///< pixels per unit
    int stageWidth() const { return _stageWidth; }
    int stageHeight() const { return _stageHeight; }
    bool isPortrait() const { return _stageWidth < _stageHeight; }

    // The safe area, in units. On a wide screen only its sides count.
    int uiX() const { return _uiX; }
    int uiY() const { return _uiY; }
    int uiWidth() const { return _uiWidth; }
    int uiHeight() const { return _uiHeight; }
    float scaleUI() const { return _scaleUI; }  ///< the safe area's share of the screen's width
    /// The height left below the safe area.
    int bottomSafeArea() const { return _stageHeight - _uiHeight - _uiY; }
    bool hasBottomSafeArea() const { return bottomSafeArea() > 0; }

private:
    void resizeInternal(int width, int height, Rectangle safe);
    void dispatchFinishEvents();

    bool _isFakeMobile = false;
    float _debugScale = 1;
    int _designWidth;
    std::optional<Rectangle> _lastSafeArea;
    int _stageWidth = 0;
    int _stageHeight = 0;
    int _uiX = 0;
    int _uiY = 0;
    int _uiWidth = 0;
    int _uiHeight = 0;
    float _scaleUI = 1;
    float _scaleStage = 1;
};

}  // namespace game::shell
