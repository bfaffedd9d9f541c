#include "tests/support/Player.h"

#include <algorithm>
#include <chrono>
#include <numeric>
#include <thread>

#include "platform/engine/Clock.h"
#include "platform/engine/Files.h"
#include "platform/engine/Graphics.h"
#include "platform/engine/Resources.h"
#include "platform/engine/Screen.h"
#include "platform/engine/Web.h"

namespace game::test {

namespace {

constexpr double FRAME = 1.0 / 60;
constexpr int STEPS_OF_A_DRAG = 5;

engine::Engine::Settings in(const FreshFolder& folder, engine::Engine::Settings settings) {
    if (settings.dataFolder.empty()) {
        settings.dataFolder = folder.path();
    }
    return settings;
}

const char* picturesFolder() {
    return std::getenv("PICTURES");
}

#ifdef GAME_SANITIZE
/// Gives a PNG file's picture its size and no pixels. Decoding all pictures is half of a game's start here.
engine::Picture measurePicture(std::span<const std::byte> file) {
    constexpr size_t WIDTH_AT = 16;
    constexpr size_t HEIGHT_AT = 20;
    if (file.size() < HEIGHT_AT + 4 || !asText(file).starts_with("\x89PNG")) {
        return engine::Picture::decode(file);
    }
    const auto number = [file](size_t at) {
        return static_cast<int>(std::accumulate(
            &file[at], &file[at + 4], 0U, [](uint32_t sum, std::byte byte) { return sum << 8 | uint32_t(byte); }));
    };
    return {number(WIDTH_AT), number(HEIGHT_AT), {}};
}
#endif

}  // namespace

Player::Player(engine::Engine::Settings settings) : _engine(in(_folder, settings)) {
#ifdef GAME_SANITIZE
    if (settings.recording) {
        _engine.resources().setPictureReader(&measurePicture);
    }
#endif
}

engine::Engine::Settings Player::forPictures(engine::Engine::Settings settings) {
    settings.offscreen = settings.offscreen || picturesFolder();
    settings.recording = !settings.offscreen;
    return settings;
}

void Player::frames(int count) {
    for (int i = 0; i < count; ++i) {
        _engine.runFrame(FRAME);
    }
}

void Player::seconds(double count) {
    const double end = _engine.clock().sinceStart() + count;
    while (_engine.clock().sinceStart() < end - FRAME / 2) {
        frames();
    }
}

bool Player::waitFor(const std::function<bool()>& condition, double seconds) {
    const double end = _engine.clock().sinceStart() + seconds;
    while (!condition()) {
        if (_engine.clock().sinceStart() > end) {
            return false;
        }
        if (_engine.web().isBusy()) {  // servers don't go by our clock
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            _engine.runFrame(0.001);
        } else {
            frames();
        }
    }
    return true;
}

void Player::moveMouse(Vec2 point) {
    _mouse = point;
    _engine.input().setMouse(fromBottom(point), _engine.input().isMouseDown());
    frames();
}

void Player::press(Vec2 point) {
    _mouse = point;
    _engine.input().setMouse(fromBottom(point), true);
    frames();
}

void Player::release() {
    _engine.input().setMouse(fromBottom(_mouse), false);
    frames();
}

void Player::click(Vec2 point) {
    press(point);
    release();
}

void Player::drag(Vec2 from, Vec2 to) {
    press(from);
    for (int step = 1; step <= STEPS_OF_A_DRAG; ++step) {
        moveMouse(from + (to - from) * (static_cast<float>(step) / STEPS_OF_A_DRAG));
    }
    release();
}

void Player::touch(Vec2 point, int finger) {
    const auto& touches = _engine.input().touches();
    const bool isDown = std::ranges::find(touches, finger, &engine::TouchRecord::id) != touches.end();
    const engine::TouchPhase phase = isDown ? engine::TouchPhase::Moved : engine::TouchPhase::Began;
    _engine.input().setTouch({.id = finger, .position = fromBottom(point), .phase = phase});
    frames();
}

void Player::lift(int finger) {
    for (engine::TouchRecord touch : _engine.input().touches()) {
        if (touch.id == finger) {
            touch.phase = engine::TouchPhase::Ended;
            _engine.input().setTouch(touch);
            break;
        }
    }
    frames();
}

void Player::press(engine::Key key) {
    _engine.input().press(key);
    frames();
    _engine.input().release(key);
    frames();
}

void Player::type(std::string_view text) {
    _engine.input().type(text);
    frames();
}

engine::Picture Player::picture() {
    _engine.mainCamera.render();
    return _engine.graphics().read(nullptr);
}

void Player::savePicture(std::string_view name) {
    if (const char* const folder = picturesFolder()) {
        engine::Files(folder).write(std::string(name) + ".png", picture().toPng());
    }
}

Player::Vec2 Player::fromBottom(Vec2 point) {
    return {point.x, static_cast<float>(_engine.screen().height()) - point.y};
}

}  // namespace game::test
