/*
 * Opens an SDL window with an OpenGL ES 3 context and translates SDL's events into calls on Input.
 * The constructor starts SDL's video, opens the window and takes over its real size; after that
 * takeEvents() is meant to run regularly, and swap() shows what was drawn. The size in pixels is
 * shared state: takeSize() stores it, and the mouse, finger and text field code uses it to convert
 * SDL's positions, which count from the top, into pixels counted from the bottom. close() undoes a
 * complete or a half-finished start.
 */
#include "platform/engine/Window.h"

#include <SDL.h>
#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>
#include <stdexcept>
#include <tuple>
#include <utility>

#include "platform/engine/Input.h"
#include "platform/engine/Screen.h"
#include "platform/engine/SystemMemory.h"

#ifdef GAME_SANITIZE
/// SDL loads the graphics driver anew for each window, which leaves many thread-local variables behind. Without this
/// option the leak check crashes on them.
extern "C" const char* __asan_default_options() {
    return "intercept_tls_get_addr=0";
}
#endif

namespace game::engine {

namespace {

constexpr int STENCIL_BITS = 8;
// Marks a free place in _fingers, whose number the next new finger gets.
constexpr SDL_FingerID NO_FINGER = -1;

constexpr std::pair<SDL_Keycode, Key> KEYS[] = {
    {SDLK_ESCAPE, Key::Escape}, {SDLK_AC_BACK, Key::Escape},  // Android's
    {SDLK_RETURN, Key::Return}, {SDLK_KP_ENTER, Key::Return}, {SDLK_BACKSPACE, Key::Backspace},
    {SDLK_TAB, Key::Tab},       {SDLK_SPACE, Key::Space},     {SDLK_LEFT, Key::Left},
    {SDLK_RIGHT, Key::Right},   {SDLK_UP, Key::Up},           {SDLK_DOWN, Key::Down},
    {SDLK_HOME, Key::Home},     {SDLK_END, Key::End},         {SDLK_DELETE, Key::Delete},
    {SDLK_LSHIFT, Key::Shift},  {SDLK_RSHIFT, Key::Shift},    {SDLK_LCTRL, Key::Ctrl},
    {SDLK_RCTRL, Key::Ctrl},    {SDLK_LALT, Key::Alt},        {SDLK_RALT, Key::Alt},
};

/// What letters mean together with Ctrl, and their usual places on the keyboard.
constexpr std::tuple<SDL_Keycode, SDL_Scancode, Key> SHORTCUTS[] = {{SDLK_a, SDL_SCANCODE_A, Key::SelectAll},
                                                                    {SDLK_c, SDL_SCANCODE_C, Key::Copy},
                                                                    {SDLK_x, SDL_SCANCODE_X, Key::Cut},
                                                                    {SDLK_v, SDL_SCANCODE_V, Key::Paste}};

/// A shortcut goes by the letter, which each layout has in another place. Where a layout has no Latin letters, it goes
/// by the usual place.
Key keyFor(const SDL_Keysym& key) {
    // SDL's code for a key that types a character is that character's Unicode number, so below
    // 0x80 it is ASCII. On a Russian layout the key in the place of C gives 0x441, which isn't
    // Latin, so its place decides and Ctrl makes it Copy. On a French layout the A is where others
    // have Q, and the letter decides.
    const bool isLatin = key.sym < 0x80;
    for (const auto& [letter, place, shortcut] : SHORTCUTS) {
        if ((key.mod & KMOD_CTRL) && (isLatin ? key.sym == letter : key.scancode == place)) {
            return shortcut;
        }
    }
    // Letters without Ctrl end up as Key::Other; their text comes separately, with SDL_TEXTINPUT.
    const auto known = std::ranges::find(KEYS, key.sym, &std::pair<SDL_Keycode, Key>::first);
    return known == std::end(KEYS) ? Key::Other : known->second;
}

/// In a smaller window the letters of the dialogs can't be read.
constexpr int SMALLEST_SIDE = 540;

/// SDL's hints turn off the touch events made from mouse events, and the reverse.
void startVideo(bool offscreen) {
    SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0");  // the game may ask first
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");   // the click that brings the window to the front counts
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    if (offscreen) {
        // The override also wins over the environment variable SDL_VIDEODRIVER, which a hint of
        // normal priority would not.
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");  // SIGTERM ends the process, as there is no window to close
    } else if (!SDL_GetHint(SDL_HINT_VIDEODRIVER)) {
        // Left alone, SDL would go on without a display and nobody would see anything.
        SDL_SetHint(SDL_HINT_VIDEODRIVER, std::getenv("WAYLAND_DISPLAY") ? "x11,wayland" : "x11");
    }
    const int failed = SDL_InitSubSystem(SDL_INIT_VIDEO);
    // The driver is chosen by now. If the hint stayed, a later window would take it for the user's
    // own wish, or remain bound to the offscreen override.
    SDL_ResetHint(SDL_HINT_VIDEODRIVER);
    if (failed) {
        throw std::runtime_error(fmt::format(
            "no display to open a window on ({}). To draw into memory instead, set SDL_VIDEODRIVER=offscreen",
            SDL_GetError()));
    }
}

}  // namespace

Window::Window(const std::string& title, Screen& screen, bool offscreen) : _screen(screen) {
    const SystemMemory uncounted;
    startVideo(offscreen);
    // The destructor doesn't run when a constructor throws, so whatever open() got done has to be
    // undone here.
    try {
        open(title);
    } catch (...) {
        close();
        throw;
    }
    if (!offscreen) {
        SDL_SetWindowMinimumSize(_window, SMALLEST_SIDE, SMALLEST_SIDE);
    }
    // On a desktop SDL starts with text input switched on. It must be off until followTextField()
    // sees a field, since _textField starts out empty.
    SDL_StopTextInput();
    // The system may give the window another size than the one asked for. This also makes _width
    // and _height match the Screen, so that the first takeEvents() doesn't resize the window.
    takeSize();
    float dpi = 0;
    // Only the horizontal density is asked for. If the system doesn't know it, the Screen keeps
    // the value it has.
    if (SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(_window), nullptr, &dpi, nullptr) == 0) {
        _screen.setDpi(dpi);
    }
}

