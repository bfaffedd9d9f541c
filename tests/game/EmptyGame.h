#pragma once

#include "game/AppBase.h"
#include "tests/game/RunningGame.h"
#include "ui/dialogs/DialogManager.h"

namespace game::test {

/// The application with a first state that is only a green ground. All real states can be requested from there.
struct EmptyApp : app::AppBase {
    static constexpr const char* STATE = "empty_state";

    void startStateInternal() override;
};

/// The running game with a new player and all that dialogs and widgets need, started as far as a first screen that is
/// only a green ground.
class EmptyGame : public RunningGame {
public:
    /// With the URL of a server, the game is online.
    explicit EmptyGame(const std::string& server = {}, engine::Engine::Settings settings = {});

    /// Quits, and returns when the game has started again.
    void restart();

    static ui::DialogManager& dialogs() { return ui::DialogManager::getInstance(); }
    /// Lets the stand-in store price the catalogue, although the game has no connection.
    void openStore();
    /// Puts a widget on the screen, at the scale that it has in a dialog.
    void show(const Ref<display::DisplayObject>& widget, Point place = {});
    /// The text of the visible text field at a path. Throws std::runtime_error where there is none.
    std::string textAt(std::string_view path) const;

private:
    void waitForStart();
};

}  // namespace game::test
