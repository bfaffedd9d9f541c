// Everything a running game asks of the machine, in one place.
#pragma once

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

/// Something that takes part in each frame. An exception in one of its calls is reported and ends that call only.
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

/// The order of a frame: input, host components, tasks, components, late updates, drawing. What asks for another scene
/// or for the end is served between frames.
class Engine {
public:
    enum class Stage { Host, Game };

    struct Settings {
        std::string title = "Farm";
        int width = 950;
        int height = 640;
        bool recording = false;  ///< keep the list of draw calls in place of drawing: needs no window and no driver
        bool offscreen = false;  ///< draw into memory, for pictures
        std::string dataFolder = {};     ///< where the game keeps its files; the user's own place when empty
        std::string contentFolder = {};  ///< the packaged resources; those beside the program when empty
        double fixedFrameTime = 0;       ///< seconds each frame counts as; 0 follows the clock
    };

    /// Only one at a time. Throws std::runtime_error with one clear message when there is no window to be had.
    explicit Engine(Settings settings);
    ~Engine();
    static Engine& current();
    static bool exists();

    /// Frames until quit() is called or the window is closed.
    void run();
    /// One frame, which takes this many seconds on the game's clock.
    void runFrame(double seconds);
    void quit();
    void setFrameRate(double framesPerSecond);

    /// Before the next frame all tasks and components end, and this makes new ones.
    void loadScene(std::function<void()> scene);
    void reloadScene();

    /// Calls it each frame until it is removed; held by nothing else than the caller and this list.
    void add(Ref<Component> component, Stage stage = Stage::Game);
    void remove(const Component* component);

    Audio& audio();
    Clock& clock();
    Device& device();
    DrawList& drawList();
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
