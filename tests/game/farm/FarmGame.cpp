/*
 * Prepares and plays the farm in a running game on behalf of the tests. Goods, levels and
 * buildings are changed by commands that go through call(), which runs the game until the reply is
 * there, so each step sees the result of the one before. Waiting times are passed by moving the
 * game's clock. Touches are given in iso cells or object tags and converted to stage points, which
 * needs the farm to be the current state. A recorder listens to dialog requests from the start and
 * again after each restart.
 */
#include "tests/game/farm/FarmGame.h"

#include <cmath>

#include "display/tree/Scenery.h"
#include "farm/model/commands/BuildingCommands.h"
#include "farm/model/commands/FarmUserCommands.h"
#include "flow/StateManager.h"
#include "net/ApiConnector.h"
#include "platform/engine/Clock.h"
#include "player/M3Repository.h"
#include "player/config/GameConfig.h"
#include "player/rewards/RewardManager.h"
#include "player/rewards/RewardRequirementCheckParams.h"
#include "shell/dialogs/DialogEvent.h"

namespace game::test {

using flow::StateManager;

namespace {

// The middle of the footprint in iso coordinates: an object at (10, 20) that is 4 wide and 2 long
// gives (12, 21).
Point middleOf(const farm::BuilderObjectBase& object) {
    return {object.isoX + object.isoWidth / 2, object.isoY + object.isoLength / 2};
}

}  // namespace

FarmGame::FarmGame(Start start, const std::string& server, engine::Engine::Settings settings)
    : EmptyGame(server, std::move(settings)) {
    // Comes before enter(), so that dialogs requested while the farm starts are recorded and no
    // speech begins.
    prepare();
    if (start == OnTheFarm) {
        enter();
    }
}

void FarmGame::prepare() {
    // Moves the speeches out and leaves an empty configuration for the game. A second call on the
    // same configuration would overwrite the kept speeches with the empty one.
    _speeches = std::exchange(player::GameConfig::instance().speakConfig, player::ScenarioConfig());
    player::M3Repository::getInstance().eventDispatcher().addEventListener(shell::DialogEvent::CREATE_DIALOG,
                                                                           {_recorder.get(), &Recorder::onRequest});
}

void FarmGame::allowSpeeches() const {
    player::GameConfig::instance().speakConfig = _speeches;
}

void FarmGame::enter() {
    StateManager::getInstance().manualStateRequest(shell::StateIds::FARM, {});
    waitUntil("the farm has started", [] { return StateManager::getInstance().isStateStarted(); });
    player().seconds(farm::BuilderState::SCROLL_SECONDS);
}

void FarmGame::leave() {
    StateManager::getInstance().manualStateRequest(EmptyApp::STATE, {});
    waitUntil("the farm is left", [] { return StateManager::getInstance().isStateStarted(); });
}

void FarmGame::restart() {
    quitAndStartAgain();
    waitUntil("the game has started again", [] {
        // The repository's instance can be null while the game starts, so it is tested before
        // gameStarted is read.
        return shell::Repository::getInstance() && shell::Repository::getInstance()->gameStarted &&
               StateManager::getInstance().isStateStarted();
    });
    player().seconds(1);  // the preloader fades
    // The restarted game has its own configuration and repository, so the speeches are taken out
    // and the recorder is attached anew.
    prepare();
    enter();
}

screens::MetagameState& FarmGame::state() {
    screens::MetagameState* const state = screens::MetagameState::instance();
    return state ? *state : throw std::runtime_error("The farm is not the current state");
}

// Preparing the farm.

Value FarmGame::call(const Ref<net::Method>& method) {
    // The closure shares ownership of the reply, so the value stays valid for it even if the wait
    // below ends with an exception.
    const auto reply = std::make_shared<Value>();
    net::ApiConnector::getInstance().call(
        method, net::ReplyCallback::closure(_recorder.get(), [reply](const Value& value) { *reply = value; }));
    // An answer is recognised by the value being no longer null, so a command must reply with
    // something.
    waitUntil(method->method() + " is answered", [&] { return !reply->isNull(); });
    return *reply;
}

void FarmGame::give(std::string_view item, int count) {
    call(make<farm::MethodUserAddResources>(item, count));
}

void FarmGame::reachLevel(int level) {
    // Goes up one level at a time, because nextLevelDO() changes with each. With 55 xp and the
    // next level at 110, the first round gives 55. A level already reached leaves nothing to do.
    for (int next = user().level() + 1; next <= level; ++next) {
        give("xp", user().nextLevelDO().xp - user().xp());
    }
}

void FarmGame::giveCosts(const farm::BuildingDO& next) {
    const auto costs = make<player::RewardRequirementCheckParams>();
    player::RewardManager::getInstance().checkRewardRequirements(next.reward, farm::FarmAction::CREATE, costs, false);
    for (const player::RewardItem& cost : costs->allRequirements()) {
        // The farm level is a condition and not an item: q = -3 means reaching level 3, while
        // other costs are handed over as their positive amount.
        if (cost.itemName == "farmLevel") {
            reachLevel(std::abs(cost.q));
        } else {
            give(cost.itemName, std::abs(cost.q));
        }
    }
}

void FarmGame::startBuilding(std::string_view tag) {
    const Ref<farm::FarmBuilding> placed = user().getFarmBuildingByTag(tag);
    const farm::BuildingDO* const current = placed ? placed->info : config().buildingInfo.getByTag(tag, 0);
    // A placed building goes to its upgrade. One that isn't placed goes to the upgrade of its
    // level 0 if the configuration has one, and otherwise to level 1.
    const farm::BuildingDO* const next = current ? current->upgradeDO : config().buildingInfo.getByTag(tag, 1);
    if (!next) {
        throw std::runtime_error("No further level can be built of " + std::string(tag));
    }
    giveCosts(*next);
    // A building that isn't placed has no id yet. Where a level 0 exists, the command names that
    // one, although the costs given were those of the level after it.
    call(placed ? make<farm::MethodBuildStart>(placed->id, *next)
                : make<farm::MethodBuildStart>(std::nullopt, current ? *current : *next));
}

void FarmGame::build(std::string_view tag, int level) {
    // Each round gains at most one level. A level beyond the last ends in the exception from
    // startBuilding().
    while (user().getFarmBuildingCountByTag(tag, level) == 0) {
        Ref<farm::FarmBuilding> entity = user().getFarmBuildingByTag(tag);
        // A building that startBuilding() has already set to work is only finished here, not
        // started and paid for again.
        if (!entity || !entity->upgradeInfo) {
            startBuilding(tag);
            entity = user().getFarmBuildingByTag(tag);
        }
        if (entity->upgradeInfo) {
            // The extra second puts the clock safely past the end, since finishing too early would
            // be answered with an error.
            skipTime(entity->timeRemain() + 1);
            if (call(make<farm::MethodBuildFinish>(entity->id)).has("error")) {
                throw std::runtime_error("Can't finish building " + std::string(tag));
            }
        }
    }
}

void FarmGame::buildEverything() {
    for (const farm::BuildingDO* info : config().buildingInfo.all()) {
        // Of a chain of levels only the last is asked for, because build() passes through the
        // lower ones itself.
        if (info->parentDO ? !info->upgradeDO : !info->parentId().empty()) {
            build(info->tag, info->level);
        }
    }
}

void FarmGame::skipTime(double seconds) {
    engine::Clock& clock = player().game().clock();
    clock.setUtcMilliseconds(clock.utcMilliseconds() + std::llround(seconds * 1000));
    player().frames();
    // Outside the farm there is no field to tick; the clock has moved all the same.
    if (farm::BuilderField* const shown = farm::BuilderField::instance()) {
        shown->tick();
    }
}

// Touches.

Point FarmGame::onStage(Point iso) {
    // The conversion goes through the building layer, so it includes the camera's current scroll.
    // The point is outdated as soon as the camera moves.
    return field().getBuildingLayer().localToGlobal(farm::IsoField::isoToLocal(iso));
}

Point FarmGame::onStage(std::string_view tag) {
    return onStage(middleOf(*object(tag)));
}

void FarmGame::lookAt(std::string_view tag) {
    state().scrollToIsoCoords(middleOf(*object(tag)));
    player().frames();
}

void FarmGame::pan(Point from, Point to) {
    const Rectangle seen = state().scroll().currentPosition();
    // The view moves against its contents: to bring what is at x = 300 to x = 200, the scroll
    // position grows by 100.
    state().scroll().setPosition(Point{seen.x, seen.y} + from - to);
    player().frames();
}

void FarmGame::tapCell(Point iso) {
    const display::Stage& stage = *display::Scenery::current->stage();
    const auto width = static_cast<float>(stage.stageWidth);
    const auto height = static_cast<float>(stage.stageHeight);
    // Near the middle means the central half in both directions: on a stage of 960 by 640, x from
    // 240 to 720 and y from 160 to 480. The tap's point is calculated again afterwards, as
    // scrolling changes it.
    if (!Rectangle(width / 4, height / 4, width / 2, height / 2).contains(onStage(iso))) {
        state().scrollToIsoCoords(iso);
        player().frames();
    }
    tapAt(onStage(iso));
}

void FarmGame::tapObject(std::string_view tag) {
    tapCell(middleOf(*object(tag)));
}

// What has happened.

Hold FarmGame::refuseDialogs() {
    return dialogs().lockAddDialogs();
}

void FarmGame::Recorder::onRequest(shell::DialogEvent& event) {
    const shell::DialogQueueNode& request = *event.queueNode;
    // The ids keep their order and repetitions, while the parameters are kept only for the latest
    // request of each dialog.
    ids.push_back(request.windowName);
    params[request.windowName] = request.windowParam;
}

std::vector<std::string> FarmGame::takeRequests() {
    // Hands the list over and leaves it empty for the next call. The parameters stay, so
    // paramsOf() still works afterwards.
    return std::exchange(_recorder->ids, {});
}

}  // namespace game::test
