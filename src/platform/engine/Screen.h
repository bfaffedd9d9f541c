// The game's screen: a window, or the display of an imitated phone.
#pragma once

namespace game::engine {

enum class Orientation { Portrait, Landscape };

/// Pixels at each edge that a notch or a round corner may cover.
struct Insets {
    int left = 0;
    int top = 0;
    int right = 0;
    int bottom = 0;

    friend bool operator==(const Insets&, const Insets&) = default;
};

/// There are no change notifications: layout code compares with the values it saw last.
class Screen {
public:
    Screen(int width, int height) : _width(width), _height(height) {}

    int width() const { return _width; }  ///< pixels
    int height() const { return _height; }
    void setSize(int width, int height);  ///< resizes the window, too

    Orientation orientation() const { return _width < _height ? Orientation::Portrait : Orientation::Landscape; }

    float dpi() const { return _dpi; }
    void setDpi(float dpi) { _dpi = dpi; }

    const Insets& safeInsets() const { return _safeInsets; }
    void setSafeInsets(const Insets& insets) { _safeInsets = insets; }

private:
    int _width;
    int _height;
    float _dpi = 96;
    Insets _safeInsets;
};

}  // namespace game::engine
