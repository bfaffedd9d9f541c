/*
 * Plays the part of a network account without a network: a user id in memory is the whole session,
 * and a text file carries it to the next run. resume() loads it, logIn() and logOut() change it
 * through saveSession(), and the describe methods build the texts for the boxes.
 */
#include "player/social/clients/StandInAccount.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/engine/Engine.h"
#include "platform/engine/Files.h"
#include "platform/util/Cc.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

using services::T;

std::string StandInPerson::photoUrl() const {
    return picture.empty() ? "" : shell::ApplicationConfig::getInstance().getFullPath("standIn/" + picture + ".png");
}

void StandInAccount::resume() {
    const engine::Files& files = engine::Engine::current().files();
    try {
        _userId = files.exists(_sessionFileName) ? files.readText(_sessionFileName) : "";
    } catch (const std::exception& error) {
        Cc::warn(error.what());
        _userId.clear();
    }
}

void StandInAccount::saveSession(const std::string& userId) {
    // Memory changes first, and the file is written only if the id is a different one. Logging out
    // without a session therefore writes nothing.
    if (std::exchange(_userId, userId) == userId) {
        return;
    }
    try {
        engine::Engine::current().files().write(_sessionFileName, userId);
    } catch (const std::exception& error) {
        Cc::warn(error.what());  // the session lasts for this run
    }
}

std::string StandInAccount::describeLogin() const {
    return T::text("standIn_login", T::Params{me.firstName + " " + me.lastName});
}

std::string StandInAccount::describeMessage(const std::string& message,
                                            const std::vector<std::string>& friendIds) const {
    std::vector<std::string> names;
    // The names follow the order of the friends list, not of the ids: "Tom" and "Rosa" give "Rosa,
    // Tom". Unknown ids are skipped, and if no name is left, the text is that of a post.
    for (const StandInPerson& person : friends) {
        if (std::ranges::count(friendIds, person.id) > 0) {
            names.push_back(person.firstName);
        }
    }
    return names.empty() ? T::text("standIn_post", T::Params{message})
                         : T::text("standIn_request", T::Params{fmt::to_string(fmt::join(names, ", ")), message});
}

}  // namespace game::player
