/*
 * Builds the console commands that inspect and steer the running application: versions and clocks,
 * the account, speed, screen size, sound, ads and deliberate errors. Short commands are lambdas in
 * the table, longer ones are functions above it. Account commands send a request through
 * ConsoleManager and do their follow-up, such as a page reload, in the reply handler. Handlers
 * that need the console's own state capture it by reference, while the rest reach the game through
 * its singletons.
 */
#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "assets/libraries/AssetManager.h"
#include "devtools/ConsoleManager.h"
#include "devtools/commandTables.h"
#include "display/filters/GrayscaleFilter.h"
#include "display/tree/Scenery.h"
#include "display/tree/Stage.h"
#include "net/ApiConnector.h"
#include "platform/base/Numbers.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "player/ads/VideoAdManager.h"
#include "player/commands/SettingsCommands.h"
#include "player/commands/SupportCommands.h"
#include "player/config/GameConfig.h"
#include "player/config/RemoteConfigController.h"
#include "player/notifications/NotificationsManager.h"
#include "player/social/SocialApi.h"
#include "player/support/SupportUtil.h"
#include "player/time/TimeUtil.h"
#include "player/triggers/TriggerManager.h"
#include "services/device/JSCallbackManagerCS.h"
#include "services/device/NativeAppHelper.h"
#include "services/device/VersionExtension.h"
#include "services/sound/SoundManager.h"
#include "services/storage/LocalData.h"
#include "shell/AnimableError.h"
#include "shell/IPreloader.h"
#include "shell/Repository.h"
#include "shell/config/ApplicationConfig.h"

