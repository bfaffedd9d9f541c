#pragma once

#include "platform/context/AppContext.h"
#include "services/storage/LocalDataUtil.h"
#include "shell/SocialUser.h"
#include "shell/dialogs/ErrorDialogWindowParams.h"
#include "shell/dialogs/IDialogManager.h"
#include "shell/layout/GameResizer.h"
#include "shell/states/IStateManager.h"

namespace game::shell {

/// How far the login to a social network has got.
enum class SocNetStatus { Disconnected, Connecting, Connected, Failed, Syncing, SyncComplete };

/// The state shared by the whole running game, and its handling of fatal errors, restarts and updates. It dispatches
/// application-wide events.
class Repository : public events::EventDispatcher {
public:
    static constexpr const char* SPEED_CHANGED = "speedChanged";  ///< its data is the new speed

    /// Panels stop following changes of the user while a purchase or a reward effect is under way, and follow them
    /// again afterwards. The data names the source: nothing, BY_WAIT_LOADER or BY_REWARD_EFFECT.
    static constexpr const char* FREEZE_PANELS = "freezePanels";
    static constexpr const char* UNFREEZE_PANELS = "unFreezePanels";
    static constexpr const char* BY_WAIT_LOADER = "waitLoader";
    static constexpr const char* BY_REWARD_EFFECT = "rewardEffect";

    /// Null while no game runs.
    static Repository* getInstance() { return context::AppContext::find<Repository>(); }

    explicit Repository(int designWidth);

    const Ref<GameResizer>& resizer() const { return _resizer; }
    services::LocalDataUtil& localDataUtil() { return _localDataUtil; }

    IDialogManager* dialogManager = nullptr;  ///< null until there are dialogs
    IStateManager* stateManager = nullptr;    ///< null until there are states
    bool gameStarted = false;                 ///< the first screen has been shown
    SocialUser socialUser;
    SocNetStatus socNetStatus = SocNetStatus::Disconnected;

    /// Null before the first state.
    IGameState* currentState() const { return stateManager ? stateManager->currentState() : nullptr; }
    /// Empty before the first state.
    std::string_view getCurrentStateName() const { return currentState() ? currentState()->stateName() : ""; }
    bool isCurrentStateInitialized() const { return currentState() && currentState()->initialized(); }
    void addStateInformationForAnalytics(Value& params) const {
        if (const IGameState* state = currentState()) {
            state->addStateInformationForAnalytics(params);
        }
    }

    /// Gives the Back key to the dialogs and, when they have no use for it, to the state if that is active.
    void onEscapeButtonClicked() const;
    /// The application has started, or has come back from a pause.
    virtual void socialAcivateApp() {}

    int stageWidth() const { return _resizer->stageWidth(); }
    int stageHeight() const { return _resizer->stageHeight(); }
    /// Whether the screen is 4:3 or closer to a square.
    bool is4x3() const;
    bool isPortrait() const { return stageWidth() < stageHeight(); }

    /// Dispatches FREEZE_PANELS now, and UNFREEZE_PANELS when the Hold ends.
    Hold freezePanels(const Value& source = {});

    /// How fast the game's time runs; never quite 0.
    void setGameSpeed(double speed);

    /// Restarts the game shortly. Requires a running game.
    void reloadPage();

    /// Handles a fatal error: reports it once and shows it to the player, whose confirmation restarts the game. An
    /// error without a text is identified by its place.
    void errorGame(const std::string& error, const std::string& place);
    bool hasFailed() const { return _errorSent; }

    /// Shows an urgent message in place of all dialogs. While dialogs aren't available, only the plain texts are shown.
    void alert(const Ref<ErrorDialogWindowParams>& params);

    /// Offers a newer version; "flash_reload" is a mandatory update. False when no dialog can be shown now.
    virtual bool openSoftUpdate(std::string_view updateType);
    /// Whether the update dialog may interrupt the player now.
    virtual bool isSoftUpdateWindowAllowedToShowNow() const { return true; }

    /// JSON about what the player is doing, for reports.
    virtual std::string getAboutData() const { return "{}"; }
    /// Called before a log is sent: the last chance to write into it.
    virtual void additionalDataToLog() {}

private:
    /// Reports a fatal error to the analytics.
    virtual void trackError(const std::string& /*error*/, const std::string& /*place*/) const {}

    /// Uploads the logs of a fatal error, with a screenshot.
    virtual void sendErrorLog() const {}

    bool canShowDialogs() const { return dialogManager && dialogManager->readyToShowDialogs(); }
    void clearDialogs();
    void report(const std::string& error, const std::string& place) const;
    void showError(const std::string& error, const std::string& place);

    Ref<GameResizer> _resizer;
    services::LocalDataUtil _localDataUtil;
    bool _errorSent = false;
};

}  // namespace game::shell
