#include "tests/game/dialogs/SampleLevelState.h"

#include "match3/goals/near_miss/FuuuChecker.h"
#include "match3/levels/FieldBuilderDO.h"
#include "platform/context/AppContext.h"
#include "tests/match3/sampleLevels.h"

namespace game::test {

namespace {

struct SampleLevelHolder : Object {
    Ref<SampleLevelState> state;
};

}  // namespace

Ref<SampleLevelState> SampleLevelState::get(std::string_view file, int level) {
    Ref<SampleLevelState>& state = context::AppContext::getOrAdd<SampleLevelHolder>().state;
    return state ? state : state = make<SampleLevelState>(file, level);
}

SampleLevelState::SampleLevelState(std::string_view file, int level)
    : _level(level), _data(match3::readLevel(match3::sampleLevels().front().parent_path() / file)) {}

void SampleLevelState::makeNearMiss() {
    for (const Ref<match3::LevelRequirement>& goal : injector()->get<match3::FieldBuilderDO>()->requirements) {
        goal->count = 2;
    }
}

Ref<player::LevelStartWindowParams> SampleLevelState::startParams() const {
    const auto params = make<player::LevelStartWindowParams>();
    params->level = _level;
    params->requirements = _data.requirements;
    params->startBoosters = match3::StartBoosterDataSource::usual();
    return params;
}

Ref<player::LevelWinWindowParams> SampleLevelState::winParams(int stars, int score) {
    const auto params = make<player::LevelWinWindowParams>();
    params->state = refTo(this);
    params->star = match3::StarLevel::STARS[stars];
    params->finalScore = score;
    return params;
}

Ref<player::LevelPrefailWindowParams> SampleLevelState::prefailParams() {
    const auto params = make<player::LevelPrefailWindowParams>();
    params->state = refTo(this);
    params->counter = injector()->get<match3::LevelCounter>();
    params->fuuuChecker = injector()->get<match3::FuuuChecker>();
    return params;
}

Ref<player::LevelLoseWindowParams> SampleLevelState::loseParams() {
    const auto params = make<player::LevelLoseWindowParams>();
    params->state = refTo(this);
    params->fuuuChecker = injector()->get<match3::FuuuChecker>();
    params->startBoosters = match3::StartBoosterDataSource::usual();
    return params;
}

}  // namespace game::test
