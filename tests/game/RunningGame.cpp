/*
 * Drives the whole game from a test. Starting builds a player with its engine and loads the real
 * preloader; the test then finds display objects by their paths, waits for them and touches them
 * at points of the stage, which are converted to pixels here. The waits and taps rest on
 * waitUntil(), which runs the game until a condition holds, or saves a picture and throws. A
 * restart replaces the player but keeps the settings and the data folder, so progress carries
 * over. Lessons are taken out of the configuration as it arrives, until the test enables them.
 */
#include "tests/game/RunningGame.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

#include "assets/decoders/SoundDecoder.h"
#include "display/tree/Scenery.h"
#include "flow/InitScenario.h"
#include "flow/tutorial/TutorialConstructor.h"
#include "game/start/DovizudivPreloader.h"
#include "platform/engine/Clock.h"
#include "platform/engine/Screen.h"
#include "platform/engine/Web.h"
#include "platform/tween/Tweens.h"
#include "player/config/M3GameConfig.h"

namespace game::test {

using display::DisplayObject;
using display::Scenery;

namespace {

/// Searches the visible descendants, the topmost first.
DisplayObject* findBelow(DisplayObject& object, std::string_view path) {
    const auto* container = dynamic_cast<display::DisplayObjectContainer*>(&object);
    const size_t dot = path.find('.');
    // Counts down from the last child, which is drawn on top. An object that is no container gets
    // no round at all.
    for (int i = container ? container->numChildren() : 0; i-- > 0;) {
        DisplayObject& child = *container->getChildAt(i);
        // A hidden object hides everything below it, so the whole branch is skipped.
        if (!child.visible()) {
            continue;
        }
        DisplayObject* found = nullptr;
        // For "A.B", a child named A is searched for B. If that fails, or the name differs, the
        // full path is tried below the same child. So B may lie at any depth below A, and an A
        // without a B doesn't end the search.
        if (child.name() == path.substr(0, dot)) {
            found = dot == std::string_view::npos ? &child : findBelow(child, path.substr(dot + 1));
        }
        if (found || (found = findBelow(child, path))) {
            return found;
        }
    }
    return nullptr;
}

Point middleOf(DisplayObject& object) {
    return object.getBounds(Scenery::current->stage().get()).center();
}

/// Whether the game would take a tap there for half of a double click.
bool isTooSoon(Point place) {
    display::Stage& stage = *Scenery::current->stage();
    return stage.isStrayPress(place, stage.hitTest(place, true));
}

bool takesATouch(DisplayObject& object) {
    const DisplayObject* hit = Scenery::current->stage()->hitTest(middleOf(object), true);
    // The hit is often a part deep inside the object, so its parents are followed upwards. If
    // something else covers the object, the walk ends at null.
    while (hit && hit != &object) {
        hit = hit->parent();
    }
    return hit && !isTooSoon(middleOf(object));
}

Player::Vec2 pixelOf(Point onStage) {
    // One factor serves both axes: on a screen 540 pixels wide with a stage width of 1080, the
    // point (100, 60) becomes the pixel (50, 30).
    const float scale = static_cast<float>(engine::Engine::current().screen().width()) /
                        static_cast<float>(Scenery::current->stage()->stageWidth);
    return {onStage.x * scale, onStage.y * scale};
}

}  // namespace

RunningGame::RunningGame(app::BasePreloader::ApplicationFactory application, engine::Engine::Settings settings,
                         std::string server)
    : _application(std::move(application)),
      _settings(Player::forPictures(std::move(settings))),
      _server(std::move(server)) {
    // The folder is stored in the settings, so that a restart finds the same one.
    if (_settings.dataFolder.empty()) {
        _settings.dataFolder = _dataFolder.path();
    }
    start();
}

RunningGame::~RunningGame() {
    // The engine goes first, so that errors logged while it closes are counted too.
    _player.reset();
    EXPECT_EQ(log.takeErrors(), "") << "The game has logged errors.";
}

void RunningGame::start() {
    // emplace() destroys the previous player before it builds the new one, so the old engine is
    // gone when the next starts.
    _player.emplace(_settings);
    if (_server.empty()) {
        _player->game().web().cutOff();
    } else {
        _player->game().web().setReplyInterval(1);
    }
    const auto application = [this] {
        Ref<Object> made = _application();
        // Each handshake brings the configuration; this listener hears of its end before the application does.
        if (auto* const handshake = context::AppContext::find<flow::InitScenario>()) {
            handshake->addEventListener(
                events::Event::COMPLETE,
                events::Listener::closure(made.get(), [this](events::Event&) { withholdLessons(); }), false, 1);
        }
        return made;
    };
    _player->game().loadScene([application, server = _server] {
        engine::Engine::current().add(make<app::DovizudivPreloader>(application, server), engine::Engine::Stage::Host);
    });
}

void RunningGame::withholdLessons() {
    auto& config = context::AppContext::get<player::M3GameConfig>();
    // An empty list is left alone, or a later handshake without new lessons would overwrite the
    // ones already put aside.
    if (!_hasLessons && !config.tutorialConfig.listData().empty()) {
        _withheldLessons = std::exchange(config.tutorialConfig, {});
        _withheldStory = std::exchange(config.storyTexts, player::ScenarioProcessor());
    }
}

// Before the first handshake this only sets the flag, and withholdLessons() then leaves the
// configuration whole. Later it puts the withheld lessons and story back and starts the tutorial.
// The lessons are taken out of their store, so a second call doesn't start it again.
void RunningGame::enableLessons() {
    _hasLessons = true;
    auto* const runner = context::AppContext::find<flow::TutorialConstructor>();
    if (const auto lessons = std::exchange(_withheldLessons, {}); lessons && runner) {
        context::AppContext::get<player::M3GameConfig>().tutorialConfig = *lessons;
        context::AppContext::get<player::M3GameConfig>().storyTexts = _withheldStory;
        runner->start();
    }
}

DisplayObject* RunningGame::find(std::string_view path) const {
    return Scenery::current ? findBelow(*Scenery::current->stage(), path) : nullptr;
}

DisplayObject& RunningGame::waitFor(std::string_view path, double seconds) {
    waitUntil(fmt::format("{} is visible", path), [&] { return find(path) != nullptr; }, seconds);
    // The reference is good only for as long as the game keeps the object, so look it up again
    // after running more frames.
    return *find(path);
}

void RunningGame::waitUntilGone(std::string_view path, double seconds) {
    waitUntil(fmt::format("{} is gone", path), [&] { return find(path) == nullptr; }, seconds);
}

void RunningGame::waitUntil(std::string_view what, const std::function<bool()>& condition, double seconds) {
    if (!_player->waitFor(condition, seconds)) {
        picture("timed-out");
        throw std::runtime_error(fmt::format("Waited {} s in vain until {}.", seconds, what));
    }
}

// Moves the tweens' time ahead instead of waiting for the timers of the sounds. Too many tweens at
// the end give false, not an exception.
bool RunningGame::tweensComeDownTo(size_t count) {
    if (tween::Tweens::count() > count) {
        tween::Tweens::advance(assets::SoundDecoder::SECONDS_TO_KEEP);  // each sound that was played has a timer
    }
    return _player->waitFor([count] { return tween::Tweens::count() <= count; });
}

void RunningGame::tap(std::string_view path) {
    // The condition itself taps, so nothing can cover the object between the check and the click.
    waitUntil(fmt::format("{} can be tapped", path), [&] { return tapIfPossible(path); });
}

bool RunningGame::tapIfPossible(std::string_view path) {
    DisplayObject* const object = find(path);
    if (!object || !takesATouch(*object)) {
        return false;
    }
    // takesATouch() has already ruled out a double click, so the wait in tapAt() is met from the
    // start.
    tapAt(middleOf(*object));
    return true;
}

void RunningGame::tapAt(Point point) {
    waitUntil("the game takes a tap there", [point] { return Scenery::current && !isTooSoon(point); });
    // Noted before the click, so that tapAgain() can count from this press.
    _lastTap = {point, _player->game().clock().sinceStart()};
    _player->click(pixelOf(point));
}

void RunningGame::tapAgain(double secondsBetween) {
    // With the last tap at 10.00 s and the clock at 10.05 s, the default of 0.15 s leaves 0.10 s
    // to run. The click bypasses tapAt(), which would wait until it no longer made a double click.
    _player->seconds(_lastTap.time + secondsBetween - _player->game().clock().sinceStart());
    _player->click(pixelOf(_lastTap.place));
}

void RunningGame::drag(Point from, Point to) {
    _player->drag(pixelOf(from), pixelOf(to));
}

void RunningGame::dragAlong(const std::vector<Point>& path) {
    // The path needs at least one point, the one where the press happens.
    _player->press(pixelOf(path.front()));
    for (const Point point : path) {
        _player->moveMouse(pixelOf(point));
    }
    _player->release();
}

void RunningGame::dragFingers(const std::vector<std::pair<Point, Point>>& paths) {
    constexpr int STEPS = 3;
    // Step 0 puts the fingers down and the others move them by thirds: from x = 0 to 90 a finger
    // touches 0, 30, 60 and 90. All fingers take a step before the next one begins, so they move
    // together. A finger's index is also its id for lift().
    for (int step = 0; step <= STEPS; ++step) {
        for (size_t finger = 0; finger < paths.size(); ++finger) {
            const auto& [from, to] = paths[finger];
            const float done = static_cast<float>(step) / STEPS;
            _player->touch(pixelOf(from * (1 - done) + to * done), static_cast<int>(finger));
        }
    }
    for (size_t finger = 0; finger < paths.size(); ++finger) {
        _player->lift(static_cast<int>(finger));
    }
}

void RunningGame::resize(int width, int height) {
    _player->game().screen().setSize(width, height);
    _player->frames();
}

void RunningGame::quit() {
    _player->game().quit();
    _player->game().run();
}

void RunningGame::quitAndStartAgain() {
    quit();
    // The time has to be read before start(), which destroys the player that holds the clock.
    _settings.utcMilliseconds = _player->game().clock().utcMilliseconds();
    start();
}

void RunningGame::picture(std::string_view name) {
    _player->savePicture(name);
}

}  // namespace game::test
