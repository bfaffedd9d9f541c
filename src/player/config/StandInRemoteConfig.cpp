/*
 * Imitates a fetch with a delay and answers queries from two layers of flags, the active ones
 * before the defaults. Until a fetch has succeeded, the active layer is empty and only the
 * defaults count.
 */
#include "player/config/StandInRemoteConfig.h"

#include "platform/engine/Engine.h"
#include "platform/engine/Files.h"
#include "platform/tween/Delayed.h"
#include "platform/util/JsonExtension.h"
#include "player/checkedEntries.h"

namespace game::player {

void StandInRemoteConfig::fetch(std::function<void()> onFetched) {
    tween::Delayed::call(fetchSeconds, this, [this, onFetched = std::move(onFetched)] {
        if (!unreachable) {
            activatePublishedFlags();
        }
        // Called after a failed fetch too, so that the caller can go on with the flags it already
        // has.
        onFetched();
    });
}

void StandInRemoteConfig::activatePublishedFlags() {
    // Starts again from the published flags, which drops what an earlier fetch took from the file.
    // The file is read afterwards and so wins where both name a flag.
    _active = published;
    const engine::Files& files = engine::Engine::current().files();
    if (!files.exists(FILE_NAME)) {
        return;
    }
    parseEntry(FILE_NAME, [&] {
        const Value flags = JsonExtension::jsonToDictionary(files.readText(FILE_NAME));
        for (const auto& [name, value] : flags.entries()) {
            if (value.isNumber()) {
                _active[name] = value.asInt();
            }
        }
    });
}

int StandInRemoteConfig::getIntParam(std::string_view name) const {
    for (const Flags* flags : {&_active, &_defaults}) {
        // Presence decides, not the value: an active 0 still hides a default of -1.
        if (const auto found = flags->find(name); found != flags->end()) {
            return found->second;
        }
    }
    return 0;
}

}  // namespace game::player
