#include "platform/engine/Engine.h"

#include <algorithm>
#include <chrono>
#include <stdexcept>
#include <thread>
#include <vector>

#include "platform/base/Log.h"
#include "platform/engine/Clock.h"
#include "platform/engine/Input.h"
#include "platform/engine/Screen.h"
#include "platform/engine/Window.h"

namespace game::engine {

namespace {

constexpr double LONGEST_FRAME = 0.25;

Engine* currentEngine = nullptr;

}  // namespace

struct Engine::Parts {
    struct Entry {
        Ref<Component> component;  // null once removed
        Stage stage;
    };

    explicit Parts(Settings given) : settings(std::move(given)), screen(settings.width, settings.height) {
        if (!settings.recording) {
            window = std::make_unique<Window>(settings.title, screen, settings.offscreen);
        }
    }

    Settings settings;
    Clock clock;
    Input input;
    Screen screen;
    std::unique_ptr<Window> window;  // none while recording
    std::vector<Entry> components;
    std::vector<Ref<Component>> removed;  // kept to the frame's end: one of them may be running
    bool quit = false;

    /// Calls those that were there when the frame began.
    void call(size_t count, Stage stage, void (Component::*method)()) {
        for (size_t i = 0; i < count; ++i) {
            Component* component = components[i].component.get();
            if (component && component->isEnabled() && components[i].stage == stage) {
                log::contained(component->className(), [&] { (component->*method)(); });
            }
        }
    }
};

Engine::Engine(Settings settings) {
    if (currentEngine) {
        throw std::logic_error("there is an engine already");
    }
    _parts = std::make_unique<Parts>(std::move(settings));
    currentEngine = this;
}

Engine::~Engine() {
    _parts.reset();
    currentEngine = nullptr;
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
    using Time = std::chrono::steady_clock;
    const std::chrono::duration<double> interval(1.0 / 60);
    Time::time_point last = Time::now();
    while (!_parts->quit) {
        std::this_thread::sleep_until(last + std::chrono::duration_cast<Time::duration>(interval));
        const Time::time_point now = Time::now();
        const double passed = std::chrono::duration<double>(now - last).count();
        last = now;
        runFrame(_parts->settings.fixedFrameTime > 0 ? _parts->settings.fixedFrameTime
                                                     : std::min(passed, LONGEST_FRAME));
    }
}

void Engine::runFrame(double seconds) {
    if (_parts->window) {
        _parts->window->takeEvents(_parts->input);
        _parts->quit |= _parts->window->isClosed();
    }
    const size_t count = _parts->components.size();
    _parts->clock.advance(seconds);
    _parts->call(count, Stage::Host, &Component::update);
    _parts->call(count, Stage::Game, &Component::update);
    _parts->call(count, Stage::Host, &Component::lateUpdate);
    _parts->call(count, Stage::Game, &Component::lateUpdate);
    if (_parts->window) {
        _parts->window->swap();
    }
    _parts->input.endFrame();

    std::erase_if(_parts->components, [](const Parts::Entry& entry) { return !entry.component; });
    _parts->removed.clear();
}

void Engine::quit() {
    _parts->quit = true;
}

void Engine::add(Ref<Component> component, Stage stage) {
    _parts->components.push_back({std::move(component), stage});
}

void Engine::remove(const Component* component) {
    const auto isIt = [component](const Parts::Entry& entry) { return entry.component.get() == component; };
    const auto entry = std::ranges::find_if(_parts->components, isIt);
    if (component && entry != _parts->components.end()) {
        _parts->removed.push_back(std::move(entry->component));
    }
}

Clock& Engine::clock() {
    return _parts->clock;
}

Input& Engine::input() {
    return _parts->input;
}

Screen& Engine::screen() {
    return _parts->screen;
}

}  // namespace game::engine
