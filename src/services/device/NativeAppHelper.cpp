#include "services/device/NativeAppHelper.h"

#include <thread>

#include "display/textures/NativeTextureWrapper.h"
#include "platform/engine/Device.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Graphics.h"
#include "platform/engine/Tasks.h"
#include "platform/tween/Tweens.h"
#include "platform/util/Cc.h"

namespace game::services {

namespace {

constexpr std::string_view UNCAUGHT = "uncaught_exception";

struct MachineLanguage {
    std::string_view machine;
    const char* game;
};
constexpr MachineLanguage MACHINE_LANGUAGES[] = {
    {"ar", "ar"}, {"be", "ru"},    {"ru", "ru"}, {"uk", "ru"}, {"zh", "zh"}, {"da", "da"}, {"fr", "fr"},
    {"de", "de"}, {"it", "it"},    {"ja", "ja"}, {"ko", "ko"}, {"no", "no"}, {"nb", "no"}, {"nn", "no"},
    {"pl", "pl"}, {"pt", "pt_br"}, {"es", "es"}, {"sv", "sv"}, {"tr", "tr"},
};

/// Clears what outlives a scene. It is disposed after the scene's own components.
class EndOfRun : public engine::Component {
public:
    void dispose() override {
        tween::Tweens::killAll();
        display::NativeTextureWrapper::destroyAllTextures();
        Cc::logch("App", "Restart finish");
    }
};

/// As a task the callback runs in the next frame.
engine::Task callBack(Delegate<void()> callback) {
    callback();
    co_return;
}

}  // namespace

void NativeAppHelper::restartGame() {
    Cc::logch("App", "Restart start");
    engine::Engine& game = engine::Engine::current();
    game.add(make<EndOfRun>());
    game.reloadScene();
}

Hold NativeAppHelper::configureUncaughtErrors(ErrorHandler handler) {
    return log::listen([onError = std::move(handler), mainThread = std::this_thread::get_id()](const log::Line& line) {
        if (line.kind != log::Kind::Exception || std::this_thread::get_id() != mainThread) {
            return;
        }
        const std::string error = fmt::format("{}\n{}", line.text, line.stack);
        Console::instance().write({Console::Level::Error, "", error});
        onError(error, std::string(UNCAUGHT));
    });
}

bool NativeAppHelper::isSkipError(std::string_view error) {
    return error.find(SKIPPED_ERROR) != std::string_view::npos;
}

void NativeAppHelper::addDeviceInfo() {
    const engine::Device& device = engine::Engine::current().device();
    const engine::GraphicsDevice graphics = engine::Engine::current().graphics().device();
    const std::pair<const char*, Value> facts[] = {
        {"DeviceModel", device.model},
        {"DeviceName", device.name},
        {"DeviceType", device.type},
        {"ProcessorCount", device.processorCount},
        {"SystemMemory", device.memoryMegabytes},
        {"GDName", graphics.name},
        {"GDVen", graphics.vendor},
        {"GDVer", graphics.version},
        {"GDMemory", graphics.memoryMegabytes},
    };
    for (const auto& [name, value] : facts) {
        Cc::logch("Info", name, value);
    }
}

void NativeAppHelper::configureConsole(bool isAdmin) {
    Console::instance().opensByGesture |= isAdmin;
}

void NativeAppHelper::resetContext() {
    Cc::warn("Not supported on mobile");
}

std::string NativeAppHelper::getDeviceLang() {
    const std::vector<std::string>& preferred = engine::Engine::current().device().languages;
    const auto* language = preferred.empty()
                               ? std::end(MACHINE_LANGUAGES)
                               : std::ranges::find(MACHINE_LANGUAGES, preferred.front(), &MachineLanguage::machine);
    return language == std::end(MACHINE_LANGUAGES) ? "en" : language->game;
}

void NativeAppHelper::unloadResources(const Delegate<void()>& unloadedCallback) {
    engine::Engine::current().tasks().start(nullptr, callBack(unloadedCallback));
}

}  // namespace game::services
