#pragma once

#include <map>
#include <string>
#include <vector>

#include "net/Method.h"
#include "player/config/M3GameConfig.h"
#include "screens/map/MapState.h"
#include "shell/dialogs/DialogEvent.h"
#include "tests/game/EmptyGame.h"

namespace game::test {

/// The running game for tests of the map. Levels are played by their commands, without a board. Requests for dialogs
/// are recorded and then refused, so that no test depends on what a dialog does.
class MapGame : public EmptyGame {
public:
    explicit MapGame(const std::string& server = {}, engine::Engine::Settings settings = {});

    /// Plays a level and leaves its result for the map, as the level's dialogs do. With 0 stars it is lost.
    void play(int level, int stars);
    /// Wins all these levels, and leaves no result.
    void winLevels(int first, int last, int stars = 1);
    static player::M3GameConfig& config();
    /// Changes the user as a reply with this JSON does.
    static void updateUser(std::string_view json);

    /// Asks for the map, and runs until it has started. Its entry sequence may still be playing.
    screens::MapState& enter(int location, shell::GameStateData data = {});
    /// Runs until the map of this location has started.
    screens::MapState& waitForMap(int location);
    /// Runs until the entry sequence has ended. Returns the seconds that this took.
    double settle();
    /// Goes to the empty state.
    void leave();
    /// Scrolls to the level and taps its marker.
    void tapLevel(int level);

    /// The ids of the dialogs that were requested since the last call, or the last enter().
    std::vector<std::string> takeRequests();
    /// The parameters of the latest request for this dialog.
    template <class Params>
    Ref<Params> paramsOf(shell::DialogKey<Params> key) const {
        return std::dynamic_pointer_cast<Params>(_recorder->params.at(std::string(key.id)));
    }
    /// From now on dialogs really open.
    void allowDialogs() { _dialogsRefused.release(); }

    static screens::MapState& map();

private:
    struct Recorder : Object {
        void onRequest(shell::DialogEvent& event);

        std::vector<std::string> ids;
        std::map<std::string, Ref<Object>> params;
    };

    Value call(const Ref<net::Method>& method);

    Ref<Recorder> _recorder = make<Recorder>();
    Hold _dialogsRefused;
};

}  // namespace game::test
