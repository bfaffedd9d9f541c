// The window with its OpenGL ES 3 context, and what the player does to it.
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
    /// The context is the current one from here on. Throws std::runtime_error with one clear message when there is no
    /// display or no OpenGL ES 3. Off screen, a window exists only in memory.
    Window(const std::string& title, Screen& screen, bool offscreen);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    /// Brings the window to the screen's size, then hands over what happened since the last call.
    void takeEvents(Input& input);
    bool isClosed() const { return _closed; }

    /// Shows what was drawn.
    void swap();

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
    int _width = 0;  // in pixels, as the screen last heard of it
    int _height = 0;
    std::vector<int64_t> _fingers;  // the system's number of each finger, at the place of ours
    std::optional<Bounds> _textField;
    bool _closed = false;
};

}  // namespace game::engine
