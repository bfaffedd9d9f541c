#pragma once

#include "match3/commands/LevelHost.h"
#include "platform/base/ClassInfo.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {
class CategoryLevels;
struct FieldBuilderDO;
}  // namespace game::match3

namespace game::screens {

/// Connects a level to the player, the server and the farm's perks. It is a member of the level's context.
///
/// A perk that the player activates on the farm's user is used as the booster "effect" + its tag, capitalised.
class PlayerLevelHost : public match3::LevelHost {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void endLevel(const Value& result, const Answer& answer) override;
    void updateLevel(const Value& ended, std::string_view result) override;

    int boosterStock(std::string_view name) const override;
    int configuredMoves(std::string_view name) const override;
    void offerBooster(std::string_view name) override;
    void chargeBooster(std::string_view name, int count, bool delayed, const Answer& answer) override;
    void chargeEffect(std::string_view effect, const Answer& answer) override;
    Hold freezePanels() override;
    bool storeBoosterSimplification(int index) override;
    void startBoosterPlaced(std::string_view name) override;

    std::vector<EventGoal> eventGoals() const override;

private:
    void initialise();
    void preDestroy();
    void onEffectActivated(events::Event& event);
    void onEffectEnded(events::Event& event);

    events::EventDispatcher* _ed = nullptr;
    match3::FieldBuilderDO* _builderDO = nullptr;
    match3::CategoryLevels* _statistics = nullptr;

    Hold _waitScreen;
    std::vector<Hold> _listening;
};

}  // namespace game::screens
