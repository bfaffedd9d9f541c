#pragma once

#include "board_view/panels/IGameFieldUI.h"
#include "screens/level/hud/DuelSide.h"

namespace game::match3 {
class BossAIController;
class GameField;
}  // namespace game::match3

namespace game::screens {

/// The panel of a duel, in which the player and a boss take turns. Each side's count rises as its pieces arrive, and
/// never runs ahead of the rules.
class BossAIPanelScenery : public ui::UIElement,
                           public board_view::IRequirementsPanelBossAI,
                           public board_view::IComboPointPanel {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Shows what the rules have counted.
    void updateCounters();
    void decreaseCounter(const match3::LevelRequirement& goal) override;
    void changeHero(std::string_view side) override;

    DuelSide& protagonist() const { return *_protagonist; }
    DuelSide& antagonist() const { return *_antagonist; }

    std::optional<Point> getTargetPoint(const match3::LevelRequirement& goal) const override;
    Point getTargetPointOfSideToMove() const;

    // A side's combo hits the other side.
    std::optional<Point> getProtagonistPoint() const override { return _antagonist->characterPoint(); }
    std::optional<Point> getAntagonistPoint() const override { return _protagonist->characterPoint(); }
    void playProtagonistComboAnimation() override;
    void playAntagonistComboAnimation() override;

private:
    void initialize();

    match3::GameField* _field = nullptr;
    match3::BossAIController* _bossAIController = nullptr;
    DuelSide* _protagonist = nullptr;
    DuelSide* _antagonist = nullptr;
};

}  // namespace game::screens
