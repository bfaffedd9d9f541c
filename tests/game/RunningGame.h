// The fixture of all tests that play the whole game.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "display/tree/DisplayObject.h"
#include "game/start/BasePreloader.h"
#include "player/config/ScenarioProcessor.h"
#include "player/tutorial/TutorialConfig.h"
#include "tests/support/LogLines.h"
#include "tests/support/Player.h"

namespace game::test {

/// The real application from its preloader on, on a driven clock and in a data folder of its own.
///
///     RunningGame game(&make<app::AppBase>);
///     game.tap("PopupCanvas.ButtonPlay");
///     game.waitFor("LevelPanel");
///     game.picture("first-level");
///     game.quitAndStartAgain();
///
/// With a UTC time in the settings each run goes the same way: that clock is driven too, and a server, which should
/// have a seed then (StandInServer.h), answers from one frame to the next.
///
/// Objects are found by a path of display names, each a descendant of the one before it; only visible objects count,
/// and of several the topmost. A step that can't be done throws std::runtime_error, which ends the test with its
/// message. Any logged error fails the test, unless the test has taken it with log.takeErrors().
///
/// The tutorial's lessons and the map's story are left out unless the test calls enableLessons().
///
/// The game only records its draw calls, unless the environment has PICTURES=folder: then it draws offscreen.
class RunningGame {
public:
    /// The game has no server unless a URL is given, and a fresh data folder unless the settings name one.
    explicit RunningGame(app::BasePreloader::ApplicationFactory application, engine::Engine::Settings settings = {},
                         std::string server = {});
    ~RunningGame();

    /// Runs frames and gives touches, keys and text. Another one after quitAndStartAgain().
    Player& player() { return *_player; }

    /// Gives the player the lessons that a real one gets, also after a restart. A game that is running starts its
    /// tutorial anew, so a lesson that waits for a screen comes with the next visit.
    void enableLessons();

    /// Null while no such object is visible.
    display::DisplayObject* find(std::string_view path) const;

    /// Each waits for at most so many seconds of the game's time.
    display::DisplayObject& waitFor(std::string_view path, double seconds = PATIENCE);
    void waitUntilGone(std::string_view path, double seconds = PATIENCE);
    void waitUntil(std::string_view what, const std::function<bool()>& condition, double seconds = PATIENCE);

    /// Whether no more than so many tweens and delayed calls are left, once jingles have ended and sounds are unloaded.
    bool tweensComeDownTo(size_t count);

    /// Waits until a touch in the middle of the object would reach it, then clicks there.
    void tap(std::string_view path);
    /// The same without waiting; false if a touch would not reach it now.
    bool tapIfPossible(std::string_view path);
    /// All these points are on the stage. A tap waits for as long as the game would take it for half of a double click.
    void tapAt(Point point);
    /// Makes a double click of the last tap, with so many seconds from press to press.
    void tapAgain(double secondsBetween = 0.15);
    void drag(Point from, Point to);
    void dragAlong(const std::vector<Point>& path);
    /// A finger for each path goes down, in turns they move to the end of their paths, and then they are lifted.
    void dragFingers(const std::vector<std::pair<Point, Point>>& paths);

    /// Changes the size of the window, and runs the frame that lays the screen out again.
    void resize(int width, int height);

    /// Ends the game as closing its window does. Only quitAndStartAgain() may follow.
    void quit();
    /// Starts a new engine on the same data folder. A driven UTC clock goes on from where it was.
    void quitAndStartAgain();

    /// Saves the screen as NAME.png where PICTURES names a folder.
    void picture(std::string_view name);

    LogLines log;

private:
    static constexpr double PATIENCE = 30;

    void start();
    void withholdLessons();

    app::BasePreloader::ApplicationFactory _application;
    engine::Engine::Settings _settings;
    std::string _server;
    FreshFolder _dataFolder;
    bool _hasLessons = false;
    std::optional<player::TutorialConfig> _withheldLessons;
    player::ScenarioProcessor _withheldStory;
    std::optional<Player> _player;
    struct {
        Point place;
        double time = 0;
    } _lastTap;
};

}  // namespace game::test
