/*
 * Plays a replay read from arbitrary text on a plain level and advances its timeline by 30. No
 * exception is caught, so a text that lets one escape ends the run.
 */
#include "match3/replay/ReplayPlayer.h"
#include "platform/base/Log.h"
#include "tests/match3/TestLevel.h"

extern "C" const char* __asan_default_options() {
    return "detect_leaks=0";  // see LevelFuzz
}

/// Whatever a text says, the level goes on. Begin with a file that holds "1,0,7;1,0,0,4,1,20,0".
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    using namespace game::match3;
    game::log::setEchoed(false);
    const PlayReplayParams replay({reinterpret_cast<const char*>(data), size});
    DataSources plain;
    plain.levelSize = {7, 7, 7, 7};
    const auto builderDO = TestLevel::builderFor(plain);
    // The level is built from this builder, so the replay has to be applied before that.
    replay.applyTo(*builderDO);
    TestLevel level(builderDO);
    level.get<LevelCounter>().setCounterValue("has_moves", 30);

    const auto player = game::make<ReplayPlayer>();
    level.get<game::context::Injector>().injectInto(*player);
    player->initialize(replay);
    player->skipDelays = true;
    level.get<GameTimeline>().startGame();
    player->start();
    level.get<GameTimeline>().advanceTime(30);
    return 0;
}
