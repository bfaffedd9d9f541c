#pragma once

#include "board_view/field/FieldWrapper.h"
#include "board_view/panels/IGameFieldUI.h"
#include "display/drawing/Quad.h"
#include "display/text/TextField.h"
#include "display/tree/BaseLayer.h"
#include "match3/board/GameField.h"
#include "match3/levels/FieldBuilder.h"
#include "match3/levels/GameContextConfig.h"
#include "services/SoundManager.h"

namespace game::sample {

/// One level: its board, what it asks for, and how it ended, in plain words.
class LevelScreen : public display::Sprite, private board_view::IGameFieldUI {
public:
    static constexpr std::string_view FONT = "farm";

    /// The last one is called when the player has seen the end.
    LevelScreen(const match3::DataSources& level, context::Context& application, services::SoundManager& sounds,
                Delegate<void()> next);
    void construct() override;
    void dispose() override;

    void resize(Point stageSize);

    /// The end is shown, and a tap leads on.
    bool isOver() const { return _end->parent() != nullptr; }
    match3::GameField& field() { return *_field; }
    board_view::FieldWrapper& board() { return *_board; }

private:
    void start();
    void onProgress(events::Event& event);
    void onEnd(events::Event& event);
    void onTouch(display::Event& event);
    std::string goals() const;

    services::SoundManager& _sounds;
    Delegate<void()> _next;
    Ref<match3::GameContextConfig> _context;
    Ref<match3::GameField> _field;
    Ref<board_view::FieldWrapper> _board;
    const Ref<display::BaseLayer> _words = make<display::BaseLayer>("words");  ///< over the layers of the board
    Ref<display::TextField> _goals;
    Ref<display::Quad> _veil;
    Ref<display::TextField> _end;
};

}  // namespace game::sample
