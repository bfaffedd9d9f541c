#pragma once

#include <functional>

#include "board_view/field/FieldWrapper.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/levels/GameContextConfig.h"
#include "screens/level/hud/GameFieldUI.h"
#include "tests/game/EmptyGame.h"

namespace game::test {

/// The running game with a board from tests/levels under the HUD, without a level state: nothing ends the level.
class BoardUnderHud : public EmptyGame {
public:
    BoardUnderHud();
    ~BoardUnderHud() { closeLevel(); }

    /// Returns when the board has a move. `change` edits the level before it is built.
    void open(const std::string& sample, const std::function<void(match3::DataSources&)>& change = {});
    void closeLevel();

    /// Drags the best move, once the board is at rest.
    void move();
    /// Makes moves until the condition holds, which is tested in every frame.
    void playUntil(std::string_view what, const std::function<bool()>& condition);
    /// Also waits for what flies to the panels.
    void settle();

    context::Injector& level() const { return _level->injector(); }
    match3::LevelCounter& counter() const { return *field->getCounter(); }

    Ref<match3::GameField> field;
    Ref<board_view::FieldWrapper> board;
    Ref<screens::GameFieldUI> hud;

private:
    bool isAtRest() const;

    Ref<match3::GameContextConfig> _level;
};

}  // namespace game::test
