/*
 * Reads the command line, opens the engine and runs the game, either in a window or unseen until a
 * picture is saved. play() locks the data folder and loads a scene whose splash leads to
 * startGame(). If the game can't begin, startGame() keeps the exception in `failure` and shows the
 * reason, and play() throws it again once the frames have ended. main() prints the message of such
 * an error and returns 1.
 */
#include <fcntl.h>
#include <fmt/format.h>
#include <sys/file.h>

#include <cerrno>
#include <charconv>
#include <cmath>
#include <fstream>
#include <iostream>
#include <span>
#include <stdexcept>

#include "game/AppBase.h"
#include "game/start/DovizudivPreloader.h"
#include "game/start/FailedStart.h"
#include "game/start/Splash.h"
#include "platform/base/heap.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Files.h"
#include "platform/engine/Graphics.h"
#include "platform/engine/Picture.h"
#include "platform/engine/Web.h"
#include "shell/Repository.h"

using namespace game;
using engine::Engine;

namespace {

constexpr double SPLASH_TIME = 0.3;  // seconds

constexpr std::string_view HELP =
    "Opens the game in a window. Unless a server is named, it plays offline and sends nothing anywhere.\n"
    "\n"
    "  --online         (./play only) start the stand-in server beside the game, and play with it\n"
    "  --server URL     play with the server at this address\n"
    "  --picture FILE   draw without a window, and save what there is to see as a PNG\n"
    "  --after SECONDS  when that is: 5 seconds after the start if not given\n"
    "  --help           show this\n";

// An empty server means playing offline, and an empty picture means playing in a window. `after`
// matters only together with a picture.
struct Options {
    bool help = false;
    std::string server;
    std::string picture;
    double after = 5;
};

double parseSeconds(std::string_view text) {
    double seconds = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), seconds);
    // from_chars stops at the first character that doesn't fit, so "5s" is caught by comparing the
    // end. It also accepts "inf" and "nan", which are refused here: with an infinite time
    // savePicture() would go on running frames.
    if (error != std::errc() || end != text.data() + text.size() || !std::isfinite(seconds) || seconds < 0) {
        throw std::invalid_argument(fmt::format("\"{}\" is not a number of seconds", text));
    }
    return seconds;
}

Options parse(std::span<char*> arguments) {
    Options options;
    for (size_t i = 0; i < arguments.size(); ++i) {
        const std::string_view name = arguments[i];
        // Moves `i` on to the value, so the loop continues behind it. The next argument is taken
        // whatever it looks like: "--server --help" gives a server named "--help".
        const auto value = [&]() -> std::string_view {
            if (++i == arguments.size()) {
                throw std::invalid_argument(fmt::format("{} needs a value", name));
            }
            return arguments[i];
        };
        if (name == "--help") {
            options.help = true;
        } else if (name == "--server") {
            options.server = value();
        } else if (name == "--picture") {
            options.picture = value();
            // An empty name would otherwise mean that no picture is wanted, and open a window.
            if (options.picture.empty()) {
                throw std::invalid_argument("--picture needs the name of a file");
            }
        } else if (name == "--after") {
            options.after = parseSeconds(value());
        } else {
            // "--online" is refused here as well, since it is an option of ./play and not of this
            // program.
            throw std::invalid_argument(fmt::format("there is no option {}; --help lists them", name));
        }
    }
    return options;
}

/// Two games with one data folder would overwrite each other's progress. The lock lasts until the process ends, however
/// that happens.
void lockDataFolder() {
    constexpr const char* LOCK_FILE = "lock";
    const engine::Files files;
    try {
        // The file has to exist before open() below, which doesn't create it. Appending nothing
        // leaves its content alone.
        files.append(LOCK_FILE, "");
    } catch (const std::exception&) {
        return;  // no game can save there
    }
    // The descriptor is left open on purpose, because closing it would release the lock. O_CLOEXEC
    // keeps it out of programs started from here, which could otherwise hold the lock after the
    // game has ended.
    const int lock = open((files.folder() / LOCK_FILE).c_str(), O_RDONLY | O_CLOEXEC);
    // LOCK_NB makes flock() return at once instead of waiting for the other game. Only a lock held
    // elsewhere stops the start; other errors are passed over.
    if (flock(lock, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK) {
        throw std::runtime_error(
            fmt::format("the game is running already, with the data folder {}", files.folder().string()));
    }
}

std::unique_ptr<Engine> openEngine(bool offscreen) {
    try {
        return std::make_unique<Engine>(Engine::Settings{.offscreen = offscreen});
    } catch (const std::runtime_error& error) {
        throw std::runtime_error(fmt::format("{}, or use --picture FILE", error.what()));
    }
}

/// Why the game couldn't begin; null when it could. The player reads it in the window.
std::exception_ptr failure;

void startGame(const std::string& server) {
    try {
        Engine::current().add(make<app::DovizudivPreloader>(&make<app::AppBase>, server), Engine::Stage::Host);
    } catch (const std::exception& error) {
        // Besides telling play() what to throw, this ends the wait in savePicture() early.
        failure = std::current_exception();
        Engine::current().add(make<app::FailedStart>(error.what()), Engine::Stage::Host);
    }
}

void startSplash(const std::string& server) {
    // The callback gets its own copy of the address, since it runs after this function has
    // returned.
    Engine::current().add(make<app::Splash>([server] { startGame(server); }, SPLASH_TIME), Engine::Stage::Host);
}

void savePicture(Engine& engine, const Options& options) {
    constexpr double FRAME = 1.0 / 60;
    // Time is counted in frames and not by the clock: 5 seconds are about 300 frames, however long
    // they take to compute. With 0 no frame is run before the picture is drawn.
    for (double time = 0; time < options.after && !failure; time += FRAME) {
        engine.runFrame(FRAME);
    }
    engine.mainCamera.render();
    // Written in place, so that the name may be a link or a device.
    std::ofstream file(options.picture, std::ios::binary);
    // Flushing before the check brings a write error, such as a full disk, to light here; the
    // stream's destructor wouldn't report it. A file that couldn't be opened fails the same check.
    if (!(file << asText(engine.graphics().read(nullptr).toPng())).flush()) {
        throw std::runtime_error(fmt::format("{} can't be written", options.picture));
    }
    // Checked after saving, so the picture is there to look at even when the run counts as failed.
    if (const shell::Repository* const repository = shell::Repository::getInstance();
        repository && repository->hasFailed()) {
        throw std::runtime_error("the game has stopped with an error");
    }
}

void play(const Options& options) {
    // Comes before the engine is opened, so a second game ends without showing a window.
    lockDataFolder();
    useHugePagesForTheHeap();
    const std::unique_ptr<Engine> engine = openEngine(!options.picture.empty());
    if (options.server.empty()) {
        // Done before the scene is loaded, so the game finds the web cut off from its start.
        engine->web().cutOff();
    }
    engine->loadScene([server = options.server] { startSplash(server); });
    if (options.picture.empty()) {
        engine->run();
    } else {
        savePicture(*engine, options);
    }
    // Makes the program return 1 even though the player has already seen the reason in the window.
    if (failure) {
        std::rethrow_exception(failure);
    }
}

}  // namespace

int main(int count, char** arguments) {
    try {
        // The first argument is the program's name and no option.
        const Options options = parse(std::span(arguments, static_cast<size_t>(count)).subspan(1));
        if (options.help) {
            std::cout << HELP;
        } else {
            play(options);
        }
        return 0;
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
