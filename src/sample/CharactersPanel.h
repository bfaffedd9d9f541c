#pragma once

#include "board_view/panels/IGameFieldUI.h"
#include "display/drawing/Scale9Image.h"
#include "sample/HeroContainer.h"

namespace game::match3 {
class GameField;
}

namespace game::sample {

class GoalItem;
class LevelInfoPanel;

/// The characters beside the board: the heroine; in a fight the boss under his health bar; against a boss who plays,
/// both, and a card with his goals. It must not be asked once the level has ended.
class CharactersPanel : public display::Sprite,
                        public board_view::IHeroContainer,
                        public board_view::IRequirementsPanelBossFight,
                        public board_view::IRequirementsPanelBossAI,
                        public board_view::IComboPointPanel {
public:
    /// The player's own goals are in the other panel.
    CharactersPanel(match3::GameField& field, events::EventDispatcher& level, LevelInfoPanel& playerPanel)
        : _field(field), _level(level), _playerPanel(playerPanel) {}
    void construct() override;
    void dispose() override;

    /// As a column of that height beside a board, or as a row under it. Returns its size.
    Point layOut(bool isRow, float height);

    /// Null where the level has no such character.
    HeroContainer* heroine() const { return _heroine.get(); }
    HeroContainer* boss() const { return _boss.get(); }
    /// As the bar shows it.
    int bossHealthPercent() const;
    const std::vector<Ref<GoalItem>>& bossGoals() const { return _bossGoals; }

    /// Shows what the rules have counted.
    void updateCounters();

    DisplayObjectContainer* stonesContainer() override;
    void decreaseCounter(const match3::LevelRequirement& goal) override;
    void addDamage(int damage) override;
    std::optional<Point> getTargetPoint(const match3::LevelRequirement& goal) const override;
    void changeHero(std::string_view side) override;
    std::optional<Point> getProtagonistPoint() const override;
    std::optional<Point> getAntagonistPoint() const override;
    void playProtagonistComboAnimation() override;
    void playAntagonistComboAnimation() override;

private:
    void addCard(float height);
    void createHealthBar();
    void createBossGoals();
    void showDamage(int damage);
    GoalItem* itemOf(const match3::LevelRequirement& goal) const;
    int countLeft(const match3::LevelRequirement& bossGoal) const;
    void onMoveEnd(events::Event& event);
    void onStreakChange(events::Event& event);
    void onWin(events::Event& event);

    match3::GameField& _field;
    events::EventDispatcher& _level;
    LevelInfoPanel& _playerPanel;

    Ref<HeroContainer> _heroine;
    Ref<HeroContainer> _boss;
    /// Its position is the middle of its lower edge.
    const Ref<Sprite> _card = make<Sprite>();
    Ref<display::Scale9Image> _health;
    Ref<display::TextField> _healthText;
    int _shownDamage = 0;
    std::vector<Ref<GoalItem>> _bossGoals;
    /// A star for each bonus of a full streak, beside the character whose turn it is.
    std::vector<Ref<DisplayObject>> _streak;
    std::vector<Hold> _listeners;
};

}  // namespace game::sample
