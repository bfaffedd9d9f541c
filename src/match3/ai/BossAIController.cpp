/*
 * Splits one board between a player and a boss, and decides at the end of each cycle who moves
 * next. Explosions reach bossDamage(), which first rates them for the streak and then lets
 * updateDamage() move the boss's share of the newly counted pieces to his counter. At a cycle's
 * end doExecuteCycleEnd() drops a broken streak and stores the level's status, which
 * internalExecuteCycleEndMechanic() reads to choose between reward, boss move and player's turn.
 * The flags _userMarch and _createdBonus describe the running move, while _field->player tells
 * whose turn it is. Everything rests on init() having found a "boss_ai" goal with settings.
 */
#include "match3/ai/BossAIController.h"

#include <algorithm>

#include "match3/ai/BossAIHintManager.h"
#include "match3/ai/BossFightSpawnBlockers.h"
#include "match3/ai/BossViewActions.h"
#include "match3/ai/boss/BossAIBonusAction.h"
#include "match3/ai/boss/BossAIMoveAction.h"
#include "match3/board/BoardEvents.h"
#include "match3/board/CellColor.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/explosions/Explosion.h"
#include "match3/goals/BossSettings.h"
#include "match3/goals/RequirementCheckers.h"
#include "match3/levels/LevelsSettings.h"
#include "match3/mechanics/chest/ChestController.h"
#include "match3/timeline/FieldLockActions.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {

namespace {

// Each activation and deactivation of the field in this controller uses this one key, so that they
// refer to the same lock.
constexpr const char* BOSS_AI_LOCK = "BOSS_AI";
// The streak lives in the level's counter beside the collected pieces. updateDamage() leaves it
// there as long as no goal counts by this key.
constexpr std::string_view STREAK_KEY = "boss_ai_count";

bool isAboutColor(const LevelRequirement* goal, const CellColor* color) {
    return goal && goal->getSubType() == color->nameColor;
}

/// Whether the match made a bonus out of at least three other stones.
bool gathersStones(const Explosion& explosion) {
    return std::ranges::count(explosion.explosions, ExplosionEffect::COMBINE_TWEEN, &Explosion::effect) > 2;
}

}  // namespace

const ClassInfo& BossAIController::info() {
    static const ClassInfo info = ClassInfo::of<BossAIController, Object>("match3.ai.BossAIController")
                                      .inject(&BossAIController::_ed)
                                      .inject(&BossAIController::_lCController)
                                      .inject(&BossAIController::_checkers)
                                      .inject(&BossAIController::_counter)
                                      .inject(&BossAIController::_spawner)
                                      .inject(&BossAIController::_hintManager)
                                      .inject(&BossAIController::_field)
                                      .inject(&BossAIController::_gameTimeline)
                                      .inject(&BossAIController::_settings, "", ClassInfo::Need::Optional)
                                      .inject(&BossAIController::_chestController)
                                      .postConstruct(&BossAIController::init);
    return info;
}

void BossAIController::init() {
    // Without the goal or its settings, _boss stays null and neither _bossCounter nor _copyCounter
    // is made. updateDamage() therefore has to test _boss before it touches them.
    LevelRequirement* boss = LevelCompleteController::findRequirementByType(_lCController->requirements(), "boss_ai");
    if (!boss || !boss->bossSettings) {
        return;
    }
    _boss = boss;
    _bossCounter = make<LevelCounter>();
    _speedUp = bossSettings()->speedUp && _settings && _settings->testGame;
    // The player's goals are what remains of the level's list without the two boss entries and the
    // move limit.
    std::ranges::copy_if(_lCController->requirements(), std::back_inserter(_userReq), [](const auto& goal) {
        return goal->getType() != "boss_fight" && goal->getType() != "boss_ai" && goal->getType() != "moves";
    });
    _bossStoneCheckers = LevelCompleteController::getStoneCheckers(bossReq());
    _spawner->setup(*_boss);
    // The baseline for updateDamage(): what the counter holds by now isn't taken for a change
    // later.
    _copyCounter = _counter->copy();
    _canExecute = true;
}

// The two sides.

LevelRequirements BossAIController::bossReq() const {
    return _boss ? bossSettings()->requirements : LevelRequirements{};
}

bool BossAIController::isRequirementActive(const LevelRequirement& goal) const {
    return _field->player ? isUserCounter(goal) : isBossCounter(goal);
}

