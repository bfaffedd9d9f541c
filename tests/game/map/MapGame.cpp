/*
 * Drives the running game for tests of the map: it plays levels by sending their commands to the
 * server, moves between locations through the state manager, and records requests for dialogs.
 * What a played level leaves behind goes into the repository's shared level result and into the
 * user, where the map finds it. Methods that ask for an answer or another state run the game until
 * it is there, so a test can go on at once. The recorder listens from the constructor on and
 * continues after dialogs are allowed.
 */
#include "tests/game/map/MapGame.h"

#include <sstream>

#include "devtools/packedLevelDifficulty.h"
#include "flow/StateManager.h"
#include "match3/levels/LocationManager.h"
#include "net/ApiConnector.h"
#include "platform/base/Json.h"
#include "platform/tween/Tweens.h"
#include "player/M3Repository.h"
#include "player/commands/LevelCommands.h"
#include "player/user/M3User.h"
#include "player/user/User.h"

namespace game::test {

MapGame::MapGame(const std::string& server, engine::Engine::Settings settings)
    : EmptyGame(server, std::move(settings)) {
    // The dialog manager doesn't report a request for an id that it doesn't know.
    std::istringstream ids(
        "DailyBonusTemplate WelcomeBackTemplate AdminRewardDialog SaleFreeTemplate WinterSaleTemplate StorylineDialog "
        "LocationCompleteTemplate BonusLocCompleteTemplate GetEventTemplate EventTemplate EventCallTemplate "
        "PopupBonusLocOpen BoostersUnlockTemplate PresentDialogTemplate MAP_MENU_DIALOG PiggyBankBuy EventsMain "
        "ShopLifeTemplate ShopCoinTemplate NoStarsTemplate MailBoxNoStarsDialog LastLocationTemplate "
        "GameStartTemplate GameStartHardTemplate GameStartBossTemplate PopupEventLevels PopupEventSingle EventReward");
    for (std::string id; ids >> id;) {
        // Only ids that are still unknown get an empty factory, so the real dialogs keep theirs
        // and can open after allowDialogs().
        if (!dialogs().isDialogRegistered(id)) {
            dialogs().registerDialog(id, [] { return nullptr; });
        }
    }
    // The refusal lasts as long as this hold does, which is why it is kept in a member.
    _dialogsRefused = dialogs().lockAddDialogs();
    player::M3Repository::getInstance().eventDispatcher().addEventListener(shell::DialogEvent::CREATE_DIALOG,
                                                                           {_recorder.get(), &Recorder::onRequest});
}

// Notes each request in order, but keeps just the latest parameter for an id. takeRequests()
// empties the ids and leaves the parameters, so paramsOf() still works after it.
void MapGame::Recorder::onRequest(shell::DialogEvent& event) {
    const shell::DialogQueueNode& request = *event.queueNode;
    ids.push_back(request.windowName);
    params[request.windowName] = request.windowParam;
}

std::vector<std::string> MapGame::takeRequests() {
    return std::exchange(_recorder->ids, {});
}

// Sends a command and runs the game until the reply is there. The closure writes into a local
// variable, so the wait has to come before the return. A null value means that there is no answer
// yet.
Value MapGame::call(const Ref<net::Method>& method) {
    Value reply;
    net::ApiConnector::getInstance().call(
        method, net::ReplyCallback::closure(_recorder.get(), [&reply](const Value& value) { reply = value; }));
    waitUntil(method->method() + " is answered", [&] { return !reply.isNull(); });
    return reply.edit("response");
}

void MapGame::play(int level, int stars) {
    player::M3User& user = player::M3User::instance();
    player::LevelResultDO& result = player::M3Repository::getInstance().levelResult;
    // Read before the commands, because the reply overwrites the level's stars. A level that had 1
    // star and is now won with 3 thus has two new ones.
    result.previousStar = user.getLevelStar(level);
    call(make<player::MethodLevelBegin>(level, 0, false, false, false, 0));
    // The score follows the stars: 3 stars give 3000 points, and a lost level gives 0.
    const Value response = call(make<player::MethodLevelEnd>(level, 1000 * stars, stars, stars > 0, 0, 0,
                                                             devtools::packedLevelDifficulty(level)));
    player::User::instance().updateData(response);
    const Ref<player::UserLevel> openedBonusLevel = user.updateLevel(response["openedBonusLv"]);
    const Ref<player::UserLevel> openedLevel = user.updateLevel(response["openedLv"]);
    const Ref<player::UserLevel> ended = user.updateLevel(response["ended"]);
    result.result = stars > 0 ? player::LevelResultDO::LEVEL_WON : player::LevelResultDO::LEVEL_FAILED;
    // A lost level leaves no ended level in the result.
    result.setEndedLevel(stars > 0 ? ended : nullptr);
    // If the win opens both an ordinary and a bonus level, the ordinary one is reported.
    result.openedLevel = openedLevel ? openedLevel : openedBonusLevel;
    result.bonusLocationOpened = !response["rewardBonusLocation"].isNull();
}

void MapGame::winLevels(int first, int last, int stars) {
    for (int level = first; level <= last; ++level) {
        play(level, stars);
    }
    // Otherwise the last win would still be there at the next entry, and the map would treat it as
    // just played.
    player::M3Repository::getInstance().levelResult.clean();
}

player::M3GameConfig& MapGame::config() {
    return context::AppContext::get<player::M3GameConfig>();
}

void MapGame::updateUser(std::string_view json) {
    player::User::instance().updateData(readJson(json).value());
}

// The cast is to a reference, so it throws if the current state isn't a map.
screens::MapState& MapGame::map() {
    return dynamic_cast<screens::MapState&>(*flow::StateManager::getInstance().currentState());
}

screens::MapState& MapGame::enter(int location, shell::GameStateData data) {
    // Comes before the request for the state, so that what the entry itself asks for is recorded
    // for the test.
    takeRequests();
    data.location = match3::LocationManager::getInstance().getLocationById(location);
    flow::StateManager::getInstance().manualStateRequest(shell::StateIds::MAP, data);
    waitUntil("the map has started", [] { return flow::StateManager::getInstance().isStateStarted(); });
    return map();
}

screens::MapState& MapGame::waitForMap(int location) {
    waitUntil("the map shows location " + std::to_string(location), [location] {
        // That a state has started isn't enough, since it may still be the map that is about to be
        // left. Its location has to match too.
        return flow::StateManager::getInstance().isStateStarted() && map().location()->location == location;
    });
    return map();
}

double MapGame::settle() {
    // Measured by the clock of the animations, so the result is in game time.
    const double start = tween::Tweens::time();
    waitUntil("the entry sequence has ended", [] { return !dialogs().isWaitViewVisible(); });
    return tween::Tweens::time() - start;
}

void MapGame::leave() {
    flow::StateManager::getInstance().manualStateRequest(EmptyApp::STATE, {});
    waitUntil("the map is left", [] { return flow::StateManager::getInstance().isStateStarted(); });
}

void MapGame::tapLevel(int level) {
    map().camera().scrollMapToLevel(level);
    // Lets the scrolling reach the screen, so that the tap meets the marker at its new place.
    player().frames();
    const std::string name = "lvl" + std::to_string(level);
    tap(name + "." + map().locationView().findLabelOrEvent(level)->name());
}

}  // namespace game::test
