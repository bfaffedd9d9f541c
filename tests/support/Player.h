// Plays the game in a test as a person would: looks, clicks, drags, types, waits.
#pragma once

#include <functional>
#include <string_view>

#include "platform/context/AppContext.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Input.h"
#include "platform/engine/Picture.h"
#include "tests/support/FreshFolder.h"

namespace game::test {

/// Has an engine with an empty data folder, unless the settings name one. Its clock goes by the frames run here, 60 to
/// a second, so nothing sleeps, and begins on the same day whenever the test runs, unless the settings name another.
/// Points are pixels from the top-left corner, as on a picture of the screen.
class Player {
public:
    using Vec2 = engine::Vec2;

    /// Friday, 2021-03-05 12:00:00 UTC.
    static constexpr int64_t START_TIME_MS = 1'614'945'600'000;

    /// For picture() the settings must be {.offscreen = true}.
    explicit Player(engine::Engine::Settings settings = {.recording = true});

    /// The settings for recording, or for drawing offscreen where the environment has PICTURES=folder.
    static engine::Engine::Settings forPictures(engine::Engine::Settings settings = {});

    engine::Engine& game() { return _engine; }
    /// Empty at first: a test adds the members that it needs. A game that is started brings a context of its own.
    context::AppContext& context() { return _context; }

    void frames(int count = 1);
    void seconds(double count);
    /// Runs frames until the condition holds; false when that takes longer than so many seconds.
    bool waitFor(const std::function<bool()>& condition, double seconds = 10);

    /// Each of these takes the frames that the game needs to see it.
    void moveMouse(Vec2 point);
    void press(Vec2 point);
    void release();
    void click(Vec2 point);
    void drag(Vec2 from, Vec2 to);

    /// Fingers are numbered from 0, and stay down until they are lifted.
    void touch(Vec2 point, int finger = 0);
    void lift(int finger = 0);

    void press(engine::Key key);
    void type(std::string_view text);

    /// What is on the screen now.
    engine::Picture picture();
    /// Saves it as NAME.png where the environment has PICTURES=folder; needs the settings of forPictures().
    void savePicture(std::string_view name);

private:
    Vec2 fromBottom(Vec2 point);

    FreshFolder _folder;
    engine::Engine _engine;
    context::AppContext _context;
    Vec2 _mouse;
};

}  // namespace game::test
