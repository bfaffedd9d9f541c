// The HUD of a level: all that frames the board. The level state sets it up in this order:
//
//     const auto hud = make<GameFieldUI>();             // empty, in the UI layer
//     createGraphics(level, look, sounds, *hud);
//     level.injectInto(*hud);
//     hud->updateGameMode();                            // builds the panels, and places the board
//     hud->updateAllCounters(goals);
//     hud->boostersPanel().setLockedBoosters(locked);
//     hud->scoresPanel().setMedalScores(stars);
//     hud->updateCounters();
//
// The HUD disposes itself when the level's context ends.
#pragma once

#include "board_view/panels/IGameFieldUI.h"
#include "display/tree/Sprite.h"
#include "screens/level/hud/BoostersPanel.h"
#include "screens/level/hud/DovizudivLevelInfoPanel.h"
#include "ui/templates/StateUI.h"

namespace game::context {
class Injector;
}
namespace game::board_view {
class FieldWrapper;
}
namespace game::match3 {
struct FieldBuilderDO;
}  // namespace game::match3
namespace game::widgets {
class SettingsButton;
}

namespace game::screens {

class BossAIPanelScenery;
class BossProgressBar;
class HeroContainer;

/// Builds the panels from the template of the level's mode, fits the board into the room that the template leaves for
/// it, and gives the board's views and the tutorial access to the panels. Panels exist from updateGameMode() on.
class GameFieldUI : public ui::StateUI, public board_view::IGameFieldUI {
public:
    enum class Mode { Normal, Hard, BossFight, BossFightAI };

    // Display events of the HUD.
    static constexpr const char* SHOW_COMPLETE = "show_complete";
    static constexpr const char* HIDE_COMPLETE = "hide_complete";

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    void dispose() override;

    /// Builds the panels for the level that was injected.
    void updateGameMode();
    Mode currentMode() const { return _currentMode; }

    /// Hands the panels the goals to show, without "moves" and "scores", and shows the moves and the score.
    void updateAllCounters(const match3::LevelRequirements& requirements);
    void updateCounters() override;
    void updateByRequirement(const match3::LevelRequirement& goal) override;
    void updateBossProgress() override;
    /// Reminds the player of the boosters when few moves are left.
    void onEndMove(const match3::LevelCounter& counter, bool moveSuccessed);
    /// Slides the beaten boss off the screen. Returns false on a level without one.
    bool slideOutBoss();

    // Each dispatches its event once, until the other is called.
    void showUI();
    void hideUI();

    void enableClicks() override { touchable = true; }
    void disableClicks() override { touchable = false; }
    bool isGameActive() const override;

    DovizudivLevelInfoPanel& requirements() override { return *_levelProgressPanel; }
    DovizudivLevelInfoPanel& movesPanel() override { return *_levelProgressPanel; }
    DovizudivLevelInfoPanel& scoresPanel() { return *_levelProgressPanel; }
    BoostersPanel& boostersPanel() override { return *_boostersPanel; }
    widgets::SettingsButton& settingPanel() { return *_settingsPanel; }
    // These four answer with a panel that does nothing where the mode has none.
    board_view::IHeroContainer& heroContainer() override;
    board_view::IRequirementsPanelBossFight& bossPanel() override;
    board_view::IRequirementsPanelBossAI& bossAIPanel() override;
    board_view::IComboPointPanel& comboPoint() override;
    // For the tutorial's holes; null where the mode has none.
    HeroContainer* character() const { return _heroContainer; }
    BossProgressBar* bossProgressbar() const { return _bossProgressbar; }
    BossAIPanelScenery* duelPanel() const { return _bossAIPanel; }

    std::optional<Point> getTargetPointForPoster() override;
    Ref<DisplayObject> createEventGoalIcon(std::string_view goalName) override;
    Ref<DisplayObject> createComplementText(const match3::ComplementData& data) override;
    DisplayObjectContainer* accrualEffectsLayer() override { return _flights.get(); }

protected:
    void onTemplateChanged() override;
    void onPositionUpdated() override;

private:
    Mode getCurrentMode() const;
    void resizeGameField();
    void setUIShown(bool isShown, const char* eventType);
    void onMoveEnd(events::Event& event);

    context::Injector* _gameInjector = nullptr;
    board_view::FieldWrapper* _gameField = nullptr;
    match3::FieldBuilderDO* _builderDO = nullptr;
    events::EventDispatcher* _ed = nullptr;

    DisplayObject* _fieldAnhor = nullptr;
    DovizudivLevelInfoPanel* _levelProgressPanel = nullptr;
    BoostersPanel* _boostersPanel = nullptr;
    widgets::SettingsButton* _settingsPanel = nullptr;
    HeroContainer* _heroContainer = nullptr;
    BossProgressBar* _bossProgressbar = nullptr;
    BossAIPanelScenery* _bossAIPanel = nullptr;

    const Ref<display::Sprite> _flights = make<display::Sprite>();
    Mode _currentMode = Mode::Normal;
    /// The last request to show or hide the HUD.
    std::optional<bool> _stateUI;
    Hold _hearingMoves;
};

}  // namespace game::screens
