/*
 * Connects the two sides of a duel with the controller that counts their goals. The controller's
 * counts are the upper limit: updateCounters copies them at once, while decreaseCounter moves a
 * shown count towards them as single pieces land. Turn changes go to both sides, and each decides
 * for itself whether it is meant. Combos leave as events that name the side to be hit.
 */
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
                                      .inject(&BossAIPanelScenery::_bossAIController)
                                      .bind(&BossAIPanelScenery::_protagonist, "ProtagonisContainer")
                                      .bind(&BossAIPanelScenery::_antagonist, "AntagonistContainer")
                                      .postConstruct(&BossAIPanelScenery::initialize);
    return info;
}

// Runs after injection and binding, since it needs the controller and both sides. The protagonist
// is shown as the one to move until changeHero says otherwise.
void BossAIPanelScenery::initialize() {
    _protagonist->setUp(HeroEvent::PROTAGONIST, _bossAIController->userReq());
    _antagonist->setUp(HeroEvent::ANTAGONIST, _bossAIController->bossReq());
    changeHero(HeroEvent::PROTAGONIST);
    updateCounters();
}

void BossAIPanelScenery::updateCounters() {
    _protagonist->setProgress(_bossAIController->userCount(), _bossAIController->userTotal());
    _antagonist->setProgress(_bossAIController->bossCount(), _bossAIController->bossTotal());
}

void BossAIPanelScenery::decreaseCounter(const match3::LevelRequirement& goal) {
    // The antagonist is asked first, so a goal that both sides had would count for it alone. With
    // 3 shown and 5 counted, a piece gives 4; with 5 shown, min(6, 5) keeps 5.
    if (_antagonist->hasGoal(goal)) {
        _antagonist->setProgress(std::min(_antagonist->count() + 1, _bossAIController->bossCount()),
                                 _bossAIController->bossTotal());
    } else if (_protagonist->hasGoal(goal)) {
        _protagonist->setProgress(std::min(_protagonist->count() + 1, _bossAIController->userCount()),
                                  _bossAIController->userTotal());
    }
}

void BossAIPanelScenery::changeHero(std::string_view side) {
    _protagonist->heroContainer().changeHero(side);
    _antagonist->heroContainer().changeHero(side);
}

std::optional<Point> BossAIPanelScenery::getTargetPoint(const match3::LevelRequirement& goal) const {
    // A goal that neither side has leads to the protagonist's point, so the caller gets a point in
    // that case too.
    return (_antagonist->hasGoal(goal) ? _antagonist : _protagonist)->goalPoint();
}

Point BossAIPanelScenery::getTargetPointOfSideToMove() const {
    return (_field->player ? _protagonist : _antagonist)->goalPoint();
}

void BossAIPanelScenery::playProtagonistComboAnimation() {
    // The last argument is the side that takes the hit, not the one that made the combo.
    eventDispatcher().dispatchEvent(HeroEvent(HeroEvent::PLAY, HeroState::BOSS_AI_DAMAGE, HeroEvent::ANTAGONIST));
}

void BossAIPanelScenery::playAntagonistComboAnimation() {
    eventDispatcher().dispatchEvent(HeroEvent(HeroEvent::PLAY, HeroState::BOSS_AI_DAMAGE, HeroEvent::PROTAGONIST));
}

}  // namespace game::screens
