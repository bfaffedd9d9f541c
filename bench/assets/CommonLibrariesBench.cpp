/*
 * Measures loading the versions, the language and the common data through a newly made loader.
 * Each iteration builds its own context with a fixed configuration and a loader, makes the three
 * requests and then runs frames until the loader reports that it is ready. The engine and its data
 * folder are shared by all iterations, so files that one leaves in the folder are there for the
 * next.
 */
#include <benchmark/benchmark.h>

#include "assets/DovizudivCoreLoader.h"
#include "assets/ResourcesConfig.h"
#include "platform/base/Log.h"
#include "platform/context/Context.h"
#include "platform/engine/Engine.h"
#include "tests/support/FreshFolder.h"

namespace game::assets {

class Config : public ResourcesConfig {
public:
    const Value& config() const override { return _parameters; }
    bool isMobile() const override { return true; }

private:
    Value _parameters = Value::map({{"lang", "en"}});
};

/// What each start has to do before the first screen, without a network.
static void loadCommonLibraries(benchmark::State& state) {
    log::setEchoed(false);
    const test::FreshFolder folder;
    engine::Engine game({.recording = true, .dataFolder = folder.path()});
    for (auto _ : state) {
        context::AppContext context;
        context.add<Config, ResourcesConfig>();
        const auto loader = context.add<DovizudivCoreLoader, CoreLoader, CoreLoaderBase>();
        loader->loadVersions();
        loader->loadLanguage();
        loader->loadCommonData();
        // The requests only start the work, and the frames carry it on. The loop has no limit, so
        // a load that never gets ready hangs the benchmark.
        while (!loader->commonCoreReady()) {
            game.runFrame(1.0 / 60);
        }
    }
    log::setEchoed(true);
}
BENCHMARK(loadCommonLibraries)->Name("common-libraries/within 300 ms")->Unit(benchmark::kMillisecond);

}  // namespace game::assets