Window::~Window() {
    close();
}

void Window::open(const std::string& title) {
    // These attributes must be set before the window is created, because SDL picks the window's
    // pixel format by them.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, STENCIL_BITS);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    _window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, _screen.width(),
                               _screen.height(), SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    // If only the context fails, _window stays set, and the constructor's close() destroys it.
    _context = _window ? SDL_GL_CreateContext(_window) : nullptr;
    if (!_context) {
        throw std::runtime_error(fmt::format("no OpenGL ES 3 to draw with ({})", SDL_GetError()));
    }
    // Not -1, which lets late frames tear: on a screen with more than 60 Hz, all of them are late.
    _waitsForScreen = SDL_GL_SetSwapInterval(1) == 0;
}

void Window::setFullScreen(bool isFullScreen) {
    // In a headless run SDL's video was never started, so there is no window to ask for.
    SDL_Window* const window = SDL_WasInit(SDL_INIT_VIDEO) ? SDL_GL_GetCurrentWindow() : nullptr;
    if (window && SDL_SetWindowFullscreen(window, isFullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0) != 0) {
        throw std::runtime_error(SDL_GetError());
    }
}

void Window::copy(const std::string& text) {
    SDL_SetClipboardText(text.c_str());
}

// The context goes before its window, and both go before the video system they depend on. The null
// checks let this run after an open() that failed halfway.
void Window::close() {
    if (_context) {
        SDL_GL_DeleteContext(_context);
    }
    if (_window) {
        SDL_DestroyWindow(_window);
    }
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::swap() {
    SDL_GL_SwapWindow(_window);
}

void Window::takeEvents(Input& input) {
    // _width and _height are what takeSize() last agreed on with the Screen, so a difference means
    // that the Screen was given a new size since. With 2 pixels per unit, a Screen of 1600 x 1200
    // makes a window of 800 x 600 units.
    if (_screen.width() != _width || _screen.height() != _height) {
        const Vec2 scale = pixelsPerUnit();
        SDL_SetWindowSize(_window, static_cast<int>(static_cast<float>(_screen.width()) / scale.x),
                          static_cast<int>(static_cast<float>(_screen.height()) / scale.y));
    }
    // Runs before the events are fetched, so a field that appears or vanishes while they are
    // handled is followed at the next call.
    followTextField(input.textField());
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        takeEvent(event, input);
    }
    // Comes after the events, because SDL learns of a new window size while it fetches them.
    takeSize();
}

void Window::takeSize() {
    SDL_GL_GetDrawableSize(_window, &_width, &_height);
    // The size is read back after the Screen has adjusted it. Otherwise a window of height 0 would
    // differ from the Screen's 1, and takeEvents() would resize it at every call.
    _screen.setSize(_width, _height);
    _width = _screen.width();  // at least 1, while a window's size may be 0
    _height = _screen.height();
}

void Window::followTextField(const std::optional<Bounds>& field) {
    // Called at each takeEvents(), so text input is only started, moved or stopped when the field
    // has changed.
    if (field == _textField) {
        return;
    }
    _textField = field;
    if (!field) {
        SDL_StopTextInput();
        return;
    }
    const Vec2 scale = pixelsPerUnit();
    // SDL wants the upper left corner in window units, counted downwards, so the field's upper
    // edge is subtracted from the height. With 1200 pixels of height, 2 pixels per unit and max.y
    // at 300, y is (1200 - 300) / 2 = 450.
    const SDL_Rect place{static_cast<int>(field->min.x / scale.x),
                         static_cast<int>((static_cast<float>(_height) - field->max.y) / scale.y),
                         static_cast<int>(field->size().x / scale.x), static_cast<int>(field->size().y / scale.y)};
    SDL_SetTextInputRect(&place);
    SDL_StartTextInput();
}

