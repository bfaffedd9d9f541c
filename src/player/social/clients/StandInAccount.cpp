#include "player/social/clients/StandInAccount.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/engine/Engine.h"
#include "platform/engine/Files.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

using services::T;

std::string StandInPerson::photoUrl() const {
    return picture.empty() ? "" : shell::ApplicationConfig::getInstance().getFullPath("standIn/" + picture + ".png");
}

void StandInAccount::resume() {
    const engine::Files& files = engine::Engine::current().files();
    _userId = files.exists(_sessionFileName) ? files.readText(_sessionFileName) : "";
}

void StandInAccount::saveSession(const std::string& userId) {
    if (std::exchange(_userId, userId) != userId) {
        engine::Engine::current().files().write(_sessionFileName, userId);
    }
}

std::string StandInAccount::describeLogin() const {
    return T::text("standIn_login", T::Params{me.firstName + " " + me.lastName});
}

std::string StandInAccount::describeMessage(const std::string& message,
                                            const std::vector<std::string>& friendIds) const {
    std::vector<std::string> names;
    for (const StandInPerson& person : friends) {
        if (std::ranges::count(friendIds, person.id) > 0) {
            names.push_back(person.firstName);
        }
    }
    return names.empty() ? T::text("standIn_post", T::Params{message})
                         : T::text("standIn_request", T::Params{fmt::to_string(fmt::join(names, ", ")), message});
}

}  // namespace game::player
