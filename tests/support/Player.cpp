/*
 * Drives an engine frame by frame and feeds it input. The input methods turn a point from the
 * top-left origin to the engine's bottom-left one, set the new state and then run a frame, so that
 * the game sees one state before the next replaces it. The last mouse position is kept, because
 * release() takes no point.
 */
#include "tests/support/Player.h"

#include <algorithm>
#include <chrono>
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
    if (settings.utcMilliseconds == 0) {
        settings.utcMilliseconds = Player::START_TIME_MS;
    }
    return settings;
}

const char* picturesFolder() {
    return std::getenv("PICTURES");
}

#ifdef GAME_SANITIZE
/// Gives the picture of a file its size and no pixels. Decoding all pictures is half of a game's start here.
engine::Picture measurePicture(std::span<const std::byte> file) {
    // Reads a number with its highest byte first: 0x01 0x2C gives 1 << 8 | 0x2C, which is 300.
    const auto number = [file](size_t at, size_t bytes) {
        int result = 0;
        for (const std::byte byte : file.subspan(at, bytes)) {
            result = result << 8 | std::to_integer<int>(byte);
        }
        return result;
    };
    constexpr size_t LEAST = 24;  // bytes of a PNG up to the end of its height
    if (file.size() >= LEAST && asText(file).starts_with("\x89PNG")) {
        return {number(16, 4), number(20, 4), {}};
    }
    // A JPEG consists of segments. The size is in the one that begins the frame, of kind 0xC0 or, progressive, 0xC2.
    for (size_t at = 2; at + 9 <= file.size() && file[at] == std::byte{0xFF}; at += 2 + number(at + 2, 2)) {
        if (file[at + 1] == std::byte{0xC0} || file[at + 1] == std::byte{0xC2}) {
            // The height comes before the width in this segment, so the two are read in reverse
            // order.
            return {number(at + 7, 2), number(at + 5, 2), {}};
        }
    }
    return engine::Picture::decode(file);  // which says what is wrong with it
}
#endif

}  // namespace

Player::Player(engine::Engine::Settings settings) : _engine(in(_folder, settings)) {
#ifdef GAME_SANITIZE
    // The measuring reader gives no pixels, so it is used only for recording; drawing offscreen
    // needs the real pictures.
    if (settings.recording) {
        _engine.resources().setPictureReader(&measurePicture);
    }
#endif
}

engine::Engine::Settings Player::forPictures(engine::Engine::Settings settings) {
    settings.offscreen = settings.offscreen || picturesFolder();
    // Recording becomes the opposite of offscreen, whatever the caller passed for it.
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
    // Half a frame of slack absorbs rounding: seconds(1) runs 60 frames, and no 61st when the
    // clock shows 0.9999999 after them.
    while (_engine.clock().sinceStart() < end - FRAME / 2) {
        frames();
    }
}

bool Player::waitFor(const std::function<bool()>& condition, double seconds) {
    const double end = _engine.clock().sinceStart() + seconds;
    // The condition comes before the time limit, so one that already holds returns true without
    // running a frame.
    while (!condition()) {
        if (_engine.clock().sinceStart() > end) {
            return false;
        }
        // Here each turn sleeps a millisecond and moves the clock by as much, so the limit is
        // about real time. Whole frames without sleep would use it up before a server could reply.
        if (_engine.web().isBusy() && _engine.web().replyInterval() == 0) {  // servers don't go by our clock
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
    // The button keeps its state, so the same method moves a free mouse and one that drags.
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
        // The last step is 5/5 and lands on the target: from x 0 to 100 the mouse visits 20, 40,
        // 60, 80 and 100. With the press and the release a drag takes seven frames.
        moveMouse(from + (to - from) * (static_cast<float>(step) / STEPS_OF_A_DRAG));
    }
    release();
}

void Player::touch(Vec2 point, int finger) {
    const auto& touches = _engine.input().touches();
    // A finger that is already down moves and an unknown one begins, so the caller needn't say
    // which.
    const bool isDown = std::ranges::find(touches, finger, &engine::TouchRecord::id) != touches.end();
    const engine::TouchPhase phase = isDown ? engine::TouchPhase::Moved : engine::TouchPhase::Began;
    _engine.input().setTouch({.id = finger, .position = fromBottom(point), .phase = phase});
    frames();
}

void Player::lift(int finger) {
    // Works on a copy, which keeps the last position and changes only the phase. For a finger that
    // isn't down nothing is set, but a frame still runs.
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
    // Down and up are a frame apart, so that the game has a frame in which the key is held.
    frames();
    _engine.input().release(key);
    frames();
}

void Player::type(std::string_view text) {
    _engine.input().type(text);
    frames();
}

engine::Picture Player::picture() {
    // Renders the current state without running a frame, so taking a picture doesn't advance the
    // clock.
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