/// Windows are measured in units that are more than a pixel on fine displays.
Vec2 Window::pixelsPerUnit() const {
    int width = 1;
    int height = 1;
    SDL_GetWindowSize(_window, &width, &height);
    // The units are kept at 1 or more, so that a window without a size causes no division by zero.
    return {static_cast<float>(_width) / static_cast<float>(std::max(width, 1)),
            static_cast<float>(_height) / static_cast<float>(std::max(height, 1))};
}

// Gives a finger the same small number for as long as it touches. Fingers 71 and 72 get 0 and 1;
// when 71 is lifted, the next new finger gets 0 while 72 keeps 1. The list grows only when no
// place is free, so it is never longer than the most fingers down at once.
int Window::fingerNumber(int64_t finger) {
    auto place = std::ranges::find(_fingers, finger);
    if (place == _fingers.end()) {
        place = std::ranges::find(_fingers, NO_FINGER);
    }
    if (place == _fingers.end()) {
        place = _fingers.insert(place, finger);
    }
    *place = finger;
    return static_cast<int>(place - _fingers.begin());
}

void Window::takeFinger(const SDL_TouchFingerEvent& event, Input& input) {
    // SDL gives finger positions as fractions of the window, from the top. At a height of 800
    // pixels, 0.25 becomes (1 - 0.25) * 800 = 600.
    const Vec2 position{event.x * static_cast<float>(_width), (1 - event.y) * static_cast<float>(_height)};
    const int number = fingerNumber(event.fingerId);
    if (event.type == SDL_FINGERDOWN) {
        input.setTouch({number, position, TouchPhase::Began, event.pressure});
    } else if (event.type == SDL_FINGERMOTION) {
        input.setTouch({number, position, TouchPhase::Moved, event.pressure});
    } else {
        input.setTouch({number, position, TouchPhase::Ended, event.pressure});
        // Freed only after the end was reported, as the number is still needed for that.
        _fingers[static_cast<size_t>(number)] = NO_FINGER;
    }
}

void Window::takeMouse(int x, int y, uint32_t buttons, Input& input) {
    const Vec2 scale = pixelsPerUnit();
    // Unlike fingers, the mouse is reported in window units, so it has to be scaled to pixels
    // before it is flipped.
    const Vec2 position{static_cast<float>(x) * scale.x, static_cast<float>(_height) - static_cast<float>(y) * scale.y};
    input.setMouse(position, buttons & SDL_BUTTON_LMASK);
}

void Window::takeEvent(const SDL_Event& event, Input& input) {
    switch (event.type) {
        case SDL_QUIT:  // the system ends the program
            _closed = true;
            break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_CLOSE) {
                // This doesn't set _closed: only Input hears of the wish to close. The hint in
                // startVideo() keeps SDL from sending SDL_QUIT as well when the last window is
                // closed.
                input.close();
            } else if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) {
                input.setForeground(false);
            } else if (event.window.event == SDL_WINDOWEVENT_RESTORED) {
                input.setForeground(true);
            } else if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
                input.setFocused(false);
            } else if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) {
                input.setFocused(true);
            }
            break;
        case SDL_MOUSEMOTION:
            takeMouse(event.motion.x, event.motion.y, event.motion.state, input);
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT) {
                // The event only says whether the button is down, while takeMouse() expects a mask
                // of buttons as SDL_MOUSEMOTION delivers it.
                takeMouse(event.button.x, event.button.y, event.button.state ? SDL_BUTTON_LMASK : 0, input);
            }
            break;
        case SDL_MOUSEWHEEL:
            input.turnWheel(event.wheel.y);
            break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            takeFinger(event.tfinger, input);
            break;
        case SDL_KEYDOWN:
            // SDL repeats this event while a key is held, so press() is called for each repeat,
            // and a held Ctrl+V pastes repeatedly.
            input.press(keyFor(event.key.keysym));
            if (input.textField() && keyFor(event.key.keysym) == Key::Paste) {
                // SDL hands over a copy of the clipboard that must be released with SDL_free().
                // The temporary pointer does so at the end of this statement, after type() has
                // returned.
                input.type(std::unique_ptr<char, void (*)(void*)>(SDL_GetClipboardText(), &SDL_free).get());
            }
            break;
        case SDL_KEYUP:
            input.release(keyFor(event.key.keysym));
            break;
        case SDL_TEXTINPUT:
            input.type(event.text.text);
            break;
        // Text that an input method is still composing; the final text comes as SDL_TEXTINPUT.
        case SDL_TEXTEDITING:
            input.compose(event.edit.text);
            break;
    }
}

}  // namespace game::engine