bool BossAIController::isUserCounter(const LevelRequirement& goal) const {
    return LevelRequirement::findSameRequirement(goal, _userReq) != nullptr;
}

bool BossAIController::isBossCounter(const LevelRequirement& goal) const {
    return LevelRequirement::findSameRequirement(goal, bossReq()) != nullptr;
}

std::optional<StoneEffectSet> BossAIController::currentMotionEffects() const {
    if (!_boss) {
        return std::nullopt;
    }
    // An empty set differs from the nullopt above: the level has a boss, but the moving side has
    // no goal for motion stones.
    StoneEffectSet effects;
    for (const Ref<LevelRequirement>& goal : userMarch() ? _userReq : bossReq()) {
        if (goal->getType() == "motion_stone") {
            effects.insert(StoneEffect::getEffect(goal->getSubType().value_or("")));
        }
    }
    return effects;
}

int BossAIController::getCurrent(const LevelRequirements& goals, const LevelCounter& counter) const {
    int sum = 0;
    for (const Ref<LevelRequirement>& goal : goals) {
        sum += _lCController->getCount(*goal, counter);
    }
    return sum;
}

double BossAIController::getProgress(const LevelRequirements& goals, const LevelCounter& counter) const {
    double sum = 0;
    for (const Ref<LevelRequirement>& goal : goals) {
        sum += _lCController->getRequirementProgress(*goal, &counter);
    }
    // Each goal weighs the same, whatever its count: one finished and one half done give (1 + 0.5)
    // / 2 = 0.75. The test for empty avoids a division by 0.
    return goals.empty() ? 0 : sum / static_cast<double>(goals.size());
}

const LevelRequirement* BossAIController::currentRequirement() const {
    const LevelRequirements goals = _field->player ? _userReq : bossReq();
    // The list is a local copy, but the pointer outlives it, since _userReq or the boss's settings
    // hold the same goal.
    return goals.empty() ? nullptr : goals.front().get();
}

LevelCounter* BossAIController::getCounter() const {
    return _field->player ? _counter : _bossCounter.get();
}

int BossAIController::getTotal(const LevelRequirements& goals) {
    int sum = 0;
    for (const Ref<LevelRequirement>& goal : goals) {
        sum += goal->getCount();
    }
    return sum;
}

// Streaks.

int BossAIController::count() const {
    return _counter->getValue(STREAK_KEY);
}

void BossAIController::setCount(int count) {
    _counter->setCounterValue(STREAK_KEY, count);
    _ed->dispatchEvent(events::Event(M3GameEvent::BOSS_AI_COUNT_CHANGE));
}

// Clearing _createdBonus opens the new move for the streak, as bossDamage() counts at most one
// bonus until it is cleared again.
void BossAIController::userMarchAction() {
    _lightCount = _counter->getValue(CellColor::LIGHT->nameColor);
    _userMarch = true;
    _createdBonus = false;
}

void BossAIController::bossDamage(Explosion* explosion) {
    const bool mayCount = !_createdBonus && (_userMarch || (!_field->player && count() <= FULL_STREAK));
    if (explosion && mayCount && checkExplosion(*explosion)) {
        _createdBonus = true;
        bonusCreated(explosion->stone()->posX(), explosion->stone()->posY());
        // The count has already been raised here. Bonuses one to three give 1, 2 and 3, and the
        // field opens for the player's next move. A fourth gives 4, and the field stays closed for
        // the reward.
        if (_field->player && count() <= FULL_STREAK) {
            _gameTimeline->addAction(make<ActivateFieldAction>(BOSS_AI_LOCK), 0);
        }
    }
    // Runs for a null explosion too, since pieces counted without one must also reach the right
    // side.
    updateDamage(true);
}

/// Whether the explosion counts for a streak: a swap that made a bonus, a swap of two bonuses, or a swipe that earned
/// one.
bool BossAIController::checkExplosion(const Explosion& explosion) {
    if (explosion.userMarch && explosion.createdBonus &&
        (StoneEffect::isBonus(explosion.createdBonus->effect()) || gathersStones(explosion))) {
        return true;
    }
    if (!explosion.isSuper) {
        return false;
    }
    if (explosion.effect == ExplosionEffect::SWIPE) {
        const GameStone* first = explosion.explosions.empty() ? nullptr : explosion.explosions.front()->stone();
        // The stone at the head of the swipe's explosions decides: it must be a bonus itself and
        // no duplicate.
        return first && StoneEffect::isBonus(first->effect()) && !first->duplicate;
    }
    return explosion.effect != ExplosionEffect::SUPER && explosion.effect != ExplosionEffect::ICE_CREAM_ROLL;
}

