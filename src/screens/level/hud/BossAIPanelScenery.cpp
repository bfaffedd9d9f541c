#include "screens/level/hud/BossAIPanelScenery.h"

#include <algorithm>

#include "match3/ai/BossAIController.h"
#include "match3/ai/HeroState.h"
#include "match3/board/BoardEvents.h"
#include "match3/board/GameField.h"

namespace game::screens {

using match3::HeroEvent;
using match3::HeroState;

const ClassInfo& BossAIPanelScenery::info() {
    static const ClassInfo info = ClassInfo::of<BossAIPanelScenery, UIElement>("screens.BossAIPanelScenery")
                                      .inject(&BossAIPanelScenery::_field)
                                      .bind(&BossAIPanelScenery::_protagonist, "ProtagonisContainer")
                                      .bind(&BossAIPanelScenery::_antagonist, "AntagonistContainer")
                                      .postConstruct(&BossAIPanelScenery::initialize);
    return info;
}

void BossAIPanelScenery::initialize() {
    const match3::BossAIController& duel = *_field->bossAIController();
    _protagonist->setUp(HeroEvent::PROTAGONIST, duel.userReq());
    _antagonist->setUp(HeroEvent::ANTAGONIST, duel.bossReq());
    changeHero(HeroEvent::PROTAGONIST);
    updateCounters();
}

void BossAIPanelScenery::updateCounters() {
    const match3::BossAIController& duel = *_field->bossAIController();
    _protagonist->setProgress(duel.userCount(), duel.userTotal());
    _antagonist->setProgress(duel.bossCount(), duel.bossTotal());
}

void BossAIPanelScenery::decreaseCounter(const match3::LevelRequirement& goal) {
    const match3::BossAIController& duel = *_field->bossAIController();
    if (_antagonist->hasGoal(goal)) {
        _antagonist->setProgress(std::min(_antagonist->count() + 1, duel.bossCount()), duel.bossTotal());
    } else if (_protagonist->hasGoal(goal)) {
        _protagonist->setProgress(std::min(_protagonist->count() + 1, duel.userCount()), duel.userTotal());
    }
}

void BossAIPanelScenery::changeHero(std::string_view side) {
    _protagonist->heroContainer().changeHero(side);
    _antagonist->heroContainer().changeHero(side);
}

std::optional<Point> BossAIPanelScenery::getTargetPoint(const match3::LevelRequirement& goal) const {
    return (_antagonist->hasGoal(goal) ? _antagonist : _protagonist)->goalPoint();
}

Point BossAIPanelScenery::getTargetPointOfSideToMove() const {
    return (_field->player ? _protagonist : _antagonist)->goalPoint();
}

void BossAIPanelScenery::playProtagonistComboAnimation() {
    eventDispatcher().dispatchEvent(HeroEvent(HeroEvent::PLAY, HeroState::BOSS_AI_DAMAGE, HeroEvent::ANTAGONIST));
}

void BossAIPanelScenery::playAntagonistComboAnimation() {
    eventDispatcher().dispatchEvent(HeroEvent(HeroEvent::PLAY, HeroState::BOSS_AI_DAMAGE, HeroEvent::PROTAGONIST));
}

}  // namespace game::screens
