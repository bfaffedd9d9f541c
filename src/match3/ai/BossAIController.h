#pragma once

#include <optional>

#include "match3/board/StoneEffect.h"
#include "match3/mechanics/CycleStartEndMechanicBase.h"
#include "match3/mechanics/LevelCompleteController.h"

namespace game::events {
class EventDispatcher;
}

namespace game::match3 {

class BossAIHintManager;
class BossFightSpawnBlockers;
class ChestController;
class Explosion;
class LevelCounter;
class LevelsSettings;
class StateDescription;

/// Runs levels with a goal "boss_ai", on which the player and a boss take turns on one board. Each side has its own
/// goals and its own counter; what is collected in the boss's turn is moved from the level's counter to his.
///
/// A side that makes a bonus moves again, the boss up to three times. When the player has made a bonus in three moves
/// in a row, his next move ends with a volley of rockets (BossAIBonusAction), and then the boss's turn follows.
/// GameField::player tells whose turn it is.
class BossAIController : public CycleStartEndMechanicBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Bonuses in a row that earn the player his reward, and after which the boss hands the turn back.
    static constexpr int FULL_STREAK = 3;

    virtual bool isBossLevel() const { return _boss != nullptr; }
    // These are null on levels without such a boss.
    const LevelRequirement* boss() const { return _boss; }
    const BossSettings* bossSettings() const { return _boss ? _boss->bossSettings.get() : nullptr; }
    virtual LevelCounter* bossCounter() const { return _bossCounter.get(); }

    // What happens on the board.

    /// The player has begun a move.
    virtual void userMarchAction();
    /// After each explosion, and with null after something was counted without one.
    virtual void bossDamage(Explosion* explosion);
    /// After the cells' colours were counted anew.
    virtual void update() { updateDamage(false); }
    /// Gives the turn back to the player, whatever the boss was about to do.
    void returnToUserControl();

    // The two sides.

    virtual LevelRequirements userReq() const { return _userReq; }
    virtual LevelRequirements bossReq() const;
    const StoneCheckers& bossStoneCheckers() const { return _bossStoneCheckers; }
    // Whether a side has a goal that is the same as this one.
    bool isUserCounter(const LevelRequirement& goal) const;
    bool isBossCounter(const LevelRequirement& goal) const;
    /// Whether the side whose turn it is has such a goal.
    bool isRequirementActive(const LevelRequirement& goal) const;
    /// The effects of those motion stones that belong to the side that moves; nothing where all belong to both.
    std::optional<StoneEffectSet> currentMotionEffects() const;
    /// What each side has reached of all its goals together, and what they ask for.
    int userCount() const { return getCurrent(_userReq, *_counter); }
    int bossCount() const { return _bossCounter ? getCurrent(bossReq(), *_bossCounter) : 0; }
    int userTotal() const { return getTotal(_userReq); }
    int bossTotal() const { return getTotal(bossReq()); }
    /// Mean progress of the goals on a counter, from 0 to 1; 0 without goals.
    double getProgress(const LevelRequirements& goals, const LevelCounter& counter) const;
    /// The first goal of the side whose turn it is; null when that side has none.
    const LevelRequirement* currentRequirement() const;
    /// The counter of the side whose turn it is.
    LevelCounter* getCounter() const;

    /// The streak: in how many moves in a row the side that moves has made a bonus.
    int count() const;
    /// Whether the running move is the player's.
    virtual bool userMarch() const { return _userMarch; }
    bool createdBonus() const { return _createdBonus; }
    /// The player's cells when his move began.
    int lightCount() const { return _lightCount; }
    /// The boss doesn't take his time, so that a level is tested sooner.
    bool speedUp() const { return _speedUp; }

    bool doExecuteCycleStart(CycleMode mode, LevelStatus levelState) override;
    void executeCycleStartMechanic() override;
    bool doExecuteCycleEnd(CycleEndMode mode, LevelStatus levelState) override;
    void cameraWasChanged() override {}

protected:
    CycleEndMechanicResult internalExecuteCycleEndMechanic() override;

    GameField* _field = nullptr;

private:
    void init();
    void setCount(int count);
    static bool checkExplosion(const Explosion& explosion);
    void bonusCreated(int posX, int posY);
    void resetBonuses();
    void updateDamage(bool afterExplode);
    bool addToBossCounter(const LevelRequirement* ofBoss, const LevelRequirement* ofPlayer) const;
    const LevelRequirement* goalCounterKey(std::string_view key, const LevelRequirements& goals) const;
    bool availableBossMove() const;
    void rewardPlayer();
    void startBossMove();
    void changeTurn(bool toPlayer);
    void play(const Ref<StateDescription>& state);
    int getCurrent(const LevelRequirements& goals, const LevelCounter& counter) const;
    static int getTotal(const LevelRequirements& goals);

    events::EventDispatcher* _ed = nullptr;
    LevelCompleteController* _lCController = nullptr;
    RequirementCheckers* _checkers = nullptr;
    LevelCounter* _counter = nullptr;
    BossFightSpawnBlockers* _spawner = nullptr;
    BossAIHintManager* _hintManager = nullptr;
    GameTimeline* _gameTimeline = nullptr;
    LevelsSettings* _settings = nullptr;
    ChestController* _chestController = nullptr;

    LevelRequirement* _boss = nullptr;
    LevelRequirements _userReq;
    StoneCheckers _bossStoneCheckers;
    Ref<LevelCounter> _bossCounter;
    /// The level's counter when it was last looked at.
    Ref<LevelCounter> _copyCounter;
    LevelStatus _levelStatus = LevelStatus::PLAYING;
    int _lightCount = 0;
    bool _userMarch = false;
    /// A bonus of the running move has been counted for the streak.
    bool _createdBonus = false;
    bool _speedUp = false;
};

/// For the clone: the boss has his goals there, but a trial neither counts for him nor gives him the turn.
class BossAIControllerClone : public BossAIController {
public:
    void bossDamage(Explosion*) override {}
    void update() override {}
    bool userMarch() const override;
};

}  // namespace game::match3
