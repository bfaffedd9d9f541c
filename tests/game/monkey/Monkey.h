#pragma once

#include <map>
#include <random>
#include <string>
#include <string_view>
#include <vector>

#include "tests/game/RunningGame.h"
#include "tests/game/online/StandInProcess.h"

namespace game::test {

/// Does to a running game all that a player can do, at random: taps what can be tapped, plays moves, drags, types,
/// presses Back, turns the wheel and the window, leaves the game for hours, loses the connection and restarts.
///
/// It prints each action at once, so that also after a crash the last lines tell what led to it.
class Monkey {
public:
    /// The seed determines all actions. With a server, the game must be connected to that.
    Monkey(RunningGame& game, unsigned seed, const StandInProcess* server = nullptr);

    /// Throws std::runtime_error when an error is logged, when nothing on the screen takes a touch any more, when the
    /// screen stays the same whatever is done, or when a game that was quit leaves memory behind.
    void play(double seconds);

private:
    /// Something that the monkey can do. `act` returns false if it isn't possible now.
    struct Action {
        int weight;
        bool (Monkey::*act)();
    };

    int below(size_t count) { return static_cast<int>(_random() % count); }
    bool isOneIn(int count) { return below(static_cast<size_t>(count)) == 0; }
    template <class List>
    const auto& anyOf(const List& list) {
        return *std::next(std::begin(list), below(std::size(list)));
    }
    /// Any item of the list; half of the time the one that was used least, so that the monkey gets about.
    template <class List, class Name>
    const auto& anyOfNew(const List& list, Name name) {
        const auto usesOf = [&](const auto& each) { return _uses[name(each)]; };
        const auto& chosen = isOneIn(2) ? anyOf(list) : *std::ranges::min_element(list, {}, usesOf);
        ++_uses[name(chosen)];
        return chosen;
    }
    Point anyPoint();

    void actAnyhow();
    bool isBoredByDialog();
    bool tapSomething();
    bool tapAnywhere();
    bool dragSomething();
    bool closeDialog() { return tapDialogButton("Close"); }
    bool tapDialogButton(std::string_view name);
    bool playBoard();
    bool swapStones();
    bool followLesson();
    bool chooseLevel();
    bool useFarm();
    bool pressBack();
    bool useKeyboard();
    bool turnWheel();
    bool pinch();
    bool useThreeFingers();
    bool resize();
    bool leaveForAWhile();
    bool changeConnection();
    bool restart();

    double time() const;
    void wait(double seconds);
    void say(const std::string& action) const;
    /// Prints what the game has logged last.
    [[noreturn]] void fail(const std::string& fault) const;
    void expectNoLeak() const;
    void expectNoErrors();
    void expectAnAnswer();
    void expectChanges();

    RunningGame& _game;
    const StandInProcess* _server;
    std::mt19937 _random;
    size_t _heapAtStart = 0;
    double _timeOfEarlierRuns = 0;
    bool _isConnected = true;
    /// Whether a reply may have been lost in this run, and with it a reward that only the server knows of.
    bool _mayLackRewards = false;
    std::map<std::string, int> _uses;  // by names
    std::map<std::string, int> _actionsInDialogs;
    std::string _screen;
    double _timeOfLastChange = 0;
};

}  // namespace game::test