namespace game::devtools {

using display::Scenery;
using shell::ApplicationConfig;
using shell::Repository;

namespace {

void printVersion(const Arguments&) {
    Cc::log(fmt::format("version: {} {}", shell::PlatformInfo::RUNTIME_PLATFORM,
                        services::VersionExtension::buildVersion()));
    Cc::log("server version: " + ApplicationConfig::getInstance().serverVersion());
}

void printDate(const Arguments&) {
    const player::TimeUtil& time = player::TimeUtil::instance();
    Cc::log(
        fmt::format("localTimeSeconds  = {}\nserverTimeSeconds = {}\nbeginOfDay        = {}\n"
                    "dayOfWeek         = {}\nweekNumber        = {}\nweekNumberMod4    = {}\n",
                    numberToText(player::TimeUtil::localTimeSeconds()), numberToText(time.serverTimeSeconds()),
                    time.beginOfDay(), time.dayOfWeek(), time.weekNumber(), time.weekNumberMod4()));
}

// Makes a handler that flips one flag in the connector's debugOldVersions. The flag is chosen by a
// pointer to member, so one function serves both the client and the static data switch. Running
// the command twice restores the first state. The name is held as a view, so it must outlive the
// handler; the table passes literals.
Command::Handler flipOldVersion(bool net::Method::OldVersions::* flag, std::string_view name) {
    return [=](const Arguments&) {
        bool& isOld = net::ApiConnector::getInstance().debugOldVersions.*flag;
        isOld = !isOld;
        Cc::log(fmt::format("Method.{} is now = {}", name, isOld));
    };
}

void setSpeed(const Arguments& arguments) {
    // The lower bound keeps the speed above zero: setSpeed 0 and setSpeed -2 both give 0.001, a
    // near standstill and not a stop or a reversal.
    const double speed = std::max(0.001, arguments.number(1));
    Repository::getInstance()->setGameSpeed(speed);
    Cc::log("setSpeed: " + numberToText(speed));
}

// Only a positive number reaches the host. Zero, negative numbers and other words leave the delay
// unchanged and are just echoed to the log.
void setRestartDelay(const ConsoleManager& console, const Arguments& arguments) {
    if (arguments.isNumber(1) && arguments.number(1) > 0) {
        console.host.setRestartDelay(arguments.number(1));
        Cc::log("Set restart delay to: " + numberToText(arguments.number(1)));
    } else {
        Cc::log("delay " + arguments.text());
    }
}

void toggleGrayscale(const Arguments&) {
    display::Stage& stage = *Scenery::current->stage();
    // Any shader filter on the stage counts as switched on, so the command removes a filter set
    // elsewhere too, and needs a second run to turn grayscale on.
    stage.setShaderFilter(stage.shaderFilter() ? nullptr : make<display::GrayscaleFilter>());
}

void setGroupAB(const Arguments& arguments) {
    ConsoleManager::send(make<player::MethodUserSetTestAB>(arguments.integer(1)), [](const Value&) {
        Cc::log(fmt::format("TestAB group changed =>{}", ApplicationConfig::getInstance().testAB()));
    });
    // Stands outside the reply handler, so the local group is changed without regard to the
    // server's answer. The handler logs the group that the configuration holds when the reply
    // arrives, not one read from the reply.
    player::GameConfig::instance().adminSetTestAB(arguments.integer(1));
}

// Clears local data at once, but logs out, deletes cookies and reloads only in the reply handler.
// The social id is read before the request because the wipe is addressed by it and logout() comes
// later. disableReload is read when the reply arrives, so its value at that moment decides. The
// handler refers to the console, which must still exist then.
void wipeUser(const ConsoleManager& console, const Arguments& arguments) {
    services::LocalData::getInstance().clear();
    const std::string socialId = player::SocialApi::getInstance().currentUserId();
    ConsoleManager::send(make<player::MethodUserWipe>(socialId, arguments.integer(1), arguments.word(2)),
                         [&console](const Value&) {
                             player::SocialApi::getInstance().logout();
                             services::JSCallbackManagerCS::sendDeleteCookies();
                             if (!console.disableReload) {
                                 Repository::getInstance()->reloadPage();
                             }
                         });
}

void copyUser(const Arguments& arguments) {
    // An absent second word is passed on as no environment, which stays distinct from an empty
    // name.
    const auto environment = arguments.has(2) ? std::optional(arguments.word(2)) : std::nullopt;
    ConsoleManager::sendToServer(make<player::MethodUserCopy>(arguments.word(1), environment),
                                 [] { Repository::getInstance()->reloadPage(); });
}

void savePoint(const Arguments& arguments) {
    ConsoleManager::send(make<player::MethodSavePoint>(arguments.text()), [](const Value& reply) {
        const Value& response = reply["response"];
        Cc::log(response.has("pointName") ? "Saved point name = " + response["pointName"].toText()
                                          : "Responce doesnt have point name responce:" + reply.toText());
    });
}

void printDevices(const Arguments&) {
    Cc::log("Devices ----------------------");
    for (const shell::GameScreenConfig& device : shell::GameResizer::getDevices()) {
        Cc::log(fmt::format("{}: {} x {}", device.name, device.width, device.height));
    }
    Cc::log("------------------------------");
}

void resizeGame(const Arguments& arguments) {
    // The third word counts as mobile only if it is exactly true; 1 or yes selects the desktop
    // form. Without it the application's current mode is kept. The scale falls back to 1.
    const bool isMobile = arguments.has(3) ? arguments.word(3) == "true" : ApplicationConfig::getInstance().isMobile();
    Repository::getInstance()->resizer()->resizeCommand(arguments.word(1), arguments.number(2, 1), isMobile);
}

void emulateRemoteFlag(const Arguments& arguments) {
    // Turns a rejected flag or value into a console line, so the exception does not leave the
    // command.
    try {
        player::RemoteConfigController::getInstance().emulateRemoteFlag(arguments.word(1), arguments.integer(2));
    } catch (const std::exception& error) {
        Cc::log(error.what());
    }
}

// Shared by three commands that throw from different places: error inside the command handler,
// errore from a frame listener, and errord from a call delayed by 0.5. This exercises error
// handling on separate call paths.
void raiseTestError() {
    throw std::runtime_error("a test error from the console");
}

}  // namespace

// Several rows, and the callbacks they register, keep a plain reference to the console, so it must
// outlive the returned table and those callbacks. The row ending in doNothing lets its six command
// words be accepted without any effect.
Commands engineCommands(ConsoleManager& console) {
    using OldVersions = net::Method::OldVersions;
    using player::VideoAdManager;
    using A = const Arguments&;
    return {
        {"myABGroup myAB", "", [](A) { Cc::log(fmt::format("{} group", ApplicationConfig::getInstance().testAB())); }},
        {"groupAB setAB", "<#group>", setGroupAB},
        {"version v", "", printVersion},
        {"sendSupportLog sl", "", [](A) { player::SupportUtil::getInstance().sendLetter({}); }},
        {"assetsStatus ass", "", [](A) { assets::AssetManager::debugTraceStatus(); }},
        {"showStats", "", [](A) { Scenery::current->setShowStats(true); }},
        {"hideStats", "", [](A) { Scenery::current->setShowStats(false); }},
        {"date", "", printDate},
        {"trigger", "<name> [value]",
         [](A a) { player::TriggerManager::getInstance().dispatchTrigger(a.word(1), a.word(2)); }},
        {"softUpdFlash", "", flipOldVersion(&OldVersions::client, "__versionMakeOld")},
        {"softUpdStatic", "", flipOldVersion(&OldVersions::staticData, "__staticVersionMakeOld")},
        {"setSpeed", "<#speed>", setSpeed},
        {"lang", "<code>", [](A a) { ApplicationConfig::getInstance().setServerLang(a.word(1)); }},
        {"notif", "<type> [#seconds]",
         [](A a) { player::NotificationsManager::getInstance().setFromConsole(a.word(1), a.integer(2)); }},
        {"restartDelay", "[seconds]", [&console](A a) { setRestartDelay(console, a); }},
        {"grayscale", "", toggleGrayscale},
        {"resetContext", "", [](A) { services::NativeAppHelper::resetContext(); }},
        {"playSound ps", "<id>", [](A a) { services::SoundManager::getInstance()->playSound(a.text()); }},
        {"remote", "<flag> [#value]", emulateRemoteFlag},
        {"q", "", [](A) { Cc::setVisible(false); }},
        {"forceSd traceStage fontscheck buyItem sendAnalytics eventsGoalToLevelReq", "", doNothing},

        {"wipeMe wipe", "[#group] [shard]", [&console](A a) { wipeUser(console, a); }},
        {"wipeMe_WR", "[#group] [shard]",
         [&console](A a) {
             // Set before the wipe is sent, since the reply handler of wipeUser() reads it to
             // decide on the reload.
             console.disableReload = true;
             wipeUser(console, a);
         }},
        {"copyUser", "<socialId> [environment]", copyUser},
        {"savepoint", "<name>", savePoint},
        {"relogin", "", [&console](A) { console.host.reloadUser(); }},
        {"restart", "", [](A) { Repository::getInstance()->reloadPage(); }},

        {"testAd", "",
         [](A) { VideoAdManager::getInstance().showVideoAdv(ApplicationConfig::getInstance().userId(), "", {}); }},
        {"forcePlacement", "[id]", [](A a) { VideoAdManager::getInstance().forcePlacementId(a.text()); }},

        {"resizeDevices", "", printDevices},
        {"resize", "<preset|WIDTHxHEIGHT> [#scale] [mobile]", resizeGame},
        {"resizeStartTest", "[ignored] [#seconds]", [&console](A a) { console.startResizeTest(a.number(2, 0.8)); }},
        {"resizeStopTest", "", [&console](A) { console.stopResizeTest(); }},

        {"showNativeError sne", "", [](A) { shell::IPreloader::getInstance()->showNativeError("Test error"); }},
        {"error", "", [](A) { raiseTestError(); }},
        {"errorj", "",
         [](A) { Scenery::current->juggler.add(&context::AppContext::getOrAdd<shell::AnimableError>()); }},
        {"errore", "",
         [&console](A) {
             // The error is thrown when the stage dispatches the event, after this handler has
             // returned, so a try block around the command would not catch it.
             Scenery::current->stage()->addEventListener(
                 display::Event::ENTER_FRAME,
                 display::Listener::closure(&console, [](display::Event&) { raiseTestError(); }));
         }},
        {"errord", "", [&console](A) { tween::Delayed::call(0.5, &console, [] { raiseTestError(); }); }},
    };
}

}  // namespace game::devtools
