/*
 * Holds the platform services and the list of components, and drives both through each frame. A
 * frame loads a requested scene, takes window events, advances the clock, then alternates between
 * services and components before it draws and tidies up. Components may add or remove others while
 * they are being called, so the list only grows during a frame, and removed entries stay as empty
 * places until its end. Requests to quit or to change the scene merely set flags that are looked
 * at between frames.
 */
#include "platform/engine/Engine.h"

#include <algorithm>
#include <stdexcept>
#include <thread>
#include <vector>

#include "platform/base/Log.h"
#include "platform/engine/Audio.h"
#include "platform/engine/Clock.h"
#include "platform/engine/DesktopNotifier.h"
#include "platform/engine/Device.h"
#include "platform/engine/DrawList.h"
#include "platform/engine/Files.h"
#include "platform/engine/FramePacer.h"
#include "platform/engine/GlesGraphics.h"
#include "platform/engine/Input.h"
#include "platform/engine/Mixer.h"
#include "platform/engine/Preferences.h"
#include "platform/engine/RecordingGraphics.h"
#include "platform/engine/Resources.h"
#include "platform/engine/Screen.h"
#include "platform/engine/Tasks.h"
#include "platform/engine/Web.h"
#include "platform/engine/Window.h"

namespace game::engine {

namespace {

// In seconds. After a stall of 3 seconds the game advances by 0.25, not by 3.
constexpr double LONGEST_FRAME = 0.25;
constexpr double HIDDEN_FRAME_RATE = 10;

Engine* currentEngine = nullptr;

}  // namespace

struct Engine::Parts {
    struct Entry {
        Ref<Component> component;  // null once removed
        Stage stage;
    };

    explicit Parts(Settings given)
        : settings(std::move(given)),
          files(settings.dataFolder),
          resources(settings.contentFolder, isForPlayers() ? Resources::Threads::Many : Resources::Threads::One),
          screen(settings.width, settings.height) {
        if (settings.utcMilliseconds != 0) {
            clock.setUtcMilliseconds(settings.utcMilliseconds);
        }
        // A recording leaves the constructor here, so window stays null and each use of it has to
        // check.
        if (settings.recording) {
            graphics = std::make_unique<RecordingGraphics>();
            return;
        }
        window = std::make_unique<Window>(settings.title, screen, settings.offscreen);
        graphics = std::make_unique<GlesGraphics>(screen, resources.folder() / "shaders");
        if (isForPlayers()) {
            device.notifier = [this](const Notification& due) { desktopNotifier.show(due.title, due.text); };
        }
    }

    /// False in tests and recordings: nobody sees or hears them, and each run should go the same way.
    bool isForPlayers() const { return !settings.recording && !settings.offscreen; }

    /// A hidden game needs few frames, except for downloads, which move once in each.
    double currentFrameRate() const { return input.isForeground() || web.isBusy() ? frameRate : HIDDEN_FRAME_RATE; }

    // The order of these members matters. They are built from top to bottom and destroyed in
    // reverse, and later ones use earlier ones: the initialisers read settings, preferences needs
    // files, and device needs files, preferences and clock.
    Settings settings;
    Files files;
    Resources resources;
    Preferences preferences{files};
    Clock clock;
    Device device{files, preferences, clock};
    DesktopNotifier desktopNotifier{settings.title};
    Input input;
    Screen screen;
    std::unique_ptr<Window> window;  // none while recording
    std::unique_ptr<Graphics> graphics;
    Audio audio{isForPlayers()};
    Web web;
    Tasks tasks;
    std::function<void()> scene;
    bool loadScene = false;
    double frameRate = 60;
    std::vector<Entry> components;
    std::vector<Ref<Component>> removed;  // kept to the frame's end: one of them may be running
    bool quit = false;

    // The lambda throws the caught exception again, so that log::contained can report it under the
    // component's class name. The loop that called this goes on with the next component.
    static void call(Component& component, void (Component::*method)()) {
        try {
            (component.*method)();
        } catch (...) {
            log::contained(component.className(), [] { throw; });
        }
    }

    /// Calls a method of the first `count` components, which are those that were there when the frame began.
    void call(size_t count, Stage stage, void (Component::*method)()) {
        // Goes by index, because a called method may add components and make the vector move its
        // entries. The plain pointer stays valid even if the component removes itself, since
        // remove() hands its reference to `removed`.
        for (size_t i = 0; i < count; ++i) {
            Component* component = components[i].component.get();
            if (component && component->isEnabled() && components[i].stage == stage) {
                call(*component, method);
            }
        }
    }

    void draw(const Camera& camera) {
        if (settings.offscreen) {
            return;  // drawing in software is slow, and whoever takes a screenshot renders the camera first
        }
        if (!input.isForeground()) {
            return;  // the game goes on, but nobody sees it
        }
        // If rendering fails, the frame is still ended and the window swapped.
        log::contained("drawing", [&] { camera.render(); });
        graphics->endFrame();
        if (window) {
            window->swap();
        }
    }

    // Moves the remaining entries to new indices, so it must not run while call() is going through
    // them.
    void forgetRemoved() {
        std::erase_if(components, [](const Entry& entry) { return !entry.component; });
        removed.clear();
    }

    void endScene() {
        tasks.stopAll();
        // The size is read again in each round, so components added by a dispose() are disposed of
        // as well. Each entry is emptied first, so a component that removes itself while disposing
        // isn't found again.
        for (size_t i = 0; i < components.size(); ++i) {
            if (const Ref<Component> component = std::exchange(components[i].component, nullptr)) {
                call(*component, &Component::dispose);
            }
        }
        forgetRemoved();
    }

