#pragma once

#include <optional>

#include "display/drawing/Quad.h"
#include "display/text/TextField.h"
#include "display/tree/BaseLayer.h"
#include "platform/util/Console.h"
#include "ui/input/NativeTextInput.h"

namespace game::devtools {

/// The view of game::Console: the log above an input line, over the whole stage. Tab or a long press shows and hides
/// it. It reads the engine's input itself, because no touch reaches the display tree while it is shown.
class ConsoleWindow : public display::BaseLayer {
public:
    static constexpr double LONG_PRESS_SECONDS = 3;

    ConsoleWindow() : BaseLayer("Console") {}
    void construct() override;
    void dispose() override;

private:
    /// What the rows on the screen were made from.
    struct Shown {
        int width = 0;
        int height = 0;
        int scroll = 0;
        const Console::Line* lastLine = nullptr;
        size_t lineCount = 0;

        bool operator==(const Shown&) const = default;
    };

    void onEnterFrame(display::Event& event);
    bool isLongPressOver();
    void beginInput();
    void endInput();
    void onInputEnded();
    void showLog();

    Ref<display::Quad> _back;
    Ref<display::Quad> _inputBack;
    Ref<display::BaseLayer> _rows;
    Ref<display::TextField> _inputPlace;  // never shown: gives the input its place and look
    Ref<ui::NativeTextInput> _input;
    std::optional<std::string> _enteredLine;
    std::optional<double> _pressStart;  // seconds since the engine's start
    engine::Vec2 _pressPlace;
    bool _wasPressed = false;
    int _scroll = 0;  // number of rows below the last visible one
    Shown _shown;
    Hold _hearingFrames;
};

}  // namespace game::devtools
