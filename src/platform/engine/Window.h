// The window with its OpenGL ES 3 context and its input events.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "platform/engine/Transform.h"

struct SDL_TouchFingerEvent;
struct SDL_Window;
union SDL_Event;

namespace game::engine {

class Input;
class Screen;

class Window {
public:
    /// Makes the GL context current. Throws std::runtime_error with one clear message when there is no display or no
    /// OpenGL ES 3. Off screen, a window exists only in memory.
    Window(const std::string& title, Screen& screen, bool offscreen);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    /// Resizes the window to the Screen's size, then feeds the events since the last call to `input`.
    void takeEvents(Input& input);
    bool isClosed() const { return _closed; }

    /// Shows what was drawn, where the driver can as soon as the screen is ready for it, so that no picture is torn.
    void swap();
    /// Whether the driver can. Some return at once all the same, so the caller has to space the frames.
    bool waitsForScreen() const { return _waitsForScreen; }

    /// Switches the window whose GL context is current; does nothing in a headless run. Throws std::runtime_error when
    /// the system refuses.
    static void setFullScreen(bool isFullScreen);
    /// Puts the text on the system's clipboard; does nothing in a headless run.
    static void copy(const std::string& text);

private:
    void open(const std::string& title);
    void close();
    void takeEvent(const SDL_Event& event, Input& input);
    void takeSize();
    void followTextField(const std::optional<Bounds>& field);
    Vec2 pixelsPerUnit() const;
    int fingerNumber(int64_t finger);
    void takeFinger(const SDL_TouchFingerEvent& event, Input& input);
    void takeMouse(int x, int y, uint32_t buttons, Input& input);

    Screen& _screen;
    SDL_Window* _window = nullptr;
    void* _context = nullptr;
    int _width = 0;  // in pixels, as last reported to the Screen
    int _height = 0;
    std::vector<int64_t> _fingers;  // the system's id of each finger, indexed by our id
    std::optional<Bounds> _textField;
    bool _waitsForScreen = false;
    bool _closed = false;
};

}  // namespace game::engine
