/*
 * Builds a headless player with the farm's modules and feeds it configuration, user record and
 * replies. Callers write only the farm's part, which is wrapped under "builder" before it reaches
 * the player.
 */
#include "tests/farm/model/HeadlessFarm.h"

#include <fmt/format.h>

#include "farm/model/FarmModuleHelper.h"
#include "player/user/User.h"

namespace game::test {

namespace {

// The object is inserted as it stands, so it must already be valid JSON.
std::string underBuilder(std::string_view object) {
    return fmt::format(R"({{"builder": {}}})", object);
}

/// A user record's farm is a whole one.
std::string wholeFarm(std::string_view object) {
    Value builder = json(object);
    builder.set("full", true);
    return underBuilder(builder.toText());
}

// Replaces any addModules that the caller set, and does so before the base constructor runs.
HeadlessPlayer::Options withFarm(HeadlessPlayer::Options options) {
    options.addModules = &farm::FarmModuleHelper::installFarmModules;
    return options;
}

}  // namespace

HeadlessFarm::HeadlessFarm(Options options) : HeadlessPlayer(withFarm(std::move(options))) {}

HeadlessFarm::HeadlessFarm(std::string_view configuration, std::string_view farm)
    : HeadlessFarm(Options{.config = underBuilder(configuration), .user = wholeFarm(farm)}) {}

const farm::BuildingDO& HeadlessFarm::entity(std::string_view name) {
    const farm::BuildingDO* const info = config().buildingInfo.getByName(name);
    return info ? *info : throw std::invalid_argument("The farm has no entity " + std::string(name));
}

void HeadlessFarm::reply(std::string_view builder) {
    player::User::instance().updateData(json(underBuilder(builder)));
}

}  // namespace game::test