void BossAIController::bonusCreated(int posX, int posY) {
    // The streak stops at FULL_STREAK + 1, that is 4. This one step above the full streak marks a
    // rewarded move that made a bonus itself.
    if (count() <= FULL_STREAK) {
        setCount(count() + 1);
        _gameTimeline->show(BossAIBonusFlyToPanelAction{posX, posY, _userMarch});
    }
    // Tests the raised count, so the glow starts with the player's third bonus in a row and
    // announces that his next move brings the reward.
    if (_userMarch && count() == FULL_STREAK) {
        _gameTimeline->show(FieldGlowAction{true});
        play(HeroState::PREPARE_SPAWN_BONUS);
    }
}

void BossAIController::resetBonuses() {
    setCount(0);
    _gameTimeline->show(FieldGlowAction{false});
    play(HeroState::IDLE);
}

void BossAIController::play(const Ref<StateDescription>& state) {
    _ed->dispatchEvent(HeroEvent(HeroEvent::PLAY, state));
}

// Counters.

void BossAIController::updateDamage(bool afterExplode) {
    if (!_boss) {
        return;
    }
    // Holds just what changed since the last call. If the counter went from 7 to 10 and the key is
    // the boss's, he gets 3 and the level's counter returns to 7.
    const Ref<LevelCounter> changes = _counter->difference(*_copyCounter);
    for (const auto& [key, change] : changes->values()) {
        if (!addToBossCounter(goalCounterKey(key, bossSettings()->requirements), goalCounterKey(key, _userReq))) {
            continue;
        }
        _bossCounter->addCounterValue(key, change);
        _counter->decrementCounterValue(key, change);
        if (afterExplode && CellColor::isColor(key)) {
            _gameTimeline->show(UpdateCounterAction{"cell_color", change});
        }
    }
    // Has to follow the loop. A snapshot taken before it would show the moved pieces as a loss
    // next time, and without a new one the changes left to the player would be seen again, perhaps
    // in the boss's turn.
    _copyCounter->applyCopy(*_counter, false);
}

/// Dark cells are the boss's and light ones the player's, whoever painted them. All else is the mover's.
bool BossAIController::addToBossCounter(const LevelRequirement* ofBoss, const LevelRequirement* ofPlayer) const {
    if (_field->player) {
        return isAboutColor(ofBoss, CellColor::DARKNESS);
    }
    // In his own turn the boss also takes pieces that only the player has a goal for, so his moves
    // don't advance the player's goals, light cells excepted. Keys that no goal counts stay in the
    // level's counter.
    return ofBoss || (ofPlayer && !isAboutColor(ofPlayer, CellColor::LIGHT));
}

const LevelRequirement* BossAIController::goalCounterKey(std::string_view key, const LevelRequirements& goals) const {
    const auto found =
        std::ranges::find_if(goals, [&](const auto& goal) { return _checkers->goalCounterKey(*goal, key); });
    return found != goals.end() ? found->get() : nullptr;
}

// Turns.

bool BossAIController::doExecuteCycleStart(CycleMode mode, LevelStatus levelState) {
    // A booster counts as the player's move. The flag is set even when this method returns false,
    // and holds until startBossMove() clears it.
    _userMarch = _userMarch || mode == CycleMode::BOOSTER;
    // A player's move whose bonus has already counted is left out, because bossDamage() may have
    // just activated the field for him and a start would deactivate it again.
    return levelState == LevelStatus::PLAYING && _canExecute &&
           (mode == CycleMode::BOSS_MOVE || (mode == CycleMode::USER_MOVE && !_createdBonus));
}

void BossAIController::executeCycleStartMechanic() {
    _executeCycleEnd = true;
    _gameTimeline->addAction(make<DeactivateFieldAction>(BOSS_AI_LOCK), 0);
}

