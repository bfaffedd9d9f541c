#pragma once

#include "board_view/panels/IGameFieldUI.h"
#include "display/drawing/Scale9Image.h"
#include "sample/GoalItem.h"

namespace game::match3 {
class GameField;
}

namespace game::sample {

/// The panel with the level's number, the moves left, the goals and the score. It must not be used once the level has
/// ended.
class LevelInfoPanel : public display::Sprite, public board_view::IRequirementsPanel, public board_view::IMovesPanel {
public:
    LevelInfoPanel(match3::GameField& field, int levelNumber) : _field(field), _levelNumber(levelNumber) {}
    void construct() override;

    /// Lays the panel out as a column beside a board, or as a row over it. Returns its size.
    Point layOut(bool isRow);

    /// The layer for objects that fly to and from the panel: over the plates, and under the goals, which it must not
    /// hide.
    Sprite& flights() { return *_flights; }

    const std::vector<Ref<GoalItem>>& goals() const { return _items; }
    std::optional<Point> getPointForRequirement(const match3::LevelRequirement& goal) const override;
    /// The position of the first goal of this type.
    std::optional<Point> getItemPoint(std::string_view itemName) const;
    DisplayObject* getItem(const match3::LevelRequirement& goal) override { return itemOf(goal); }
    void decreaseCounter(const match3::LevelRequirement& goal) override;
    void updateByRequirement(const match3::LevelRequirement& goal) override;
    void updateCounters();
    /// In a boss fight the goals come and go, and those that wait for their turn are pale. Returns whether others are
    /// shown now, so that the panel has to be laid out again.
    bool updateGoals();

    void updateMovesCount() override;
    std::optional<Point> getStarTargetPoint() const override;
    display::TextField* movesText() override { return _moves.get(); }

    /// Counts the displayed score up to the current one.
    void updateScore();
    int shownScore() const { return _shownScore; }
    void setShownScore(int score);

private:
    /// A plate with a caption and its content.
    struct Card {
        Ref<display::Scale9Image> plate;
        Ref<DisplayObject> caption;
        Ref<DisplayObject> content;

        void moveTo(const Rectangle& place) const;
    };

    Card addCard(std::string_view caption, const Ref<DisplayObject>& content);
    void placeGoals(int columns, float width);
    GoalItem* itemOf(const match3::LevelRequirement& goal) const;
    int countLeft(const match3::LevelRequirement& goal) const;

    match3::GameField& _field;
    int _levelNumber;
    Ref<DisplayObject> _title;
    Card _movesCard;
    Card _goalsCard;
    Card _scoreCard;
    Ref<display::TextField> _moves;
    Ref<display::TextField> _score;
    std::vector<Ref<GoalItem>> _items;
    const Ref<Sprite> _goals = make<Sprite>();
    const Ref<Sprite> _flights = make<Sprite>();
    int _shownScore = 0;
};

}  // namespace game::sample
