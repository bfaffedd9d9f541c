// The engine: runs the frame loop and owns the platform services.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

#include "platform/base/Object.h"
#include "platform/engine/Camera.h"

namespace game::engine {

class Audio;
class Clock;
class Device;
class DrawList;
class Files;
class Graphics;
class Input;
class Preferences;
class Resources;
class Screen;
class Tasks;
class Web;

/// Something that takes part in each frame. An exception in one of its calls is reported and aborts that call only.
class Component : public Object {
public:
    virtual void update() {}
    virtual void lateUpdate() {}
    virtual void onQuit() {}  ///< after the last frame

    bool isEnabled() const { return _enabled; }
    void setEnabled(bool enabled) { _enabled = enabled; }

private:
    bool _enabled = true;
};

/// The order of a frame: input, host components, tasks, components, late updates, drawing. Requests to load a scene or
/// to quit are handled between frames.
class Engine {
public:
    enum class Stage { Host, Game };

    struct Settings {
        std::string title = "Farm";
        int width = 950;
        int height = 640;
        bool recording = false;          ///< record draw calls instead of drawing: needs no window and no driver
        bool offscreen = false;          ///< draw into memory, for screenshots
        std::string dataFolder = {};     ///< where the game keeps its files; the user's data folder when empty
        std::string contentFolder = {};  ///< the packaged resources; those beside the program when empty
        double fixedFrameTime = 0;       ///< seconds each frame counts as; 0 follows the clock
        int64_t utcMilliseconds = 0;     ///< where UTC time starts, to advance with the frames; 0 follows the clock
    };

    /// Only one engine may exist at a time. Throws std::runtime_error if no window can be created.
    explicit Engine(Settings settings);
    ~Engine();
    static Engine& current();
    static bool exists();

    /// Runs frames until quit() is called or the window is closed.
    void run();
    /// Runs one frame that advances the game's clock by `seconds`.
    void runFrame(double seconds);
    void quit();
    void setFrameRate(double framesPerSecond);

    /// Before the next frame all tasks and components are dropped, and `scene` is called to create new ones.
    void loadScene(std::function<void()> scene);
    void reloadScene();

    /// Calls the component each frame until it is removed. Only the caller and this list own it.
    void add(Ref<Component> component, Stage stage = Stage::Game);
    void remove(const Component* component);

    Audio& audio();
    Clock& clock();
    Device& device();
    Files& files();
    Graphics& graphics();
    Input& input();
    Preferences& preferences();
    Resources& resources();
    Screen& screen();
    Tasks& tasks();
    Web& web();

    Camera mainCamera;

private:
    struct Parts;
    std::unique_ptr<Parts> _parts;
};

}  // namespace game::engine
