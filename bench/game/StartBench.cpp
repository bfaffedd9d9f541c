// How long a player waits for the game, from the program's start on. The program runs as it does for players, but draws
// into memory.
#include <benchmark/benchmark.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <fstream>
#include <stdexcept>
#include <thread>

#include "tests/support/FreshFolder.h"

namespace game::app {
namespace {

using Time = std::chrono::steady_clock;

/// Runs the game with a data folder of its own, and ends it when this object is destroyed.
class Program {
public:
    // Starts the program without waiting for it. The vectors of pointers only borrow from the
    // strings, so all strings must stay unchanged until posix_spawn returns.
    explicit Program(std::vector<std::string> arguments = {}) {
        const std::string data = "XDG_DATA_HOME=" + _data.path().string();
        // Expects the game in the same folder as the running benchmark, whatever the working
        // directory is.
        std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "game";
        std::vector<char*> argv{program.data()};
        for (std::string& argument : arguments) {
            argv.push_back(argument.data());
        }
        argv.push_back(nullptr);
        // These three settings are the program's whole environment. It inherits nothing from the
        // benchmark, so a variable that it needs must be added here.
        std::vector<std::string> settings{data, "SDL_VIDEODRIVER=offscreen", "SDL_AUDIODRIVER=dummy"};
        std::vector<char*> environment;
        for (std::string& setting : settings) {
            environment.push_back(setting.data());
        }
        environment.push_back(nullptr);
        if (posix_spawn(&_id, program.c_str(), nullptr, nullptr, argv.data(), environment.data()) != 0) {
            throw std::runtime_error("can't start " + program);
        }
    }
    ~Program() {
        // An id of 0 means that there is no process to end. The check matters: kill with 0 would
        // signal the benchmark's own process group.
        if (_id > 0) {
            kill(_id, SIGKILL);
            waitUntilItEnds();
        }
    }
    // A copy would end and await the same process a second time.
    Program(const Program&) = delete;
    Program& operator=(const Program&) = delete;

    // Clears the id before it waits, so that the destructor doesn't signal a process that is
    // already gone and whose id may be in use again.
    void waitUntilItEnds() { waitpid(std::exchange(_id, 0), nullptr, 0); }

    void waitUntilItLogs(std::string_view text) const {
        const Time::time_point deadline = Time::now() + std::chrono::seconds(20);
        while (!hasLogged(text)) {
            if (Time::now() > deadline) {
                throw std::runtime_error("the game doesn't get to its first screen");
            }
            // Looking once a millisecond makes the measured time at most slightly too long,
            // without keeping a core busy.
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
    }

private:
    bool hasLogged(std::string_view text) const {
        // Reads the whole log anew each time. While the file doesn't exist yet, the text is empty
        // and the answer is false, so the caller goes on waiting.
        std::ifstream log(_data.path() / "farm-match3/logs/log.txt");
        const std::string lines(std::istreambuf_iterator<char>(log), {});
        return lines.find(text) != std::string::npos;
    }

    test::FreshFolder _data;
    pid_t _id = 0;
};

// Times everything in start(), including the destructors of the objects it creates.
template <class Start>
void measure(benchmark::State& state, Start start) {
    for (auto _ : state) {
        const Time::time_point begin = Time::now();
        start();
        state.SetIterationTime(std::chrono::duration<double>(Time::now() - begin).count());
    }
}

/// Includes the time that it takes to save the picture.
void firstPicture(benchmark::State& state) {
    const test::FreshFolder folder;
    // The program ends by itself here, and the destructor then finds nothing left to do.
    measure(state, [&] { Program({"--picture", folder.path() / "first.png", "--after", "0.1"}).waitUntilItEnds(); });
}
BENCHMARK(firstPicture)->Name("start-picture/within 300 ms")->UseManualTime()->Unit(benchmark::kMillisecond);

void firstScreen(benchmark::State& state) {
    // The temporary Program is destroyed within the measured call, so killing the process and
    // waiting for its end count too.
    measure(state, [] { Program().waitUntilItLogs("<< onFirstStateStarted"); });
}
BENCHMARK(firstScreen)->Name("start-screen/within 1000 ms")->UseManualTime()->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game::app