bool BossAIController::doExecuteCycleEnd(CycleEndMode mode, LevelStatus levelState) {
    if (!_executeCycleEnd) {
        return false;
    }
    // A move without a bonus breaks the streak, except for a player who has reached 3: at 2 he
    // falls to 0, at 3 he keeps it, because this very move earns the reward.
    if (!_createdBonus && (!_userMarch || count() < FULL_STREAK)) {
        setCount(0);
    }
    // Kept for internalExecuteCycleEndMechanic(), which gets no arguments.
    _levelStatus = levelState;
    const bool playerKeepsTurn = _userMarch && _createdBonus && count() <= FULL_STREAK;
    // A lost level is let through for the reward alone: an earned volley still flies after the
    // last move, while the branches that start a boss move ask for PLAYING.
    return mode == CycleEndMode::CASCADE_END && !_gameTimeline->tutorial && !playerKeepsTurn &&
           (levelState == LevelStatus::PLAYING || levelState == LevelStatus::LOST);
}

CycleEndMechanicResult BossAIController::internalExecuteCycleEndMechanic() {
    const bool isPlaying = _levelStatus == LevelStatus::PLAYING;
    if (!availableBossMove()) {
        if (!_field->player) {
            returnToUserControl();
        }
    } else if (_field->player && (count() > FULL_STREAK || (count() == FULL_STREAK && !_createdBonus))) {
        // Comes before the tests for isPlaying, so a lost level gets here too. It then answers
        // BREAK instead of CONTINUE.
        rewardPlayer();
        return isPlaying ? CycleEndMechanicResult::CONTINUE : CycleEndMechanicResult::BREAK;
    } else if (isPlaying && (_field->player || (_createdBonus && count() < FULL_STREAK))) {
        // Reached after a player's move without a reward, or when the boss made his first or
        // second bonus in a row. His third, or a move without one, leads to the branch below.
        startBossMove();
    } else if (isPlaying) {
        returnToUserControl();
    }
    return CycleEndMechanicResult::NONE;
}

/// A boss who paints cells can't move while there is no cell of his colour. A reward that the player has earned doesn't
/// depend on that.
bool BossAIController::availableBossMove() const {
    const bool hasNoPaint = LevelCompleteController::findRequirementByType(bossReq(), "cell_color") &&
                            _bossCounter->getValue(CellColor::DARKNESS->nameColor) == 0 &&
                            !_chestController->haveCellColor(CellColor::DARKNESS, SelectType::ACTIVE_FIELD);
    // The last two conditions repeat the reward test of internalExecuteCycleEndMechanic() and must
    // change together with it, or an earned reward would be skipped when the boss has no cells.
    return !hasNoPaint || count() > FULL_STREAK || (count() == FULL_STREAK && !_createdBonus);
}

/// _executeCycleEnd stays set, so that this controller decides whose turn it is after the rockets have landed.
void BossAIController::rewardPlayer() {
    _gameTimeline->addAction(make<DeactivateFieldAction>(BOSS_AI_LOCK), 0);
    _gameTimeline->addAction(make<BossAIBonusAction>(FULL_STREAK), 0.01f);
    _executeCycleEnd = true;
    // With the flag cleared and the streak at 0, the reward's condition is false at the next cycle
    // end, so one streak gives one volley.
    _createdBonus = false;
    setCount(0);
}

void BossAIController::startBossMove() {
    // Must be read before it is cleared below. A boss who has just made a bonus keeps his streak,
    // and one who takes over from the player starts at 0.
    if (!_createdBonus) {
        resetBonuses();
    }
    if (_field->player) {
        changeTurn(false);
    }
    _userMarch = false;
    _createdBonus = false;
    _field->bossAIMove = true;
    _gameTimeline->addAction(make<BossAIMoveAction>(*_hintManager), 0.01f);
}

// Leaves _userMarch as it is; userMarchAction() sets it once the player really moves. The
// activation at the end answers the deactivation at the start of the cycle.
void BossAIController::returnToUserControl() {
    resetBonuses();
    changeTurn(true);
    _field->bossAIMove = false;
    _gameTimeline->addAction(make<ActivateFieldAction>(BOSS_AI_LOCK), 0);
}

void BossAIController::changeTurn(bool toPlayer) {
    _field->player = toPlayer;
    _gameTimeline->show(ChangeHeroesAction{toPlayer});
}

bool BossAIControllerClone::userMarch() const {
    // Reads the side from the field instead of the flag, so currentMotionEffects() follows whoever
    // moves there.
    return _field->player;
}

}  // namespace game::match3
