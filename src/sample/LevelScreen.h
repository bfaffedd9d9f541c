#pragma once

#include "board_view/field/FieldWrapper.h"
#include "match3/board/GameField.h"
#include "match3/levels/FieldBuilder.h"
#include "match3/levels/GameContextConfig.h"
#include "sample/CharactersPanel.h"
#include "sample/LevelEndCard.h"
#include "sample/LevelInfoPanel.h"
#include "services/sound/SoundManager.h"

namespace game::sample {

/// The screen of one level: its board, its goals, and its result.
class LevelScreen : public display::Sprite, private board_view::IGameFieldUI {
public:
    /// The callback is called when the player has seen the end. PANEL_FONT must be registered.
    LevelScreen(const match3::DataSources& level, int levelNumber, context::Context& application,
                services::SoundManager& sounds, Delegate<void()> next);
    void construct() override;
    void dispose() override;

    /// On a tall stage the panel stands over the board and the characters under it; on a wide one they flank it.
    void resize(Point stageSize);

    /// Whether the result is shown; a tap then continues.
    bool isOver() const { return _end != nullptr; }
    bool isWon() const { return _isWon; }
    match3::GameField& field() { return *_field; }
    board_view::FieldWrapper& board() { return *_board; }
    LevelInfoPanel& panel() { return *_panel; }
    CharactersPanel& characters() { return *_characters; }
    context::Injector& level() const;

private:
    board_view::IRequirementsPanel& requirements() override { return *_panel; }
    board_view::IMovesPanel& movesPanel() override { return *_panel; }
    board_view::IHeroContainer& heroContainer() override { return *_characters; }
    board_view::IRequirementsPanelBossFight& bossPanel() override { return *_characters; }
    board_view::IRequirementsPanelBossAI& bossAIPanel() override { return *_characters; }
    board_view::IComboPointPanel& comboPoint() override { return *_characters; }
    void updateBossProgress() override { _characters->updateCounters(); }
    void updateCounters() override { _panel->updateCounters(); }
    std::optional<Point> getTargetPointForPoster() override { return _panel->getItemPoint("poster"); }
    DisplayObjectContainer* accrualEffectsLayer() override { return &_panel->flights(); }

    void start();
    events::EventDispatcher& dispatcher() const;
    std::vector<std::pair<const char*, Delegate<void(events::Event&)>>> listeners();
    void onPreviewFinish(events::Event& event);
    void onScores(events::Event& event);
    void onBonusStateStart(events::Event& event);
    void onBossFightUpdate(events::Event& event);
    void onEnd(events::Event& event);

    services::SoundManager& _sounds;
    Delegate<void()> _next;
    Ref<match3::GameContextConfig> _context;
    Ref<match3::GameField> _field;
    Ref<LevelInfoPanel> _panel;
    Ref<CharactersPanel> _characters;
    Ref<board_view::FieldWrapper> _board;
    Ref<LevelEndCard> _end;
    Point _stageSize;
    bool _isWon = false;
};

}  // namespace game::sample
