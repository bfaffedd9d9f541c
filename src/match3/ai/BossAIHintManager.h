#pragma once

#include "match3/ai/HintsManager.h"

namespace game::match3 {

class BossAIController;
class RandomGenerator;

/// Chooses the moves of a boss who plays. It analyses as the player's manager does, but by the boss's goals, and it
/// chooses as the level's TestData says: usually by chance, which it draws from the level's seeded stream.
///
/// It has no turns in a cycle: BossAIMoveAction starts its analyses.
class BossAIHintManager : public HintsManager {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Starts an analysis, and calls back once when it has ended.
    void analyze(Delegate<void()> onComplete);

    /// For a player who keeps losing, aimless moves weigh more: by the whole hundreds of the percentage. Only the first
    /// call above 100 in a level counts.
    virtual void updateEase(int aiMultiplier);

    int weightOf(BehaviorType type) const;

protected:
    LevelRequirements getRequirements() const override;
    int randomInt(int max) override;
    void changePriority() override;
    void resetPriority() override;

private:
    void initilize();
    void onAnalysisComplete(events::Event& event);

    BossAIController* _bossAIController = nullptr;
    RandomGenerator* _random = nullptr;

    Delegate<void()> _onComplete;
    bool _bossChangePriority = false;
    bool _easeChangePriority = false;
};

}  // namespace game::match3
