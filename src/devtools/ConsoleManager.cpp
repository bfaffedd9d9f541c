/*
 * Builds the developer's console: the window for everybody who gets a console, and the commands
 * for administrators only. Each table row is registered under all its names, with a check of the
 * arguments in front of its handler. Server replies and repeated steps are bound to the manager,
 * and an automated level run is kept here until another replaces it or the console ends.
 */
#include "devtools/ConsoleManager.h"

#include <fmt/format.h>

#include <algorithm>

#include "devtools/BoardCheats.h"
#include "devtools/ConsoleWindow.h"
#include "devtools/LevelCheats.h"
#include "devtools/OpenLevelsTest.h"
#include "devtools/PerfomanceTestState.h"
#include "devtools/commandTables.h"
#include "display/tree/Stage.h"
#include "net/ApiConnector.h"
#include "platform/context/AppContext.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "shell/Repository.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/layout/designSize.h"

namespace game::devtools {

void ConsoleManager::construct() {
    _window = make<ConsoleWindow>();
    display::Stage::globalStage->addChild(_window);
    if (!shell::ApplicationConfig::getInstance().isAdmin()) {
        return;
    }
    flow::StateManager::getInstance().addState<PerfomanceTestState>(shell::StateIds::PERFORMANCE_TEST);
    context::AppContext::current().add<BoardCheats, dialogs::ICheatKeys>();
    // Must exist before the loop below asks it for its commands.
    _levelCheats = make<LevelCheats>();

    for (const Commands& table :
         {engineCommands(*this), _levelCheats->commands(), boardCommands(*this), dialogCommands(), playerCommands(),
          postingCommands(), farmCommands(), marketCommands(), eventCommands()}) {
        for (const Command& command : table) {
            addCommand(command);
        }
    }
}

void ConsoleManager::dispose() {
    _window->removeFromParent(true);
    _levelsTest = nullptr;
}

void ConsoleManager::addCommand(const Command& command) {
    _commands.push_back(command);
    const Arguments names(command.names);
    // The closure holds its own copy of the command, so it doesn't depend on the table, which is
    // gone after construct(). The first name stands for all synonyms in the usage message.
    const auto run = [command, name = names.word(1)](const std::string& text) {
        if (const Arguments arguments(text); arguments.fit(command.usage)) {
            command.run(arguments);
        } else {
            Cc::warn(fmt::format("Usage: {} {}", name, command.usage));
        }
    };
    for (size_t position = 1; position <= names.count(); ++position) {
        Cc::addCmd(names.word(position), Delegate<void(const std::string&)>::closure(this, run));
    }
}

// The console serves as the owner of the reply callback. Without a handler, no callback is passed
// at all.
void ConsoleManager::send(const Ref<net::Method>& method, std::function<void(const Value&)> onReply) {
    ConsoleManager& console = context::AppContext::get<ConsoleManager>();
    net::ApiConnector::getInstance().call(
        method, onReply ? net::ReplyCallback::closure(&console, std::move(onReply)) : nullptr);
}

// onSuccess is called without a test, so it must not be empty.
void ConsoleManager::sendToServer(const Ref<net::Method>& method, std::function<void()> onSuccess) {
    send(method, [name = method->method(), onSuccess = std::move(onSuccess)](const Value& reply) {
        if (reply.has("error")) {
            Cc::warn(fmt::format("{} has failed: {}", name, reply["error"]["message"].toText()));
        } else {
            onSuccess();
        }
    });
}

void ConsoleManager::stopResizeTest() {
    tween::Delayed::killCallsTo(this, &ConsoleManager::resizeTestStep);
}

// Each step schedules the next one before it does its work, until stopResizeTest removes the
// pending call.
void ConsoleManager::resizeTestStep(double interval) {
    tween::Delayed::call(interval, this, &ConsoleManager::resizeTestStep, interval);
    const auto devices = shell::GameResizer::getDevices();
    // The counter only grows, and the remainder wraps it: with three presets, steps 0 to 3 show
    // presets 0, 1, 2 and 0.
    const shell::GameScreenConfig& device = devices[_nextDevice++ % devices.size()];
    const auto ratio = [](double design, int side) { return side == 0 ? 1 : design / side; };
    // The smaller ratio decides. For a design of 1000 by 600, a device of 2000 by 800 gives
    // min(0.5, 0.75) = 0.5. A side of 0 counts as ratio 1.
    const double scale = std::min(ratio(shell::DESIGN_WIDTH, device.width), ratio(shell::DESIGN_HEIGHT, device.height));
    shell::Repository::getInstance()->resizer()->resizeCommand(device.name, scale,
                                                               shell::ApplicationConfig::getInstance().isMobile());
    Cc::log("Resize test Scale:", scale, device.name, device.width, device.height);
}

void ConsoleManager::playLevels(std::string_view range, bool isLocations) {
    std::vector<int> levels = OpenLevelsTest::levelsOf(range, isLocations);
    // A range that yields no levels is rejected before _levelsTest is touched, so a run that is
    // still going continues.
    if (levels.empty()) {
        Cc::errorch(OpenLevelsTest::CHANNEL, "invalid params");
        return;
    }
    _levelsTest = make<OpenLevelsTest>(std::move(levels));
    _levelsTest->test();
}

}  // namespace game::devtools
