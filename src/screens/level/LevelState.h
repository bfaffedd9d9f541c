// The state in which one level is played:
//
//     loading    the location's level archive, the comic, the pictures and sounds
//     building   the level's context with its board, the board's views and the HUD; then "level.begin"
//     opening    the flight over a large board, the goals dialog, the help for a new mechanic
//     playing    until LevelEnding takes over, whose last dialog calls finishState() or replayState()
#pragma once

#include "flow/GameState.h"
#include "match3/levels/DataSources.h"
#include "net/Method.h"
#include "player/dialogs/ILevelState.h"
#include "shell/states/StateIds.h"

namespace game::board_view {
class FieldWrapper;
}
namespace game::match3 {
class GameContextConfig;
class GameField;
class GameTimeline;
class LevelsManager;
class ReplayPlayer;
struct FieldBuilderDO;
}  // namespace game::match3

namespace game::screens {

class DialogSteps;
class GameFieldUI;
class LevelEnding;
class MechanicsPreviewHelper;

/// Plays M3Repository::selectedLevel, once. A level that can't be loaded or built leads back to the map, which then
/// shows a message.
class LevelState : public flow::GameState, public player::ILevelState {
public:
    /// Dispatched on the state when it stops, with the level's number, for the level's lesson.
    static constexpr const char* TUTORIAL_LEVEL_STOP = "tutorial_level_stop";

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }
    std::string_view stateName() const override { return shell::StateIds::LEVEL; }
    void dispose() override;

    // Loading: LevelStateLoading.cpp.

    void initilizeLoad() override;
    void createLoadTasks(flow::UltimateStateLoader& loader) override;
    bool needLoadServerData() const override { return true; }
    void loadServerData() override;
    const match3::ComixDialogData& comixData() const override;
    void lockStateAssets() override;
    void unlockStateAssets() override;
    bool needLoad() const override { return true; }
    Ref<assets::CoreResourceLoader> load() override;
    std::optional<shell::GameStateData> getCancelStateData() const override { return mapAtLevel(); }

    // Running.

    void initialize() override;
    void start() override;
    void stop() override;
    void setActive(bool active) override;
    bool onEscapeButtonClicked() override;
    void addStateInformationForAnalytics(Value& params) const override;

    display::DisplayObjectContainer* container() const override;
    display::DisplayObjectContainer* uiContainer() const override;
    ui::StateUI* ui() const override;

    int getLevel() const override { return _level; }
    const match3::DataSources& dataSources() const override { return _dataSources; }
    context::Injector* injector() const override;
    bool isReplay() const override { return _stateData.replay != nullptr; }
    bool isWon() const override;
    void finishState() override;
    void replayState() override;

    /// False from the moment another state is asked for. The board is still seen then, but opens no more dialogs.
    bool isCurrent() const;
    /// Running out of moves no longer loses the level.
    void disableGameLoose();
    /// Whole seconds of the server's clock since start().
    int secondsFromStart() const;

    // These are null before the level is built and after the state has stopped.

    GameFieldUI* getUI() const { return _ui.get(); }
    board_view::FieldWrapper* getGameField() const { return _fieldWrapper.get(); }
    match3::GameField* field() const { return _field; }
    match3::GameTimeline* timeline() const { return _timeline; }
    const match3::FieldBuilderDO* builderDO() const { return _builderDO.get(); }

protected:
    virtual Ref<match3::FieldBuilderDO> prepareBuilderDO() const;
    /// Starts the game, and gives the board and the boosters to the player.
    virtual void dialogsOnStartClosed();

private:
    void onLevelsLibComplete();
    void beginAttempt(bool sendLevel, const net::ReplyCallback& onReply = {});
    void levelBeginResponse(const Value& reply);
    bool parseLevel(const Value& sentText);
    void onLevelLoadError(std::string_view reason);
    std::vector<std::string> getListToLoad() const;
    std::string backgroundName() const;
    shell::GameStateData mapAtLevel() const;

    void initField();
    void createFacade();
    void initLevelDependedUI();
    void updateRequirements();
    void initReplay();
    void clearGameField();
    void on(events::EventDispatcher& dispatcher, const char* type, void (LevelState::*handler)());

    void onLevelPreviewFinish();
    void onCloseGameGoal();
    void onScoresChange();
    void onPlayerMoveEnd();
    void onBonusCleanCycleEnd();
    void onShuffle();
    void openPauseWindow();
    void lockField() const;

    static constexpr const char* CHANNEL = "LevelState";

    context::Context* _context = nullptr;
    match3::LevelsManager* _levelsManager = nullptr;

    int _level = 0;
    match3::DataSources _dataSources;
    Hold _hearingLevelsLib;
    bool _hasBegun = false;  // "level.begin" was called
    bool _isDisposed = false;

    Ref<match3::FieldBuilderDO> _builderDO;
    Ref<match3::GameContextConfig> _gameConfig;
    match3::GameField* _field = nullptr;
    match3::GameTimeline* _timeline = nullptr;
    Ref<board_view::FieldWrapper> _fieldWrapper;
    Ref<GameFieldUI> _ui;
    Ref<match3::ReplayPlayer> _replayPlayer;
    Ref<DialogSteps> _dialogSteps;
    Ref<LevelEnding> _ending;
    Ref<MechanicsPreviewHelper> _mechanicsPreview;
    std::vector<Hold> _listening;
    /// Server time in milliseconds.
    double _startTime = 0;
};

}  // namespace game::screens