    void startScene() {
        // Cleared before the scene runs. If the scene asks for another one, the flag is set again
        // and the next frame loads that.
        loadScene = false;
        endScene();
        clock.markSceneLoad();
        const std::function<void()> thisOne = scene;  // a copy, because the scene may ask for another one in its place
        log::contained("scene", thisOne);
    }
};

Engine::Engine(Settings settings) {
    if (currentEngine) {
        throw std::logic_error("there is an engine already");
    }
    // Registered only once all parts exist: if building them throws, there is still no engine and
    // another attempt is possible. Until then current() throws, so the parts can't use it in their
    // constructors.
    _parts = std::make_unique<Parts>(std::move(settings));
    currentEngine = this;
}

Engine::~Engine() {
    // Done while this is still the current engine, because components may need its services in
    // dispose().
    _parts->endScene();
    currentEngine = nullptr;  // before the parts go: who ends with them may ask whether there is an engine
    _parts.reset();
}

Engine& Engine::current() {
    if (!currentEngine) {
        throw std::logic_error("there is no engine");
    }
    return *currentEngine;
}

bool Engine::exists() {
    return currentEngine;
}

void Engine::run() {
    using Clock = FramePacer::Time::clock;
    FramePacer pacer(Clock::now(), _parts->window && _parts->window->waitsForScreen());
    while (!_parts->quit) {
        std::this_thread::sleep_until(pacer.nextFrame(_parts->currentFrameRate()));
        const double passed = pacer.begin(Clock::now());
        const double fixed = _parts->settings.fixedFrameTime;
        // A fixed frame time makes the game's time independent of how long frames really take.
        runFrame(fixed > 0 ? fixed : std::min(passed, LONGEST_FRAME));
    }
    // Host components are told first, as in each stage of a frame. Disabled ones aren't told at
    // all.
    _parts->call(_parts->components.size(), Stage::Host, &Component::onQuit);
    _parts->call(_parts->components.size(), Stage::Game, &Component::onQuit);
}

void Engine::runFrame(double seconds) {
    // Comes before the components are counted, so those of a new scene are already updated in this
    // frame.
    if (_parts->loadScene) {
        _parts->startScene();
    }
    if (_parts->window) {
        _parts->window->takeEvents(_parts->input);
        // Only ever adds a reason to quit, so an earlier quit() isn't lost. The frame is finished
        // all the same.
        _parts->quit |= _parts->window->isClosed();
    }
    _parts->clock.advance(seconds);

    // Components added from here on wait for the next frame, so none gets a late update without
    // having had the chance of an update. Entries are erased only at the end, so the first `count`
    // places keep their meaning throughout.
    const size_t count = _parts->components.size();
    _parts->call(count, Stage::Host, &Component::update);
    Mixer::setMuted(!_parts->input.isForeground());
    _parts->audio.step(seconds);
    _parts->web.step();
    _parts->tasks.step(seconds);
    _parts->call(count, Stage::Game, &Component::update);
    _parts->call(count, Stage::Host, &Component::lateUpdate);
    _parts->call(count, Stage::Game, &Component::lateUpdate);
    _parts->draw(mainCamera);
    _parts->tasks.endFrame();
    _parts->device.showDueNotifications(_parts->input.isInFront());
    _parts->desktopNotifier.step();

    if (_parts->input.paused()) {
        _parts->preferences.flush();
        _parts->preferences.finishFlush();  // a phone may never come back
    }
    _parts->quit |= _parts->input.isClosing();
    _parts->preferences.endFrame();
    _parts->input.endFrame();
    // By now no component's method is running, so the last references may go.
    _parts->forgetRemoved();
}

void Engine::quit() {
    _parts->quit = true;
}

void Engine::setFrameRate(double framesPerSecond) {
    // At least one frame per second, so zero or a negative rate can't reach the pacer.
    _parts->frameRate = std::max(framesPerSecond, 1.0);
}

void Engine::loadScene(std::function<void()> scene) {
    // If several scenes are requested before the next frame, the last one wins.
    _parts->scene = std::move(scene);
    _parts->loadScene = true;
}

void Engine::reloadScene() {
    // Does nothing if no scene was ever given.
    _parts->loadScene = static_cast<bool>(_parts->scene);
}

void Engine::add(Ref<Component> component, Stage stage) {
    _parts->components.push_back({std::move(component), stage});
}

// Empties the entry instead of erasing it, so a loop in call() keeps its indices. Without the
// check for null, a null argument would match an entry that is already empty. A component that was
// added twice loses only its first entry.
void Engine::remove(const Component* component) {
    const auto isIt = [component](const Parts::Entry& entry) { return entry.component.get() == component; };
    const auto entry = std::ranges::find_if(_parts->components, isIt);
    if (component && entry != _parts->components.end()) {
        _parts->removed.push_back(std::move(entry->component));
    }
}

Audio& Engine::audio() {
    return _parts->audio;
}

Clock& Engine::clock() {
    return _parts->clock;
}

Input& Engine::input() {
    return _parts->input;
}

Resources& Engine::resources() {
    return _parts->resources;
}

Screen& Engine::screen() {
    return _parts->screen;
}

Device& Engine::device() {
    return _parts->device;
}

Files& Engine::files() {
    return _parts->files;
}

Graphics& Engine::graphics() {
    return *_parts->graphics;
}

Preferences& Engine::preferences() {
    return _parts->preferences;
}

Tasks& Engine::tasks() {
    return _parts->tasks;
}

Web& Engine::web() {
    return _parts->web;
}

}  // namespace game::engine
