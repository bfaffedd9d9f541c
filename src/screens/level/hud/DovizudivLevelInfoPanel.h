#pragma once

#include <optional>
#include <vector>

#include "board_view/panels/IGameFieldUI.h"
#include "match3/levels/DataSources.h"
#include "platform/tween/Tween.h"
#include "screens/level/hud/DovizudivRequirementsPanelItem.h"
#include "ui/elements/UIProgressBar.h"

namespace game::match3 {
class BossFightController;
class LevelCompleteController;
class LevelCounter;
}  // namespace game::match3

namespace game::screens {

/// The HUD's panel with the level's number, the goals, the moves left, and the score with its bar and three stars.
class DovizudivLevelInfoPanel : public ui::UIElement,
                                public board_view::IRequirementsPanel,
                                public board_view::IMovesPanel {
public:
    /// From this many moves down, their number is red and pulses.
    static constexpr int FEW_MOVES = 5;

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    // Goals.

    /// Builds an item for each goal but the boss's own. In a duel it builds none: the duel panel shows the goals.
    void setRequirements(const match3::LevelRequirements& goals);
    /// Shows what the rules have counted.
    void updateCounters();
    void updateByRequirement(const match3::LevelRequirement& goal) override;
    void decreaseCounter(const match3::LevelRequirement& goal) override;
    /// Null out of range.
    DovizudivRequirementsPanelItem* getRequirementItem(size_t index) const;
    DovizudivRequirementsPanelItem* getItem(const match3::LevelRequirement& goal) override { return itemOf(goal); }
    std::optional<Point> getPointForRequirement(const match3::LevelRequirement& goal) const override;
    /// The position of the first goal of this type.
    std::optional<Point> getItemPoint(std::string_view goalType) const;

    // Moves.

    /// Nullopt on a level that doesn't count moves.
    static std::optional<int> movesLeft(const match3::LevelCounter& counter);
    void updateMovesCount() override;
    std::optional<Point> getStarTargetPoint() const override { return _txtMovesContainer->localToGlobal({}); }
    display::TextField* movesText() override { return _txtMovesRedCont->visible() ? _txtMovesRed : _txtMoves; }

    // The score.

    void setMedalScores(const match3::StarsDataSource& stars);
    /// Counts the number up to the level's score, and fills the bar.
    void updateCounter();
    /// How much of the bar a score fills. The stars stand at fixed places, and ten times the gold score fills it all.
    static double getScoresFactor(int score, const match3::StarsDataSource& stars);
    int scoreTweener() const { return _curScore; }
    void setScoreTweener(int score);

protected:
    void onUIInitialized() override;
    void onTemplateChanged() override;
    void onLangChanged() override;
    void onDesrtoying() override { _hearingTasks.release(); }

private:
    DovizudivRequirementsPanelItem* itemOf(const match3::LevelRequirement& goal) const;
    int reachedCount(const match3::LevelRequirement& goal) const;
    void placeItems();
    void stretch(float extraHeight);
    void dimWaitingTasks();
    void onBossFightUpdate(events::Event& /*event*/) { dimWaitingTasks(); }
    void addRedTween();
    void updateBarAndStars();

    match3::BossFightController* _bossFightController = nullptr;
    match3::LevelCompleteController* _lCController = nullptr;
    match3::LevelCounter* _counter = nullptr;

    display::TextField* _txtScores = nullptr;
    DisplayObject* _containerScores = nullptr;
    display::TextField* _txtMoves = nullptr;
    DisplayObject* _txtMovesContainer = nullptr;
    display::TextField* _txtMovesRed = nullptr;
    DisplayObject* _txtMovesRedCont = nullptr;
    ui::UIProgressBar* _progressBar = nullptr;
    DisplayObject* _progressElements = nullptr;
    DisplayObject* _background = nullptr;
    DisplayObject* _goalsFrameBg = nullptr;
    DisplayObjectContainer* _firstRow = nullptr;
    DisplayObjectContainer* _secondRow = nullptr;

    std::vector<Ref<DovizudivRequirementsPanelItem>> _requirmentsItems;
    std::optional<match3::StarsDataSource> _starsData;
    /// By how much the panel is taller than its template.
    float _extraHeight = 0;
    /// The last score that was set, and the one that the counting number shows.
    int _oldScore = 0;
    int _curScore = 0;
    tween::Tween _redTween;
    Hold _hearingTasks;
};

}  // namespace game::screens
