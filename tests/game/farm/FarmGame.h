// The fixture of the tests that play on the farm.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "net/Method.h"
#include "player/speech/ScenarioConfig.h"
#include "screens/farm/MetagameState.h"
#include "tests/game/EmptyGame.h"

namespace game::test {

/// The running game with a new player, on the farm. The server's time goes by the frames.
///
///     FarmGame game(FarmGame::Outside);   // prepare first: what happens off the farm opens no dialogs
///     game.reachLevel(3);
///     game.build("crop1");
///     game.enter();
///     game.tapObject("crop1");
///     game.skipTime(60);
///
/// Objects are named by their tags. The characters' speeches are off, unless a test asks for them.
class FarmGame : public EmptyGame {
public:
    enum Start { OnTheFarm, Outside };

    /// With the URL of a server, the game is online.
    explicit FarmGame(Start start = OnTheFarm, const std::string& server = {}, engine::Engine::Settings settings = {});

    /// Turns the game's own speeches on, until a restart.
    void allowSpeeches() const;
    /// Asks for the farm, and runs until it has started and its camera rests.
    void enter();
    /// Goes to the empty state.
    void leave();
    /// Quits the game, starts it again and enters the farm.
    void restart();

    static screens::MetagameState& state();
    static farm::BuilderField& field() { return *state().getField(); }
    static farm::FarmUser& user() { return farm::FarmUser::instance(); }
    static farm::FarmGameConfig& config() { return farm::FarmGameConfig::instance(); }

    // Preparing the farm, by real commands.

    /// Sends the command and returns its reply.
    Value call(const Ref<net::Method>& method);
    /// Any item of a reward: "wheat", "farmStars", "farmMoney", "xp", "coins".
    void give(std::string_view item, int count);
    /// Gives the experience that is missing for this farm level.
    void reachLevel(int level);
    /// Gives what is missing to build this level.
    void giveCosts(const farm::BuildingDO& next);
    /// Starts the building's next level and gives what that costs. Checks no requirements.
    void startBuilding(std::string_view tag);
    /// Does so, skips the wait and finishes, until the building has this level.
    void build(std::string_view tag, int level = 1);
    /// Every building in its last level.
    void buildEverything();
    /// Moves the clock on without running the frames between, and lets the field notice.
    void skipTime(double seconds);

    // Touches.

    /// Throws std::runtime_error where the field has no such object.
    template <class T = farm::BuildingBase>
    static Ref<T> object(std::string_view tag) {
        const Ref<T> found = field().getObjectAs<T>(farm::TagSelector{tag});
        return found ? found : throw std::runtime_error("The field has no such object: " + std::string(tag));
    }
    /// Where an iso point, and the middle of an object's footprint, are on the stage now.
    static Point onStage(Point iso);
    static Point onStage(std::string_view tag);
    /// Puts the object in the middle of the screen.
    void lookAt(std::string_view tag);
    /// Moves the camera so that what is at one point of the stage comes to another.
    void pan(Point from, Point to);
    /// These two move the camera there first, unless the point is near the middle of the screen.
    void tapCell(Point iso);
    void tapObject(std::string_view tag);

    // What has happened since the last call.

    /// Until the Hold ends, requests for dialogs are recorded and then refused.
    static Hold refuseDialogs();
    /// The ids of the dialogs that were requested. The dialog manager doesn't report ids that aren't registered.
    std::vector<std::string> takeRequests();
    /// The parameters of the latest request for this dialog.
    template <class Params>
    Ref<Params> paramsOf(shell::DialogKey<Params> key) const {
        return std::dynamic_pointer_cast<Params>(_recorder->params.at(std::string(key.id)));
    }

private:
    struct Recorder : Object {
        void onRequest(shell::DialogEvent& event);

        std::vector<std::string> ids;
        std::map<std::string, Ref<Object>> params;
    };

    void prepare();

    player::ScenarioConfig _speeches;
    Ref<Recorder> _recorder = make<Recorder>();
};

}  // namespace game::test
