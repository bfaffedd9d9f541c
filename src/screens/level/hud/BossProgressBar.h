#pragma once

#include "board_view/panels/IGameFieldUI.h"
#include "match3/goals/LevelRequirement.h"
#include "ui/elements/UIProgressBar.h"

namespace game::match3 {
class LevelCompleteController;
class LevelCounter;
}  // namespace game::match3

namespace game::screens {

/// The boss's health in a fight, as a bar and a percentage. It falls as the hits land, and never shows more damage than
/// the rules have counted.
class BossProgressBar : public ui::UIElement, public board_view::IRequirementsPanelBossFight {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Takes the goal "boss_fight" of these.
    void setRequirements(const match3::LevelRequirements& goals);
    /// Shows all damage that the rules have counted.
    void updateCounters();
    void addDamage(int damage) override { setCount(_curCount + damage); }

    /// What is left of the boss, from 100 to 0.
    int percents() const { return _curPercents; }

protected:
    void onUIInitialized() override;
    void onTemplateChanged() override;

private:
    int reachedCount() const;
    void setCount(int count);
    void updateBar(bool animate);

    match3::LevelCompleteController* _lCController = nullptr;
    match3::LevelCounter* _counter = nullptr;
    display::TextField* _tfCount = nullptr;
    ui::UIProgressBar* _progressBar = nullptr;

    Ref<match3::LevelRequirement> _requirement;
    int _curCount = 0;
    int _curPercents = 100;
};

}  // namespace game::screens
